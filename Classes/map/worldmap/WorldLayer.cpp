#include "map/worldmap/WorldLayer.h"

#include "Components/questions/Alert.h"
#include "Net/messages/MapMessages.h"
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreLoadView.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "map/figures/WorldRoleView.h"
#include "map/scene/MapScene.h"
#include "map/tasks/TaskController.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kOutOfReach = 2179, kNotDownloaded = 2180;
constexpr const char* kWalk = "walk";

bool isDownloaded(const TeleporterVO& town)
{
    if (town.needlevel <= 1 || town.needlevel < hero().level) return true;
    return AssetsPreDownloadController::getInstance()->isLevelResourceAllLoaded(town.needlevel);
}

}  // namespace

WorldLayer::WorldLayer() : LiveWindow(0)
{
    setCovers(Covers::screen);
    auto* world = put(size().center(), make<UIImage2>(getUISource("world")));
    const float scale = size().width / std::max(world->size().width, 1.f);
    log("world scale %f", scale);
    world->setAnchor(kCentred);
    world->setScale(std::max(scale, 1.f));

    walker_ = add(make<WorldRoleView>(), size().center(), 1);
    for (const TeleporterVO* town : MapTables::getTeleporters())
        if (town->needlevel <= hero().level) addTeleporter(*town, *world);
    closeButton({size().width - 20, size().height - 20}, [this] {
        TaskController::stopRoute();
        unschedule(this, kWalk);
        PopUpManager::removePopUp(this);
    });

    everySixtieth(this, kWalk, [this] { walker_->walking(); });
    observe(this, kWorldWalkOver, [this] { walkOver(); });
    after(this, 0.4f, "route", [this] { followRoute(); });
}

void WorldLayer::onExit()
{
    TouchPanel::onExit();
    log("退出世界地图");
    log("成功退出世界地图");
}

// The table gives its upper left corner on the picture.
void WorldLayer::addTeleporter(const TeleporterVO& town, const Node& world)
{
    const std::string file = getIconSource(town.avatarid);
    icons_.push_back(holdPicture(file));
    auto pressed = make<Sprite>(file);
    pressed->setColor({240, 222, 222});
    auto item = make<MenuItem>(make<Sprite>(file), pressed, nullptr, [this, &town] { menuCallBack(town); });
    const Point half = item->size().center();
    auto* name = item->add(make<BitmapLabel>(town.areaname, "Fonts/InnerWhiteFnt.fnt"), 100);
    name->setAnchor({0.5f, 0});
    name->setPosition(half.x, name->size().height - 3);
    name->setScale(0.9f);

    const Point place = places_[town.id] = world.toParent()({float(town.x) + half.x, float(town.y) - half.y});
    put(place, make<Menu>(Menu::Items{item}));
    if (town.destinationmapid == hero().cityMapId) walker_->setPosition(place);
}

// --- setting out

void WorldLayer::menuCallBack(const TeleporterVO& town)
{
    if (MapScene::isChanging()) return;
    TaskController::stopRoute();
    if (town.destinationmapid == hero().cityMapId && !walker_->isWalking()) return removeSelf();
    walkTo(town);
}

void WorldLayer::followRoute()
{
    const SearchRoldNode* step = TaskController::currentStep();
    if (!step || step->kind != SearchRoldNode::byWorldMap) return;
    const TeleporterVO* town = MapTables::getTeleporterByCityId(step->target);
    if (town && places_.contains(town->id)) return walkTo(*town);
    Alert::show(text(kOutOfReach), 3, kWarningIcon);
    TaskController::stopRoute();
}

void WorldLayer::walkTo(const TeleporterVO& town)
{
    target_ = &town;
    walker_->setDestination(places_[town.id].x, places_[town.id].y);
}

void WorldLayer::walkOver()
{
    if (!isDownloaded(*target_)) {
        PopUpManager::addPopUp(make<PreLoadView>(), true);
        return Alert::show(text(kNotDownloaded), 3, kNewsIcon);
    }
    PSwitchMap::send(target_->destinationmapid);
}

}  // namespace zav
