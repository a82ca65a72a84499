/*
 * Shows one group of a rebirth chapter at a chosen difficulty and lets the hero buy bonuses for it
 * and fight. A tab only sends a request and notes it in asked_; the reply replaces info_, from
 * which texts, rewards, battles and permissions are worked out anew. A bought bonus comes back by
 * a notification of its own. Taps pass through takesTap first, which closes an open help and holds
 * back taps that follow too quickly.
 */
#include "fight/rebirth/RFightView.h"

#include "Components/pictures/UIRewardItemNode.h"
#include "Components/windows/PartnerTips.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "fight/arena/ArenaData.h"
#include "fight/rebirth/RebornPropTipView.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapDataProxy.h"

#include <functional>
#include <ranges>

namespace zav {

using namespace engine;

namespace {

constexpr int kFight = 11008, kLevelAndPower = 40008;
constexpr float kRewardStep = 60;

struct BattleRow {
    const char *name, *level, *replay;
};
constexpr BattleRow kBattleRows[] = {{"R_name_label1", "R_level_label1", "R_first_btn"},
                                     {"R_name_label2", "R_level_label2", "R_least_btn"}};

std::string purse(int name, uint32_t amount) { return formatText("%s:%s", text(name), Util::monetarySimplification(amount)); }

}  // namespace

RFightView::RFightView(uint32_t chapterId, const ProtocolRebirthInfo& group)
    : LiveWindow("UIStudio/h2_1.json"), chapterId_(chapterId), group_(group)
{
    addTabs();
    widgetText("gold_label", [] { return purse(kGoldName, hero().gold); });
    widgetText("yueli_label", [] { return purse(kInsightName, hero().sophisticate); });
    widgetTap("R_help_btn", [this] {
        const std::vector<std::string>& helps = RebornTables::rebornHelps;
        if (takesTap() && !helps.empty() && !helps.front().empty()) UIMountainTips::show(this, helps.front());
    });
    widgetText("des_label", [this] { return copy() ? copy()->describe : ""; });
    rewards_ = put("reward_layer", make<Node>());
    addBonuses();
    addBattles();
    const auto back = [this] {
        if (takesTap()) close();
    };
    addButtons(kBackCaption, back, kFight, [this] { fight(); },
               {.enabledIf = [this] { return mayFight(); }, .waitsFor = PSwitchMap::code});

    observe<ProtocolRebirthGroupInfo>(this, kRebirthGroupTold, &RFightView::changeFightMsg);
    // Takes over the bonuses alone, so difficulty, battles and rewards stay those of the last
    // group reply.
    observe<ProtocolRebirthGroupInfo>(this, kRebirthBonusBought, [this](const auto& group) {
        info_.bonuses = group.bonuses;
        changeBuff();
    });
    refreshOn(kGoldChanged);
    refreshOn(kSophisticationChanged);
    refreshOn(kAwaitedChanged);
    // Opens on the difficulty after the last one earned, so one star leads to 2; with the stars of
    // kHeroRebirth it starts again at kCommonRebirth. This comes last because it refreshes what
    // was set up above.
    setSelectedIndex(uint8_t(group.stars < kHeroRebirth ? group.stars + 1 : kCommonRebirth));
}

// The selected tab is the one that is disabled. After a refusal it is that of the last reply again.
void RFightView::addTabs()
{
    uint8_t difficulty = kNoDifficulty;
    for (const char* tab : {"R_common_btn", "R_kunnan_btn", "R_hero_btn"}) {
        // Counted up before use, so the tabs stand for the values just after kNoDifficulty. Each
        // function copies the value of its own round.
        ++difficulty;
        widgetTap(tab, [=, this] { setSelectedIndex(difficulty); },
                  {[=, this] { return difficulty != (isUnanswered(RebornController::kGroup) ? asked_ : info_.difficulty); }});
    }
}

void RFightView::addBonuses()
{
    showBonus("R_attack_label", info_.bonuses[kAttackBonus]);
    showBonus("R_defense_label", info_.bonuses[kDefenceBonus]);
    showBonus("R_blood_label", info_.bonuses[kHitPointBonus]);
    const Usable usable{[this] { return mayFight(); }};
    widgetTap(
        "R_yueli_btn@", [this] { buy(false); }, usable);
    widgetTap(
        "R_gold_btn@", [this] { buy(true); }, usable);
}

void RFightView::addBattles()
{
    const auto isTold = [this] { return info_.difficulty != kNoDifficulty; };
    showIf(&widget("R_fightMsgContainer"), isTold);
    showIf(&widget("R_fight"), isTold);
    showIf(&widget("R_fight_tips"), std::not_fn(isTold));
    for (size_t i = 0; i < std::size(kBattleRows); ++i) {
        // Looked up again at each call, since a reply replaces info_ and a kept pointer into its
        // battles would dangle. Null when fewer battles are told than there are rows.
        const auto battle = [this, i] { return i < info_.battles.size() ? &info_.battles[i] : nullptr; };
        widgetText(kBattleRows[i].name, [=] { return battle() ? battle()->name : ""; });
        widgetText(kBattleRows[i].level, [=] {
            return battle() ? text(kLevelAndPower, battle()->level, Util::monetarySimplification(battle()->power))
                            : RebornTables::rebornLimits.firstblood;
        });
        Widget& replay = widgetTap(kBattleRows[i].replay, [=, this] {
            if (takesTap() && battle()) ArenaData::CmdCheckBattleReport(battle()->reportId);
        });
        showIf(&replay, [=] { return battle() != nullptr; });
    }
}

// --- what the server tells

void RFightView::setSelectedIndex(uint8_t difficulty)
{
    if (!takesTap()) return;
    // Set before the refresh, in which the tabs follow asked_ as long as the request is
    // unanswered. Until the reply comes, info_ still describes the previous difficulty.
    asked_ = difficulty;
    RebornController::CmdGroup({chapterId_, group_.id, difficulty});
    refresh();
}

void RFightView::changeFightMsg(const ProtocolRebirthGroupInfo& info)
{
    // Must come first, as both calls below work from the new info_.
    info_ = info;
    showRewards();
    changeBuff();
}

void RFightView::changeBuff()
{
    refresh();
    post(kRebirthBonusesChanged, info_);
}

void RFightView::showRewards()
{
    rewards_->removeAll();
    const Point middle = widget("reward_layer").size().center();
    if (info_.isCleared) {
        rewards_->add(make<Sprite>(getUISpriteFrame("Rebirth_all_pass")), middle)->setName("cleared");
    } else if (const ConfigCopyVO* row = copy() ? MapTables::getCopyInfoById(copy()->subdungeon) : nullptr) {
        // Twice the middle is the full width of the layer. A copy that the tables lack leaves the
        // layer empty.
        rewards_->add(rewardIcons(row->rewards | std::views::values, kRewardStep, 2 * middle.x), middle);
    }
}

const RebornCopyInfo* RFightView::copy() const
{
    const RebornChapterCopyGroupInfo* row = RebornTables::getRebornGroupInfo(chapterId_, group_.id);
    // Difficulties count from 1 and copies from 0, so 2 means copies[1]. The value comes from the
    // server and is checked against both ends before it is used as an index.
    if (!row || info_.difficulty == kNoDifficulty || info_.difficulty > row->copies.size()) return nullptr;
    return &row->copies[info_.difficulty - 1u];
}

// --- what the player does

bool RFightView::takesTap()
{
    // Has effects even when it answers no: the help is closed before the pause is tested. Callers
    // therefore ask it first and look at their own conditions afterwards.
    if (auto* help = UIMountainTips::live()) help->close();
    return tapping_.take(kTapPause);
}

// A difficulty needs the stars of those before it.
bool RFightView::mayFight() const
{
    // One star allows difficulties 1 and 2. While a request is open the answer is no, because
    // info_ may belong to another tab.
    return !isUnanswered(RebornController::kGroup) && info_.difficulty != kNoDifficulty && !info_.isCleared &&
           info_.difficulty <= group_.stars + 1;
}

void RFightView::buy(bool withGold)
{
    if (!takesTap()) return;
    if (info_.areAllCapped()) return RebornPropTipView::tellAllCapped();
    // Uses the difficulty that was told, not asked_, so the stage matches the bonuses handed over
    // with it.
    const RebirthStage stage{chapterId_, group_.id, info_.difficulty};
    PopUpManager::addPopUp(make<RebornPropTipView>(stage, info_, withGold));
}

void RFightView::fight()
{
    if (takesTap() && copy()) enterCopyMap({.copyId = copy()->subdungeon, .star = 1}, false);
}

void RFightView::close()
{
    // Posted while the page still stands, before the base class closes it.
    post(kRebirthPageLeaves);
    RebirthPage::close();
}

}  // namespace zav
