#include "activity/helper/PuzzleLayer.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/questions/Alert.h"
#include "activity/looks.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPay = 12446, kForMore = 12447, kWon = 12449;
constexpr Size kPanel{460, 293.5f}, kAnswer{180, 53};
constexpr Point kMiddle{kPanel.width / 2, kPanel.height / 2};
constexpr Point kFirstAnswer{kMiddle.x - 96.75f, kMiddle.y - 9.75f}, kSecondAnswer{kMiddle.x + 96.75f, kFirstAnswer.y};

// The longest pause, in minutes, is also what a paid answer must cost less than.
bool isOnOffer(int price)
{
    const auto& limits = ConfigData::answerCountConfig;
    return int64_t(hero().gold) >= price && !limits.empty() && price < int64_t(std::prev(limits.end())->second);
}

std::string wordsFor(const RewardVO& reward)
{
    using enum RewardType;
    const auto type = RewardType(reward.type);
    const bool isNamed = type == silver || type == fame || type == insight || type == energy;
    return std::to_string(reward.count) + (isNamed ? amountName(type) : "");
}
}  // namespace

PuzzleLayer::PuzzleLayer(Question question) : LiveWindow(kPanel, Language::layoutText("每日答题"), {.titleFont = "btnFnt"})
{
    const ConfigAnswer* known = ConfigData::findQuestion(question.id);
    const ConfigAnswer asked = known ? *known : ConfigAnswer{};
    answer_ = asked.answer1reward;

    box({kMiddle - Point{217, 87}, {434, 190}}, "bgPanel_B2");
    label(kMiddle + Point{0, 68}, asked.question, {.color = kCreamText, .fontSize = 12, .anchor = kCentred})
        ->setStringSize({397, 50}, Align::center, VAlign::center);
    auto* line = picture(kMiddle + Point{0, 32}, "dividingLine2");
    line->setScale(400 / line->size().width, 1);
    line->setOpacity(127);

    highlight_ = box({{}, {187, 60}}, "EducateLv3BkGlow");
    highlight_->setPosition(kFirstAnswer);
    addAnswer(kFirstAnswer, asked.answer1, asked.answer1reward);
    addAnswer(kSecondAnswer, asked.answer2, asked.answer2reward);
    if (isOnOffer(question.price)) addPaidAnswer(question.price);

    button(kMiddle + Point{48, -113}, text(kOkCaption), [this] { qSent(); });
    button(kMiddle + Point{-48, -113}, text(kBackCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    observe(this, kNewDay, [this] { close(); });  // the price begins anew
}

void PuzzleLayer::addAnswer(Point at, const std::string& words, uint32_t id)
{
    touchable(at, make<NineSlice>(getUISpriteFrame("bgPanel_B3"), kAnswer), [=, this] {
        answer_ = id;
        highlight_->setPosition(at);
    });
    label(at, words, {.fontSize = 12, .anchor = kCentred})
        ->setStringSize({kAnswer.width - 16, kAnswer.height}, Align::center, VAlign::center);
}

void PuzzleLayer::addPaidAnswer(int price)
{
    const Point at = kMiddle - Point{70, 62};
    paid_ = put(at, make<UICheckBox2>(""));
    paid_->setName("paid");
    label(at + Point{15, 0}, text(kPay) + std::to_string(price) + text(kForMore), {.color = kCreamText});
}

void PuzzleLayer::qSent()
{
    close();
    HelperData::CmdPuzzleInfo(answer_, paid_ && paid_->getSelected());
}

void PuzzleLayer::showPuzzleReward(const std::vector<RewardVO>& rewards)
{
    const auto words = [&](size_t i) { return wordsFor(i < rewards.size() ? rewards[i] : RewardVO{}); };
    Alert::show1({200, 80}, text(kWon) + " " + words(0) + ", " + words(1));
}

}  // namespace zav
