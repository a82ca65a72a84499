// The operator publishes new resources: before a launch, and during play with the tables of a timed activity.
#include "Net/BlowFish.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapModelLocator.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/UpdateFolder.h"
#include "core/text/formatText.h"
#include "core/ui/MapBackground.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"
#include "items/shops/ShopWindow.h"
#include "sandbox/World.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace zav;

namespace {

constexpr uint16_t kNewResources = 5010, kActivityIsOver = 5012;
constexpr uint32_t kFirstTown = 1, kPeddler = 1990, kFireworks = 1901, kNewFireworks = 1990;

constexpr const char* kNpcs = R"(<config>
    <npcs><npc id="1990" name="灯市货郎" type="0" dialog="灯市只开这几天，错过就要等明年喽。" modelid="25">
        <function functionid="10" functionparameter="1" describe="逛逛灯市"/></npc></npcs>
    <points><point npcid="1990" name="灯市货郎" mapid="1" centerx="3" centery="4"/></points></config>)";
constexpr const char* kItems = R"(<config><items>
    <item id="1990" type="1" name="流星花火" commenttext="只在灯市上才有的花火。" iconid="item1990" quality="5" goldprice="30"/>
    </items></config>)";
constexpr const char* kShopWith = R"(<config><shops><shop shopid="1">
    <goods goodsid="%d" saletype="2"/><goods goodsid="1802" saletype="2"/></shop></shops></config>)";

using Files = std::map<std::string, std::string>;

std::string packaged(const std::string& name) { return engine::files().read("assets/" + name).value(); }
std::string table(const std::string& xml) { return g_pXmlBlowFish().encipher(xml); }
bool isInstalled(const char* version) { return engine::userDefaults().text(UpdateFolder::kVersion) == version; }

void serve(Tour& tour, const std::string& name, const std::string& bytes)
{
    engine::writeFile(tour.world().web.files() / "resources" / name, bytes);
}

// The game has every version before it, so the manifest needs to list no other.
void publish(Tour& tour, const char* version, const Files& files)
{
    std::string listed;
    for (const auto& [name, bytes] : files) {
        serve(tour, name, bytes);
        listed += formatText(R"(<file file="%s" type="update"/>)", name);
    }
    serve(tour, "manifest.xml",
          formatText(R"(<assets><newest max_version="%s"/><files version="%s">%s</files></assets>)", version, version, listed));
}

// The player is called away while the files come, and the phone cuts a link meanwhile.
void publishDuringPlay(Tour& tour, const char* version, const Files& files)
{
    publish(tour, version, files);
    tour.world().web.fail("/resources/Config/", sandbox::Fault::half, 1);
    bool hasBegun = false;
    engine::Owner listener;
    engine::observe(&listener, "assets_update_begin", [&] { hasBegun = true; });
    tour.server().withVisit([](sandbox::Visit& visit) { visit.send(kNewResources); });
    tour.waitUntil("the update begins", [&] { return hasBegun; });
    tour.expect(!isInstalled(version), "its files are on their way");
    tour.goToBackground(60);
    tour.waitUntil("the update is in place", [=] { return isInstalled(version); });
    tour.turn();  // the activity's tables are read beside the game
}

// The update brings the table. The strips that it names come when the town is entered.
void autumnInTown(Tour& tour)
{
    std::string maps = g_pXmlBlowFish().decipher(packaged("Config/map.dat"));
    ResourceManager::string_replace(maps, R"(filetype="village")", R"(filetype="newmaples")");
    publish(tour, "1_1", {{"Config/map.dat", table(maps)}});
    for (const std::string& name : engine::files().packageEntries())
        if (name.starts_with("Map/maples_")) serve(tour, "Map/new" + name.substr(name.find('/') + 1), packaged(name));

    tour.reachStartPage();
    tour.expect(isInstalled("1_1"), "the launch has brought the update");
    const size_t strips = getMapStrips(MapModelLocator::getMapInfoByMapId(kFirstTown)).size();
    tour.enterAsVeteran();
    tour.expect(tour.world().web.requests("Map/newmaples_").size() == strips, "each new strip was fetched once");
    tour.picture("the town after an update");
}

void lanternFair(Tour& tour)
{
    publishDuringPlay(tour, "1_2",
                      {{"Config/activity_npc.dat", table(kNpcs)},
                       {"Config/activity_item.dat", table(kItems)},
                       {"Config/activity_shop.dat", table(formatText(kShopWith, kNewFireworks))},
                       {"Icon/item1990.png", packaged("Icon/item1901.png")}});
    tour.onServer(
        [](sandbox::Visit& visit) { visit.send(PSVRMonsterAppear::code).u16(1).u64(kPeddler).u32(kPeddler).u16(3).u16(4); });
    talkTo(tour, kPeddler);
    tour.picture("the activity's NPC");
    tour.tap("逛逛灯市");
    tour.see("buy 流星花火");
    tour.picture("its shop");

    publishDuringPlay(tour, "1_3", {{"Config/activity_shop.dat", table(formatText(kShopWith, kFireworks))}});
    tour.expect(!UIActivityShopBag::live(), "a shop with the old wares closes");
    chooseAt(tour, kPeddler, "逛逛灯市");
    tour.see("buy 满堂彩");
    tour.seeNo("buy 流星花火");

    tour.onServer([](sandbox::Visit& visit) { visit.send(kActivityIsOver); });
    tour.seeNo("buy 满堂彩");
}

}  // namespace

void updateTour(Tour& tour)
{
    autumnInTown(tour);
    lanternFair(tour);
}

}  // namespace desktop
