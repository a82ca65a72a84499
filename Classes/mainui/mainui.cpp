#include "mainui/mainui.h"

#include "mainui/chat/MainUiData.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"

namespace zav {

void addMainScreen(engine::Node& parent) { parent.add(engine::make<MainUiLayer>()); }
engine::Node* mainScreen() { return MainUiLayer::live(); }

void pressMainButton(MainButton button)
{
    if (auto* screen = MainUiLayer::live()) screen->press(button);
}

void menuBottomCallBack(MainButton button)
{
    if (auto* screen = MainUiLayer::live()) screen->menuBottomCallBack(button);
}

engine::Ref<engine::Node> pictureOfMainButton(MainButton button, bool isLit)
{
    auto picture = engine::make<IconButton>(button);
    picture->setLit(isLit);
    return picture;
}

void startPlayNoviceBootstrap()
{
    if (auto* screen = MainUiLayer::live()) screen->startPlayNoviceBootstrap();
}

void makeWayForMenuCopy()
{
    if (auto* screen = MainUiLayer::live()) screen->makeWayForMenu(true);
}

void finishPlayNoviceBootstrap()
{
    if (auto* screen = MainUiLayer::live()) screen->finishPlayNoviceBootstrap();
}

void setAchievementPos()
{
    if (auto* screen = MainUiLayer::live()) screen->setAchievementPos();
}

BUF_INFO getSceneBufInfo(int type) { return g_MainUiData.getSceneBufInfo(type); }
std::vector<BUF_INFO> activeSceneBuffs() { return g_MainUiData.sceneBuffs(); }

}  // namespace zav
