#include "activity/helper/HelperLayer.h"

#include "Net/messages/awaitedReplies.h"
#include "Net/messages/wishes.h"
#include "activity/daily/DailyTaskLayer.h"
#include "activity/daily/PromotionLayer.h"
#include "activity/helper/FamilyActivityLayer.h"
#include "activity/helper/WorldActivityLayer.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/scene/Director.h"
#include "fight/arena/ArenaData.h"

#include <cmath>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr float kFirstTab = 100, kTabGap = 1;

struct Tab {
    eHelpTabType type;
    int caption;
};
constexpr Tab kTabs[] = {{eHelpTabType::world, 12413},
                         {eHelpTabType::guild, 12414},
                         {eHelpTabType::promotion, 12415},
                         {eHelpTabType::dailyTasks, 12416}};

Ref<HelperPage> pageOf(eHelpTabType tab)
{
    if (tab == eHelpTabType::world) return make<WorldActivityLayer>();
    if (tab == eHelpTabType::guild) return make<FamilyActivityLayer>();
    if (tab == eHelpTabType::promotion) return make<PromotionLayer>();
    return make<DailyTaskLayer>();
}
}  // namespace

Point HelperLayer::frameCorner()
{
    const Size screen = director().size();
    return {std::trunc((screen.width - kFrame.width) / 2), screen.height * 0.45f - kFrame.height / 2};
}

void HelperLayer::open()
{
    if (live()) return;
    PopUpManager::addPopUp(make<HelperLayer>());
    if (g_HelperData.promotionTarget != ePromotionType::none) ask(eHelpTabType::promotion);
}

void HelperLayer::closeLayer() { PopUpManager::removePopUp(live()); }

HelperLayer::HelperLayer() : frame_(box({frameCorner() - origin(), kFrame}, "UIAreaBk"))
{
    setTitle("小秘书");
    float x = kFirstTab;
    for (const Tab& tab : kTabs) {
        if (tab.type == eHelpTabType::guild && !PlayerDataProxy::isModuleOpen(kGuildModule)) continue;
        auto* shown = tabs_[tab.type] =
            button({x, titleBar().center().y}, text(tab.caption), [tab] { ask(tab.type); }, {.style = ButtonStyle::plain});
        shown->setAnchor({0, 0.5f});
        x += shown->size().width + kTabGap;
    }
    observe(this, kArenaEntered, closeLayer);
    observe(this, kAwaitedChanged, [this] {
        for (const uint16_t page : {HelperData::kActivities, HelperData::kWelfare, HelperData::kDailyTasks})
            if (isWished(page)) return;
        highlight(tab_);
    });
}

void HelperLayer::ask(eHelpTabType tab)
{
    if (tab == eHelpTabType::dailyTasks) {
        HelperData::CmdDailyTaskInfo();
    } else if (tab == eHelpTabType::promotion) {
        g_HelperData.CmdDailyWelfare();
        wishFor(HelperData::kWelfare);
    } else {
        g_HelperData.CmdLittleAssistBaseInfo(tab);
    }
    if (auto* hub = live()) hub->highlight(tab);
}

void HelperLayer::show(eHelpTabType tab)
{
    const bool isSame = std::exchange(tab_, tab) == tab;
    const int shown = isSame ? page_->shownPage() : 0;
    if (page_) page_->removeSelf();
    page_ = add(pageOf(tab));
    if (isSame) page_->showPage(shown);
    page_->rest();  // the same tile may cost gold now, and a task have moved up
    frame_->setVisible(tab != eHelpTabType::dailyTasks);
    highlight(tab);
}

// The one that he has chosen, so that the one before takes a tap again. Without its page it goes back.
void HelperLayer::highlight(eHelpTabType tab)
{
    for (const auto& [type, shown] : tabs_) shown->setButtonSelected(type == tab);
}

PagedStrip* HelperPage::addPages(int pages, PagedStrip::MakePage makePage)
{
    strip_ = put({0, 0}, make<PagedStrip>(HelperLayer::kFrame, pages, std::move(makePage), PageRules{.swipe = 20}));
    strip_->setTouchEnabled(pages > 1);
    put({HelperLayer::kFrame.width / 2, 14}, strip_->dots());
    return strip_;
}

}  // namespace zav
