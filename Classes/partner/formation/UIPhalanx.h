#pragma once
// The formation window: on the left the partners who stand on no formation, on the right the default formation's nine cells.
// A partner is carried onto a cell, to another one, or back to the list; a tap tells his name.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "partner/formation/MyPhalanxs.h"

#include <optional>

namespace zav {

class PressRecogniser;
struct Press;

class UIPhalanx : public LiveWindow<UIPhalanx, UIWindow2> {
public:
    UIPhalanx();
    static UIPhalanx* open();  // as a pop-up

private:
    void RefreshUI();
    void addList(const std::vector<const PlayerPartner*>& waiting);
    void addGrid(const Phalanx& phalanx);
    void PlayModuleOpenEffect();

    std::optional<uint64_t> partnerAt(engine::Point at) const;  // points of the world
    std::optional<int> cellAt(engine::Point at) const;
    void onDrop(const Press& press);
    void ShowPartnerTips(engine::Point at);

    Form* board_;  // all that is made anew when the formation changes
    engine::Node* listPanel_;
    PressRecogniser* presses_;
    std::vector<engine::Node*> heads_;  // in the list and on cells; the tag of each is the partner's id
    std::vector<engine::Node*> cells_;
    engine::Weak<engine::Node> finger_;
};

}  // namespace zav
