#include "sidegame/forbidden/Planting.h"

#include "Components/lists/PagedStrip.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/figures.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/MoneyBar.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sidegame/forbidden/CatTips.h"
#include "sidegame/forbidden/PlantingChoice.h"
#include "sidegame/forbidden/sealPictures.h"

#include <algorithm>
#include <tuple>

namespace zav {

using namespace engine;

namespace {

constexpr int kMoneyTitle = 12268, kExperienceTitle = 12269, kPlant = 12270, kPlantAll = 12271, kOnFormation = 12272,
              kPartnerExperience = 12273, kHeroName = 12275, kHeroSilver = 12276, kHeroGold = 11003, kAboutMoney = 12279,
              kAboutExperience = 12280, kRefresh = 8017, kTop = 12281, kCount = 12282, kTimes = 11020, kCost = 12283,
              kTopAlready = 12284, kPartnerTooHigh = 12285, kNoneOffered = 12267;
constexpr Size kPanel{293.5f, 249}, kPage{208, 70};
constexpr Point kPageAt{43, 130};
constexpr float kMiddle = kPanel.width / 2, kLeft = 24;
constexpr ColorStyle kValue = kGreenText, kHint = kBrownText;

Point placeOfLevel(int level) { return {kMiddle + 50 * float(level - 3), 112}; }

// The one who was planted last, then those on the formation, then the others; among equals the weakest first.
std::vector<uint32_t> partnersToPlant()
{
    std::vector<PlayerPartner*> team = g_PartnerSystem.GetOrderedPartnerList();
    std::erase_if(team, [](const PlayerPartner* partner) { return partner->isMainRole(); });
    uint32_t& last = g_ForbiddanceData.lastPlantedPartnerId;
    if (std::ranges::count(team, last, &PlayerPartner::id) == 0) last = 0;
    std::ranges::stable_sort(team, {}, [&](const PlayerPartner* partner) {
        return std::tuple(partner->id != last, partner->phalanxId == 0, partner->level, partner->exp);
    });
    std::vector<uint32_t> ids;
    for (const PlayerPartner* partner : team) ids.push_back(partner->id);
    return ids;
}

void addHead(Form& page, const PlayerPartner& partner)
{
    if (const ConfigPartnerVO* row = partner.config())
        page.put({34, 36}, make<HeadWithLevel>(row->modelid, int(row->class_), partner.level));
}

Ref<Node> pageOf(uint32_t partnerId)
{
    auto page = make<Form>(kPage);
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if (!partner) return page;
    const ConfigExpVO* needed = ConfigData::GetExpTpl(partner->level);
    addHead(*page, *partner);
    const Node* name = page->label({72, 54}, partner->name(), {.fontSize = 12});
    if (partner->phalanxId != 0) page->label({name->bounds().right() + 6, 54}, text(kOnFormation), {.color = kCyanText});
    page->label({72, 36}, formatText("lv:%d", partner->level), {.color = kValue});
    page->label({72, 19},
                text(kPartnerExperience) + toString64(partner->exp) +
                    (needed && needed->exp > 0 ? " / " + toString(needed->exp) : ""));  // no level follows the last
    return page;
}

}  // namespace

Planting::Planting(SealKind kind, int position)
    : LiveWindow(kPanel, text(kind == SealKind::money ? kMoneyTitle : kExperienceTitle), FrameLook{.offset = {0, -20}}),
      kind_(kind),
      position_(position)
{
    const bool isMoney = kind == SealKind::money, isBatch = position == 0;
    useSheet(kForbiddenSheet);
    box({14.5f, 39.5f, 264.5f, 165}, "bgPanel_B2");
    isMoney ? addHero() : addPartners();
    isBatch ? addBatchTerms() : addLevels();
    const Node* heading = label({kLeft, 66}, incomeHeading(kind));
    label({heading->bounds().right() + 2, 66}, [this] { return income(); }, {.color = kValue});
    label({kLeft, 50}, text(isMoney ? kAboutMoney : kAboutExperience), {.color = kHint, .fontSize = 9});
    button({kMiddle - 40, 22}, text(kCancelCaption), [this] { goBack(); }, {.style = ButtonStyle::quit});
    button({kMiddle + 40, 22}, text(isBatch ? kPlantAll : kPlant), [this] { plant(); },
           {.enabledIf = [=, this] { return isMoney || !partners_.empty(); },
            .waitsFor = isBatch ? ForbiddanceData::kBatch : ForbiddanceData::kRefresh})  // he sees first which seal it is
        ->setName("plant");
    refreshOn(kSealStockChanged);
    observe(this, kSealChoiceAnswered, [this] { removeSelf(); });
}

void Planting::addHero()
{
    Form& page = *put(kPageAt, make<Form>(kPage));
    if (const PlayerPartner* own = g_PartnerSystem.getMainPartner()) addHead(page, *own);
    page.label({72, 54}, text(kHeroName) + hero().name);
    page.label({72, 36}, text(kHeroSilver) + Util::monetarySimplification(hero().silver), {.color = kValue});
    page.label({72, 19}, [] { return text(kHeroGold) + Util::monetarySimplification(hero().gold); }, {.color = kValue});
    page.refreshOn(kSealStockChanged);
    page.refreshOn(Purse::gold().changed);
}

void Planting::addPartners()
{
    partners_ = partnersToPlant();
    strip_ = put(kPageAt, make<PagedStrip>(
                              kPage, int(partners_.size()), [this](int page) { return pageOf(partners_[size_t(page)]); },
                              PageRules{.swipe = 10}));
    put({29, 166}, strip_->arrow(PagedStrip::back, {.turnsPage = true}));
    put({kPanel.width - 29, 166}, strip_->arrow(PagedStrip::forth, {.turnsPage = true}));
}

void Planting::addLevels()
{
    if (!g_ForbiddanceData.offeredSeal(kind_)) log("%s", text(kNoneOffered).c_str());
    for (int step = 1; step <= kTopSealLevel; ++step) {
        const Point at = placeOfLevel(step), below = at - Point{0, 25};
        const std::string frame = sealFrame(kind_, step);
        MenuItem* icon = pictureButton(at, frame, "", [this, step] { showTip(step); });
        icon->setScale(0.7f);
        keepFresh([=, this] { icon->setPictures(make<GraySprite>(getUISpriteFrame(frame), step != level())); });
        picture(at, "PhalanxGridFore")->setScale(0.72f);
        if (step > 1) picture(at - Point{25, 0}, "markArrowRight");
        Sprite* marker = picture(below, "Focus");
        marker->setScale(0.45f);
        showIf(marker, [this, step] { return step == level(); });
        showIf(picture(below, "copystar"), [this, step] { return step <= level(); });
    }
    Node* refresh = button({192, 58}, text(kRefresh), [this] { refreshSeal(); },
                           {.style = ButtonStyle::small, .waitsFor = ForbiddanceData::kRefresh});
    Node* top =
        button({248, 58}, text(kTop), [this] { topSeal(); }, {.style = ButtonStyle::small, .waitsFor = ForbiddanceData::kTop});
    showIf(refresh, [this] { return level() < kTopSealLevel; });
    showIf(top,
           [this] { return hero().vipLevel >= ConfigData::fceBaseConfig.onetouchfullopviplevel && level() < kTopSealLevel; });
}

void Planting::addBatchTerms()
{
    picture({kMiddle, 128}, "dividingLine2");
    label({kLeft, 110},
          [this] { return text(kCount) + toString64(g_ForbiddanceData.batchPositions(kind_).size()) + text(kTimes); });
    label({kLeft, 88}, [this] { return text(kCost) + toString64(g_ForbiddanceData.batchPrice(kind_)) + text(kGoldName); },
          {.color = kYellowText});
    picture({232, 84}, sealFrame(kind_, kTopSealLevel));
    observe(this, kReelTold, [this] {  // a cool-down may end meanwhile: a tap would pay more than he has seen
        rest();
        refresh();
    });
}

int Planting::level() const
{
    const JIEYING_INFO* seal = g_ForbiddanceData.offeredSeal(kind_);
    return seal ? std::min<int>(seal->level, kTopSealLevel) : 0;
}

std::string Planting::income() const
{
    if (const YINGWEI_INFO* position = g_ForbiddanceData.position(position_)) {
        const uint32_t bonus = bonusOf(*position);
        return Util::monetarySimplification(level() ? sealIncome(kind_, level(), bonus) : 0) + "(+" + toString64(bonus) + "%)";
    }
    uint64_t sum = 0;
    for (const YINGWEI_INFO& position : g_ForbiddanceData.batchPositions(kind_))
        sum += sealIncome(kind_, kTopSealLevel, bonusOf(position));
    return Util::monetarySimplification(sum);
}

// --- taps

void Planting::showTip(int level)
{
    put(placeOfLevel(level) + Point{-CatTips::kSize.width / 2, 20}, make<CatTips>(kind_, level));
}

const JIEYING_INFO* Planting::sealToImprove() const
{
    if (level() < kTopSealLevel) return g_ForbiddanceData.offeredSeal(kind_);
    Alert::show(text(kTopAlready));
    return nullptr;
}

void Planting::refreshSeal()
{
    if (const JIEYING_INFO* seal = sealToImprove())
        spendGold(AlertGoldType::refreshSeal, {g_ForbiddanceData.refreshPrice(), seal->id}, this);
}

void Planting::topSeal()
{
    if (const JIEYING_INFO* seal = sealToImprove())
        spendGold(AlertGoldType::topSealLevel, {ConfigData::fceBaseConfig.onetouchfulluesdgold, 0, seal->id}, this);
}

void Planting::plant()
{
    uint32_t who = g_PartnerSystem.mainRoleId();
    if (kind_ == SealKind::experience) {
        const PlayerPartner* partner = g_PartnerSystem.getPartner(partners_[size_t(strip_->page())]);
        if (!partner) return;
        if (partner->level >= hero().level) return Alert::show(text(kPartnerTooHigh));
        who = g_ForbiddanceData.lastPlantedPartnerId = partner->id;
    }
    if (position_ == 0) return g_ForbiddanceData.CmdBatchSeal(kind_, who);
    if (const JIEYING_INFO* seal = g_ForbiddanceData.offeredSeal(kind_))
        g_ForbiddanceData.CmdSetSeal(who, uint8_t(position_), seal->id);
}

void Planting::goBack()
{
    if (auto* choice = PlantingChoice::live()) choice->setVisible(true);
    removeSelf();
}

}  // namespace zav
