#include "Components/texts/TimeAndMoney.h"

#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Clock.h"
#include "tests/TestClient.h"

#include <gtest/gtest.h>

using namespace zav;

TEST(TimeAndMoney, WordsTimesAndAmounts)
{
    TestClient client;
    Language::loadConfig();
    const struct {
        unsigned seconds;
        int text;
    } spans[] = {{0, 5074}, {119, 5074}, {120, 5075}, {86'399, 5085}, {86'400, 5086}, {8'553'599, 5088}, {8'553'600, 5089}};
    for (const auto& span : spans) EXPECT_EQ(GetTimeShow(span.seconds, false), text(span.text)) << span.seconds;
    EXPECT_EQ(GetTimeShow(8'553'600, true), text(5090) + text(5089));

    std::tm noon{.tm_hour = 12, .tm_mday = 10, .tm_mon = 5, .tm_year = 126, .tm_isdst = -1};
    const int64_t now = std::mktime(&noon), midnight = now - 12 * 3600;
    engine::useManualClock(now);
    const auto day = [](int64_t time) { return GetDayShow(uint64_t(time)); };
    EXPECT_EQ(day(midnight + 1), text(5070));
    EXPECT_EQ(day(now + 100), text(5070));
    EXPECT_EQ(GetDayShow(uint64_t(1) << 63), text(5070));
    EXPECT_EQ(day(midnight - 1), text(7071));
    EXPECT_EQ(day(midnight - 47 * 3600), text(5072));
    EXPECT_EQ(day(now - 5 * 86'400 - 43'200), text(5073, 5));
    EXPECT_EQ(GetWeekDay(2014, 3, 1), 6);

    PlayerDataProxy::changeGold(123'456);
    EXPECT_EQ(getGoldShow(), "12" + text(1173));
    const std::pair<uint64_t, std::string> prices[] = {{0, "0"},
                                                       {19'999, "19999"},
                                                       {60'000, "6" + text(1173)},
                                                       {129'000'000, "12900" + text(1173)},
                                                       {200'000'000, "2" + text(1172)}};
    for (const auto& [price, shown] : prices) EXPECT_EQ(getPriceShow(price), shown);
}

TEST(TimeAndMoney, YesterdayEndsAtMidnightAlsoWhenTheClockHasChangedSince)
{
    TestClient client;
    Language::loadConfig();
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    const int64_t midnight = 1'774'738'800;  // 29 March 2026
    engine::useManualClock(midnight + 40'000);
    EXPECT_EQ(GetDayShow(uint64_t(midnight)), text(5070));
    EXPECT_EQ(GetDayShow(uint64_t(midnight - 1)), text(7071));
    unsetenv("TZ");
    tzset();
}

TEST(TimeAndMoney, RefusesWhatNeedsAHigherVipLevel)
{
    TestClient client;
    Language::loadConfig();
    PlayerDataProxy::changeVIPlevel(2);
    EXPECT_TRUE(CheckVip(2));
    EXPECT_FALSE(CheckVip(3));
    client.turn(0.4f);
    EXPECT_TRUE(client.sees(text(5091, 3)));
}
