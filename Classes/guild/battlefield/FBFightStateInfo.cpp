#include "guild/battlefield/FBFightStateInfo.h"

#include "Components/buttons/UIAnimationMenu.h"
#include "guild/battlefield/FBFightAnimation.h"
#include "guild/battlefield/FBHeaderIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kAttackersLeft = 12179, kDefendersLeft = 12180;
constexpr Size kPanel{360, 110};
const Rect kRoad{5, 5, 285, 32};
constexpr Point kDefenders{55, 81}, kAttackers{240, 81}, kBetween{147.5f, 73};
constexpr Point kNextFighter{324, 84};

const StrongHoldInfo& battle() { return g_FamilyBattleData.battle(); }

void drawSides(Form& part)
{
    const auto draw = [&](Point at, const WarFamily& family, int countText, uint8_t count) {
        part.picture(at, "fbFamilyNameBG");
        part.label(at, family.name, kCentredText);
        if (!battle().isDecided()) part.put(at + Point{0, 17}, markedText(countText, kYellowText, {count}));
    };
    draw(kDefenders, battle().defender, kDefendersLeft, battle().defenderCount);
    draw(kAttackers, battle().attacker, kAttackersLeft, battle().attackerCount);

    const uint32_t buffId = battle().attackerBuffId;
    if (const auto* buff = buffId ? g_FamilyBattleConfig.getFamilyBattleBuffConfig(uint8_t(buffId)) : nullptr)
        part.label(kAttackers - Point{0, 15}, buff->name, {.color = kGreenText, .fontSize = 8, .anchor = kCentred});
}

}  // namespace

FBFightStateInfo::FBFightStateInfo() : Form(kPanel)
{
    box({{}, kPanel}, "bgPanel_B2");
    const bool commands = g_FamilyBattleData.getMyView() == WarView::attackLeader;
    if (!commands) setOrigin({kPanel.width / 2 - kRoad.center().x, 0});  // nothing stands beside the road
    picture(kRoad.center(), "fbFightBG1");
    redrawn({}, drawSides);
    showIf(picture(kBetween, "fbVS"), [commands] { return !commands || battle().isDecided(); });
    if (commands) addCommand();
    animation_ = put({0, 0}, make<FBFightAnimation>(FBFightAnimation::Places{kRoad, kAttackers, kDefenders}));
    refreshOn(kAttackerChosen);
    refreshOn(kAttackFought);
}

void FBFightStateInfo::addCommand()
{
    auto attack = make<UIAnimationMenu>(SpriteFrameManager::getFightFrames("fbFightBtn"), 0.2f, "fbFightBtn_2", [this] {
        if (!animation_->isPlaying() && battle().readyAttackerId != 0) g_FamilyBattleData.sendAttack();
    });
    const auto goesOn = [] { return !battle().isDecided(); };
    showIf(put(kBetween - attack->getMenuSize().center(), attack), goesOn);
    auto* caption = bitmapLabel(kBetween - Point{0, 13}, getLanguageById("进击"), "contentFnt");
    caption->setScale(1.2f);
    showIf(caption, goesOn);

    bitmapLabel({kNextFighter.x, 97}, getLanguageById("攻方出阵"), "contentFnt");
    constexpr Size kFrame = FBHeaderIcon::kFrame;
    box({kNextFighter - Point{kFrame.width / 2, kFrame.height}, kFrame}, "HeadImgBk");
    redrawn(kNextFighter, [](Form& part) {
        if (const FightRoleInfo* fighter = battle().readyAttacker()) part.add(make<FBHeaderIcon>(*fighter));
    });
}

}  // namespace zav
