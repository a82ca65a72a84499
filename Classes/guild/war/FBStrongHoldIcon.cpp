#include "guild/war/FBStrongHoldIcon.h"

#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {

constexpr float kBannerHeight = 14;

// The hero's part in its coming battle; "" when he has none.
std::string_view sideMark(const StrongHoldInfo& hold)
{
    const eStringHoldType phase = g_FamilyBattleData.holdState;
    if (!hold.hasBothSides()) return "";
    if (phase == eStringHoldType::fighting && hold.attacker.isMine()) return "fbAttIcon";
    const bool isThreatened = phase == eStringHoldType::prepare || phase == eStringHoldType::fighting;
    return isThreatened && hold.defender.isMine() ? "fbDefIcon" : "";
}

}  // namespace

FBStrongHoldIcon::FBStrongHoldIcon(uint32_t holdId, std::function<void()> onTap) : Form(Size{})
{
    const FamilyBattle_Forts* fort = fortOf(holdId);
    if (!fort) return;
    MenuItem* building = pictureButton({0, 0}, formatText(fort->icon1, holdId), formatText(fort->icon2, holdId), onTap);
    building->setName(formatText("hold%u", holdId));
    setShut(!onTap);

    const StrongHoldInfo* hold = g_FamilyBattleData.hold(holdId);
    if (!hold) return;
    const float y = (building->size().height + kBannerHeight) / 2;
    if (const WarFamily& keeper = hold->defender ? hold->defender : hold->owner)
        addBanner(-y, "fbDefFamilyBG", keeper.name, hold->wasWonBy(hold->defender));
    if (hold->attacker) addBanner(y, "fbAttFamilyBG", hold->attacker.name, hold->wasWonBy(hold->attacker));
    if (const std::string_view mark = sideMark(*hold); !mark.empty()) picture({0, 0}, mark)->setName(std::string(mark));
}

void FBStrongHoldIcon::addBanner(float y, std::string_view frame, const std::string& family, bool hasWon)
{
    picture({0, y}, frame);
    label({8, y}, family, {.fontSize = 8, .anchor = kCentred});
    if (hasWon) winnerMark(*this, {-26, y});  // over the banner's sign
}

Ref<Sprite> FBStrongHoldIcon::createIcon(uint32_t holdId)
{
    return make<Sprite>(getUISpriteFrame(formatText("fbIcon%u_1", holdId)));
}

}  // namespace zav
