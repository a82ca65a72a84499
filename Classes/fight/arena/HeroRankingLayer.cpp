#include "fight/arena/HeroRankingLayer.h"

#include "Components/lists/RowList.h"
#include "core/text/commonTexts.h"
#include "fight/arena/ArenaData.h"
#include "fight/arena/powerText.h"

#include <iterator>

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 20005, kRankAndName = 12417, kPower = 12150, kTrend = 12418;
const Rect kTable{10, 12, 210, 170};
constexpr float kHeader = 20, kRowHeight = 24;
constexpr float kLevelX = 118, kPowerX = 153, kTrendX = 190;

Ref<Form> rowOf(const ARENA_ROLE_INFO& player)
{
    constexpr const char* kTrends[] = {"trendUp", "trendDown", "trendKeep"};
    constexpr float y = kRowHeight / 2;
    auto row = make<Form>(Size{kTable.size.width, kRowHeight});
    row->label({18, y}, std::to_string(player.rank), {.color = kRedText, .anchor = kCentred});
    row->label({34, y}, formatText("  %s", player.name));
    row->label({kLevelX, y}, std::to_string(player.level), kCentredText);
    row->label({kPowerX, y}, powerText(player.power), kCentredText);
    if (player.trend < std::size(kTrends)) row->picture({kTrendX, y}, kTrends[player.trend])->setName(kTrends[player.trend]);
    row->box({6, 0, kTable.size.width - 12, 1}, "dividingLine");
    return row;
}

}  // namespace

HeroRankingLayer::HeroRankingLayer() : LiveWindow({230, 225}, "", {.panel = "Lvl3Bk"})
{
    const Point title = box({65, 188, 100, 28}, "popTitleBG")->position();
    bitmapLabel(title, text(kTitle), "torvik")->setScale(1.5f);
    closeButton({206, title.y}, [this] { close(); });

    box(kTable, "PropertyBk");
    const Size view{kTable.size.width, kTable.size.height - kHeader};
    auto* header = put(kTable.origin + Point{0, view.height}, make<Form>(Size{view.width, kHeader}));
    header->box({{}, header->size()}, "npcDialogItemBg")->setOpacity(153);
    header->label({6, kHeader / 2}, text(kRankAndName), {.color = kCreamText, .fontSize = 12});
    for (const auto& [x, heading] : {std::pair(kLevelX, kLevelHead), {kPowerX, kPower}, {kTrendX, kTrend}})
        header->label({x, kHeader / 2}, text(heading), {.color = kCreamText, .fontSize = 12, .anchor = kCentred});

    auto* rows = put(kTable.origin, make<RowList>(view));
    for (const ARENA_ROLE_INFO& player : g_ArenaData.heroRanking) rows->addRow(rowOf(player));
}

void HeroRankingLayer::close()
{
    WindowFrame::close();
    g_ArenaData.onRankingClosed();
}

}  // namespace zav
