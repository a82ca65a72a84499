// The system window: mail, settings, support, and the way to another role.
#include "core/data/NativeUserData.h"
#include "core/data/StartLogin.h"
#include "core/ui/FMLayerWebView.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "engine/io/UserDefaults.h"
#include "items/bag/PlayerItemsManager.h"
#include "login/account/PlatformManager.h"
#include "login/roles/GameSelectRole.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/screen/IntrestData.h"
#include "mainui/system/SysData.h"
#include "sandbox/World.h"
#include "sandbox/server/mainui/mainui.h"

#include <utility>

namespace desktop {

using namespace zav;

namespace {

// These are text ids, not positions: a tab is found by tapping its label.
constexpr int kMailTab = 12595, kSettingsTab = 2474, kSupportTab = 2475;

// Reads the number from the badge's first child, so at least one mail must be unread. With none
// left there is no badge, and the absence of "new mails" is checked instead.
void seeBadge(Tour& tour, int count)
{
    const std::string* shown = Tour::textOf(*tour.see("new mails").children().front());
    tour.expect(*shown == toString(count), "the badge counts the unread mails");
}

void read(Tour& tour, uint32_t id)
{
    tour.tap("mail " + toString64(id));
    tour.expectSent(request(1043).u32(id));
}

void mail(Tour& tour)
{
    tour.enterAsVeteran();
    tour.see("menu mark");
    pressButton(tour, MainButton::system);
    tour.expectSent(1042);
    seeBadge(tour, 3);
    tour.see("镇长写给每一位远行忍者的...");
    tour.seePart("2026-1-1 07:5");
    tour.seeNo(text(8181));

    // Opened twice: the request goes out both times, but the count falls once, from 3 to 2.
    read(tour, 3);
    read(tour, 3);
    seeBadge(tour, 2);
    tour.see("精铁");
    tour.picture("with goods");
    read(tour, 2);
    // The goods belonged to mail 3 and must not linger when a mail without them is shown.
    tour.seeNo("精铁");
    tour.tap(text(8181));
    tour.expectSent(request(1044).u32(2));
    tour.seeToast(text(12590));

    read(tour, 3);
    // Noted beforehand, so the check holds whatever the veteran owns. The double tap must bring
    // the five pieces once; a second helping would make it ten.
    const uint32_t iron = g_ItemsManager.getNumByItemId(1002);
    tour.doubleTap(text(1182));
    tour.expectSent(request(1045).u32(3));
    tour.seeToast(text(12594));
    tour.expect(g_ItemsManager.getNumByItemId(1002) == iron + 5, "the goods lie in the bag");
    tour.seeNo(text(1182));
    tour.seePart("材料备齐了");
    // A new mail has arrived in the meantime. Reading 3 and 2 had left one unread, and this one
    // makes it two again.
    tour.see("mail 4");
    seeBadge(tour, 2);

    tour.tap(text(8181));
    tour.seeToast(text(12592));
    tour.seeNo("mail 3");
    tour.seeNoPart("材料备齐了");

    read(tour, 4);
    read(tour, 1);
    tour.seeNo("new mails");
    tour.picture("a long one");
    tour.expect(!g_IntrestData.getMainMenuState(), "nothing calls him to the letters that he has read");

    // The next mail comes in while another tab is open, so the badge and the menu's mark have to
    // change without the mail page.
    tour.tap(text(kSettingsTab));
    tour.command("mail 500");
    seeBadge(tour, 1);
    tour.expect(g_IntrestData.getMainMenuState(), "a new one does");
    tour.tap(text(kMailTab));
    tour.see("mail 5");
}

int stored(UserDefaultType setting) { return NativeUserData::getNativeUserDefaultData(setting); }

void settings(Tour& tour)
{
    constexpr PayType kFlowerGold = 17;
    tour.enterAsVeteran();
    // Gives the reset below something to clear. The flag must survive a "no"; after the "yes", the
    // gift of flowers has to ask for confirmation again instead of sending 310 at once.
    StartLogin::setPayWinInfo(kFlowerGold, true);
    pressButton(tour, MainButton::system);
    tour.tap(text(kSettingsTab));
    tour.see("枫林初晴");
    tour.picture("own accounts");

    tour.tap("musicBk");
    // Tapped twice to go off and on again, so the two switches end in different states and cannot
    // be confused.
    tour.tap("sfx");
    tour.tap("sfx");
    tour.expect(stored(UserDefaultType::music) == 0 && stored(UserDefaultType::effects) == 1, "only the music is off");
    const engine::Point slider = tour.at("crowd");
    tour.drag(slider, slider + engine::Point{200, 0});
    // Without the reload the value might still come from memory, and the check would say nothing
    // about what was saved.
    engine::userDefaults().reload();
    tour.expect(stored(UserDefaultType::otherPlayers) == 10, "the right end is ten players, also on the disk");
    tour.tap(slider + engine::Point{-35, 0});
    tour.see("37");
    tour.expect(stored(UserDefaultType::otherPlayers) == 38, "what is stored is cut, what is shown is rounded");

    tour.tap(text(2469));
    tour.picture("the question before the reset");
    tour.tap(text(1021));
    tour.expect(StartLogin::getPayWinInfo(kFlowerGold), "nothing is reset without a yes");
    tour.tap(text(2469));
    tour.tap(text(1020));

    // The channel is shared by the whole program, so it is swapped just long enough for the
    // settings page to be opened anew under channel 1. Going to the mail tab and back is what
    // builds the page again.
    const int channel = std::exchange(PlatformManager::gamePlatform, 1);
    tour.tap(text(kMailTab));
    tour.tap(text(kSettingsTab));
    PlatformManager::gamePlatform = channel;
    tour.see(text(2460));
    tour.picture("channel 1");

    pressButton(tour, MainButton::friends);
    tour.tap("Flower");
    tour.tap("gift 2");
    // The question is the proof of the reset: the request for the gift has to wait for an answer.
    tour.see(text(1022));
    tour.expectNotSent(310);
    tour.tap(text(1021));

    pressButton(tour, MainButton::system);
    tour.tap(text(kSettingsTab));
    tour.tap(text(2223));
    tour.turn(1);
    tour.picture("binding the account");
}

void ask(Tour& tour, std::string_view question)
{
    tour.tap("question");
    tour.type(question);
    tour.tap(text(12431));
}

void support(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::system);
    // Arranged before the tap, because opening the tab is what asks the web. The failure must
    // leave the window usable: the mail tab still shows its list, and the second visit to support
    // succeeds.
    tour.world().web.fail("/feedback/", sandbox::Fault::notFound, 1);
    tour.tap(text(kSupportTab));
    tour.seeToast(text(2471));
    tour.tap(text(kMailTab));
    tour.see("mail 1");

    tour.tap(text(kSupportTab));
    ask(tour, "");
    tour.seeToast(text(2458));
    // The characters &, =, + and # have a meaning in web requests, % has one there and in format
    // strings. The question must be shown again exactly as typed.
    const std::string first = "充值后金币没有到账，订单是 A&B=1+2  #%s，请帮忙查一下。", second = "怎样才能招募更多伙伴？";
    ask(tour, first);
    tour.see(first);
    tour.seePart("感谢你的来信");
    ask(tour, second);
    tour.see(text(2459));
    tour.see(text(2457));
    ask(tour, second);
    tour.seeToast(text(2472));
    tour.seeNo(text(2457));
    tour.type("我已经三十级了，可是酒馆里还有好几位忍者不肯加入。");
    tour.picture("questions and answers");

    tour.tap("FAQ");
    tour.expect(tour.see<FMLayerWebView>().address().find("faq") != std::string::npos, "the page is shown");
    tour.picture("frequent questions");
    tour.tap("close");
    // No turn() or settle() stands before this check, so the page has to be gone right after the
    // tap, while the window may still be sliding.
    tour.expect(!tour.find<FMLayerWebView>(), "the page does not slide with the window");
}

void otherRole(Tour& tour)
{
    // Entered first so that the account has a second role to change to. It gets the friends
    // module, since its friends window is opened at the end.
    tour.enterAsNewRole([](sandbox::Role& role) { role.modules.insert(kFriendsModule); });
    tour.enterAsVeteran();
    // Fills the veteran's session with a whisper and a notice, which must not show up under the
    // other role.
    tour.onServer([](sandbox::Visit& visit) {
        sandbox::whisper(visit, sandbox::kGuildTalker, "在吗？");
        sandbox::postBulletin(visit, {126, {sandbox::kGuildTalker, "9"}});
    });
    pressButton(tour, MainButton::friends);
    tour.see("1+");
    pressButton(tour, MainButton::system);
    tour.tap(text(kSettingsTab));
    tour.tap("startCardBG_1");
    tour.see<GameSelectRole>();
    tour.turn(2);
    tour.tap("剑忍");
    tour.tap("进入游戏");
    tour.waitFor("role bar", 30);
    tour.turn(2);
    tour.waitOutToast();

    tour.see("小禾");
    tour.seeNo("owl");
    tour.seeNo("chatWhisperNormal");
    tour.seeNoPart("在吗");
    // Looks at the stored lists themselves, before the windows are opened and may ask the server
    // for new ones.
    tour.expect(g_SysData.mails().empty() && g_RelationSystem.ordered(RelationList::friends).empty(), "all is forgotten");
    pressButton(tour, MainButton::system);
    tour.seeNo("new mails");
    tour.picture("no mail");
    pressButton(tour, MainButton::friends);
    tour.see(text(2423));
    tour.tap(text(2419));
    tour.seeNo("FriendMsg");
    tour.picture("no friends");
}

}  // namespace

TourParts systemParts()
{
    return {
        {"mainui-mail", mail}, {"mainui-settings", settings}, {"mainui-support", support}, {"mainui-other-role", otherRole}};
}

}  // namespace desktop
