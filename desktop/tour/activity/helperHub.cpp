#include "desktop/tour/activity/helperHub.h"

#include "activity/helper/HelperLayer.h"
#include "activity/helper/HelperMenu.h"
#include "desktop/tour/mainui/mainScreen.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {
constexpr int kFirstTabCaption = 12413;

void tapRow(Tour& tour, eHelpTabType tab, const HelperConfig::Tiles& rows, int type)
{
    openHub(tour, tab);
    const auto found = rows.select([&](const stHelperInfo& row) { return row.type == type; });
    tour.expect(!found.empty(), "the hub has such a tile");
    const uint8_t id = found.front()->id;
    if (tab == eHelpTabType::world && rows.size() > HelperMenu::kOnAPage) swipeHub(tour, HelperMenu::pageOf(id) == 0 ? -1 : 1);
    tour.tap(HelperLayer::frameCorner() + HelperMenu::placeOf(id) + HelperMenu::kSize.center());
    tour.settle();
}
}  // namespace

void openHub(Tour& tour, eHelpTabType tab)
{
    tour.waitOutToast();
    if (!HelperLayer::live()) pressButton(tour, MainButton::helper);
    tour.tap(text(kFirstTabCaption + int(tab) - 1));
    tour.settle();
    tour.timesSent(170);
    tour.timesSent(163);
}

void tapTile(Tour& tour, eWorldActivityType tile) { tapRow(tour, eHelpTabType::world, g_HelperConfig.world, int(tile)); }
void tapTile(Tour& tour, GuildActivity tile) { tapRow(tour, eHelpTabType::guild, g_HelperConfig.guild, int(tile)); }
void tapTile(Tour& tour, ePromotionType tile) { tapRow(tour, eHelpTabType::promotion, g_HelperConfig.promotion, int(tile)); }

void swipeHub(Tour& tour, int pages)
{
    const Point middle = HelperLayer::frameCorner() + HelperLayer::kFrame.center();
    tour.drag(middle, middle - Point{100.f * float(pages), 0});
    tour.turn(0.2f);
}

}  // namespace desktop
