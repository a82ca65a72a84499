// The common windows as a player meets them: toast, full-screen window, yes/no box and loading page.
#include "Components/buttons/UIButton3.h"
#include "Components/buttons/UICheckBox.h"
#include "Components/questions/Alert.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/questions/toastResult.h"
#include "Components/windows/LoaderLayer.h"
#include "Components/windows/PartnerTips.h"
#include "Components/windows/UIWindow2.h"
#include "core/data/Deadline.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/Util.h"
#include "core/ui/LiveWindow.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/io/Files.h"
#include "engine/scene/Director.h"
#include "tests/TestClient.h"

#include <gmock/gmock.h>

using namespace zav;
using namespace engine;
using testing::ElementsAre;

namespace {

class Windows : public testing::Test {
protected:
    Windows()
    {
        Language::loadConfig();
        for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3", "UIAssets_4"})
            frames().addSheet("UI/" + std::string(sheet) + ".plist");
        layer = client.stage().add(make<ColorLayer>(kBlack, 0));
        PopUpManager::initManager(layer);
    }
    ~Windows() override { PopUpManager::dispose(); }

    // A button in the middle of the screen, under whatever opens.
    void addButtonBelow()
    {
        client.stage().add(make<UIButton3>("攻击", ButtonStyle::strong, [this] { ++attacks; }), director().center(), -1);
    }
    void tapMiddle()
    {
        client.tap(director().center());
        client.turn(0.3f);  // the next tap is no second one
    }

    TestClient client;
    ColorLayer* layer;
    int attacks = 0;
};

struct Shop : LiveWindow<Shop, UIWindow2> {
    Shop()
    {
        add(make<UIButton3>("买", ButtonStyle::strong, [this] { ++bought; }), director().center());
    }
    int bought = 0;
};

}  // namespace

TEST_F(Windows, AToastTakesTheTouchThatClosesIt)
{
    addButtonBelow();
    Alert::show("银两不足", 0.3f);  // at least a second
    Alert::show("背包已满", 30);
    client.turn(0.9f);
    EXPECT_TRUE(client.sees("银两不足"));
    EXPECT_TRUE(client.sees(text(1010, 1)));
    tapMiddle();  // closes the upper one
    client.turn(0.4f);
    EXPECT_FALSE(client.sees("背包已满"));
    client.turn(0.3f);
    EXPECT_TRUE(PopUpManager::isPopUpClear());
    EXPECT_EQ(attacks, 0);
    tapMiddle();
    EXPECT_EQ(attacks, 1);
}

TEST_F(Windows, OnlyTheTopFullScreenWindowTakesTouches)
{
    std::vector<int> counts;
    Owner listener;
    for (const char* note : {"NOTE_UIWINDOW_CREATECOMPLETE", "NOTE_UIWINDOW_REMOVED"})
        observe(&listener, note, [&] { counts.push_back(UIWindow2::refrenceIndex); });

    Shop* shop = PopUpManager::addPopUp(make<Shop>());
    PopUpManager::addPopUp(make<UIWindow2>("UI/index_bg.png", true));
    client.turn(0.4f);
    tapMiddle();
    EXPECT_EQ(shop->bought, 0);
    client.tap("close");
    tapMiddle();  // while it slides out
    EXPECT_EQ(shop->bought, 1);
    client.turn(0.4f);

    shop->SetFocus(false);
    shop->close();
    EXPECT_EQ(Shop::live(), shop);
    shop->SetFocus(true);
    client.tap("close");
    EXPECT_EQ(Shop::live(), nullptr);
    client.turn(0.4f);
    EXPECT_THAT(counts, ElementsAre(1, 2, 1, 0));
    EXPECT_FALSE(textures().find("UI/index_bg.png")) << "its picture goes with the window";
}

TEST_F(Windows, PanelsTipsAndTheGreyOfALostFocusLetNoTapThrough)
{
    Shop* shop = layer->add(make<Shop>());
    const std::function<Node*()> covers[] = {
        [&] {
            return layer->add(make<WindowFrame>(Size{200, 100}));
        },
        [&] {
            return shop->add(make<WindowFrame>(Size{200, 100}), 255);
        },
        [&] { return shop->add(make<UISkillTips>(0), 255); },
        [&] { return UIMountainTips::show(shop, "每天可以挑战五次。"); },
    };
    for (const auto& open : covers) {
        const Ref<Node> cover = open();
        tapMiddle();
        EXPECT_EQ(shop->bought, 0);
        cover->removeSelf();
    }
    shop->SetFocus(false);
    tapMiddle();
    shop->SetFocus(true);
    tapMiddle();
    EXPECT_EQ(shop->bought, 1);
}

TEST_F(Windows, ASheetOutlivesTheFirstOfItsTwoWindows)
{
    const auto open = [] {
        return PopUpManager::addPopUp(make<WindowFrame>(Size{200, 100}, "", FrameLook{.sheet = "activity"}));
    };
    open()->close();
    WindowFrame* second = open();
    second->countAsWindow();
    client.turn(0.4f);
    EXPECT_TRUE(frames().hasSheet("UI/activity.plist"));
    EXPECT_EQ(UIWindow2::refrenceIndex, 1);
    second->close();
    client.turn(0.4f);
    EXPECT_FALSE(frames().hasSheet("UI/activity.plist"));
    EXPECT_EQ(UIWindow2::refrenceIndex, 0);
}

// Operators' sheets are that large, those of the practice world hardly ever.
TEST_F(Windows, ThatNeedALargeSheetSlideInWhenAWorkerHasReadIt)
{
    const std::string sheet = client.folder() + "UI/large";
    files().setSearchPaths({client.folder()});
    writeFile(sheet + ".plist",
              "<plist><dict><key>frames</key><dict><key>large.png</key><dict><key>frame</key>"
              "<string>{{0,0},{1024,1024}}</string></dict></dict><key>metadata</key><dict><key>size</key>"
              "<string>{1024,1024}</string></dict></dict></plist>");
    ASSERT_TRUE((Image{1024, 1024, PixelFormat::rgb888, std::string(3 << 20, '\x80')}).savePng(sheet + ".png"));
    addButtonBelow();
    struct Large : LiveWindow<Large, WindowFrame> {
        Large() : LiveWindow(Size{200, 100}, "", FrameLook{.sheet = "large"}) { picture({100, 50}, "large"); }
    };
    Large* window = Large::openOnce();
    EXPECT_EQ(window->position().x, 960) << "out of sight";
    tapMiddle();
    EXPECT_EQ(attacks, 0);

    while (Errand::isAnyUnderWay()) continue;
    client.turn(0.4f);
    EXPECT_EQ(window->position(), Point{});
    EXPECT_EQ(client.colorAt(director().center()), "808080");
}

TEST_F(Windows, APartOfAWindowThatLeavesIsNoLongerLive)
{
    struct Bag : LiveWindow<Bag> {};
    Shop* shop = layer->add(make<Shop>());
    Bag* bag = shop->add(make<Bag>());
    EXPECT_EQ(Bag::live(), bag);
    shop->close();
    EXPECT_EQ(Bag::live(), nullptr);

    layer->add(make<Shop>())->add(make<Bag>());
    PopUpManager::removeAllPopUp();
    EXPECT_EQ(Bag::live(), nullptr) << "though it is destroyed only at the end of the turn";
}

TEST_F(Windows, MoneyAndCountdownsKeepThemselvesUpToDate)
{
    Shop* shop = layer->add(make<Shop>());
    const Deadline end = Deadline::in(2);
    shop->moneyBar({Purse::gold(), Purse::silver()});
    shop->countdown({20, 20}, [=] { return end.left(); });
    const auto* claim = shop->button({100, 20}, "领取", {}, {.enabledIf = [=] { return end.isOver(); }});
    PlayerDataProxy::changeGold(35);
    PlayerDataProxy::changeSilver(420);
    client.turn(1.2f);
    EXPECT_TRUE(client.sees(text(8108) + ":35") && client.sees("420") && client.sees("00:00:01"));
    EXPECT_FALSE(claim->isEnabled());
    client.turn(1);
    EXPECT_TRUE(client.sees("00:00:00") && claim->isEnabled());
    PlayerDataProxy::destoryPlayerVO();
}

TEST_F(Windows, AResultIsToldByTheFirstRowThatFits)
{
    constexpr ResultToast kToasts[] = {
        {202, 7, kSilent}, {202, 0, 1020}, {kAnyCode, 7, 5091}, {202, kAnyRefusal, kErrorCode}, {203, kAnyRefusal, 1021}};
    const struct {
        uint16_t code, result;
        std::string told;
    } cases[] = {{202, 0, text(1020)}, {202, 7, ""}, {203, 7, text(5091, 4)}, {202, 256, Util::errorCodeShow(256)},
                 {203, 0, ""},         {204, 9, ""}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.code) + " with " + std::to_string(c.result));
        EXPECT_EQ(toastResult(kToasts, c.code, c.result, {4}), c.result != 0);
        client.turn(0.4f);
        EXPECT_TRUE(c.told.empty() ? PopUpManager::isPopUpClear() : client.sees(c.told));
        PopUpManager::removeAllPopUp();
    }
}

TEST_F(Windows, TitleAndCloseButtonMoveWithTheTitleBar)
{
    auto* window = layer->add(make<UIWindow2>());
    window->setTitle("任务");
    Node* title = client.find<BitmapLabel>("任务");
    const float gap = title->position().y - client.find<MenuItem>("close")->position().y, before = title->position().y;
    auto* content = window->add(make<Node>(), {10, 0});
    content->setSize({460, 200});
    window->adjustPos(content);
    EXPECT_LT(title->position().y, before - 20);
    EXPECT_EQ(title->position().y - client.find<MenuItem>("close")->position().y, gap);
    EXPECT_EQ(content->position(), (Point{10, 43})) << "34 for the bar, and as much free above as below";
    content->setSize({460, 273.5f});
    window->adjustPos(content);
    EXPECT_EQ(content->position(), (Point{10, 6.5f})) << "between two pixels its edges would be ragged";
}

TEST_F(Windows, APictureFillsTheScreenOfATablet)
{
    director().setDesignSize({480, 360});
    EXPECT_EQ(layer->add(make<UIWindow2>("UI/goldMountainBg.png"))->background().size, (Size{540, 360}));
}

TEST_F(Windows, ClosingAWindowEmptiesTheOpenChat)
{
    Owner chat;
    observe(&chat, kWindowCloses, [](const Note& note) { *note.get<bool>() = true; });
    Shop* shop = PopUpManager::addPopUp(make<Shop>());
    shop->SetFocus(false);
    shop->close();
    EXPECT_EQ(Shop::live(), nullptr);
}

TEST_F(Windows, AQuestionIsAnsweredOnceByItsButtons)
{
    addButtonBelow();
    std::vector<std::pair<bool, bool>> answers;
    const auto answer = [&](bool yes, bool checked) { answers.emplace_back(yes, checked); };
    UIYesNoMsg::ask(layer, {.text = "要删除好友吗？", .checked = false}, answer);
    client.turn(0.4f);
    client.tap(Point{5, 5});
    tapMiddle();
    EXPECT_TRUE(UIYesNoMsg::live());
    client.tap(*client.find<CCMyNormalMenu>()->children()[0]);
    client.tap(text(1020));
    EXPECT_FALSE(client.sees("要删除好友吗？"));

    UIYesNoMsg::ask(layer, {.text = "要删除好友吗？"}, answer);
    client.turn(0.4f);
    client.tap(text(1021));
    EXPECT_THAT(answers, ElementsAre(std::pair(true, true), std::pair(false, false)));
    EXPECT_EQ(attacks, 0);
}

TEST_F(Windows, WhatLiesUnderAQuestionIsSafeForAMomentAfterTheAnswer)
{
    const std::function<void()> questions[] = {
        [&] {
            Alert::show0({200, 100}, "要祈福吗？", "pray");
        },
        [&] { UIYesNoMsg::ask(layer, {.text = "要祈福吗？"}, nullptr); },
        [&] { Alert::show("背包已满", 30); },
    };
    for (const auto& ask : questions) {
        attacks = 0;
        ask();
        client.turn(0.4f);
        const Node* ok = client.find(text(1020));
        const Point at = ok ? ok->toWorld(ok->size().center()) : director().center();
        client.stage().add(make<UIButton3>("攻击", ButtonStyle::strong, [this] { ++attacks; }), at, -1);
        touchBegan(0, at);
        touchEnded(0, at);
        director().step(0.25f);  // the phone had hung when he answered
        client.turn(0.1f);
        client.tap(at);
        EXPECT_EQ(attacks, 0);
        client.turn(0.4f);
        client.tap(at);
        EXPECT_EQ(attacks, 1);
    }
}

TEST_F(Windows, BesideAToastTheTapAfterTheOneThatClosesItCountsAtOnce)
{
    const Point beside{60, 40};
    client.stage().add(make<UIButton3>("攻击", ButtonStyle::strong, [this] { ++attacks; }), beside, -1);
    Alert::show("背包已满", 30);
    client.turn(0.4f);
    client.tap(beside);
    EXPECT_EQ(attacks, 0);
    client.tap(beside);
    EXPECT_EQ(attacks, 1);
    client.turn(0.4f);

    Alert::show("背包已满", 1);
    client.turn(0.1f);
    client.tap(beside);  // he has read nothing yet: it stays
    client.turn(0.8f);
    EXPECT_TRUE(client.sees("背包已满"));
    client.turn(0.15f);
    client.tap(beside);
    EXPECT_EQ(attacks, 2);
}

TEST_F(Windows, TheLoadingPageCoversEverything)
{
    addButtonBelow();
    Owner listener;
    std::vector<int> looks;
    observe(&listener, "LoaderManager_create", [&](const Note& note) { looks.push_back(*note.get<int>()); });
    LoaderManager::setTotal(5);  // none is shown yet
    LoaderManager::init(layer);
    touchBegan(1, director().center());
    LoaderManager::createLoader(LOADER_MODE::updating);
    touchEnded(1, director().center());
    EXPECT_EQ(attacks, 0);
    LoaderManager::createLoader(LOADER_MODE::entering);  // keeps the first look
    EXPECT_THAT(looks, ElementsAre(1, 3));
    LoaderManager::setLabel("正在更新");
    LoaderManager::setTotal(5);
    for (int i = 0; i < 3; ++i) LoaderManager::addValueByStep(1);
    client.turn();
    EXPECT_TRUE(client.sees("正在更新"));
    auto* bar = client.find<Slider>();
    ASSERT_TRUE(bar);
    EXPECT_EQ(bar->value(), 3);
    EXPECT_EQ(bar->most(), 5);
    tapMiddle();
    EXPECT_EQ(attacks, 0);

    LoaderManager::getLoader()->setMode(LOADER_MODE::loggingIn);
    LoaderManager::setLabel("不显示");
    client.turn();
    EXPECT_FALSE(client.find<Slider>());
    EXPECT_TRUE(client.texts().size() == 1);  // the button's
    LoaderManager::removeLoader();
    tapMiddle();
    EXPECT_EQ(attacks, 0) << "he has not seen it yet";
    client.turn(0.4f);
    tapMiddle();
    EXPECT_EQ(attacks, 1);
}
