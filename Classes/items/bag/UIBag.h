#pragma once
// The bag, five pages of twenty slots, as the right half of the role window or of a shop. A tap shows an item's tip, a double
// tap does what it is for, or sells it, and a long press lifts it.
#include "Components/windows/Form.h"
#include "core/ui/LiveWindow.h"
#include "items/bag/UIItemTips.h"
#include "map/guide/Hole.h"

namespace zav {

class PagedStrip;
class PressRecogniser;
struct Press;

class UIBag : public LiveWindow<UIBag, Form> {
public:
    inline static int m_cur_bagpage = 0;     // the next bag opens there too
    inline static bool isNeedGuide = false;  // the guide goes on when the gift's result is closed

    explicit UIBag(SellItem sell = {});  // without: that of the role window

    void ShowBagPageByPos(int position);
    bool OnDragEquipToBag(uint32_t partnerId, uint64_t uid, engine::Point at);  // takes it off; false: no slot is there
    void HideTipsView();
    engine::Point GetItemPointInWorld(uint64_t uid) const;  // the middle of its slot; of the screen when none shows it

    // --- the first visit
    static void guideTo(const Hole& target);  // the one thing to tap now
    void StopAniPlay();                       // the gift that it points at is being used

    void onExit() override;

private:
    engine::Ref<engine::Node> makePage(int page);
    void addPresses();
    void addDots();
    void pointAtFirstGift();
    std::optional<int> positionAt(engine::Point at) const;

    void onTap(const Press& press);
    void onDoubleTap(const Press& press);
    void onDrop(const Press& press);
    void onItemUsed(const ItemUse& use);

    const SellItem sell_;
    PagedStrip* strip_ = nullptr;
    PressRecogniser* presses_ = nullptr;
    engine::Weak<UIItemTips> tip_;
    engine::Weak<engine::Node> pulse_;
};

}  // namespace zav
