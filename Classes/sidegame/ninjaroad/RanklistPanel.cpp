#include "sidegame/ninjaroad/RanklistPanel.h"

#include "Components/lists/RowList.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTitle = 2171, kNameHead = 2172, kScoreHead = 2173, kRulesHead = 2174, kRules = 2175, kStanding = 2176,
              kWeeklyHead = 2177, kNeeded = 2178;
constexpr Size kPanel{433, 300};
constexpr Point kHanging{0, 1};
constexpr float kLeft = 190;

// On the light panel, where green needs a darker shade.
void write(Form& form, Point at, const std::string& words, const TextLook& look)
{
    ShaderLabelFX* line = form.label(at, words, look);
    line->setShadow(false);
    if (look.color == kGreenText) line->setColor({0, 120, 0});
}
}  // namespace

Ref<Node> rankRow(const RankItemData& member, bool showsRank)
{
    const TextLook look{.color = member.playerId == heroId() ? kYellowText : kWhiteText, .anchor = {0.5f, 0}};
    const float x = showsRank ? 17 : 0;
    auto row = make<Form>(Size{160, 18});
    if (showsRank) row->label({x, 0}, std::to_string(member.rank), look);
    row->label({x + 55, 0}, member.name, look);
    row->label({x + 116, 0}, std::to_string(member.score), look);
    return row;
}

RanklistPanel::RanklistPanel(const PFamilyScoreInfo& standing) : LiveWindow(kPanel, text(kTitle))
{
    countAsWindow();
    addRanking(standing.ranks);
    box({176, 38, 245, 210}, "activitypanelbg");
    write(*this, {298, 238}, text(kRulesHead), {.color = kBlackText, .anchor = kCentred});
    write(*this, {kLeft, 229}, text(kRules), {.color = kBlackText, .anchor = kHanging, .wrapsAt = 218});
    addRewards(standing.level, standing.count);
    button({kPanel.width / 2, 20}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
}

void RanklistPanel::addRanking(const std::vector<RankItemData>& ranks)
{
    box({10, 38, 160, 210}, "UIAreaBk");
    label({28, 238}, text(kRankHead), kCentredText);
    label({82, 238}, text(kNameHead), kCentredText);
    label({144, 238}, text(kScoreHead), kCentredText);
    auto* list = put({10, 42}, make<RowList>(Size{160, 188}));
    for (const RankItemData& member : ranks) list->addRow(rankRow(member, true));
}

void RanklistPanel::addRewards(int level, uint32_t count)
{
    const NinjaDataProxy& data = *NinjaDataProxy::getInstance();
    write(*this, {kLeft, 180}, text(kStanding, level, count), {.color = kBlackText});
    float y = 180;
    bool isMarked = false;
    for (const NinjiaConfigRewardInfo& tier : data.getFamilyReward(level)) {
        const bool isReached = int64_t(count) > tier.passing && !std::exchange(isMarked, true);
        write(*this, {kLeft, y -= 14.5f}, tier.des + (isReached ? "√" : ""),
              {.color = isReached ? kGreenText : kBlackText, .fontSize = 8});
    }
    write(*this, {kLeft, 113}, text(kWeeklyHead), {.color = kBlackText});
    write(*this, {kLeft, 100}, text(kNeeded, data.passing),
          {.color = count >= data.passing ? kGreenText : kRedText, .fontSize = 8});
    std::string weekly;
    for (const auto& [rank, des] : data.getFamilyWeekRankReward()) weekly += des + "\n";
    write(*this, {kLeft, 91}, weekly, {.color = kBlackText, .fontSize = 8, .anchor = kHanging});
}

}  // namespace zav
