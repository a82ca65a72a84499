#include "fight/rebirth/RebirthView.h"

#include "Components/lists/PagedStrip.h"
#include "core/Feature.h"
#include "core/config/RebornTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "fight/rebirth/RChapterItemNode.h"
#include "fight/rebirth/RCopyItemNode.h"
#include "fight/rebirth/RRankView.h"
#include "fight/rebirth/RebornController.h"
#include "items/items.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kRanking = 40005, kShop = 40006, kTake = 2057, kRewardOfStars = 40010;
constexpr float kCardStep = 85, kRowStep = 92;
constexpr Point kFirstGroup{50, 146};
constexpr int kGroupsARow = 5, kGroupsAPage = 10;

RebirthDataProxy& data() { return *RebirthDataProxy::getInstance(); }

// The groups of the selected chapter: first those that are open, then the locked ones.
struct GroupCards {
    int open, all, pages;

    static GroupCards count()
    {
        const RebornChapterInfo* chapter = RebornTables::getRebornCharpterInfo(data().getSelectedChapterId());
        const int told = int(data().getGroupsArray().size()), all = chapter ? int(chapter->groups.size()) : kGroupsAPage;
        if (chapter && told > all) log("显示的副本数超过配置最大数");
        const int most = chapter ? all : told;
        return {.open = std::min(most, told),
                .all = all,
                .pages = most % kGroupsAPage == 0 ? most / kGroupsAPage : told / kGroupsAPage + 1};
    }

    Ref<Node> operator()(int page) const
    {
        auto cards = make<Node>();
        for (int slot = 0; slot < kGroupsAPage; ++slot) {
            const int number = page * kGroupsAPage + slot;
            const Point at = kFirstGroup + Point{float(slot % kGroupsARow) * kCardStep, -float(slot / kGroupsARow) * kRowStep};
            if (number < open)
                cards->add(make<RCopyItemNode>(data().getGroupsArray()[size_t(number)]), at);
            else if (number < all)
                cards->add(make<RCopyItemNode>(), at);
        }
        return cards;
    }
};

}  // namespace

RebirthView::RebirthView()
{
    useSheet(kRebirthSheet);
    setTitle("轮回之境");
    moneyBar({{"Rebirth_shadow_icon", [] { return std::to_string(hero().shadowNumber); }, Purse::shadowPills().changed}}, 105,
             82);
    const Point bar{titleBar().left(), titleBar().center().y};
    button(bar + Point{243, 0}, text(kRanking), unlessLocked([] { PopUpManager::addPopUp(make<RRankView>()); }));
    button(bar + Point{336, 0}, text(kShop), unlessLocked([] { openShadowPillShop(); }));

    layOut("UIStudio/h1_1.json").setPosition(5, 6);
    addStarReward();
    button("R_btn_layer2", text(kBackCaption), [this] { chapterChangeHandler(); }, {.style = ButtonStyle::quit});
    for (const char* part : {"panel_bg", "R_btn_layer2"}) showIf(&widget(part), [this] { return showsGroups_; });

    observe(this, kRebirthChaptersTold, [this] { chapterChangeHandler(); });
    observe(this, kRebirthGroupsTold, [this] { groupsChangeHandler(); });
    observe(this, kNewDay, RebornController::CmdChapters);
}

void RebirthView::addStarReward()
{
    widgetText("R_star_num", [this] { return toString(stars_.stars); });
    widgetText("reward_label", [this] {
        return stars_.hasReward() ? text(kRewardOfStars, RebornTables::getRebornStarRewardbystar(stars_.stars)) : "";
    });
    button("R_btn_layer", text(kTake), unlessLocked(RebornController::CmdStarReward),
           {.enabledIf = [this] { return stars_.hasReward(); }, .waitsFor = RebornController::kStarReward});

    observe<ProtocolRebirthNumInfo>(this, kRebirthStarsTold, [this](const auto& stars) {
        stars_ = stars;
        refresh();
    });
    observe(this, kRebirthRewardTaken, [this] {
        stars_.isRewardTaken = true;
        refresh();
    });
}

UIButton3::Tap RebirthView::unlessLocked(std::function<void()> act)
{
    return [this, act = std::move(act)] {
        if (tapping_.take(kTapPause)) act();
    };
}

// --- the strip

Widget& RebirthView::emptyStrip()
{
    if (cards_) cards_->removeSelf();
    cards_ = put("R_scroll_layer", make<Node>());
    refresh();
    return widget("R_scroll_layer");
}

void RebirthView::chapterChangeHandler()
{
    data().setCharpterId(0);
    showsGroups_ = false;
    const Size view = emptyStrip().size();
    auto* strip = cards_->add(make<ScrollView>(view, nullptr, Scroll::horizontal));
    float x = 0;
    for (const ProtocolRebirthInfo& chapter : data().getCharpterArray()) {
        strip->container()->add(make<RChapterItemNode>(chapter), {x + kCardStep / 2, view.height / 2});
        x += kCardStep;
    }
    strip->setContentSize({std::max(x, view.width), view.height});
}

void RebirthView::groupsChangeHandler()
{
    showsGroups_ = true;
    const Size view = emptyStrip().size();
    const GroupCards groups = GroupCards::count();
    auto* strip = cards_->add(make<PagedStrip>(view, std::max(groups.pages, 1), groups));
    if (groups.pages > 1) cards_->add(strip->dots(), {view.width / 2, 6});
}

}  // namespace zav
