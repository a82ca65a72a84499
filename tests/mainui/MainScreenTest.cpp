// The main screen, its bulletins and the chat beyond their journeys: limits, late replies, and what players write.
#include "core/config/DebugMode.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/script/ZavScript.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Notifications.h"
#include "engine/io/Files.h"
#include "engine/scene/Director.h"
#include "engine/ui/EditBox.h"
#include "items/mall/MallData.h"
#include "mainui/bulletins/Announcement.h"
#include "mainui/bulletins/ShowBubbleTips.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/chat/ChatTips.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/IntrestData.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/mainui/mainui.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

#include <gmock/gmock.h>

using namespace zav;
using namespace desktop;
using engine::Point;
using sandbox::Bulletin;
using sandbox::Visit;
using testing::ElementsAre;
using Channel = CHAT_CHANNEL_TYPE;

namespace {

struct MainScreen : InWorld {
    static MainUiLayer& screen() { return *MainUiLayer::live(); }

    void push(Request&& packet)
    {
        server().push(*packet.packet());
        settle();
    }
    void post(const std::vector<Bulletin>& batch)
    {
        onServer([&](Visit& visit) { sandbox::postBulletins(visit, batch); });
    }
    void openNewNotice()  // there is an older one
    {
        tap("owl");
        tap(text(1020));
        expectSent(1004);
        tap("owl");
    }
    void hearWhisper(const std::string& sender, const std::string& words)
    {
        onServer([&](Visit& visit) { sandbox::whisper(visit, sender, words); });
    }
    void say(const std::string& line)
    {
        tap("chat input");
        type(line);
        tap(text(12196));
    }
};

// --- menu and icons

TEST_F(MainScreen, PacksTheMenuAndIgnoresATapWhileItMoves)
{
    PlayerDataProxy::getPlayer().openModules = {{12, false}};
    doubleTap("menu");
    turn(1);
    ASSERT_TRUE(screen().isMenuUnfolded());
    float x = engine::director().size().width - 28;
    for (const MainButton button : {MainButton::tasks, MainButton::marks, MainButton::bag, MainButton::role})
        EXPECT_EQ(at(nameOf(button)).x, x -= mainButtonSize().width) << nameOf(button);
    EXPECT_EQ(at(nameOf(MainButton::system)).y, mainButtonSize().height + 29);
}

TEST_F(MainScreen, AMenuThatTheMapHasFoldedEatsNoTouch)
{
    tap("menu");
    g_MapScene->setHeroDistination(300, 100, false);
    turn(3);
    EXPECT_FALSE(screen().isMenuUnfolded());
    timesSent(12);
    tap(Point{100, 110});
    turn(1);
    EXPECT_GT(timesSent(12), 0);
}

TEST_F(MainScreen, ShowsTheIconsOnlyInTownsAndEachInAPlaceOfItsOwn)
{
    const auto moving = mainButtons(MainButton::activity, MainButton::sevenDays);
    for (const MainButton icon : moving) screen().reloadFuctionMenuStateVertical(icon, true);
    startPlayNoviceBootstrap();
    seeNo(nameOf(MainButton::activity));
    finishPlayNoviceBootstrap();
    for (size_t i = 0; i < 3; ++i) EXPECT_EQ(at(nameOf(moving[i])).y - at(nameOf(moving[i + 1])).y, 47);
    seeNo(nameOf(MainButton::sevenDays));

    onServer([](Visit& visit) { sandbox::moveHero(visit, 101); });
    waitForMap(*this, 101);
    finishPlayNoviceBootstrap();
    screen().reloadFuctionMenuStateVertical(MainButton::firstRecharge, true);
    for (const MainButton icon : moving) seeNo(nameOf(icon));

    onServer(sandbox::leaveMap);
    waitForMap(*this, 1);
    see(nameOf(MainButton::rechargeRewards));
    see(nameOf(MainButton::levelUpAwards));
}

TEST_F(MainScreen, WhatWasHiddenShowsAgainAtTheNextLevelAndOnTheNextMap)
{
    const std::string shown[] = {"menu", nameOf(MainButton::helper), nameOf(MainButton::mall)};
    const std::function<void()> changes[] = {[this] { command("setplayerlevel 51"); },
                                             [this] {
                                                 onServer([](Visit& visit) { sandbox::moveHero(visit, 2); });
                                                 waitForMap(*this, 2);
                                             }};
    for (const auto& change : changes) {
        screen().setMenuVisable(false);
        screen().setHelperVisable(false);
        screen().reloadFuctionMenuStateHorizontal(MainButton::mall, false);
        for (const std::string& one : shown) seeNo(one);
        seeNo("menu mark");
        EXPECT_EQ(at(nameOf(MainButton::achievement)), helperPlace());
        EXPECT_FALSE(screen().getFucMenuStateHorizontal(MainButton::mall));
        change();
        for (const std::string& one : shown) see(one);
        EXPECT_TRUE(screen().getFucMenuStateHorizontal(MainButton::mall));
    }
    EXPECT_FALSE(logged("getFucMenuState"));
    EXPECT_FALSE(screen().getFucMenuStateVertical(MainButton::mall));
    EXPECT_TRUE(logged("MainUiLayer::getFucMenuState=======ERROR!"));
}

TEST_F(MainScreen, TheChatButtonBlinksAlsoWhileItMakesWay)
{
    const engine::Node& face = *screen().button(MainButton::chat).children().front();
    const auto fades = [&] {
        int least = 255;
        for (int i = 0; i < 12; ++i) turn(0.1f), least = std::min(least, face.opacity());
        return least < 100;
    };
    screen().menuIconJump(MainButton::chat);
    unfoldMenu(*this);
    EXPECT_TRUE(fades());
    foldMenu(*this);
    EXPECT_TRUE(fades());
    screen().menuIconStopJump(MainButton::chat);
    turn(0.2f);
    EXPECT_FALSE(fades());

    screen().menuIconJump(MainButton::chat);
    tap(nameOf(MainButton::chat));
    see<ChatLayer>();
    EXPECT_FALSE(fades());
}

TEST_F(MainScreen, AGroupThatIsLeftOutKeepsItsMark)
{
    push(Request(45, 0).u8(1).u8(4).u8(2).u8(1).u8(1).u8(2).u8(0));
    EXPECT_TRUE(screen().button(MainButton::system).hasExclMark() && screen().button(MainButton::mall).hasExclMark());
    EXPECT_EQ(g_IntrestData.getIntrestStateByIndex(eInterstType::system, 2), 0);
    EXPECT_EQ(g_IntrestData.getIntrestStateByIndex(eInterstType::system, 9), 255);
    EXPECT_EQ(g_IntrestData.getIntrestChildSize(eInterstType::mall), 0);
    push(Request(45, 0).u8(2).u8(2).u8(1).u8(2).u8(0).u8(4).u8(1).u8(2).u8(0));
    push(Request(45, 0).u8(0));
    see("menu mark");
    EXPECT_TRUE(g_MallData.sheetsWithNews.empty());
    push(Request(45, 0).u8(1).u8(4).u8(1).u8(2).u8(1));
    seeNo("menu mark");
    EXPECT_FALSE(screen().button(MainButton::system).hasExclMark());
}

TEST_F(MainScreen, AScriptsPageReportsItsMarkOnce)
{
    onServer([](Visit& visit) { sandbox::setMark(visit, sandbox::MarkGroup::activity, 1, true); });
    for (int times = 0; times < 2; ++times) {
        ASSERT_TRUE(g_luaScript.getGameActivity(0, 1));
        settle();
    }
    expectSent(request(46).u8(1).u8(1));
    EXPECT_FALSE(screen().button(MainButton::activity).hasExclMark());
}

TEST_F(MainScreen, SkipsBuffsWithoutARowAndKeepsTheFirstOfALowByte)
{
    push(Request(162, 0).u8(3).u32(1).u32(20).u32(257).u32(99).u32(77).u32(5));
    EXPECT_EQ(getSceneBufInfo(kVigourBuff).value, 20);
    EXPECT_EQ(getSceneBufInfo(kFlowerBuff).id, 0);
    see("buff 1");
    seeNo("buff 77");
}

// --- bulletins

TEST_F(MainScreen, FillsEachTypeOfTemplate)
{
    struct Case {
        int type, mode;
        std::vector<std::string> values;
        std::string words;
    };
    const Case cases[] = {
        {1, 2, {"1001", "x"}, "[镇长] [镇长] [v3] [v1]"},
        {3, 1, {"1001", "x", "y"}, "镇长 x [v3] [v1]"},
        {10, 2, {"v2", "1001"}, "[v2] [回春丹] [v3] [v1]"},
        {10, 2, {"a]b[", "0"}, "[a］b［]  [v3] [v1]"},
        {10, 1, {"[v2]", "1001"}, "[v2] 回春丹 [v3] [v1]"},
        {42, 2, {"1001", "1002"}, "回春丹 精铁 [v3] [v1]"},
        {44, 1, {"a", "4", "c"}, "a S级 c [v1]"},
        {46, 1, {"a", "5"}, "a  [v3] [v1]"},
        {48, 1, {"a", "11"}, "a 小桃 [v3] [v1]"},
        {68, 1, {"a", "1002", "c"}, "精铁 精铁 精铁 [v1]"},
        {69, 1, {"a", "9999", "c"}, "a [v2] c [v1]"},
        {200, 2, {"a", "b", "c"}, "[a] [b] [c] [v1]"},
        {13, 2, {"a", "2"}, "[a] [霜牙] [v3] [v1]"},
        {37, 1, {"a", "1", "99"}, "a 霜岭关  [v1]"},
        {41, 1, {"0", "1", "1"}, text(2502) + " 霜岭关 " + text(2507) + " [v1]"},
        {65, 1, {"a", "101"}, "a 初出茅庐 [v3] [v1]"},
        {65, 1, {"a", "9999"}, "a [v2] [v3] [v1]"},
        {63, 2, {"a[b", "]"}, "a［b ］ [v3] [v1]"},
    };
    std::string rows = R"(<m id="100" type="22" displaymode="5" content="[v2] [v3]"/>)"
                       R"(<m id="101" type="30" displaymode="3" content="[v1][v3]"/>)";
    for (size_t i = 0; i < std::size(cases); ++i)
        rows += formatText(R"(<m id="%d" type="%d" displaymode="%d" content="[v1] [v2] [v3] [v1]"/>)", i + 1, cases[i].type,
                           cases[i].mode);
    const std::string file = engine::files().writablePath() + "Config/messages.dat";
    engine::writeFile(file, g_pXmlBlowFish().encipher("<config>" + rows + "</config>"));
    engine::files().forget();
    ASSERT_TRUE(RuleTables::loadMessageConfig());

    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(CombinationOfStrings({.messageId = uint16_t(i + 1), .params = cases[i].values}).text, cases[i].words);
    EXPECT_THAT(CombinationOfStrings({.messageId = 101, .params = {"a", "b", "c"}}).bubble.strings, ElementsAre("a", "", "c"));
    EXPECT_EQ(CombinationOfStrings({.messageId = 99}).outlet, ComposedBulletin::Outlet::none);
    EXPECT_EQ(CombinationOfStringsByFamily(256 + 100, {"60", "晚舟", "1"}), "晚舟 长老");
    EXPECT_EQ(CombinationOfStringsByFamily(1, {"60"}), "");
}

TEST_F(MainScreen, RelaysOneLineForEachTemplateByItsOwnGoal)
{
    const size_t before = g_MainUiData.lines(Channel::world).size();
    post({{7, {"甲", "1"}}, {7, {"乙", "2"}}, {8, {"丙"}}});
    EXPECT_EQ(g_MainUiData.lines(Channel::world).size(), before + 1);
    EXPECT_THAT(g_MainUiData.lines(Channel::world).back().text, testing::StartsWith("[甲]"));
    expectSent(Request(1001, 0).u8(7).text("[丙]加入了家族，大家欢迎！"));
}

TEST_F(MainScreen, TheMarqueeCutsLongTextsAndBeginsAfreshForTheNextRole)
{
    const std::string longest(55, 'x');
    post({{0, {longest}, Bulletin::marquee}, {0, {longest + "y"}, Bulletin::marquee}, {0, {"never"}, Bulletin::marquee}});
    waitFor(longest, 30);
    waitFor(longest + "...", 60);

    enterAsNewRole();
    EXPECT_FALSE(find<Announcement>());
    post({{0, {"the\r\nfirst"}, Bulletin::marquee}, {0, {"second"}, Bulletin::marquee}});
    waitFor("the first");
    waitFor("second", 30);
}

TEST_F(MainScreen, ConfirmsANoticeOnceAndKeepsARefusedOne)
{
    post({{0, {"second"}, Bulletin::owl}});
    MapDataProxy::getInstance()->isInFight = true;
    tap("owl");
    EXPECT_FALSE(ShowBubbleTips::live());
    MapDataProxy::getInstance()->isInFight = false;

    server().beSilent();
    const auto confirm = [&] {
        tap("owl");
        see("赠送鲜花");
        tap(text(1020));
    };
    confirm();
    confirm();
    expectSent(1004);
    push(Request(1004, 0).u16(1905));
    seeToast(text(12310));

    tap("owl");
    see("second");  // the refused one waits behind it
    tap(text(1020));
    push(Request(1004, 0).u16(0).u32(0));
    confirm();
}

TEST_F(MainScreen, ALongNoticeScrollsBetweenTitleAndButtons)
{
    std::string words = "first";
    for (int line = 0; line < 40; ++line) words += "\nmore";
    post({{0, {words}, Bulletin::owl}});
    openNewNotice();
    const engine::Node& tip = see<ShowBubbleTips>();
    EXPECT_LT(tip.position().y + tip.size().height, engine::director().size().height);
    see("官方信息");
    tap(text(1020));
    expectSent(1004);
}

TEST_F(MainScreen, WhoStaysInTheDungeonKeepsTheMerchantsNotice)
{
    onServer([](Visit& visit) { sandbox::moveHero(visit, 101); });
    waitForMap(*this, 101);
    mapData().battlesWon = 1;
    post({{0, {"new goods", "1005"}, Bulletin::owl, 244}});
    openNewNotice();
    tap(text(1170));
    tap("取消");
    expectNotSent(1004);
    tap(text(1170));
    tap("确定");
    expectSent(1004);
}

TEST_F(MainScreen, ThePracticePanelLeavesTheOwlFree)
{
    command("crowd 0");
    tap({280, 110});
    waitUntil("the hero stands", [] { return !g_MapScene->getHeroView()->isWalking(); });
    pressButton(*this, MainButton::practice);
    const engine::Node& panel = *see<PraticeInfoPanel>().children().front();
    const auto box = [](const engine::Node& node) { return node.toWorld().bounds({{}, node.size()}); };
    EXPECT_LT(box(panel).left(), box(see("owl count")).right());
    EXPECT_GE(box(panel).bottom(), box(see("owl count")).top());
}

// --- chat

TEST_F(MainScreen, KeepsFiftyLinesTwentySpeakersAndFourConversations)
{
    onServer([](Visit& visit) {
        for (int i = 1; i <= 60; ++i) sandbox::sayInWorld(visit, "s" + std::to_string(i % 25), std::to_string(i));
        sandbox::sayInWorld(visit, "s3", "again");
        sandbox::sayInWorld(visit, visit.role().name, "an echo");
        for (const char* partner : {"a", "b", "c", "d", "b", "e"}) sandbox::whisper(visit, partner, "hello");
    });
    const auto speakers = g_MainUiData.speakers(Channel::world);
    EXPECT_EQ(g_MainUiData.lines(Channel::world).size(), 50);
    EXPECT_EQ(g_MainUiData.lines(Channel::world).front().text, "12");
    EXPECT_EQ(speakers.size(), 20);
    EXPECT_EQ(speakers.front(), "s3");
    EXPECT_EQ(std::ranges::count(speakers, "s3"), 1);
    EXPECT_THAT(g_MainUiData.speakers(Channel::whisper), ElementsAre("e", "d", "c", "b"));
    g_MainUiData.talkTo("b");
    EXPECT_EQ(g_MainUiData.lines(Channel::whisper).size(), 2);
    g_MainUiData.talkTo("a");
    EXPECT_TRUE(g_MainUiData.lines(Channel::whisper).empty());

    push(Request(1002, 0).u8(3).text(std::string(20'000, 'x')).u8(3).text("s1"));
    push(Request(1002, 0).u8(3).text("[no\nname").u8(3).text("s\n1"));
    see(text(2493) + "[no name");
    EXPECT_EQ(g_MainUiData.lines(Channel::world).back().text, "[no name");
    EXPECT_EQ(g_MainUiData.lines(Channel::world).back().sender, "s 1");
    EXPECT_EQ(g_MainUiData.lines(Channel::world).rbegin()[1].text.size(), 203) << "200 letters and the dots";
}

TEST_F(MainScreen, RefusesLinesThatCannotBeSent)
{
    std::string forty;
    for (int i = 0; i < 40; ++i) forty += "忍";
    EXPECT_EQ(checkedChatLine(forty), forty);
    EXPECT_FALSE(checkedChatLine(forty + "a"));
    seeToast(text(12202));

    PlayerDataProxy::getPlayer().level = 9;
    ChatLayer::enter();
    for (const char* nothing : {"", "  "}) {
        say(nothing);
        seeToast(text(12201));
    }
    see<engine::EditBox>("chat input").setText("");
    say("@setgold 1");
    seeToast(text(2484));
    expectNotSent(1001);

    isInDebugMode = true;
    tap(text(12196));
    isInDebugMode = false;
    expectSent(Request(1001, 0).u8(1).text("setgold 1"));
    EXPECT_FALSE(ChatLayer::live());
}

TEST_F(MainScreen, ARelayedBulletinLeavesAHalfTypedLineAlone)
{
    ChatLayer::enter();
    tap("chat input");
    type("half");
    post({{8, {"丙"}}});
    expectSent(1001);
    EXPECT_EQ(see<engine::EditBox>("chat input").text(), "half");
}

TEST_F(MainScreen, ALineLeavesTheBoxAtOnceAndComesBackWhenItIsRefused)
{
    const auto typed = [this] { return see<engine::EditBox>("chat input").text(); };
    ChatLayer::enter(sandbox::kAbsentPlayer);
    server().holdReplies(true);
    post({{8, {"丙"}}});  // relayed before it, and taken
    say("are you there?");
    EXPECT_EQ(typed(), "");
    server().holdReplies(false);
    seeToast(text(90000014));
    EXPECT_EQ(typed(), "are you there?");
    EXPECT_TRUE(g_MainUiData.lines(Channel::whisper).empty());

    server().holdReplies(true);
    tap(text(12196));
    tap("chat input");
    type("then not");
    server().holdReplies(false);
    seeToast(text(90000014));
    EXPECT_EQ(typed(), "then not");

    tap(text(2478));
    tap(text(12196));
    const auto isOwn = [](const RECEIVE_CHAT& line) { return line.isOwn(); };
    EXPECT_EQ(std::ranges::count_if(g_MainUiData.lines(Channel::world), isOwn), 1);
    say("then not");
    seeToast(text(90001004));
    EXPECT_EQ(typed(), "");
    EXPECT_EQ(std::ranges::count_if(g_MainUiData.lines(Channel::world), isOwn), 1);
    EXPECT_EQ(g_MainUiData.stripLines().size(), 2);  // the answer, and what was answered
}

TEST_F(MainScreen, AWhisperGoesToWhomItWasWrittenFor)
{
    server().beSilent();
    const auto answer = [this] { push(Request(1002, 0).u8(5).text("hello").u8(0).text("b").text(hero().name)); };
    ChatLayer::enter("a");
    answer();  // his finger is on its way to the box
    turn(3);
    for (const int tab : {2478, 2479}) tap(text(tab));
    answer();
    tap("chat input");
    type("secret");
    answer();
    tap(text(12196));
    expectSent(Request(1001, 0).u8(5).text("a").text("secret"));

    answer();
    EXPECT_EQ(g_MainUiData.whisperTarget(), "a");  // he may have more to say
    turn(3);
    answer();
    EXPECT_EQ(g_MainUiData.whisperTarget(), "b");
    push(Request(1001, 0).u16(14));
    seeToast(text(90000014));  // it comes back
    tap(text(12196));
    expectSent(Request(1001, 0).u8(5).text("a").text("secret"));

    turn(3);
    answer();
    tap("chat input");
    push(Request(1001, 0).u16(14));
    seeToast(text(90000014));  // it would take what he writes to b along
    EXPECT_EQ(g_MainUiData.whisperTarget(), "b");
    EXPECT_EQ(see<engine::EditBox>("chat input").text(), "");
}

TEST_F(MainScreen, AnotherWhisperersPageShowsHisLastWords)
{
    for (int line = 0; line < 30; ++line) hearWhisper("a", std::to_string(line));
    ChatLayer::enter("a");
    turn(3);
    const Point line = at(text(2487, "a", "29"));
    drag(line + Point{0, 150}, line);
    settle();
    hearWhisper("b", "hello");
    EXPECT_EQ(at(text(2487, "b", "hello")), line);
}

TEST_F(MainScreen, ATapOnANameKeepsHimNeitherFromWritingNorFromARefusedLine)
{
    for (const char* partner : {"a", "b"}) hearWhisper(partner, "hello");
    server().beSilent();
    ChatLayer::enter("a");
    turn(3);
    const Point box = at("chat input");
    tap("b");
    Player::tap(box);
    type("secret");
    tap(text(12196));
    tap("b");
    push(Request(1001, 0).u16(14));
    seeToast(text(90000014));
    EXPECT_EQ(see<engine::EditBox>("chat input").text(), "secret");
}

TEST_F(MainScreen, TheEchoOfAWhisperTurnsNothing)
{
    server().beSilent();
    ChatLayer::enter("a");
    say("secret");
    g_MainUiData.talkTo("b");
    push(Request(1002, 0).u8(5).text("secret").u8(0).text(hero().name).text("a"));
    EXPECT_EQ(g_MainUiData.whisperTarget(), "b");
}

TEST_F(MainScreen, WhoWritesToOneFindsTheWhispersOfOthersAfterwards)
{
    for (const char* partner : {"a", "b", "c", "d"}) hearWhisper(partner, "hello");
    ChatLayer::enter("a");
    tap("chat input");
    type("secret");
    hearWhisper("e", "hello");
    EXPECT_THAT(g_MainUiData.speakers(Channel::whisper), ElementsAre("e", "d", "c", "a"));
    EXPECT_EQ(g_MainUiData.whisperTarget(), "a");
    EXPECT_EQ(g_MainUiData.lines(Channel::whisper).size(), 1);

    for (const char* whisperer : {"e", "d", "c"}) {
        tap("close");
        tap("chatWhisperNormal");
        see(text(2487, whisperer, "hello"));
    }
    tap("close");
    seeNo("chatWhisperNormal");
}

TEST_F(MainScreen, TheNameThatHeAimedAtCountsAlsoWhenOthersHaveSpokenMeanwhile)
{
    const auto speak = [this](const char* name) { onServer([=](Visit& visit) { sandbox::sayInWorld(visit, name, "hello"); }); };
    speak("a");
    ChatLayer::enter();
    settle();
    const Point pressed = at("a");
    engine::touchBegan(0, pressed);
    speak("b");
    engine::touchEnded(0, pressed);
    EXPECT_EQ(see<ChatTips>().player, "a");

    const Point aimedAt = at("b");
    speak("c");
    tap(aimedAt);
    EXPECT_EQ(see<ChatTips>().player, "b");

    for (const char* partner : {"c", "b"}) hearWhisper(partner, "hello");  // b stands there now, where c stands in the world
    const Point first = at("c");
    tap(at(text(2479)));
    tap(first);
    EXPECT_EQ(g_MainUiData.whisperTarget(), "b");
}

TEST_F(MainScreen, ALateGuildHistoryDoesNotTakeTheTab)
{
    PlayerDataProxy::getPlayer().familyId = 1;
    hearWhisper("a", "hello");
    server().beSilent();
    ChatLayer::enter();
    tap(text(2480));
    expectSent(1005);
    tap(text(2479));
    push(Request(1005, 0).u16(0).u8(7).u8(1).text("very\nold").u8(0).text("b").text(""));
    EXPECT_EQ(g_MainUiData.lines(Channel::guild).back().text, "very old");
    say("secret");
    expectSent(Request(1001, 0).u8(5).text("a").text("secret"));
}

TEST_F(MainScreen, ALineForTheGuildWaitsForItsTab)
{
    PlayerDataProxy::getPlayer().familyId = 1;
    ChatLayer::enter();
    tap("chat input");
    type("secret");
    server().holdReplies(true);
    tap(text(2480));
    tap(text(12196));
    expectNotSent(1001);
    server().holdReplies(false);
    tap(text(12196));
    expectSent(Request(1001, 0).u8(7).text("secret"));
}

TEST_F(MainScreen, AChatWindowThatSlidesOutLeavesANewerHistoryAlone)
{
    PlayerDataProxy::getPlayer().familyId = 1;
    ChatLayer::enter();
    tap(text(2480));
    ASSERT_FALSE(g_MainUiData.lines(Channel::guild).empty());

    bool wasOpen = false;
    engine::post(kWindowCloses, wasOpen);  // another window
    EXPECT_TRUE(wasOpen && !ChatLayer::live());
    EXPECT_TRUE(g_MainUiData.lines(Channel::guild).empty());
    g_MainUiData.say(Channel::guild, "newer");
    settle();
    EXPECT_EQ(g_MainUiData.lines(Channel::guild).front().text, "newer");
}

// --- mail

TEST_F(MainScreen, NoMailIsDeletedWhileAnotherOneIsOnItsWay)
{
    pressButton(*this, MainButton::system);
    tap("mail 1");
    server().holdReplies(true);
    tap("mail 2");
    tap(text(8181));
    server().holdReplies(false);
    see(text(1182));
    expectNotSent(1044);

    server().refuseNextRequest(2090);
    tap("mail 1");
    tap(text(8181));
    expectSent(request(1044).u32(2));
    seeToast(text(12590));

    server().beSilent();
    tap("mail 1");
    server().beSilent(false);
    tap("mail 2");
    pass(21);  // the first one is lost
    tap(text(8181));
    expectSent(request(1044).u32(2));
}

}  // namespace
