#include "holyweapon/forge/ArticaftForge.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/Feature.h"
#include "engine/base/Scheduler.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/forge/ArticaftForgeGetHW.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weaponTexts.h"
#include "items/bag/PlayerItemsManager.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/UIRoleWindow.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kAssemble = 5051, kNotKnownYet = 5052, kFreeDraw = 5053, kGoldDraw = 5054, kSealDraw = 5093, kChance = 5055,
              kUnderButton = 5056, kHeadline = 5060, kFreeLeft = 5061, kGoldLeft = 5062, kUsedUp = 5063, kStillDrawing = 5064,
              kSealsLeft = 5092;
constexpr int kFirstCaption = 5057, kFirstDrawName = 20015;
constexpr Size kColumn{138, 224};

uint32_t goldDrawsLeft(uint8_t drawType)
{
    const hwDrawCDTemplate* rules = g_HolyTemplateMgr.GetHwDrawCDTpl(drawType);
    return rules ? rules->limit - std::min<uint32_t>(g_ArticaftData.draws(drawType).goldDrawsDone, rules->limit) : 0;
}

uint32_t sealDrawsLeft(uint8_t drawType)
{
    const stAFSealInfo* seal = g_HolyTemplateMgr.GetArticaftSealInfo(eAFSealType(drawType - 1));
    return seal && seal->cost > 0 ? g_ItemsManager.getBagItemNumByItemId(seal->material) / seal->cost : 0;
}

struct Offer {
    std::string info;
    DrawMode mode = DrawMode::free;
    bool showsCountdown = false;
};

Offer offerOf(uint8_t drawType)
{
    if (!g_ArticaftData.forgeInfoLoaded) return {text(kNotKnownYet)};
    const ForgeDraws& today = g_ArticaftData.draws(drawType);
    const uint32_t bySeals = sealDrawsLeft(drawType), byGold = goldDrawsLeft(drawType);
    const DrawMode paid = bySeals > 0 ? DrawMode::seal : DrawMode::gold;
    const bool canPay = bySeals > 0 || byGold > 0;
    if (today.freeDrawsLeft == 0) {
        if (!canPay) return {text(kUsedUp)};
        return {bySeals > 0 ? text(kSealsLeft, bySeals) : text(kGoldLeft, byGold), paid, true};
    }
    const std::string info = text(kFreeLeft, today.freeDrawsLeft);
    if (!canPay) return {info, DrawMode::free, true};
    return today.drawCountdown.isOver() ? Offer{info} : Offer{info, paid, true};
}

uint32_t goldHolyPercent()
{
    const uint32_t drawn = g_ArticaftData.goldHolyCount;
    const int index = int64_t(drawn) < g_HolyTemplateMgr.goldHolyMaxIndex ? int(drawn) + 1 : 1;
    const hwGoldHolyTemplate* row = g_HolyTemplateMgr.GetGoldHolyRatioTpl(index);
    return row ? row->clientpro / 100 : 0;
}
}  // namespace

ArticaftForge::ArticaftForge()
{
    useSheet("articaftForgeRes");
    setTitle("神器锻造");
    moneyBar({Purse::gold()});
    assemble_ = button({390, titleBar().center().y}, text(kAssemble), [this] { assembleCallBack(); });
    box({10, 3, 460, 272}, "bgPanel_A");
    label({240, 264}, text(kHeadline), {.color = kCreamText, .anchor = kCentred});
    for (const uint8_t drawType : {1, 2, 3}) addColumn(drawType);
    helpButton({441, 240}, [] { showHelp(HelpText::forge); });
    addGoldHolyChance();

    refreshOn(kForgeChanged);
    observe(this, kNewDay, ArticaftData::refreshForge);
    every(this, 1, "midnight", [](float) { g_ArticaftData.askAtMidnight(); });
    observe<uint64_t>(this, kWeaponDrawn, [this](auto uid) {
        if (!ArticaftForgeGetHW::live()) add(make<ArticaftForgeGetHW>(uid), 256);
    });
}

void ArticaftForge::open()
{
    if (live()) return;
    auto window = make<ArticaftForge>();
    PopUpManager::addPopUp(window, false, nullptr, [shown = window.get()] { shown->gameGuide(); });
}

void ArticaftForge::addColumn(uint8_t drawType)
{
    const float x = kColumn.width / 2;
    auto* column = put({23 + (kColumn.width + 10) * float(drawType - 1), 30}, make<Form>(kColumn));
    column->box({{}, kColumn}, "bgPanel_A");
    column->bitmapLabel({x, 210}, text(kFirstCaption + drawType - 1), "contentFnt");
    column->picture({x, 149}, formatText("furnace%d", drawType));
    Node* clock[] = {column->picture({x, 86}, "bgClearCD"),
                     column->countdown({x, 86}, [drawType] { return g_ArticaftData.draws(drawType).drawCountdown.left(); },
                                       {.anchor = kCentred})};
    auto* info = column->label({x, 66}, "", kCentredText);
    column->label({x, 15}, text(kUnderButton), {.color = kCreamText, .anchor = kCentred});

    const auto addButton = [&](DrawMode mode, int caption) {
        auto* made = column->button({x, 41}, text(caption), [=, this] { drawWeapon(drawType, mode); });
        made->setName(formatText("draw%d", drawType));
        return made;
    };
    auto* forFree = addButton(DrawMode::free, kFreeDraw);
    auto* forSeals = addButton(DrawMode::seal, kSealDraw);
    auto* forGold = addButton(DrawMode::gold, kGoldDraw);
    lastFreeDraw_ = forFree;

    column->keepFresh([=] {
        const Offer offer = offerOf(drawType);
        info->setText(offer.info);
        for (Node* part : clock) part->setVisible(offer.showsCountdown);
        forFree->setEnabled(g_ArticaftData.draws(drawType).freeDrawsLeft > 0);
        forFree->setVisible(offer.mode == DrawMode::free);
        forSeals->setVisible(offer.mode == DrawMode::seal);
        forGold->setVisible(offer.mode == DrawMode::gold);
    });
    column->refreshOn(kForgeChanged);
    column->refreshOn(kItemsChanged);
}

void ArticaftForge::addGoldHolyChance()
{
    const auto part = [](std::string_view frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    auto* bar = put({372, 23}, make<UIProgressCtrl>(part("forgeProcess1"), part("forgeProcess2"), part("forgeProcess3")));
    bar->HideValueLabel();
    bar->setMaximumValue(100);
    keepFresh([bar] { bar->setValue(goldHolyPercent()); });
    label({429, 23}, [] { return formatText("%d %%", goldHolyPercent()); });
    label({372, 12}, text(kChance), {.color = kYellowText, .fontSize = 8, .anchor = kCentred});
}

void ArticaftForge::drawWeapon(uint8_t drawType, DrawMode mode)
{
    endGuidedStep();
    if (ArticaftData::drawPending()) return Alert::show(text(kStillDrawing));
    if (mode != DrawMode::gold) return g_ArticaftData.CmdGenerateHW(drawType, mode);
    if (const hwDrawCDTemplate* rules = g_HolyTemplateMgr.GetHwDrawCDTpl(drawType))
        spendGold(AlertGoldType::drawHolyWeapon,
                  {rules->usedgold, goldDrawsLeft(drawType), text(kFirstDrawName + drawType - 1), drawType}, this);
}

void ArticaftForge::assembleCallBack()
{
    endGuidedStep();
    close();
    UIRoleWindow::openGuided(eRoleUIWindow::holyWeapons);
}

// --- the tutorial

void ArticaftForge::gameGuide()
{
    if (isTutorialDue()) GameGuideController::showMaskBgLayer(*lastFreeDraw_);
}

void ArticaftForge::ArticaftAssemble()
{
    if (isTutorialDue()) GameGuideController::showMaskBgLayer(*assemble_);
}

}  // namespace zav
