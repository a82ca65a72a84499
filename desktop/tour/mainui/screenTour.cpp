// The main screen in town and elsewhere, its bulletins, and the chat.
#include "activity/awards/AchievementLayer.h"
#include "activity/events/FirstRechargeNewLayer.h"
#include "activity/events/RechargeGather.h"
#include "activity/helper/HelperLayer.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "guild/members/FamilyLayer.h"
#include "items/mall/MallLayer.h"
#include "mainui/bulletins/Announcement.h"
#include "mainui/bulletins/ShowBubbleTips.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/screen/BuffTips.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskPanel.h"
#include "map/worldmap/WorldLayer.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/skills/UIUniSkill.h"
#include "partner/team/UIRolePartnerList.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/mainui/mainui.h"
#include "sandbox/server/map/maps.h"
#include "sidegame/forbidden/ForbiddanceMainLayer.h"

namespace desktop {

using namespace zav;
using sandbox::Bulletin;
using sandbox::Visit;

namespace {

MainUiLayer& screen() { return *MainUiLayer::live(); }

// Moves the hero from the server's side rather than by touches, then holds the tour until the new
// map is there.
void goTo(Tour& tour, uint32_t mapId)
{
    tour.onServer([=](Visit& visit) { sandbox::moveHero(visit, mapId); });
    waitForMap(tour, mapId);
    tour.turn(2);  // its name comes and goes
}

// Leaves its window open. The next pressButton() closes it through the close button before it
// taps, so a row of these calls needs no cleanup in between, and a window left from the line
// before cannot satisfy see().
template <class Window>
void opens(Tour& tour, MainButton button)
{
    pressButton(tour, button);
    tour.see<Window>();
}

// For one that has another way out than the close button of the full-screen windows.
template <class Window>
void opensAndGoes(Tour& tour, MainButton button)
{
    opens<Window>(tour, button);
    PopUpManager::removeAllPopUp();
    tour.turn();
}

// --- the main screen

void newRole(Tour& tour)
{
    tour.enterAsNewRole();
    tour.see(text(2497, 1));
    tour.see(nameOf(MainButton::recharge));
    // The mall's button is missing at this point and has to appear after the level is raised to 5
    // below, within the same session.
    tour.seeNo(nameOf(MainButton::mall));
    tour.picture("a new role in town");
    unfoldMenu(tour);
    tour.seeNo(nameOf(MainButton::formation));
    tour.picture("his menu");

    foldMenu(tour);
    tour.command("setplayerlevel 5");
    tour.see(nameOf(MainButton::mall));
    tour.see(text(2497, 5));
}

void town(Tour& tour)
{
    tour.enterAsVeteran();
    // The same reading is looked for again after the server has set its buffs, as 200/200, so the
    // change has to arrive without entering the game anew.
    tour.see("180/200");
    tour.onServer([](Visit& visit) {
        sandbox::setBuff(visit, 1, 20);
        sandbox::setBuff(visit, 3, 15);
        sandbox::setMark(visit, sandbox::MarkGroup::activity, 1, true);
    });
    tour.see("200/200");
    tour.see("menu mark");
    tour.expect(screen().button(MainButton::mall).hasExclMark(), "the mall has news");
    tour.picture("everything open");

    tour.tap("buff 1");
    tour.see(text(10001) + "20");
    tour.picture("a buff");
    // Tapped while the tip is still open, because one touch has to do two things: the role window
    // must appear and the tip must be gone.
    tour.tap("role bar");
    tour.see<UIRoleWindow>();
    tour.expect(!BuffTips::live(), "the touch has closed the tip and gone on");

    unfoldMenu(tour);
    tour.picture("unfolded");
    // Several buttons share a window: role, strengthen and marks lead to UIRolePartnerList, bag
    // and holyWeapon to UIRoleWindow. What is checked is the type of the window, not the page that
    // it shows.
    opens<UIRolePartnerList>(tour, MainButton::role);
    opens<UIRoleWindow>(tour, MainButton::bag);
    opens<UIPhalanx>(tour, MainButton::formation);
    opens<UIRolePartnerList>(tour, MainButton::strengthen);
    opens<UIEsoteric>(tour, MainButton::esoteric);
    opens<UIRolePartnerList>(tour, MainButton::marks);
    opens<UIUniSkill>(tour, MainButton::uniqueSkill);
    opens<UIRoleWindow>(tour, MainButton::holyWeapon);
    opens<TaskPanel>(tour, MainButton::tasks);
    opens<PraticeInfoPanel>(tour, MainButton::practice);
    tour.expectSent(160);

    // Needs the practice panel from the line above still open and the menu unfolded. The first
    // touch is used up by folding the menu, so the panel survives it; the same touch repeated goes
    // through to the map, and the panel closes.
    tour.tap({120, 100});
    tour.turn(1);
    tour.expect(!screen().isMenuUnfolded() && PraticeInfoPanel::live(), "the touch has folded the menu, and nothing else");
    tour.tap({120, 100});
    tour.waitUntil("the next one has reached the map", [] { return !PraticeInfoPanel::live(); });

    opens<ForbiddanceMainLayer>(tour, MainButton::forbiddenArt);
    opens<FamilyLayer>(tour, MainButton::guild);
    opens<HelperLayer>(tour, MainButton::helper);
    opensAndGoes<WorldLayer>(tour, MainButton::worldMap);
    opensAndGoes<AchievementLayer>(tour, MainButton::achievement);
    opensAndGoes<RechargeNewLayer>(tour, MainButton::recharge);
    opensAndGoes<FirstRechargeNewLayer>(tour, MainButton::firstRecharge);
    opensAndGoes<RechargeGather>(tour, MainButton::rechargeRewards);
    opensAndGoes<MallLayer>(tour, MainButton::mall);
    // Recognised by a text on its page, not by the type of the window as with the buttons above.
    pressButton(tour, MainButton::activity);
    tour.see("每日签到");
}

void otherMaps(Tour& tour)
{
    tour.enterAsVeteran();
    // Unfolded before the map changes, so that the check after the arrival has something to prove.
    unfoldMenu(tour);
    enterCopyMap({.copyId = 101}, true);
    waitForMap(tour, 101);
    // Does nothing if no story plays; one that does has to be over before the buttons are looked
    // for.
    readStory(tour);
    tour.expect(!screen().isMenuUnfolded(), "a new map folds the menu");
    for (const MainButton icon : mainButtons(MainButton::helper, MainButton::sevenDays)) tour.seeNo(nameOf(icon));
    tour.turn(0.6f);
    tour.picture("in a copy");
    unfoldMenu(tour);
    tour.seeNo(nameOf(MainButton::worldMap));
    foldMenu(tour);
    // The exit belongs to the copy: once it has brought the hero back to map 1, it must be gone
    // and the mall's button must be back.
    tour.tap("exit");
    tour.expectSent(21);
    waitForMap(tour, 1);
    tour.see(nameOf(MainButton::mall));
    tour.seeNo("exit");

    goTo(tour, 301);
    tour.seeNo("role bar");
    tour.picture("on a boss map");

    // The board is entered through its tile in town, so the hero has to leave the boss map first.
    goTo(tour, 1);
    tapTile(tour, GuildActivity::ninjaRoad);
    waitForMap(tour, 501);
    tour.turn(2);
    tour.picture("on a board");
    // Both buttons get a round of their own with a fresh death, because the long turn at the end
    // lets the hero stand up again. While he is down, a tap brings the toast and opens nothing.
    // The unfoldMenu() after the loop checks the menu's state itself, and so shows that the
    // refusal has ended.
    for (const std::string& button : {std::string("menu"), nameOf(MainButton::chat)}) {
        tour.command("die 6");
        tour.tap("ninjiaroldBtn");
        tour.tap(button);
        tour.seeToast(text(2496));
        tour.expect(!screen().isMenuUnfolded() && !ChatLayer::live(), "menu and chat wait until he stands");
        tour.turn(10);
    }
    unfoldMenu(tour);
}

// --- bulletins

void post(Tour& tour, const std::vector<Bulletin>& batch)
{
    // The batch is borrowed by reference, so this relies on onServer() running the lambda before
    // it returns.
    tour.onServer([&](Visit& visit) { sandbox::postBulletins(visit, batch); });
}

// Whichever button is chosen, the answer is reported with message 1004. The notice then gets time
// to leave before the owl is tapped again.
void confirmNotice(Tour& tour, const std::string& button = text(1020))
{
    tour.tap(button);
    tour.expectSent(1004);
    tour.settle();
}

void bulletins(Tour& tour)
{
    tour.enterAsVeteran();
    post(tour, {{2, {"竹影清风", "1001"}},
                {4, {"晚舟", "11"}},
                {9, {"晚舟", "1002"}},
                {0, {"神秘商人带来了新货，去晚了可就没有了。", "1005"}, Bulletin::owl, 244},
                {0, {"每日宝匣活动开始了，快来试试手气！"}, Bulletin::owl, 242}});
    tour.onServer([](Visit& visit) { sandbox::whisper(visit, sandbox::kGuildTalker, "在吗？"); });
    tour.see("精铁");
    // Three notices wait behind the owl. The count falls to 2 after the first answer, and the owl
    // is gone after the other two.
    tour.see("3");
    tour.turn(8);
    tour.see("恭喜竹影清风获得了回春丹！");
    tour.picture("marquee, owl and whisper alert");
    // The marquee shows its lines one after the other, so the second gets a long limit, and the
    // empty screen after it a longer one.
    tour.waitFor("晚舟招募了新的伙伴小桃！", 20);
    tour.waitUntil(
        "the marquee has gone", [&] { return !tour.find<Announcement>(); }, 25);

    tour.tap("owl");
    tour.see("赠送鲜花");
    confirmNotice(tour);
    tour.see("2");

    tour.tap("owl");
    tour.picture("a notice with two buttons");
    // This button sends the hero walking to the merchant. The dialogue that opens on arrival is
    // the proof, and it has to be cleared away before the tour goes on.
    confirmNotice(tour, text(1170));
    tour.waitUntil(
        "the hero stands before the merchant", [] { return DialogPanel::live() != nullptr; }, 20);
    tour.settle();
    PopUpManager::removeAllPopUp();

    // The notices already answered must not return with the new session: one remains, and a single
    // confirmation makes the owl vanish.
    tour.enterAgain();
    tour.tap("owl");
    confirmNotice(tour, text(1168));
    tour.seeNo("owl");
    tour.seePart("&type=1");

    // Clears away what the last answer has opened, so that the owl can be tapped and the next page
    // is not mistaken for the old one.
    PopUpManager::removeAllPopUp();
    // Carries 243 where the notice before had 242: its button is text(1169) instead of text(1168),
    // and the page gets type 2 instead of 1.
    post(tour, {{0, {"新的公告贴出来了。"}, Bulletin::owl, 243}});
    tour.tap("owl");
    confirmNotice(tour, text(1169));
    tour.seePart("&type=2");
}

void notices(Tour& tour)
{
    // The first of each pair names the picture, the second is the bulletin with sample values,
    // numbers included, as strings. Kind 133 comes twice, since its list of names may also be
    // empty.
    const std::pair<const char*, Bulletin> kinds[] = {
        {"boss reward", {105, {"1280000", "350"}}},
        {"prize", {6, {"3", "1001"}}},
        {"last blow", {107, {"86000"}}},
        {"arena", {108, {"竹影清风", "12"}}},
        {"put out", {115, {"听雨阁"}}},
        {"taken in", {116, {"听雨阁"}}},
        {"refused", {117, {"听雨阁"}}},
        {"flowers", {126, {"晚舟", "9"}}},
        {"escort", {130, {"3", "5200", "40"}}},
        {"robbed", {131, {"云游散人", "1300", "10"}}},
        {"defended", {132, {"云游散人"}}},
        {"sealed", {133, {"120", "竹影清风、晚舟、云游散人"}}},
        {"sealed alone", {133, {"120", ""}}},
        {"helped", {134, {"晚舟"}}},
        {"call for help", {144, {"晚舟", "2"}}},
        {"war", {162, {"1", "0"}}},
    };
    tour.enterAsNewRole();
    // Posted and answered one at a time, so the owl leads to the bulletin just posted and the
    // picture gets the right name.
    for (const auto& [name, bulletin] : kinds) {
        post(tour, {bulletin});
        tour.tap("owl");
        tour.see<ShowBubbleTips>();
        tour.picture(name);
        confirmNotice(tour);
    }
    tour.seeNo("owl");
}

// --- the chat

void say(Tour& tour, std::string_view line)
{
    tour.tap("chat input");
    tour.type(line);
    tour.tap(text(12196));
}

void chat(Tour& tour)
{
    const std::string talker = sandbox::kWorldTalker;
    tour.enterAsVeteran();
    pressButton(tour, MainButton::chat);
    tour.expectSent(280);
    tour.tap(text(2479));
    tour.seeToast(text(2481));

    // The line is changed before it is sent: the rude word becomes three asterisks and both spaces
    // go, while [v1] and %s stay as typed. The same text must then survive being put into the
    // template of the chat line, where a stray %s could be taken for a placeholder.
    say(tour, "谁是傻瓜 [v1] %s");
    tour.expectSent(Request(1001, 0).u8(3).text("谁是***[v1]%s"));
    tour.see(text(2488, "谁是***[v1]%s"));
    tour.see(text(12197));
    say(tour, "听说后山的竹林里来了一伙山贼，有没有人愿意和我一起去看看？");
    tour.picture("the world");
    say(tour, "@setgold 77");
    tour.expect(PlayerDataProxy::getPlayer().gold == 77, "the practice server obeys");

    tour.tap(talker);
    tour.picture("beside a name");
    tour.tap(text(12048));
    tour.expectSent(request(281).u8(1).text(talker));
    tour.seeToast(text(2408));
    // The menu beside the name is opened a second time because its offer has changed: after the
    // request above, text(12048) is no longer in it.
    tour.tap(talker);
    tour.seeNo(text(12048));
    tour.tap(text(12049));
    tour.timesSent(1001);
    say(tour, "一起去副本吗？");
    // A whisper goes out under the same message as a line to the world, but with channel 5 instead
    // of 3 and the partner's name before the text.
    tour.expectSent(Request(1001, 0).u8(5).text(talker).text("一起去副本吗？"));
    tour.seePart(text(2487, talker, ""));
    tour.picture("a whisper");

    tour.tap(text(2480));
    tour.expectSent(request(1005).u8(7));
    say(tour, "我来了");
    tour.see(text(2476, "我来了"));
    tour.picture("the guild");

    tour.tap(text(2478));
    // The server refuses a whisper to someone who is absent. The toast says so, yet the line stays
    // in the sender's own view.
    tour.tap(sandbox::kAbsentPlayer);
    tour.tap(text(12049));
    say(tour, "我去");
    tour.seeToast(text(90000014));
    tour.see("我去");

    tour.tap("close");
    tour.seeNo("chatWhisperNormal");
    tour.picture("the strip");
    // Sent while the chat is closed, which is what brings up the alert on the strip. A tap on it
    // opens the chat at that whisper and uses the alert up.
    tour.onServer([](Visit& visit) { sandbox::whisper(visit, sandbox::kGuildTalker, "别忘了晚上的首领"); });
    tour.tap("chatWhisperNormal");
    tour.see(text(2487, sandbox::kGuildTalker, "别忘了晚上的首领"));
    tour.seeNo("chatWhisperNormal");
    // The earlier conversation must have outlived the closing of the chat window.
    tour.tap(talker);
    tour.see(text(2486, "一起去副本吗？"));
    tour.picture("three partners");
}

}  // namespace

// The parts can run alone and in any order, since each function enters the game with a role of its
// own before it touches the screen.
TourParts screenParts()
{
    return {{"mainui-new-role", newRole},    {"mainui-town", town},       {"mainui-maps", otherMaps},
            {"mainui-bulletins", bulletins}, {"mainui-notices", notices}, {"mainui-chat", chat}};
}

}  // namespace desktop
