#pragma once
// An actor of a story. The story walks it: walking() in every frame.
#include "core/ui/MapResourceManager.h"
#include "map/figures/IRoleBaseView.h"

#include <list>

namespace zav {

// An actor has arrived; the value is its id, an int.
inline constexpr std::string_view kPlotWalkOver = "NOTE_PLOT_WALK_OVER";
inline constexpr std::string_view kPlotRoleActionOver = "NOTE_PLOT_ROLE_ACTION_OVER";

class PlotRoleView : public IRoleBaseView {
public:
    PlotRoleView(const RoleBaseVO& actor, int side);  // id "0" is the hero; side 1 are his friends, 0 his enemies

    void playEffect(const std::string& source);  // sheets as of a model; kPlotRoleActionOver follows in any case
    void stopWalking() override;
    using IRoleBaseView::setPosXY;

private:
    std::list<FigureSheets> effects_;
};

}  // namespace zav
