#include "holyweapon/gems/GamstoneCompose.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/lists/ScrollNumberPicker.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Components/texts/ColorLabel.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/gems/GemSlot.h"
#include "holyweapon/weapons/weaponPictures.h"

#include <algorithm>
#include <limits>

namespace zav {

using namespace engine;

namespace {
constexpr int kHint = 8130, kCompose = 8131, kUses = 8132, kMakes = 8133, kTooFew = 8134, kComposed = 8135;
constexpr uint32_t kGemsForOne = 3, kMostAtOnce = 50, kTopLevel = 10;
constexpr Size kSize{206, 237};
constexpr float kMiddle = 103, kUpperLine = 176, kLowerLine = 59, kSlotsY = 212, kSourceX = 49, kTargetX = 157;
constexpr float kBackInBagFrom = kTargetX + 110;
const Rect kDropArea{8, kUpperLine, 190, kSize.height - kUpperLine};
constexpr PressRules kPressing{
    .liftsAfter = 4 * kFrameSeconds, .holdsWithin = std::numeric_limits<float>::max(), .ghostScale = 2.5f};

Color getLabelColor(uint8_t quality) { return quality >= 1 && quality <= 5 ? getColorByQuality(quality) : kBlack; }

void describe(ColorLabel& line, int textId, const ElementStone& gems, ColorStyle number)
{
    if (const hwGemTemplate* gem = gems.config())
        line.setString(text(textId, gems.count, gem->gemname), {getLabelColorByType(number), getLabelColor(gem->quality)});
}
}  // namespace

GamstoneCompose::GamstoneCompose() : Form(kSize)
{
    useSheet("gamstone");
    useSheet("gem_lightning");
    picture({kMiddle, kUpperLine}, "dividingLine2");
    picture({kMiddle, kLowerLine}, "dividingLine2");
    label({kMiddle, kUpperLine - 11}, text(kHint), {.color = kCreamText, .fontSize = 8, .anchor = kCentred});
    addSlots();

    const Rect drum = picture({kMiddle, 126}, "gemNumScrollBG")->bounds();
    picker_ = put(drum.origin + Point{5, 0},
                  make<ScrollNumberPicker>(Size{drum.size.width - 10, drum.size.height}, Scroll::horizontal));
    picker_->setDataprovider(5, 1, kMostAtOnce, 1);
    addOutcome();
    button({kMiddle, 30}, text(kCompose), [this] { composeCallBack(); },
           {.enabledIf = [this] { return hasEnough() && !isFlashing_; }, .waitsFor = kComposeGems});

    observe(this, kNumberPicked, [this] { pickerChange(); });
    observe<ElementStone>(this, kGemsComposed, &GamstoneCompose::playAnimation);
    observe(this, kGemsChanged, [this] { followStack(); });
}

void GamstoneCompose::addSlots()
{
    source_ = put({kMiddle, kSlotsY}, make<GemSlot>());
    source_->setName("composeSource");
    auto* target = put({kTargetX, kSlotsY}, make<GemSlot>());
    auto* arrow = addArrow(*this, {kMiddle, kSlotsY}, 1);
    keepFresh([=, this] {
        source_->setPosition(isFilled() ? kSourceX : kMiddle, kSlotsY);
        source_->show(stack_);
        target->setVisible(isFilled());
        target->show(made());
        arrow->setVisible(isFilled() && !isFlashing_);
    });

    const auto gemAt = [this](Point at) {
        return isFilled() && source_->holds(at) ? std::optional<uint64_t>(stack_.gemId) : std::nullopt;
    };
    const auto putBack = [this](const Press& press) {
        if (fromWorld(press.at).x > kBackInBagFrom && !isBusy()) show({});
    };
    add(make<PressRecogniser>(
        kPressing,
        PressHandlers{
            .thingAt = gemAt, .ghost = [](const Press& gem) { return gemPicture(uint32_t(gem.thing)); }, .onDrop = putBack}));
}

void GamstoneCompose::addOutcome()
{
    auto* uses = put({52, kLowerLine + 23}, make<ColorLabel>());
    auto* makes = put({52, kLowerLine + 8}, make<ColorLabel>());
    auto* warning = label({kMiddle, kLowerLine + 22}, text(kTooFew), {.color = kRedText, .anchor = kCentred});
    keepFresh([=, this] {
        uses->setVisible(hasEnough());
        makes->setVisible(hasEnough());
        warning->setVisible(isFilled() && !hasEnough());
        describe(*uses, kUses, used(), kRedText);
        describe(*makes, kMakes, made(), kGreenText);
    });
}

// --- what lies in it

bool GamstoneCompose::hasEnough() const { return stack_.count >= used().count; }

bool GamstoneCompose::isBusy() const { return isFlashing_ || isAwaited(kComposeGems); }

ElementStone GamstoneCompose::used() const { return {.gemId = stack_.gemId, .count = wanted_ * kGemsForOne}; }

ElementStone GamstoneCompose::made() const { return {.gemId = stack_.gemId + 1, .count = wanted_}; }

void GamstoneCompose::takeDrop(const ElementStone& stack, Point inWorld)
{
    const hwGemTemplate* gem = stack.config();
    const bool hasNextLevel = gem && gem->gemlevel != kTopLevel && g_HolyTemplateMgr.GetGemTpl(gem->gemid + 1);
    if (hasNextLevel && kDropArea.contains(fromWorld(inWorld)) && !isBusy()) show(stack);
}

void GamstoneCompose::show(const ElementStone& stack)
{
    stack_ = stack;
    picker_->setMinAndMaxValue(1, kMostAtOnce, int(std::min(stack.count / kGemsForOne, kMostAtOnce)));
    pickerChange();
}

void GamstoneCompose::followStack()
{
    if (!isFilled() || isFlashing_) return;
    const ElementStone* held = g_ArticaftData.GetStone(stack_.uid);
    if (!held) return show({});
    stack_ = *held;
    refresh();
}

void GamstoneCompose::pickerChange()
{
    wanted_ = uint32_t(picker_->getvalue());
    refresh();
}

// --- composing

void GamstoneCompose::composeCallBack()
{
    const bool drumRests = uint32_t(picker_->getvalue()) == wanted_;
    if (drumRests) g_ArticaftData.CmdStoneCompose(stack_.uid, used().count);
}

void GamstoneCompose::playAnimation(const ElementStone& gained)
{
    isFlashing_ = true;
    refresh();
    auto* lightning = put({kMiddle, kSlotsY}, make<Sprite>());
    playOnce(lightning, SpriteFrameManager::getFightFrames("gem_lightning"), 0.1f, [=, this] {
        lightning->removeSelf();
        const hwGemTemplate* gem = gained.config();
        Alert::show(text(kComposed, gained.count, gem ? gem->gemname : ""), 3, kNewsIcon);
        isFlashing_ = false;
        show({});
    });
}

}  // namespace zav
