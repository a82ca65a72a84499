#pragma once
// The chest at the end of a copy: it falls, waits for a tap and opens.
#include "map/figures/IRoleBaseView.h"

namespace zav {

// The chest is open; the map's box still counts as waiting.
inline constexpr std::string_view kChestOpened = "NOTE_SHOW_REWARD_PANEL";

class BoxRoleView : public IRoleBaseView {
public:
    BoxRoleView(int column, int row);

private:
    void waitForTap();
    void open();
};

}  // namespace zav
