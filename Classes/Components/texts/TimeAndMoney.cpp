#include "Components/texts/TimeAndMoney.h"

#include "Components/questions/Alert.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/Util.h"
#include "engine/base/Clock.h"

#include <algorithm>
#include <utility>

namespace zav {

namespace {
constexpr int64_t kDay = 86'400;
}

uint64_t GetTickCount() { return uint64_t(engine::tickMilliseconds()); }

std::string GetTimeShow(unsigned seconds, bool withPrefix)
{
    // The upper ends of the texts 5074, 5075, ...; 5089 has none.
    static constexpr unsigned kEnds[] = {120,  180,  240,    300,    480,     600,     900,      1800,
                                         3600, 7200, 18'000, 86'400, 172'800, 432'000, 8'553'600};
    const auto row = std::ranges::upper_bound(kEnds, seconds) - std::begin(kEnds);
    return (withPrefix ? text(5090) : "") + text(5074 + int(row));
}

std::string GetDayShow(uint64_t secondsSinceEpoch)
{
    const int64_t now = engine::wallSeconds(), time = int64_t(std::min(secondsSinceEpoch, uint64_t(now)));
    std::tm today = Util::getLocalTime(now);
    today.tm_hour = today.tm_min = today.tm_sec = 0;
    today.tm_isdst = -1;
    const int64_t midnight = std::mktime(&today);
    if (time >= midnight) return text(5070);
    if (time >= midnight - kDay) return text(7071);
    if (time >= midnight - 2 * kDay) return text(5072);
    return text(5073, (now - time) / kDay);
}

int GetWeekDay(int year, int month, int day)
{
    std::tm date{.tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900, .tm_isdst = -1};
    date.tm_wday = -1;
    std::mktime(&date);
    return std::max(date.tm_wday, 0);
}

std::string GetDigitShow(unsigned amount) { return Util::monetarySimplification(amount); }
std::string getGoldShow() { return GetDigitShow(hero().gold); }
std::string getSilverShow() { return GetDigitShow(hero().silver); }
std::string getPriceShow(uint64_t amount)
{
    constexpr std::pair<uint64_t, int> kUnits[] = {{100'000'000, 1172}, {10'000, 1173}};
    for (const auto& [unit, name] : kUnits)
        if (amount >= unit && amount % unit == 0) return std::to_string(amount / unit) + text(name);
    return std::to_string(amount);
}

bool CheckVip(int level)
{
    if (hero().vipLevel >= level) return true;
    Alert::show(text(5091, level));
    return false;
}

}  // namespace zav
