#include "mainui/screen/MainUiLayer.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/questions/Alert.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "guild/guild.h"
#include "items/mall/MallData.h"
#include "items/mall/MallLayer.h"
#include "mainui/bulletins/Bulletins.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/screen/ChatStrip.h"
#include "mainui/screen/FunctionIcons.h"
#include "mainui/screen/IntrestData.h"
#include "mainui/screen/RoleBar.h"
#include "mainui/screen/RoundMenu.h"
#include "map/MapMode.h"
#include "map/scene/MapScene.h"
#include "map/tasks/CopyTaskMenu.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kWaitUntilHeStands = 2496;

constexpr std::pair<eInterstType, MainButton> kMarkedButtons[] = {
    {eInterstType::activity, MainButton::activity},
    {eInterstType::mall, MainButton::mall},
    {eInterstType::achievement, MainButton::achievement},
    {eInterstType::system, MainButton::system},
};

bool isBoard(int mapType) { return mapType == kNinjaRoadMap || mapType == kGemRoadMap; }
}  // namespace

MainUiLayer::MainUiLayer()
{
    const auto onTap = [this](MainButton which) { press(which); };
    const auto mayOpen = [this] { return mayInterrupt(); };
    chat_ = add(make<ChatStrip>(onTap));
    roleBar_ = add(make<RoleBar>());
    taskIcon_ = add(make<Node>());
    taskIcon_->add(make<CopyTaskMenu>());
    icons_ = add(make<FunctionIcons>(onTap));
    add(make<Bulletins>());
    menu_ = add(make<RoundMenu>(RoundMenu::Events{onTap, mayOpen, [this](bool unfolds) { makeWayForMenu(unfolds); }}));
    addExitButton();
    showMarks();

    observe(this, kMapChanged, [this] { mapChangeHandler(); });
    observe(this, kHeroIsSent, [this] { menu_->setUnfolded(false); });
    observe(this, kLevelChanged, [this] {
        icons_->decideAnew();
        setMenuVisable(true);
    });
    observe(this, kSevenDaysOpen, [this] { icons_->setDue(MainButton::sevenDays, true); });
    observe(this, kSevenDaysClose, [this] { icons_->setDue(MainButton::sevenDays, false); });
    observe(this, kIntrestChanged, [this] { showMarks(); });
    observe(this, kFriendMsgArrived, [this] {
        if (!UIRelation::live()) menuIconJump(MainButton::friends);
    });
    observe<uint16_t>(this, kMallSheetSeen,
                      [](auto sheet) { IntrestData::SendIntrestActivety(eInterstType::mall, uint8_t(sheet)); });
}

void MainUiLayer::addExitButton()
{
    auto caption = createBMFontWith("退出副本", "Fonts/btnFnt.fnt");
    const Size room{caption->size().width + 30, caption->size().height + 20};
    const auto plate = [&] { return make<NineSlice>(getUISpriteFrame("Lvl3Bk"), room); };
    auto pressed = plate();
    pressed->setColor(kPressedTint);

    auto item = make<MenuItem>(plate(), pressed, nullptr, [] { g_MapScene->exitMapHandler(); });
    item->setName("exit");
    item->setAnchor({1, 1});
    item->add(caption, room.center())->setScale(1.2f);
    exit_ = add(make<CCMyNormalMenu>(item), {size().width, size().height});
    exit_->setVisible(false);
}

// --- the buttons

IconButton& MainUiLayer::button(MainButton which)
{
    const auto isIt = [which](Node& node) {
        const auto* button = dynamic_cast<IconButton*>(&node);
        return button && button->which == which;
    };
    return *static_cast<IconButton*>(findNode(this, isIt));
}

void MainUiLayer::press(MainButton which)
{
    if (which == MainButton::chat && (!mayInterrupt() || ChatLayer::live())) return;
    open(which);
    button(which).setLit(false);
    menuIconStopJump(which);
}

void MainUiLayer::menuIconJump(MainButton which) { button(which).setBlinking(true); }
void MainUiLayer::menuIconStopJump(MainButton which) { button(which).setBlinking(false); }

void MainUiLayer::setMenuVisable(bool isShown) { menu_->setMenuVisable(isShown); }
void MainUiLayer::setHelperVisable(bool isShown) { icons_->setDue(MainButton::helper, isShown); }
void MainUiLayer::reloadFuctionMenuStateHorizontal(MainButton icon, bool isDue) { icons_->setDue(icon, isDue); }
void MainUiLayer::reloadFuctionMenuStateVertical(MainButton icon, bool isDue) { icons_->setDue(icon, isDue); }

bool MainUiLayer::getFucMenuStateHorizontal(MainButton icon) const
{
    return stateOf(icon, icon >= MainButton::achievement && !isMoving(icon));
}

bool MainUiLayer::getFucMenuStateVertical(MainButton icon) const { return stateOf(icon, isMoving(icon)); }

bool MainUiLayer::stateOf(MainButton icon, bool isListed) const
{
    if (!isListed) log("MainUiLayer::getFucMenuState=======ERROR!");
    return isListed && icons_->isDue(icon);
}

// A group that the server leaves out keeps its mark.
void MainUiLayer::showMarks()
{
    for (const auto& [type, which] : kMarkedButtons)
        if (g_IntrestData.isListed(type)) button(which).setExclMark(!g_IntrestData.newEntries(type).empty());
    if (!g_IntrestData.isEmpty()) menu_->setMainMenuExclMarkShow(g_IntrestData.getMainMenuState());

    const std::vector<uint8_t> sheets = g_IntrestData.newEntries(eInterstType::mall);
    g_MallData.sheetsWithNews = {sheets.begin(), sheets.end()};
    if (auto* mall = MallLayer::live()) mall->ShowInstrestMark();
}

// --- the menu and the map

bool MainUiLayer::isMenuUnfolded() const { return menu_->isUnfolded(); }

bool MainUiLayer::mayInterrupt() const
{
    if (!isWalking_ || !isBoard(MapScene::mapType())) return true;
    Alert::show(text(kWaitUntilHeStands));
    return false;
}

void MainUiLayer::makeWayForMenu(bool unfolds)
{
    chat_->makeWay(unfolds);
    runInstead(*taskIcon_, moveTo(0.3f, {unfolds ? size().width : 0, 0}));
    runInstead(*icons_, moveTo(0.3f, {unfolds ? size().width : 0, 0}));
}

void MainUiLayer::mapChangeHandler()
{
    menu_->setUnfolded(false);
    const int type = MapScene::mapType();
    if (type < kTownMap || type > kRebirthMap) return;

    const bool isHome = type == kTownMap || type == kGuildMap;
    icons_->onNewMap(isHome);
    setMenuVisable(true);
    exit_->setVisible(!isHome);
    taskIcon_->setVisible(!isBoard(type) && type != kRebirthMap);
    if (type != kCopyMap) roleBar_->setVisible(!isBoard(type) && !isBossMap(type));
    if (type == kGuildMap) openPendingPrayer();
}

// --- the guide

void MainUiLayer::menuBottomCallBack(MainButton which)
{
    button(which).setLit(true);
    menu_->setUnfolded(isInMenu(which));
}

void MainUiLayer::startPlayNoviceBootstrap()
{
    menu_->setUnfolded(false);  // the guide unfolds a copy of it
    chat_->makeWay(true);
    icons_->setGuiding(true);
}

void MainUiLayer::finishPlayNoviceBootstrap()
{
    makeWayForMenu(menu_->isUnfolded());
    icons_->setGuiding(false);
}

void MainUiLayer::setAchievementPos() { setHelperVisable(true); }

}  // namespace zav
