// The common windows, one after another.
#include "Components/questions/Alert.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/windows/UIWindow2.h"
#include "Components/windows/WindowFrame.h"
#include "core/ui/LoaderManager.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/samplePage.h"

namespace desktop {

using namespace zav;
using namespace engine;

// Such panels come with the features.
struct SampleFrame : WindowFrame {
    SampleFrame() : WindowFrame({400, 240}, "武器洗炼")
    {
        box({15, 55, 180, 145}, "bgPanel_A");
        box({205, 55, 180, 145}, "bgPanel_A");
        label({30, 180}, "攻击 +120", {.color = 9});
        label({30, 160}, "防御 -15", {.color = 7});
        label({220, 180}, "紫金封印护手", {.color = 8});
        helpMark({370, 215}, {"锁定的属性不会改变。"});
        button({120, 30}, text(11067), [this] { close(); }, {.style = ButtonStyle::quit});
        button({280, 30}, "洗炼", [] {}, {.enabledIf = [] { return false; }});
    }
};

void windowsTour(Tour& tour)
{
    Node* page = samplePage();
    const auto show = [&](const char* name) {
        tour.turn(0.5f);
        tour.picture(name);
        PopUpManager::removeAllPopUp();
        if (auto* question = UIYesNoMsg::live()) question->removeSelf();
    };

    Alert::show("银两不足，无法学习这个忍术。去做任务可以得到更多银两。");
    show("toast");
    PopUpManager::addPopUp(make<UIWindow2>())->setTitle("任务");
    show("full-screen window");
    auto* window = PopUpManager::addPopUp(make<UIWindow2>());
    window->setTitle("任务");
    window->SetFocus(false);
    show("window without the focus");
    PopUpManager::addPopUp(make<UIWindow2>("UI/index_bg.png", true));
    show("window over a picture");
    PopUpManager::addPopUp(make<SampleFrame>());
    show("panel over a window");
    UIYesNoMsg::ask(page, {.text = "要合成全部咒印吗？", .segments = {{"将消耗"}, {"咒印 12 个", kGreen}}, .checked = true},
                    {});
    show("question");
    UIYesNoMsg::ask(page, {.text = "吞噬后无法找回，确定要继续吗？", .heading = "吞噬满级金色咒印"}, {});
    show("question with a warning");

    LoaderManager::createLoader(LOADER_MODE::updating);
    LoaderManager::setLabel("正在更新 3 / 5");
    LoaderManager::setTotal(5);
    LoaderManager::setProgress(3);
    show("loading page");
    LoaderManager::createLoader(LOADER_MODE::entering);
    show("waiting");
    LoaderManager::removeLoader();
}

}  // namespace desktop
