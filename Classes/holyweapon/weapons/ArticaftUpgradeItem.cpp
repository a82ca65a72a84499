#include "holyweapon/weapons/ArticaftUpgradeItem.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/WeaponHeader.h"
#include "holyweapon/weapons/weaponPictures.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kChooseFood = 8122, kUpgrade = 8123, kHowToTakeBack = 8124, kHowToChoose = 8125, kNoFood = 8126,
              kEatGoodOnes = 8127, kFoodExp = 8128, kIsLocked = 5023, kCellsAreFull = 5024;
constexpr uint8_t kEatenUnaskedUpTo = 3;  // a quality
constexpr const char* kQuestion = "qualityAsk";
constexpr Point kHeader{5, 183};
const Rect kFoodArea{5, 54, 196, 103};
constexpr float kMiddle = 103, kFoodScale = 0.6f, kEffectFrame = 1 / 16.f;

Rect cellPlace(size_t cell) { return {11 + 31 * float(cell % 6), 122 - 31 * float(cell / 6), 29, 29}; }

const HolyWeaponTemplate* templateOf(uint64_t uid) { return g_ArticaftData.templateOf(uid); }

bool isBusy() { return isAwaited(kFeedWeapon); }
}  // namespace

ArticaftUpgradeItem::ArticaftUpgradeItem(uint64_t targetUid) : Form({206, 237}), targetUid_(targetUid)
{
    if (!templateOf(targetUid)) return;
    useSheet("hw_explight");
    useSheet("hw_levelup");
    const auto hasChosen = [this] { return shownExp_.has_value(); };
    addHeader();
    picture({kMiddle, 178}, "dividingLine2");
    label({kMiddle, 166}, [this] { return shownExp_ ? text(kFoodExp, *shownExp_) : text(kChooseFood); },
          {.color = kGreenText, .anchor = kCentred});
    addFoodCells();
    showIf(label({kMiddle, 45}, text(kHowToTakeBack), {.color = kCreamText, .anchor = kCentred}), hasChosen);
    button({kMiddle, 21}, text(kUpgrade), [this] { btnSmithing_Callback(); },
           {.enabledIf = hasChosen, .waitsFor = kFeedWeapon});

    observe<SubmitTipWindow2>(this, kQuestionAnswered, [this](const auto& question) {
        if (question.key == kQuestion) startSmithing();
    });
    observe<uint64_t>(this, kWeaponFed, [this](auto uid) {
        if (uid == targetUid_) smithing_ServerCallBack();
    });
    observe(this, kWeaponsChanged, [this] { dropWhatIsGone(); });
}

void ArticaftUpgradeItem::addHeader()
{
    auto* header = put(kHeader, make<WeaponHeader>(targetUid_, [this] { return foodExp(); }));
    keepFresh([header] { header->refresh(); });
    helpButton(kHeader + WeaponHeader::kHelp, [] { showHelp(HelpText::feeding); });
    auto* light = put(kHeader + WeaponHeader::kBar, make<Sprite>());
    playForever(light, SpriteFrameManager::getFightFrames("hw_explight"), kEffectFrame);
    showIf(light, [this] { return !foodList().empty(); });
}

void ArticaftUpgradeItem::addFoodCells()
{
    box(kFoodArea, "bgPanel_B2");
    for (size_t cell = 0; cell < food_.size(); ++cell) {
        auto* backing = box(cellPlace(cell), "HeadImgBk");
        backing->setName(formatText("food%d", cell));
        keepFresh([=, this] {
            backing->removeAll();
            icons_[cell] = backing->add(weaponIcon(food_[cell]), backing->size().center());
            icons_[cell]->setScale(kFoodScale);
        });
    }
    auto* hint = put(kFoodArea.origin, make<Form>(kFoodArea.size));
    hint->box({{}, kFoodArea.size}, "bgPanel_B2");
    hint->label(kFoodArea.size.center(), text(kHowToChoose), {.color = kCreamText, .anchor = kCentred, .wrapsAt = 170});
    showIf(hint, [this] { return !shownExp_; });

    const auto foodAt = [this](Point at) -> std::optional<uint64_t> {
        for (size_t cell = 0; cell < food_.size(); ++cell)
            if (food_[cell] && cellPlace(cell).contains(fromWorld(at))) return cell;
        return std::nullopt;
    };
    add(make<PressRecogniser>(PressRules{.tapWithin = 15},
                              PressHandlers{.thingAt = foodAt, .onTap = [this](const Press& in) { putInto(in.thing, 0); }}));
}

// --- the food

bool ArticaftUpgradeItem::isFood(uint64_t uid) const { return uid && std::ranges::find(food_, uid) != food_.end(); }

std::vector<uint64_t> ArticaftUpgradeItem::foodList() const
{
    std::vector<uint64_t> held;
    std::ranges::copy_if(food_, std::back_inserter(held), templateOf);
    return held;
}

uint64_t ArticaftUpgradeItem::foodExp() const
{
    uint64_t sum = 0;
    for (const uint64_t uid : foodList()) sum += uint64_t(templateOf(uid)->hwexp) + g_ArticaftData.GetHW(uid)->exp;
    return sum;
}

void ArticaftUpgradeItem::OnDragEquipToBag(uint64_t uid)
{
    if (isBusy() || isFood(uid) || !templateOf(uid) || !templateOf(targetUid_)) return;
    if (g_ArticaftData.GetHW(uid)->locked) return Alert::show(text(kIsLocked));
    const auto empty = std::ranges::find(food_, 0u);
    if (empty == food_.end()) return Alert::show(text(kCellsAreFull));
    putInto(size_t(empty - food_.begin()), uid);
}

void ArticaftUpgradeItem::putInto(size_t cell, uint64_t uid)
{
    if (isBusy()) return;
    food_[cell] = uid;
    shownExp_ = foodExp();
    refresh();
}

// Eaten, or no longer in the bag for another reason.
void ArticaftUpgradeItem::dropWhatIsGone()
{
    for (uint64_t& uid : food_) {
        const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid);
        if (!weapon || weapon->locked || weapon->partnerId != 0) uid = 0;
    }
    if (!foodList().empty()) shownExp_ = foodExp();
    refresh();
}

// --- the meal

void ArticaftUpgradeItem::btnSmithing_Callback()
{
    const auto isGood = [](uint64_t uid) { return templateOf(uid)->quality > kEatenUnaskedUpTo; };
    if (std::ranges::any_of(foodList(), isGood))
        Alert::show0({200, 100}, text(kEatGoodOnes), kQuestion);
    else
        startSmithing();
}

void ArticaftUpgradeItem::startSmithing()
{
    const std::vector<uint64_t> food = foodList();
    if (food.empty()) return Alert::show(text(kNoFood));
    g_ArticaftData.CmdHolyweaponHolyCompose(targetUid_, food);
}

void ArticaftUpgradeItem::smithing_ServerCallBack()
{
    const Point mouth = kHeader + WeaponHeader::kPicture;
    for (size_t cell = 0; cell < food_.size(); ++cell) {
        if (!food_[cell]) continue;
        auto* morsel = put(cellPlace(cell).center(), make<Sprite>(icons_[cell]->frame()));
        morsel->setScale(kFoodScale);
        morsel->run(sequence(together(easeOut(moveTo(0.5f, mouth), 0.5f), fadeOut(0.5f)), vanish()));
    }
    auto* flash = put(mouth, make<Sprite>());
    flash->run(sequence(delay(0.5f), animate(SpriteFrameManager::getFightFrames("hw_levelup"), kEffectFrame), vanish()));
}

}  // namespace zav
