#include "activity/centre/GameActivityLayer.h"

#include "activity/centre/DailyAttendance.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "core/ui/FMLayerWebView.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "login/account/PlatformManager.h"
#include "login/pageAddresses.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTabCaptions[] = {12348, 12349, 12350};
constexpr int kHasForum = 1;   // a channel
constexpr int kWebPage = 111;  // a tag
constexpr float kTabsY = 279;
const Rect kInner{7, 6, 415, 259};
}  // namespace

GameActivityLayer::GameActivityLayer(Tab tab) : LiveWindow({429, 295})
{
    countAsWindow();
    useSheet("activity");
    box(kInner, "activitypanelbg");
    float x = kInner.left() + 15;
    for (const Tab each : {rewards, activities, announcements}) {
        auto* shown = tabs_[each] =
            button({x, kTabsY}, text(kTabCaptions[each]), [=, this] { showTab(each); }, {.style = ButtonStyle::attendance});
        shown->setAnchor({0, 0.5f});
        x += shown->size().width;
    }
    if (PlatformManager::gamePlatform == kHasForum)
        pictureButton({x + 20, kTabsY}, "chatWhisperNormal", "chatWhisperDown", PlatformManager::enterBBS)->setName("forum");
    pictureButton({kInner.right() - 14, kTabsY}, "attendance_close", "", [this] { close(); })->setName("close");
    content_ = put(kInner.origin, make<Node>());

    // The shell lays a web page where its layer is at that moment: not while this slides in.
    tabs_[tab]->setButtonSelected(true);
    if (tab == rewards)
        showTab(tab);
    else
        everyFrame(this, "first tab", [=, this](float) {
            if (!PopUpManager::isSliding(this)) showTab(tab);
        });
}

void GameActivityLayer::showTab(Tab tab)
{
    unschedule(this);
    for (UIButton3* each : tabs_) each->setButtonSelected(each == tabs_[tab]);
    content_->removeAll();
    if (tab == rewards) return content_->addChild(make<DailyAttendance>().get());

    auto* page = content_->add(make<FMLayerWebView>(), {10, 10}, 9, kWebPage);
    page->setSize({kInner.size.width - 20, kInner.size.height - 20});
    page->showWebView(tab == activities ? getActivityURL() : getAnnouncementURL());
    if (tab == activities) log("FMLayerWebView create complete!");
}

void GameActivityLayer::close()
{
    content_->removeTag(kWebPage);  // it cannot slide along
    WindowFrame::close();
}

void GameActivityLayer::goRecharge()
{
    close();
    RechargeNewLayer::open();
}

}  // namespace zav
