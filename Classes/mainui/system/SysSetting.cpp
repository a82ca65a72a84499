#include "mainui/system/SysSetting.h"

#include "Components/questions/Alert.h"
#include "core/ui/FMLayerWebView.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "login/pageAddresses.h"
#include "mainui/system/BugReportLayer.h"
#include "mainui/system/MailTabLayer.h"
#include "mainui/system/SettingLayer.h"
#include "mainui/system/SysData.h"
#include "mainui/titleTabs.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kSettingsTab = 2474, kSupportTab = 2475, kMailTab = 12595;
}

SysSetting::SysSetting()
{
    setTitle("系统");
    content_ = addTabPanel(*this);
    addTabs();

    observe(this, kMailListArrived, [this] {
        if (awaits(Tab::mail)) showPage(make<MailTabLayer>());
        refresh();
    });
    observe(this, kQuestionsArrived, [this] {
        if (awaits(Tab::support)) showPage(make<BugReportLayer>());
        refresh();
    });
    observe<int>(this, kFeedbackFailed, [](auto textId) { Alert::show(text(textId), 3, kFeedbackIcon); });
    refreshOn(kMailAdded);
    refreshOn(kMailOpened);
    choose(Tab::mail);
}

void SysSetting::addTabs()
{
    const auto tab = [this](const std::string& caption, Tab which) {
        // A selected tab takes no tap, and the support may never answer.
        return TitleTab{caption, [=, this] { choose(which); }, [=, this] { return tab_ == which && !awaits(Tab::support); }};
    };
    const auto buttons = addTitleTabs(*this, {tab(text(kMailTab), Tab::mail), tab(text(kSettingsTab), Tab::settings),
                                              tab(text(kSupportTab), Tab::support), tab("FAQ", Tab::faq)});
    addMailBadge(*buttons.front());
}

void SysSetting::addMailBadge(Node& tab)
{
    tab.setZ(1);  // the badge reaches over the next one
    auto* badge = tab.add(make<Sprite>(getUISpriteFrame("bubbleInfo")), {tab.size().width - 5, tab.size().height - 5}, 1);
    badge->setName("new mails");
    badge->setScale(0.8f);
    keepFresh([badge, count = badge->add(make<Label>("", 11), badge->size().center())] {
        badge->setVisible(g_SysData.newMailCount() > 0);
        count->setText(toString(g_SysData.newMailCount()));
    });
}

void SysSetting::choose(Tab tab)
{
    if (page_) page_->removeSelf();
    page_ = nullptr;
    tab_ = tab;
    refresh();
    switch (tab) {
        case Tab::mail:
            return SysData::sendMailListProtocol();
        case Tab::settings:
            return showPage(make<SettingLayer>());
        case Tab::support:
            return g_SysData.sendBugReportInfo();
        case Tab::faq:
            return showFaq();
    }
}

void SysSetting::showPage(const Ref<Node>& page) { page_ = content_->put({0, 0}, page); }

// The shell's web view cannot slide with the window.
void SysSetting::showFaq()
{
    const std::string address = getFaqUrl();
    if (address.empty()) return;
    auto* view = content_->put({10, 10}, make<FMLayerWebView>());
    view->setSize({kTabPanel.width - 20, kTabPanel.height - 20});
    page_ = view;
    everyFrame(view, "follow the window", [=, this](float) {
        if (PopUpManager::isLeaving(this))
            view->removeSelf();
        else if (view->address().empty() && !PopUpManager::isSliding(this))
            view->showWebView(address);
    });
}

}  // namespace zav
