#include "guild/spoils/FBRewardHolds.h"

#include "Components/windows/PartnerTips.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kAboutYield = 12218, kAboutSpoils = 12219, kOwned = 12220, kDefenceWon = 12221, kAttackWon = 12223,
              kHandedOutIn = 12225;  // the text of a lost battle follows that of a won one
constexpr Size kRow{190, 40};

const SpoilsInfo& spoils = g_FamilyBattleData.spoils;

class UIFBRewardTips : public PaperTip {  // takes the next touch, and goes
public:
    UIFBRewardTips(const std::string& title, const std::string& help)
    {
        takeTouches(-129);
        setCovers(Covers::screen);
        ShaderLabelFX* body = label({8, 10}, help, {.color = kBlackText, .anchor = {0, 0}, .wrapsAt = 184});
        ShaderLabelFX* head =
            label({100, body->size().height + 22}, title, {.color = kBlackText, .fontSize = 12, .anchor = kCentred});
        for (ShaderLabelFX* ink : {head, body}) ink->setShadow(false);
        addPaper({200, body->size().height + 38});
    }

    bool touchBegan(const Touch&) override
    {
        removeSelf();
        return true;
    }
};

const FamilyBattle_Forts* fortIfAny(uint32_t holdId) { return holdId != 0 ? fortOf(holdId) : nullptr; }

}  // namespace

std::string timeText(int textId, unsigned seconds) { return text(textId, seconds / 3600, seconds % 3600 / 60, seconds % 60); }

FBRewardHolds::FBRewardHolds(Size size, std::function<void()> onOwnHold) : Form(size)
{
    const TextLook paragraph{.anchor = {0, 1}, .wrapsAt = size.width - 20};
    const float middle = size.height / 2;
    label({10, size.height - 8}, text(kAboutYield), paragraph);
    label({10, size.height - 40}, text(kAboutSpoils), paragraph);
    if (const FamilyBattle_Forts* fort = fortIfAny(spoils.ownHoldId)) {
        addRow(middle + 24, fort->name + text(kOwned), std::move(onOwnHold));
        addHelp(middle + 24, *fort, g_FamilyBattleConfig.help(&FamilyBattle_QuestionMark::des4));
    }
    box({1, middle - 8, size.width - 2, 6}, "dividingLine2");
    addBattles(middle - 32);
    countdown(
        {size.width / 2, 9}, [] { return spoils.autoReward.left(); }, {.color = kYellowText, .anchor = kCentred},
        [](unsigned seconds) { return seconds > 0 ? timeText(kHandedOutIn, seconds) : ""; });
}

// Only the first has a help mark.
void FBRewardHolds::addBattles(float y)
{
    const float first = y;
    for (const auto& [battle, wonText] : {std::pair(spoils.defended, kDefenceWon), std::pair(spoils.attacked, kAttackWon)}) {
        const FamilyBattle_Forts* fort = fortIfAny(battle.holdId);
        if (!fort) continue;
        addRow(y, fort->name + (battle.lost <= 1 ? text(wonText + battle.lost) : ""),
               [id = battle.holdId] { FamilyBattleData::cmdWinnerRewardInfo(id); });
        if (y == first) addHelp(y, *fort, g_FamilyBattleConfig.help(&FamilyBattle_QuestionMark::des5));
        y -= kRow.height + 5;
    }
}

void FBRewardHolds::addRow(float y, const std::string& caption, std::function<void()> onTap)
{
    const auto plate = [](const char* frame) { return make<NineSlice>(getUISpriteFrame(frame), kRow); };
    const Point middle{size().width / 2, y};
    touchable(middle, plate("FriendItemBk"), std::move(onTap), plate("FriendItemBkFocus"));
    label(middle, caption, kCentredText);
}

void FBRewardHolds::addHelp(float y, const FamilyBattle_Forts& fort, const std::string& help)
{
    helpButton({(size().width + kRow.width) / 2 + 19, y}, [this, title = fort.name, help] {
        auto tip = make<UIFBRewardTips>(title, help);
        add(tip, size().center() - tip->size().center());
    });
}

}  // namespace zav
