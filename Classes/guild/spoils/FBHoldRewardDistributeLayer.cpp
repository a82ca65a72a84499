#include "guild/spoils/FBHoldRewardDistributeLayer.h"

#include "Components/texts/TimeAndMoney.h"
#include "guild/spoils/FBRewardHolds.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kIntroduction = 12205, kHold = 12206, kHoldLevel = 12207, kNextFightIn = 12208, kGuildLevel = 12209,
              kMembers = 12210, kFundsInTenThousands = 12211, kFunds = 12212, kItCosts = 12213, kOfTheFunds = 12214,
              kHowItComes = 12215, kHandOut = 12216;
constexpr uint32_t kTenThousand = 10'000;
constexpr float kLeft = 12;

std::string fundsText(uint32_t funds)
{
    return funds <= kTenThousand ? text(kFunds, funds) : text(kFundsInTenThousands, funds / kTenThousand);
}

}  // namespace

FBHoldRewardDistributeLayer::FBHoldRewardDistributeLayer(Size size, uint32_t holdId) : Form(size)
{
    const FamilyBattle_Forts* fort = fortOf(holdId);
    const FAMILY_INFO& guild = g_FamilyData.info;
    label({10, size.height - 8}, text(kIntroduction), {.anchor = {0, 1}, .wrapsAt = size.width - 20});
    box({2, 66, size.width - 4, 122}, "bgPanel_C");

    const float x = addLine(168, {text(kHold) + (fort ? fort->name : ""), fort ? text(kHoldLevel, fort->level) : ""}, 0);
    countdown(
        {x, 168}, [] { return g_FamilyBattleData.spoils.nextFight.left(); }, {},
        [](unsigned seconds) { return timeText(kNextFightIn, seconds); });
    addLine(141, {text(kGuildLevel, guild.level), text(kMembers, guild.memberCount), fundsText(guild.funds)}, kYellowText);
    const std::vector<ColorLabel::Segment> cost{
        {text(kItCosts), kWhite}, {fort ? getPriceShow(fort->family_money) : " ", kRed}, {text(kOfTheFunds), kWhite}};
    put({kLeft, 114}, make<ColorLabel>(cost))->setAnchor({0, 0.5f});
    label({kLeft, 87}, text(kHowItComes));

    if (g_FamilyData.heroPost() != GuildPost::leader) return;
    const auto canPay = [fort] { return fort && g_FamilyData.info.funds >= fort->family_money; };
    button({size.width / 2, 32}, text(kHandOut), [holdId] { FamilyBattleData::cmdAward(holdId); },
           {.style = ButtonStyle::tip, .enabledIf = canPay, .waitsFor = FamilyBattleData::kAward});
}

float FBHoldRewardDistributeLayer::addLine(float y, const std::vector<std::string>& items, ColorStyle color)
{
    float x = kLeft;
    for (const std::string& item : items) x = label({x, y}, item, {color})->bounds().right() + 10;
    return x;
}

}  // namespace zav
