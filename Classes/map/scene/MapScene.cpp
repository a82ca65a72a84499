#include "map/scene/MapScene.h"

#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow.h"
#include "Components/questions/spendGold.h"
#include "Components/windows/LoaderManager.h"
#include "Components/windows/UIWindow2.h"
#include "Net/messages/MapMessages.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/app/Shell.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "core/resources/SoundController.h"
#include "core/text/Language.h"
#include "core/ui/MapBackground.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/TipsManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"
#include "login/account/PlatformManager.h"
#include "login/account/TarnwickUserMannager.h"
#include "mainui/mainui.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/figures/RoleView.h"
#include "map/guide/GuideLayer.h"
#include "map/guide/Tutorial.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapBattles.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapFigures.h"
#include "map/scene/MapLoader.h"
#include "map/scene/PropertyUpShowController.h"
#include "map/scene/SceneMessages.h"
#include "map/scene/SceneTips.h"
#include "map/scene/ScrollMapLayer.h"
#include "map/scene/TouchLayer.h"
#include "map/story/PlotController.h"
#include "map/tasks/TaskController.h"
#include "partner/partner.h"

namespace zav {

using namespace engine;

MapScene* g_MapScene = nullptr;

namespace {

constexpr int kVigourNotOpen = 2150, kNoPurchasesLeft = 2151;
constexpr int kUsualVigourCost = 5;
constexpr int kBattleDepth = 4;

void takeAway(Weak<Node>& node)
{
    if (node) node->removeSelf();
    node = nullptr;
}

}  // namespace

// --- coming and going

void MapScene::enterToStage()
{
    LoaderManager::removeLoader();
    SoundController::getInstance()->exit();
    director().run(make<MapScene>(), 0.4f);
}

MapScene::MapScene()
{
    g_MapScene = this;
    PlatformManager::showFloatButton(0, 0, true);
    SpriteFrameManager::init();
    MapResourceManager::removeAllMapRes();
    addLayers();
    figures_ = std::make_unique<MapFigures>(*roles_);
    walk_ = std::make_unique<HeroWalk>(*this);
    battles_ = std::make_unique<MapBattles>(*this);
    loader_ = std::make_unique<MapLoader>(*this);
    messages_ = std::make_unique<SceneMessages>(*this);
    tasks_ = std::make_unique<TaskController>();
    add(make<Tutorial>());
    propertyUp_ = std::make_unique<PropertyUpShowController>(*tips_);
    addMainScreen(*mainUi_);

    observe(this, kLoadingBegins, [this] { showFigures(false); });
    observe(this, kLoadingIsOver, [this] { showFigures(true); });
    observe(this, kEntersBackground, [] {
        if (hero().id.empty()) return;  // the player changes his role: the new connection has none yet
        if (hero().actionState != kPractising) PPlayerSetPratice::send();
    });
    observe<SubmitTipWindow2>(this, kQuestionAnswered, [](const auto& question) {
        if (question.key == "exitCopyMap") PQuitMapCopy::send();
    });
    everyFrame(this, "load", [this](float) {
        if (!isLeaving()) loader_->update();
    });
    everySixtieth(this, "update", [this] { update(); });
}

MapScene::~MapScene() = default;

// From the back to the front.
void MapScene::addLayers()
{
    touchLayer_ = add(make<TouchLayer>(*this));
    overlay_ = touchLayer_->add(make<Node>());
    for (ScrollMapLayer** layer : {&ground_, &howe_, &roles_, &top_}) *layer = touchLayer_->add(make<ScrollMapLayer>());
    mapUi_ = touchLayer_->add(make<Node>());

    modeLayer_ = add(make<Node>(), 1);
    mainUi_ = add(make<Node>(), 2);
    PopUpManager::initManager(add(make<ColorLayer>(kBlack, 0), 3));
    battle_ = add(make<Node>(), kBattleDepth);
    plot_ = add(make<Node>(), 5);
    TarnwickUserMannager::getInstance()->setRootLayer(add(make<Node>(), 6));
    tips_ = add(make<Node>(), 7);
    TipsManager::initManager(add(make<Node>(), 8));
    add(make<GuideLayer>(), 9);
    LoaderManager::init(add(make<Node>(), 11));
}

void MapScene::onEnter()
{
    Scene::onEnter();
    loader_->initMap();
}

// What is open closes while the player's data is still there.
void MapScene::onExit()
{
    Scene::onExit();
    removeAll();
    if (g_MapScene != this) return;  // the next world stands there already
    leaveWorld();
    g_MapScene = nullptr;
    currentMapData = nullptr;
}

bool MapScene::isLeaving() const { return director().scene() != this; }
bool MapScene::isLoading() const { return loader_->isLoading(); }
bool MapScene::isCovered() const { return UIWindow2::refrenceIndex > 0 || PlotController::isActive(); }

void MapScene::update()
{
    if (isLeaving()) return;
    figures_->walk();
    if (!getHeroView() || isLoading()) return;
    followHero();
    touchLayer_->steer();
    battles_->update();
}

// --- the map

int MapScene::mapType() { return currentMapData ? int(currentMapData->maptype) : 0; }

bool MapScene::isChanging() { return isAwaited(PSwitchMap::code) || isAwaited(PQuitMapCopy::code); }

MapMode& MapScene::mode()
{
    static MapMode plain;
    MapMode* own = mapMode(mapType());
    return own ? *own : plain;
}

void MapScene::enterMap(uint32_t mapId) { loader_->enterMap(mapId); }
void MapScene::sceneMusicHandler() { loader_->playMusic(); }
void MapScene::showSceneTips(const std::string& text) { add(make<SceneTips>(text), mainUi_->z()); }  // under the windows

void MapScene::exitMapHandler()
{
    if (mapType() != kTownMap) leaveFor([] { mode().leave(); });
}

void MapScene::leaveFor(std::function<void()> errand)
{
    const MapDataProxy& data = mapData();
    const bool isHalfWay = mapType() == kCopyMap && data.battlesWon > 0 && (!figures_->npcs().empty() || figures_->hasChest());
    if (!isHalfWay) return errand();
    errand_ = std::move(errand);
    const ConfigCopyVO* copy = data.currentCopy.getConfigCopyInfo();
    Alert::show3(AlertGoldType::leaveCopy, {copy ? copy->needvigour : kUsualVigourCost});
}

void MapScene::closeWindows()
{
    PopUpManager::removeAllPopUp([](Node& window) { return isWriting(&window) || holdsTrainings(window); });
}

void MapScene::buyTiliHandler()
{
    stopHeroBaseWalking();
    if (isAwaited(PBuyTili::code)) return;  // the next one may cost more
    if (!PlayerDataProxy::isModuleOpen(kVigourModule)) return Alert::show(text(kVigourNotOpen), 3, kWarningIcon);
    const auto offer = nextVigourOffer();
    if (!offer) return Alert::show(text(kNoPurchasesLeft), 3, kWarningIcon);
    spendGold(AlertGoldType::buyVigour, {offer->price, offer->gained, offer->purchasesLeft});
}

// --- layers and camera

Node* MapScene::getHoweLayer() const { return howe_; }
Node* MapScene::getRoleLayer() const { return roles_; }
Node* MapScene::getTopLayer() const { return top_; }
float MapScene::getMapPositionX() const { return ground_->position().x; }

void MapScene::showGround()
{
    overlay_->removeAll();
    setOLMaplayer(currentMapData->olfiletype, overlay_);
    setMapInfo();
}

void MapScene::setMapInfo()
{
    if (!currentMapData) return;
    for (ScrollMapLayer* layer : {ground_, howe_, roles_, top_}) layer->mapWidth = int(currentMapData->width);
    centreOn(getHeroView() ? getHeroView()->position().x : footPoint(hero().posX, 0).x);
    ground_->removeAll();
    setBgMaplayer(currentMapData, ground_, getMapPositionX());
}

void MapScene::followHero()
{
    const float before = getMapPositionX();
    centreOn(getHeroView()->position().x);
    if (getMapPositionX() != before) ground_->loopMapItem();
}

void MapScene::centreOn(float x)
{
    for (ScrollMapLayer* layer : {ground_, howe_, roles_, top_}) layer->updatePosition(director().center().x - x);
}

void MapScene::showFigures(bool show)
{
    roles_->setVisible(show);
    top_->setVisible(show);
}

// --- the hero

RoleView* MapScene::getHeroView() const { return figures_->hero(); }
void MapScene::setHeroDistination(float x, float y, bool showArrow) { walk_->sendTo({x, y}, showArrow); }
void MapScene::forgetTouchedRole() { walk_->forgetTouchedRole(); }

void MapScene::stopHeroBaseWalking()
{
    touchLayer_->letGo();
    walk_->stop();
}

void MapScene::changeMapGuide(bool show)
{
    takeAway(guideArrow_);
    if (!show) return;
    const Size window = director().size();
    guideArrow_ = top_->add(make<Sprite>(getUISpriteFrame("guideArrow")),
                            {window.width * 0.75f - getMapPositionX(), window.height * 17 / 48});
    guideArrow_->setName("guideArrow");
    guideArrow_->setAnchor({0.5f, 0});
    guideArrow_->setRotation(270);
    guideArrow_->run(repeatForever(sequence(moveBy(0.2f, {50, 0}), moveBy(0.2f, {-50, 0}))));
}

void MapScene::changeSearchRoldIcon(bool show)
{
    takeAway(searchIcon_);
    if (!show) return;
    searchIcon_ = mapUi_->add(make<Sprite>(getUISpriteFrame("searchroldicon")), director().center());
    searchIcon_->setName("searchroldicon");
}

// --- figures

RoleView* MapScene::getPlayerViewById(const std::string& id) const { return figures_->player(id); }
IRoleBaseView* MapScene::getRoleViewById(const std::string& id) const { return figures_->role(id); }
void MapScene::addShadowRole(const std::string& id, RoleView* view) { figures_->addFollower(id, view); }
void MapScene::removeShadowRole(const std::string& id) { figures_->removeFollower(id); }

void MapScene::toPath(const std::string& id, const std::vector<RoleWalkPoint>& path)
{
    if (IRoleBaseView* view = getRoleViewById(id)) view->setPathArray(path);
}

void MapScene::addRoleToFamily(uint64_t playerId, const std::string& familyName)
{
    const std::string id = std::to_string(playerId);
    if (RoleBaseVO* player = mapData().getPlayerInfoById(id)) player->familyName = familyName;
    if (RoleView* view = getPlayerViewById(id)) view->changeFamilyName(true, familyName);
}

void MapScene::prepareForCache()
{
    touchLayer_->letGo();
    walk_->hideArrow();
    figures_->clear();
}

void MapScene::reductionCache()
{
    if (isLoading() || isLeaving() || getHeroView()) return;
    TaskController::stopRoute();  // its walk ended with the hero's view
    figures_->restore();
}

// --- battles

void MapScene::startFight(const FightMsgVO& report, bool replay) { battles_->startFight(report, replay); }
void MapScene::showScorePanel(const MObect& result) { battles_->showScorePanel(result); }
void MapScene::autoNPCFight() { battles_->autoNPCFight(); }
void MapScene::removeBlockLine() { takeAway(blockLine_); }

void MapScene::showUnderBattle(bool show)
{
    for (const Ref<Node>& layer : children())
        if (layer->z() < kBattleDepth) layer->setVisible(show);
}

void MapScene::showBlockLine()
{
    removeBlockLine();
    const std::optional<int> column = mode().boss().blockColumn;
    if (!column) return;
    blockLine_ = howe_->add(make<Sprite>(getUISpriteFrame("BlockLine")), footPoint(float(*column) + 0.5f, 0));
    blockLine_->setName("BlockLine");
    blockLine_->setAnchor({0, 0});
}

}  // namespace zav
