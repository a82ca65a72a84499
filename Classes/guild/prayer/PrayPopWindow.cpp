#include "guild/prayer/PrayPopWindow.h"

#include "Components/pictures/playFrames.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/floatText.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/scene/Director.h"
#include "guild/FamilyData.h"
#include "guild/prayer/PrayConfigData.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPray = 11051, kPrayForGold = 11052, kNeedsVip = 11054, kPrayersLeft = 11055, kInsightGained = 12108,
              kContributionGained = 12109, kFundsGained = 12110;
constexpr int kGoldVipLevel = 3;  // whatever the table says
constexpr int kSparkleDepth = 101;

int prayersLeft() { return g_FamilyData.prayState; }
bool isVip() { return hero().vipLevel >= kGoldVipLevel; }

}  // namespace

PrayPopWindow::PrayPopWindow() : LiveWindow(Size{217, 236}, "", FrameLook{.darkness = 0, .sheet = "Family", .offset = {0, -15}})
{
    useSheet("praycrit");
    const Rect altar{17, 55.5f, 183, 145};
    box(altar, "bgPanel_B2");
    picture(altar.center(), "prayPacket");
    auto* heading = put({altar.left() + 6, altar.top() + 13}, createBMFontWith("今日祈福次数:", "Fonts/contentFnt.fnt"));
    heading->setAnchor({0, 0.5f});
    label(heading->position() + Point{heading->size().width + 4, 0}, [] { return text(kPrayersLeft, prayersLeft()); });

    const auto mayPray = [this] { return prayersLeft() > 0 || hasFailed_; };
    button({41.5f, 24}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button({108.5f, 24}, text(kPrayForGold), [this] { goldPrayHandler(); },
           {.enabledIf = [=] { return mayPray() && isVip(); }, .waitsFor = FamilyData::kBless});
    button({175.5f, 24}, text(kPray), [] { FamilyData::SendFamilyBless(FamilyData::Prayer::normal); },
           {.enabledIf = mayPray, .waitsFor = FamilyData::kBless});
    showIf(label({108.5f, 46}, text(kNeedsVip, kGoldVipLevel), {.color = kRedText, .anchor = kCentred}),
           [] { return !isVip(); });

    refreshOn(kPrayersLeftTold);
    observe(this, kNewDay, FamilyData::AskForPrayersLeft);
    observe<PrayerOutcome>(this, kPrayerAnswered, &PrayPopWindow::Pray_Callback);
}

void PrayPopWindow::show()
{
    g_FamilyData.prayInfoReceived = false;
    openOnce();
}

void PrayPopWindow::goldPrayHandler() const
{
    const PrayConfigData& table = PrayConfigData::getInstance();
    spendGold(AlertGoldType::guildPrayer, {table.getPrayGoldByTime(table.prayTimes - prayersLeft() + 1)});
}

void PrayPopWindow::Pray_Callback(const PrayerOutcome& outcome)
{
    hasFailed_ = outcome.result != 0;
    if (!hasFailed_) {
        g_FamilyData.prayState = outcome.prayersLeft;
        showGains(outcome);
    }
    refresh();
}

void PrayPopWindow::showGains(const PrayerOutcome& outcome)
{
    const Point middle = director().center();
    if (outcome.isCritical) {
        Sprite* sparkle = add(make<Sprite>(), middle + Point{0, 20}, kSparkleDepth);
        sparkle->setName("critical");
        playOnce(sparkle, SpriteFrameManager::getFightFrames("praycrit"), 1 / 16.f, [sparkle] { sparkle->removeSelf(); });
    }
    FloatLook look{.color = getLabelColorByType(11), .rises = 50, .seconds = 2.5f, .fades = false, .outline = 1};
    for (const std::string& gain : {text(kInsightGained, outcome.insight), text(kContributionGained, outcome.contribution),
                                    text(kFundsGained, outcome.funds)}) {
        floatText(*this, middle - Point{0, look.rises}, gain, look);
        look.rises += 15;
        look.seconds += 0.5f;
    }
}

}  // namespace zav
