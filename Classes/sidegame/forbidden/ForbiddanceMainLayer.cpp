#include "sidegame/forbidden/ForbiddanceMainLayer.h"

#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/floatText.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Scheduler.h"
#include "sidegame/forbidden/PlantingChoice.h"
#include "sidegame/forbidden/sealPictures.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kBloodPills = 12260, kBuy = 12263, kNoMorePills = 12264, kExperienceGained = 12265, kSilverGained = 12266;
constexpr Point kReel{240, 138};
constexpr float kReelWidth = 460, kReelLeft = kReel.x - kReelWidth / 2, kGainSeconds = 1;

// The upper row runs from right to left, the lower one back.
Point middleOfSlot(int number)
{
    constexpr float kColumns[] = {0.22f * kReelWidth + 20, 0.44f * kReelWidth + 7, 0.66f * kReelWidth - 7,
                                  0.88f * kReelWidth - 20};
    const int slot = std::clamp(number, 1, kSealPositions) - 1;
    return slot < 4 ? Point{kReelLeft + kColumns[3 - slot], kReel.y + 49.75f}
                    : Point{kReelLeft + kColumns[slot - 4], kReel.y - 39.75f};
}

}  // namespace

ForbiddanceMainLayer::ForbiddanceMainLayer()
{
    useSheet(kForbiddenSheet);
    useSheet("smoke");
    setTitle("禁术");
    if (isSealKindOpen(SealKind::money)) addBloodBar();
    picture(kReel, "forbiddanceReel");
    Node* batch = pictureButton({kReelLeft + 48, kReel.y - 50}, "forbiddanceBatch", "", [this] { choosePlanting(0); });
    batch->add(createBMFontWith("批量结印", "Fonts/InnerWhiteFnt.fnt"), batch->size().center() + Point{0, 10}, 1);
    showIf(batch, [] { return hero().vipLevel >= ConfigData::fceBaseConfig.onetouchmudaropviplevel; });
    update();

    refreshOn(kSealStockChanged);
    observe(this, kReelTold, [this] { update(); });
    observe(this, kReelOutdated, [this] { askAgain(); });
    observe(this, kNewDay, [this] { askAgain(); });
    onMissedReply(this, ForbiddanceData::kInfo, [this] { askAgain(); });
    observe(this, kSealCooldownCleared, [this] { askAgain(); });
    observe<std::vector<YINGWEI_INFO>>(this, kSealsPlanted, &ForbiddanceMainLayer::playPlantAnimation);
    observe<SealHarvest>(this, kSealHarvested, &ForbiddanceMainLayer::playGainAnimation);
    every(this, 1, "cooldowns", [this](float) { updateCD(); });
}

void ForbiddanceMainLayer::addBloodBar()
{
    const Rect bar{82, titleBar().center().y - 10.25f, 91.5f, 20.5f};
    const float y = bar.center().y;
    box(bar, "PropertyBk");
    picture({bar.left() + 4, y}, "BloodPactIcon");
    label(bar.center(), [] { return text(kBloodPills) + toString(g_ForbiddanceData.bloodPillCount); }, {.anchor = kCentred});
    helpMark({bar.right() - 10, y}, {ConfigData::fceBaseConfig.des});
    button({bar.right() + 42, y}, text(kBuy), [this] { buyBloodPill(); }, {.waitsFor = ForbiddanceData::kBuyPill});
}

void ForbiddanceMainLayer::update()
{
    if (slots_) slots_->removeSelf();
    slots_ = put({0, 0}, make<Form>());
    for (int number = 1; number <= kSealPositions; ++number) addSlot(number);
    isOutdated_ = askedAfterCooldown_ = false;
    refresh();
}

void ForbiddanceMainLayer::addSlot(int number)
{
    const Point at = middleOfSlot(number);
    const YINGWEI_INFO* position = g_ForbiddanceData.position(number);
    if (!position)
        slots_->picture(at, "forbiddanceQualityBG_close")->setScale(1, -1);
    else
        slots_->picture(at, position->state == YINGWEI_INFO::forSale ? "forbiddanceQualityBG_open" : positionFrame(*position));

    if (position && position->state == YINGWEI_INFO::planted) {
        const JIEYING_INFO* seal = g_ForbiddanceData.formedSeal(position->value);
        if (seal && seal->level >= 1 && seal->level <= kTopSealLevel) slots_->picture(at, sealFrame(seal->kind, seal->level));
    } else if (position && position->state == YINGWEI_INFO::cooling) {
        slots_->picture(at, "bgClearCD");
        slots_->countdown(
            at, [end = position->cooldown] { return end.left(); }, kCentredText);
    }
    constexpr const char* kPressed = "forbiddanceQualityBG_select";
    MenuItem* item = slots_->pictureButton(at, kPressed, kPressed, [this, number] { tapSlot(number); });
    item->picture()->setOpacity(0);
    item->setName(formatText("position %d", number));
    if (position && position->state == YINGWEI_INFO::cooling) item->rest();  // a finger may be on its way to a ripe seal
}

void ForbiddanceMainLayer::updateCD()
{
    const bool hasRunOut = std::ranges::any_of(g_ForbiddanceData.positions, [](const YINGWEI_INFO& position) {
        return position.state == YINGWEI_INFO::cooling && position.cooldown.isOver();
    });
    if (hasRunOut && !std::exchange(askedAfterCooldown_, true)) askAgain();
}

void ForbiddanceMainLayer::askAgain()
{
    isOutdated_ = true;
    if (live() == this) g_ForbiddanceData.CmdForbiddanceInfo();
}

bool ForbiddanceMainLayer::isBusy() const
{
    using Data = ForbiddanceData;
    for (const uint16_t code : {Data::kInfo, Data::kUnseal, Data::kHarvest, Data::kRaise, Data::kPlant, Data::kBatch})
        if (isAwaited(code)) return true;
    return isOutdated_;
}

// --- taps

void ForbiddanceMainLayer::tapSlot(int number)
{
    if (isBusy()) return;
    const YINGWEI_INFO* position = g_ForbiddanceData.position(number);
    switch (position ? position->state : YINGWEI_INFO::forSale) {
        case YINGWEI_INFO::forSale:
            return buyPosition();
        case YINGWEI_INFO::free:
            return choosePlanting(number);
        case YINGWEI_INFO::planted:
            return g_ForbiddanceData.CmdRewardSeal(uint8_t(number));
        case YINGWEI_INFO::cooling:
            return clearCooldown(number, position->cooldown.left());
    }
}

void ForbiddanceMainLayer::choosePlanting(int number)
{
    if (!isBusy() && !PlantingChoice::live()) add(make<PlantingChoice>(number), kSealPanelDepth);
}

void ForbiddanceMainLayer::buyBloodPill()
{
    if (isBusy()) return;
    const int left = int(ConfigData::getBuyBloodNum(hero().vipLevel)) - g_ForbiddanceData.bloodPillsBought;
    if (left <= 0) return Alert::show(text(kNoMorePills));
    spendGold(AlertGoldType::buyBloodPill, {g_ForbiddanceData.bloodPrice(), 0, left}, this);
}

void ForbiddanceMainLayer::buyPosition()
{
    uint32_t price = 0;
    for (const YINGWEI_INFO& position : g_ForbiddanceData.positions)
        if (position.state == YINGWEI_INFO::forSale) price = ConfigData::getBuyGroundPirce(position.siteId, 1);
    spendGold(AlertGoldType::unsealPosition, {price, 0}, this);
}

void ForbiddanceMainLayer::clearCooldown(int number, unsigned secondsLeft)
{
    if (secondsLeft == 0) return;
    if (const ConfigFceClearCD* row = ConfigData::getFceClearCDPrice(uint16_t(std::min<unsigned>(secondsLeft, UINT16_MAX))))
        spendGold(AlertGoldType::clearCooldown, {row->needgold, int(Cooldown::seal), number}, this);
}

// --- animations

void ForbiddanceMainLayer::playSmoke(int number, std::function<void()> then)
{
    isOutdated_ = true;
    Sprite* smoke = put(middleOfSlot(number), make<Sprite>());
    smoke->setZ(1);
    playOnce(smoke, SpriteFrameManager::findFrames("smoke"), 0.1f, [smoke, then = std::move(then)] {
        smoke->removeSelf();
        if (then) then();
    });
}

void ForbiddanceMainLayer::playPlantAnimation(const std::vector<YINGWEI_INFO>& planted)
{
    if (planted.empty()) return askAgain();
    for (size_t i = 1; i < planted.size(); ++i) playSmoke(planted[i].siteId, {});
    playSmoke(planted.front().siteId, [this] { askAgain(); });
}

void ForbiddanceMainLayer::playGainAnimation(const SealHarvest& harvest)
{
    playSmoke(harvest.position, {});
    if (const JIEYING_INFO* seal = g_ForbiddanceData.formedSeal(harvest.sealId))
        floatText(*this, origin() + middleOfSlot(harvest.position) + Point{0, 20},
                  text(seal->kind == SealKind::experience ? kExperienceGained : kSilverGained, harvest.amount),
                  {.color = kGreen, .seconds = kGainSeconds, .outline = 1});
    run(sequence(delay(kGainSeconds), call([this] { askAgain(); })));
}

}  // namespace zav
