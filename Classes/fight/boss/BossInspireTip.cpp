#include "fight/boss/BossInspireTip.h"

#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/scene/Director.h"
#include "fight/boss/BossFightController.h"
#include "fight/boss/BossView.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kFromVip = 4004, kQuestion = 4006;

const BossConfigInfo& prices() { return g_bossFightController.bossConfigInfo; }
bool hasVipForGold() { return hero().vipLevel >= prices().goldfightopviplevel; }

void inspireForInsight()
{
    if (hero().sophisticate < prices().esofightused) return Alert::show(text(kLacksInsight), 3, kWarningIcon);
    PBossInspire::send(PBossInspire::forInsight);
}

void inspireForGold()
{
    if (!hasVipForGold()) return Alert::show(text(kLacksVipLevel), 3, kWarningIcon);
    spendGold(AlertGoldType::bossInspire, {prices().goldfightused});
}

}  // namespace

BossInspireTip::BossInspireTip() : LiveWindow({190, 133}, "", {.panel = "Lvl3Bk", .darkness = 0})
{
    useSheet("bossAssets");
    constexpr float kHalf = 81;  // of the line with what he has
    const float middle = panel_.width / 2;
    label({12, 118}, [] { return formatText("%s：%d", text(kInsightName), hero().sophisticate); }, {.widest = kHalf});
    label({178, 118}, [] { return formatText("%s：%d", text(kGoldName), hero().gold); },
          {.anchor = {1, 0.5f}, .widest = kHalf});
    addOffer(middle - 45, "bossYueli", "阅历蓄气", inspireForInsight);
    addOffer(middle + 45, "bossGold", "金币蓄气", inspireForGold);
    label({middle + 45, 32}, text(kFromVip, prices().goldfightopviplevel),
          {.color = hasVipForGold() ? kWhiteText : kRedText, .fontSize = 8, .anchor = kCentred});
    label({middle, 16}, inspireBonusText, {.color = kYellowText, .anchor = kCentred});

    refreshOn(kSophisticationChanged);
    refreshOn(kGoldChanged);
    observe(this, kBossChanged, [this] {
        const bool isOfUse = g_bossFightController.isActive &&
                             g_bossFightController.getBossInfo().buffLevel < BossFightController::kTopBuffLevel;
        isOfUse ? refresh() : removeSelf();
    });
}

void BossInspireTip::addOffer(float x, std::string_view frame, const std::string& caption, MenuItem::Tap onTap)
{
    pictureButton({x, 81}, frame, "", std::move(onTap), {.waitsFor = PBossInspire::code});
    put({x, 46}, createBMFontWith(caption, "Fonts/contentFnt.fnt"));
}

void BossInspireTip::touchEnded(const Touch& touch)
{
    if (!Rect(director().center() - panel_.center(), panel_).contains(touch.position)) close();
}

InspireTip::InspireTip() : WindowFrame({180, 100}, "", {.panel = "LvlBk", .darkness = 0})
{
    label({90, 68}, text(kQuestion, prices().goldfightused), {.anchor = kCentred, .wrapsAt = 150});
    button({50, 26}, text(kOkCaption), [this] {
        PBossInspire::send(PBossInspire::forGold);
        close();
    });
    button({130, 26}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
}

}  // namespace zav
