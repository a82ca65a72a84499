#include "items/marks/UIRoleFateGridBag.h"

#include "Components/lists/PressRecogniser.h"
#include "items/marks/MarkCell.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIFateGridBag.h"
#include "items/marks/UIMarkTips.h"
#include "items/marks/UIRoleFateGrid.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <limits>

namespace zav {

using namespace engine;

namespace {
constexpr PressRules kOnGrid{.tapWithin = 5.5f, .singleTapAfter = 0.3f, .liftsBeyond = 5, .ghostScale = 1.25f};
// Whatever carries nothing is a tap here.
constexpr PressRules kInBag{
    .tapWithin = std::numeric_limits<float>::max(), .singleTapAfter = 0.25f, .liftsBeyond = 5.5f, .ghostScale = 1.25f};
}  // namespace

UIRoleFateGridBag::UIRoleFateGridBag()
{
    box({10, 14, 460, 260}, "UIAreaBk");
    grid_ = put({10, 0}, make<UIRoleFateGrid>());
    bag_ = put({240, 0}, make<UIFateGridBag>());

    watchPresses(kOnGrid, [this](Point at) {
        const MarkCell* cell = grid_->cellAt(at);
        return cell ? std::optional(cell->uid()) : std::nullopt;
    });
    watchPresses(kInBag, [this](Point at) {
        const MarkCell* cell = MarkCell::at(bag_, at);
        return bag_->holds(at) ? std::optional(cell ? cell->uid() : 0) : std::nullopt;
    });
    observe(this, kMarksChanged, [this] { HideTips(); });
}

void UIRoleFateGridBag::SetCurPartner(uint32_t id) { grid_->SetCurPartner(id); }

uint32_t UIRoleFateGridBag::curPartner() const { return grid_->curPartner(); }

void UIRoleFateGridBag::watchPresses(const PressRules& rules, std::function<std::optional<uint64_t>(Point)> uidAt)
{
    const auto tapped = [uidAt](const Press& press) { return press.thing ? press.thing : uidAt(press.at).value_or(0); };
    const auto ghost = [](const Press& press) -> Ref<Node> {
        const Player_Mark* mark = g_PlayerMarksManager.getMarkByUId(press.thing);
        return mark ? markPicture(mark->markId) : nullptr;
    };
    auto* presses = add(make<PressRecogniser>(
        rules, PressHandlers{.thingAt = uidAt,
                             .onTap = [=, this](const Press& press) { showTip(tapped(press), press.at); },
                             .onDoubleTap = [=, this](const Press& press) { sendAcross(tapped(press), std::nullopt); },
                             .ghost = ghost,
                             .onDrop = [this](const Press& press) { drop(press.thing, press.at); }}));
    observe(presses, kTeamChanged, [presses] { presses->cancel(); });  // another partner may stand there now
}

void UIRoleFateGridBag::showTip(uint64_t uid, Point at)
{
    HideTips();
    if (!g_PlayerMarksManager.getMarkByUId(uid)) return;
    tip_ = overlay().add(UIMarkTips::ofOwned(uid));
    tip_->hangFrom(at);
}

void UIRoleFateGridBag::HideTips()
{
    if (tip_) tip_->close();
}

// From one half to the other.
void UIRoleFateGridBag::sendAcross(uint64_t uid, std::optional<uint8_t> to) const
{
    const PlayerMarksManager& marks = g_PlayerMarksManager;
    const Player_Mark* mark = marks.getMarkByUId(uid);
    if (!mark) return;
    if (mark->place == MarkPlace::worn) return marks.CmdEquipOff(uid, curPartner(), to);
    if (mark->place == MarkPlace::extensionBag) return marks.CmdRemoveFromExtBag(uid, to);
    if (curPartner() == kExtensionBag) return marks.CmdSaveToExtBag(uid, to);
    marks.CmdEquipOn(uid, curPartner(), to);
}

void UIRoleFateGridBag::drop(uint64_t uid, Point at) const
{
    const Player_Mark* mark = g_PlayerMarksManager.getMarkByUId(uid);
    const MarkCell* inBag = MarkCell::at(bag_, at);
    const MarkCell* cell = inBag ? inBag : grid_->cellAt(at);
    if (!mark || !cell) return;
    if ((mark->place == MarkPlace::bag) != (inBag != nullptr)) return sendAcross(uid, cell->index);
    if (inBag) return g_PlayerMarksManager.CmdMoveMark(curPartner(), uid, cell->index);
    g_PlayerMarksManager.CmdMoveMarkOnBody(uid, curPartner(), cell->index);
}

}  // namespace zav
