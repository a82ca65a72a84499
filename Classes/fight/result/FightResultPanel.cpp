#include "fight/result/FightResultPanel.h"

#include "Components/pictures/figures.h"
#include "Net/messages/BattleReport.h"
#include "core/Feature.h"
#include "core/config/RebornTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"
#include "fight/battle/FightController.h"
#include "fight/battle/lookups.h"
#include "fight/result/SystemCell.h"
#include "map/dungeons/PartnerInfoItem.h"
#include "map/guide/GameGuideController.h"
#include "map/tasks/TaskController.h"
#include "partner/partner.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kReplay = 8011, kConfirm = 8012, kWinners = 9000;
constexpr int kHeldAgainst = 12248, kBeatenBy = 12249, kSilverRobbed = 12250, kFameLost = 12251, kItemGained = 12252;

constexpr int kPriority = -131;
const Rect kPanel{-180, -98, 360, 202};
constexpr float kBesideGuide = 42;  // the middle of what she leaves of the panel
constexpr float kLeftOfTexts = kBesideGuide - 100;
constexpr int kMostRows = 6;
constexpr int kOtherMonsterFight = 2;  // a fight type that differs from kMonsterFight in nothing

bool isPlayer(const FightSide& side) { return side.id == heroId(); }
bool isChallenge(int type) { return type == kArenaFight || type == kBossFight || type == kRobberyFight; }
bool isAgainstMonsters(int type)
{
    return type == kMonsterFight || type == kOtherMonsterFight || type == kStagedFight || type == kBlessedFight ||
           type == kRebirthFight;
}

std::vector<RewardVO> rewardsOf(const FightMsgVO& report, std::initializer_list<RewardType> types)
{
    std::vector<RewardVO> found;
    for (const RewardVO& reward : report.rewards)
        if (std::ranges::count(types, RewardType(reward.type)) > 0) found.push_back(reward);
    return found;
}

template <class Words>
std::string inOneLine(const std::vector<RewardVO>& rewards, Words words)
{
    std::string line;
    for (const RewardVO& reward : rewards) line += (line.empty() ? "" : "  ") + words(reward);
    return line;
}

std::string itemGained(const RewardVO& item)
{
    const std::optional<RewardLook> look = rewardLook(item);
    return look && item.count > 0 ? text(kItemGained, look->name, item.count) : "";
}

}  // namespace

FightResultPanel::FightResultPanel(const FightMsgVO& report) : UIPopupWindow(kPriority)
{
    setName("battle result");
    useSheet("WeakSystem");
    setOrigin(size().center());

    const int type = report.header.type;
    const bool wasAttacked = isPlayer(report.header.defender) && report.result <= kAttackerWon;
    const bool hasWon = report.result == (wasAttacked ? kAttackerLost : kAttackerWon);
    if (type == kStrongholdFight)
        showStrongholdWar(report);
    else if (hasWon && isAgainstMonsters(type))
        showWin(report);
    else if (hasWon && isChallenge(type))
        showChallengeWin(report, wasAttacked);
    else if (!hasWon && report.result <= kRebirthNotPassed)
        showDefeat(report, wasAttacked);
    addButtons();
}

void FightResultPanel::onExit()
{
    UIPopupWindow::onExit();
    GameGuideController::removeMaskBgLayer();
}

// --- what they share

void FightResultPanel::addHeadline(std::string_view frame)
{
    picture({-35, kPanel.top()}, "glowCloudLeft")->setAnchor({1, 0.5f});
    picture({35, kPanel.top()}, "glowCloudRight")->setAnchor({0, 0.5f});
    picture({0, kPanel.top() + 6}, frame)->setName(std::string(frame));
}

void FightResultPanel::addGuide(const std::string& girl)
{
    useSheet(girl);
    put({kPanel.left() + 42, 2}, blinkingFigure(girl));
}

void FightResultPanel::addButtons()
{
    const Point replay{-48.5f, kPanel.bottom() - 24}, confirm{48.5f, replay.y};
    pictureButton(replay, "fightReplayBtnBg_A", "fightReplayBtnBg_B", [] { post(kReplayFight); })->setName("replay");
    pictureButton(confirm, "fightSubmitBtnBg_A", "fightSubmitBtnBg_B", [] {
        post(kCloseFightResult, 0);
    })->setName("leave battle");
    bitmapLabel(replay, text(kReplay), "torvik");
    bitmapLabel(confirm, text(kConfirm), "torvik");
}

// --- wins

void FightResultPanel::showWin(const FightMsgVO& report)
{
    box(kPanel, "fightPanelBg");
    addHeadline("winIcon");
    picture({-148, 55}, "rewardIcon");
    label({-120, 53}, text(kWinners), {.color = kBlackText})->setShadow(false);
    box({-165, 30, 330, 2}, "dividingLine");

    int rows = 0;
    if (isPlayer(report.header.attacker)) {
        const std::vector<RewardVO> gains = rewardsOf(report, {RewardType::experience});
        const bool hadSceneBuff = std::ranges::any_of(report.rewards, &RewardVO::extra);
        for (const PlayerPartner* partner : defaultLineUp())
            if (rows < kMostRows)
                addPartnerRow(rows++)->setPartnerInfo(*partner, gains.empty() ? 0 : gains.back().count, hadSceneBuff);
        return;
    }
    const FightSide& winner = report.header.attacker;
    const auto isLeader = [&](const Friends& fighter) { return fighter.templateId == winner.templateId; };
    std::vector<Friends> team = report.fighters;
    std::erase_if(team, [](const Friends& fighter) { return !isSlot(fighter.slot) || isOnTheRight(fighter.slot); });
    std::stable_partition(team.begin(), team.end(), isLeader);
    for (const Friends& one : team)
        if (rows < kMostRows)
            addPartnerRow(rows++)->setFriendsInfo(one.templateId, one.level, isLeader(one) ? winner.name : "");
}

PartnerInfoItem* FightResultPanel::addPartnerRow(int index)
{
    return put({-162 + 109 * float(index % 3), -24 - 54 * float(index / 3)}, make<PartnerInfoItem>());
}

void FightResultPanel::showChallengeWin(const FightMsgVO& report, bool hasHeld)
{
    const Rect scroll{-125, kPanel.bottom() + 6, 250, kPanel.size.height - 16};
    box(scroll, "failPanelBg");
    picture({0, scroll.top()}, "scrollAxis");
    picture({0, scroll.bottom()}, "scrollAxis");
    addHeadline("winIcon");

    const auto strip = [this](float y, const std::string& words, Color color) {
        picture({0, y}, "yueliBg");
        auto* shown = label({0, y}, words, {.fontSize = 12, .anchor = kCentred});
        shown->setColor(color);
        if (color == kRed) shown->setOutline(0.75f, kWhite);
    };
    if (hasHeld) return strip(0, text(kHeldAgainst, report.header.attacker.name), getLabelColorByType(kGreenText));
    picture({0, 40}, "rewardIcon");
    strip(-2, inOneLine(rewardsOf(report, {RewardType::silver}), TaskController::getRewardStr), kYellow);
    strip(-40, inOneLine(rewardsOf(report, {RewardType::fame, RewardType::guildContribution}), TaskController::getRewardStr),
          kRed);
}

// --- defeats

void FightResultPanel::showDefeat(const FightMsgVO& report, bool wasAttacked)
{
    const int type = report.header.type;
    const bool missedCondition = type == kRebirthFight && report.result == kRebirthNotPassed;
    box(kPanel, "fightPanelBg")->setShader(grayShader());
    addHeadline("failIcon");
    addGuide("girl02");
    picture({kBesideGuide - 5, 54}, missedCondition ? "Rebirth_tishi" : "fightDialog");
    addAdvice();
    box({kLeftOfTexts - 10, -34, 220, 2}, "dividingLine");

    if (missedCondition)
        addCondition(report.header.rebirthCopyId);
    else if (type == kArenaFight && wasAttacked)
        label({kBesideGuide, -60}, text(kBeatenBy, report.header.attacker.name), {.color = kGreenText, .anchor = kCentred})
            ->setOutline(0.75f);
    else if (type == kArenaFight || type == kBossFight || (type == kRobberyFight && wasAttacked))
        addConsolation(report, type == kRobberyFight);
}

void FightResultPanel::addAdvice()
{
    Node* place = put({kLeftOfTexts, -26}, make<Node>());
    observe(place, kWeakestSystemKnown, [place] {
        place->removeAll();
        place->add(make<SystemCell>(FightController::getInstance()->lowestWeakSystem()));
    });
    picture({kLeftOfTexts - 10, 0}, "arrow")->run(repeatForever(sequence(fadeOut(0.5f), fadeIn(0.5f))));
    FightController::sendWeakSystemProtocolForData();
}

void FightResultPanel::addConsolation(const FightMsgVO& report, bool wasRobbed)
{
    float y = -30;
    const auto line = [&](const std::string& caption, const std::vector<RewardVO>& rewards) {
        if (rewards.empty() && !wasRobbed) return;
        y -= 17;
        bitmapLabel({kLeftOfTexts, y}, caption, "contentFnt")->setAnchor({0, 0.5f});
        label({kBesideGuide - 8, y}, std::to_string(rewards.empty() ? 0 : rewards.back().count),
              {.color = kBlackText, .fontSize = 12})
            ->setShadow(false);
    };
    const std::vector<RewardVO> standing = rewardsOf(report, {RewardType::fame, RewardType::guildContribution});
    const bool isFame = standing.empty() || RewardType(standing.back().type) == RewardType::fame;
    line(wasRobbed ? text(kSilverRobbed) : getLanguageById("获得银两:"), rewardsOf(report, {RewardType::silver}));
    line(wasRobbed && isFame ? text(kFameLost) : getLanguageById(isFame ? "获得声望:" : "获得贡献度:"), standing);
    label({kLeftOfTexts, y - 16}, inOneLine(rewardsOf(report, {RewardType::item}), itemGained), {.color = kGreenText})
        ->setOutline(0.75f);
}

void FightResultPanel::addCondition(uint32_t rebirthCopyId)
{
    put({kLeftOfTexts - 16, -61}, createBMFontWith("条件", "Fonts/contentFnt.fnt"));
    auto* condition = label({kLeftOfTexts + 7, -61}, RebornTables::getRebornCharpterDes(rebirthCopyId), {.color = kBlackText});
    condition->setStringSize({210, 30}, Align::left, VAlign::center);
    condition->setShadow({0.5f, -0.5f}, {185, 185, 185});
}

// --- the stronghold war: whoever watches, it says who won

void FightResultPanel::showStrongholdWar(const FightMsgVO& report)
{
    box(kPanel, "fightPanelBg");
    addGuide("girl03");
    picture({kBesideGuide, 56}, "familyFortWords");
    const Rect badge = picture({kBesideGuide, -16}, "failyFortWinIcon")->bounds();
    if (report.result > kAttackerWon) return;
    const FightMsg& header = report.header;
    const bool attackerWon = report.result == kAttackerWon;
    label({badge.left() - 5, -16}, (attackerWon ? header.attacker : header.defender).name,
          {.color = kGreenText, .fontSize = 12, .anchor = {1, 0.5f}})
        ->setOutline(0.75f);
    label({badge.right() + 5, -16}, (attackerWon ? header.defender : header.attacker).name,
          {.color = kGreenText, .fontSize = 12})
        ->setOutline(0.75f);
}

}  // namespace zav
