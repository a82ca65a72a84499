#include "activity/awards/StageRewardMainLayer.h"

#include "Components/lists/RowList.h"
#include "activity/awards/AwardIcon.h"
#include "activity/awards/StageReward.h"
#include "activity/awards/StageRewardTemplateMgr.h"
#include "activity/looks.h"
#include "core/text/commonTexts.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kWaiting = 2447, kNotEarned = 3021;
constexpr Size kPanel{429, 305}, kList{190, 210}, kRow{190, 30};
constexpr float kRowGap = 8, kIconStep = 62;
constexpr Point kButton{315, 68};

struct StateLook {
    int text;
    ColorStyle color;
};
StateLook lookOf(AwardState state)
{
    if (state == AwardState::waiting) return {kWaiting, 2};
    return state == AwardState::received ? StateLook{kClaimed, 9} : StateLook{kNotEarned, 7};
}

std::vector<AwardPart> partsOf(const StageRewardTemplate& award)
{
    std::vector<AwardPart> parts;
    for (const RewardVO& reward : award.rewards)
        if (const auto part = AwardPart::of(reward)) parts.push_back(*part);
    return parts;
}
}  // namespace

StageRewardMainLayer::StageRewardMainLayer()
    : LiveWindow(kPanel, Language::layoutText("升级嘉奖"), {.sheet = "activity", .titleFont = "btnFnt"}),
      awards_(g_StageRewardTplMgr.rows.select([](const StageRewardTemplate&) { return true; }))
{
    countAsWindow();
    box({7, 39, 415, 224}, "activitypanelbg");
    button({kPanel.width / 2, 21}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});

    list_ = put({15, 46}, make<RowList>(kList, kRowGap));
    for (size_t i = 0; i < awards_.size(); ++i) addRow(i);

    box({213, 46, 203, 210}, "bgPanel_C");
    bitmapLabel({kButton.x, 240}, Language::layoutText("奖励内容"), "contentFnt");
    label({224, 222}, [this] { return shown() ? shown()->text : ""; }, {.anchor = {0, 1}, .wrapsAt = 182});
    icons_ = put({kButton.x, 134}, make<Node>());
    button(kButton, text(kClaim), [this] { StageReward::CmdReceiveReward(shown()->id); },
           {.enabledIf = [this] { return shown() && g_StageReward.stateOf(shown()->id) == AwardState::waiting; },
            .waitsFor = StageReward::kReceive});

    select(first(AwardState::waiting).value_or(first(AwardState::notEarned).value_or(0)));
    scrollTo(selected_);
    refreshOn(kStageRewardsChanged);
    observe<uint32_t>(this, kStageRewardReceived, &StageRewardMainLayer::onReceived);
}

void StageRewardMainLayer::addRow(size_t index)
{
    auto* row = list_->addRow(make<Form>(kRow), [=, this] { select(index); });
    row->box({{}, kRow}, "bgPanel_B2");
    showIf(row->box({{}, kRow}, "taskItembg_touched"), [=, this] { return index == selected_; });
    row->label({10, kRow.height / 2}, awards_[index]->name);
    auto* state = row->label({kRow.width - 10, kRow.height / 2}, "", {.anchor = {1, 0.5f}});
    keepFresh([state, id = awards_[index]->id] {
        const StateLook look = lookOf(g_StageReward.stateOf(id));
        state->setString(text(look.text));
        state->setColor(getLabelColorByType(look.color));
    });
}

void StageRewardMainLayer::select(size_t index)
{
    selected_ = index;
    refresh();
    icons_->removeAll();
    if (!shown()) return;
    const std::vector<AwardPart> parts = partsOf(*shown());
    float x = -kIconStep * float(parts.size() + 1) / 2;
    for (const AwardPart& part : parts) icons_->add(make<AwardIcon>(part), {x += kIconStep, 0});
}

// To the top, as far as the list's end allows.
void StageRewardMainLayer::scrollTo(size_t index)
{
    const float top = list_->leastOffset().y;
    list_->setOffset({0, std::min(top + float(index) * (kRow.height + kRowGap), std::max(top, 0.f))});
}

// The selection moves on, unless the player has moved it meanwhile.
void StageRewardMainLayer::onReceived(uint32_t id)
{
    const StageRewardTemplate* award = g_StageRewardTplMgr.rows.find(id);
    if (award) floatGains(*award);
    if (!shown() || shown()->id != id) return;
    const size_t next = selected_ + 1 < awards_.size() ? selected_ + 1 : first(AwardState::notEarned).value_or(selected_);
    select(first(AwardState::waiting).value_or(next));
    scrollTo(selected_);
}

void StageRewardMainLayer::floatGains(const StageRewardTemplate& award)
{
    std::vector<std::string> gains;
    for (const AwardPart& part : partsOf(award)) gains.push_back(formatText("%s +%s", part.name, part.amount));
    floatRewards(*icons_->parent(), kButton + Point{0, 50}, gains);  // clear of the next award's icons
}

std::optional<size_t> StageRewardMainLayer::first(AwardState state) const
{
    for (size_t i = 0; i < awards_.size(); ++i)
        if (g_StageReward.stateOf(awards_[i]->id) == state) return i;
    return std::nullopt;
}

const StageRewardTemplate* StageRewardMainLayer::shown() const
{
    return selected_ < awards_.size() ? awards_[selected_] : nullptr;
}

}  // namespace zav
