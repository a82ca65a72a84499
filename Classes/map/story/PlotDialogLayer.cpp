#include "map/story/PlotDialogLayer.h"

#include "Components/pictures/Portrait.h"
#include "Components/texts/UnderlineLabel.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "map/story/plotActor.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kTouchToGoOn = 2338;
constexpr uint8_t kRightSide = 1;
constexpr float kHeight = 130, kTouchHeight = 135;
constexpr float kBesideHead = 150, kWordsWidth = 300, kWordsTop = 80;
constexpr Size kHead{88, 88}, kHeadFrame{100, 100};
constexpr float kLetterSeconds = 0.08f;
constexpr std::string_view kTyping = "typing";
}  // namespace

PlotDialogLayer::PlotDialogLayer()
{
    const float width = size().width;
    add(make<ColorLayer>(kBlack, 200, Size{width, kHeight}));
    headFrame_ = add(make<NineSlice>(getUISpriteFrame("HeadImgBk"), kHeadFrame));
    name_ = label({0, 0}, "", {.anchor = {0, 0}});
    name_->setColor(kYellow);
    words_ = label({0, 0}, "", {.anchor = {0, 1}, .wrapsAt = kWordsWidth});
    put({width / 2, 10}, make<UnderlineLabel>(text(kTouchToGoOn), 8, getLabelColorByType(kYellowText)));

    touchable({width / 2, kTouchHeight / 2}, make<Form>(Size{width, kTouchHeight}), [this] { clickHandler(); });
    setVisible(false);
}

void PlotDialogLayer::setContent(const std::vector<Chat>& lines)
{
    lines_.assign(lines.begin(), lines.end());
    setDialog(lines_.front());
    setVisible(true);
}

void PlotDialogLayer::setDialog(const Chat& line)
{
    const RoleBaseVO speaker = plotActor(int(line.npcid));
    const bool isRight = line.side == kRightSide;
    const float width = size().width;
    headFrame_->setPosition(isRight ? width - kBesideHead / 2 : kBesideHead / 2, kHeight / 2);
    headFrame_->removeAll();
    headFrame_->add(make<Portrait>(speaker.modelId, kHead), kHeadFrame.center())->setFlipX(isRight);
    name_->setString(speaker.name);
    name_->setPosition(isRight ? width - kBesideHead - name_->size().width : kBesideHead, kWordsTop + 5);
    const float wholeLine = std::min(kWordsWidth, make<ShaderLabelFX>(line.content)->size().width);
    words_->setPosition(isRight ? width - kBesideHead - wholeLine : kBesideHead, kWordsTop);

    words_->setString("");
    every(this, kLetterSeconds, kTyping, [this](float) { typeNextLetter(); });
    typeNextLetter();
}

void PlotDialogLayer::typeNextLetter()
{
    const std::string& line = lines_.front().content;
    const size_t shown = words_->text().size();
    words_->setString(line.substr(0, shown + size_t(Util::getCharLength(line.substr(shown)))));
    if (isLineComplete()) unschedule(this, kTyping);
}

void PlotDialogLayer::clickHandler()
{
    unschedule(this, kTyping);
    if (!isLineComplete()) return words_->setString(lines_.front().content);
    lines_.pop_front();
    if (!lines_.empty()) return setDialog(lines_.front());
    setVisible(false);
    post(kDialogueOver);
}

}  // namespace zav
