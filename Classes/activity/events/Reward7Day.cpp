#include "activity/events/Reward7Day.h"

#include "Components/pictures/UIRewardItemNode.h"
#include "Net/messages/MapMessages.h"
#include "activity/events/ActivityConfig.h"
#include "activity/events/Reward7Effect.h"
#include "activity/looks.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/PlayerVO.h"
#include "core/text/Util.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <ranges>

namespace zav {

using namespace engine;

namespace {

constexpr int kDayClaimed = 2059;
constexpr const char* kJustClaimed = "just claimed";  // the next day slides under the finger

std::string linesOf(const std::string& describe)
{
    std::string lines;
    for (const std::string& line : Util::getSubstrString(describe, "/w")) lines += (lines.empty() ? "" : "\n") + line;
    return lines;
}

}  // namespace

Reward7Day::Reward7Day() : LiveWindow(0)
{
    useSheet("7day_reward");
    add(make<ColorLayer>(kBlack, 100));
    Widget& page = layOut("UIStudio/7day_ui_1.json");
    page.setPosition(director().center() - page.size().center());
    widgetTap("closeBtn", [this] { removeSelf(); });

    Widget& stage = widget("effectContainer");
    carousel_ = stage.add(make<Reward7Effect>(stage.size(), [this](int day) { dayChangeHandler(day); }));
    carousel_->setValue(hero().getCanRewardDay());

    auto* claim =
        button("btnContainer", "", [this] { rewardClickHandler(); },
               {.style = ButtonStyle::vip, .enabledIf = [this] { return mayClaim(); }, .waitsFor = PRewardSeven::code});
    keepFresh([=, this] { claim->setLabel(text(hero().isGetReward(carousel_->day()) ? kDayClaimed : kClaim)); });

    refreshOn(kSevenDaysOpen);
    observe<int>(this, kSevenDaysRewarded, &Reward7Day::rewardHandler);
    observe(this, kSevenDaysRefused, [this] {
        wasRefused_ = true;
        refresh();
    });
}

bool Reward7Day::mayClaim() const
{
    const Reward7DayInfo& record = hero().getRewardInfo();
    const int day = carousel_->day();
    return !wasRefused_ && g_ActivityConfigTpl.getSevenRewardBy(day) && day <= record.day && !hero().isGetReward(day) &&
           int(record.rewardDays.size()) < record.day;
}

void Reward7Day::dayChangeHandler(int day)
{
    wasRefused_ = false;
    refresh();
    const ActAccumulateCashTpl* row = g_ActivityConfigTpl.getSevenRewardBy(day);
    widget("des_label").setText(row ? linesOf(row->describe) : "");
    Widget& icons = widget("iconContainer");
    icons.removeAll();
    if (!row) return;
    Node* gift = icons.add(rewardIcons(row->rewards | std::views::values, 60, icons.size().width), {0, 40});
    gift->setAnchor({0, 0.5f});
    float seconds = 0;
    for (const Ref<Node>& icon : gift->children()) {
        const Point home = icon->position();
        icon->setPosition(home - Point{0, 80});
        icon->run(moveTo(seconds += 0.15f, home));
    }
}

void Reward7Day::rewardClickHandler()
{
    if (isScheduled(this, kJustClaimed)) return;
    after(this, 0.8f, kJustClaimed, [] {});
    PRewardSeven::send(uint8_t(carousel_->day()));
}

void Reward7Day::rewardHandler(int day)
{
    if (const ActAccumulateCashTpl* row = g_ActivityConfigTpl.getSevenRewardBy(day)) {
        float wait = 0;
        for (const auto& [id, reward] : row->rewards) {
            auto* name = label("btnContainer", reward.name, {.color = kGreenText, .anchor = kCentred});
            name->setOutline(1.5f);
            name->setVisible(false);
            name->run(sequence(delay(wait += 0.25f), show(), moveBy(2, {0, 100}), vanish()));
        }
    }
    if (hero().hasReward()) carousel_->setValue(hero().getCanRewardDay());
    refresh();
}

}  // namespace zav
