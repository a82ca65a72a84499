// The common windows, one after another.
#include "Components/Alert.h"
#include "Components/UIWindow2.h"
#include "Components/UIYesNoMsg.h"
#include "core/text/Language.h"
#include "core/ui/LoaderManager.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/TipsManager.h"
#include "desktop/tour/Tour.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Director.h"

namespace desktop {

using namespace zav;
using namespace engine;

void windowsTour(Tour& tour)
{
    Language::loadConfig();
    for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3", "UIAssets_4", "mainUI"})
        frames().addSheet("UI/" + std::string(sheet) + ".plist");
    auto* layer = director().scene()->add(make<ColorLayer>(kBlack, 0));
    PopUpManager::initManager(layer);
    TipsManager::initManager(layer);
    LoaderManager::init(layer);
    const auto show = [&](const char* name) {
        tour.turn(0.5f);
        tour.picture(name);
        PopUpManager::removeAllPopUp();
    };

    Alert::show("银两不足，无法学习这个忍术。去做任务可以得到更多银两。");
    show("toast");
    PopUpManager::addPopUp(make<UIWindow2>())->setTitle("任务");
    show("full-screen window");
    PopUpManager::addPopUp(make<UIWindow2>())->SetFocus(false);
    show("window without the focus");
    PopUpManager::addPopUp(make<UIWindow2>("UI/index_bg.png", true));
    show("window over a picture");
    UIYesNoMsg::ask(layer, {.text = "要合成全部咒印吗？", .segments = {{"将消耗"}, {"咒印 12 个", kGreen}}, .checked = true},
                    {});
    show("question");
    UIYesNoMsg::ask(layer, {.text = "吞噬后无法找回，确定要继续吗？", .heading = "吞噬满级金色咒印"}, {});
    show("question with a warning");

    LoaderManager::createLoader(LOADER_MODE::updating);
    LoaderManager::setLabel("正在更新 3 / 5");
    LoaderManager::setTotal(5);
    LoaderManager::setProgress(3);
    show("loading page");
    LoaderManager::createLoader(LOADER_MODE::entering);
    show("waiting");
    LoaderManager::removeLoader();
    layer->removeSelf();
}

}  // namespace desktop
