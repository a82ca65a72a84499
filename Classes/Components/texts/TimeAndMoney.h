#pragma once
// Elapsed times, past dates and money as panels show them, and the refusal of what needs a VIP level.
#include <cstdint>
#include <string>

namespace zav {

uint64_t GetTickCount();  // milliseconds, to compare with an earlier reading

std::string GetTimeShow(unsigned seconds, bool withPrefix);  // about how long
std::string GetDayShow(uint64_t secondsSinceEpoch);          // today, yesterday, the day before, or how many days ago
int GetWeekDay(int year, int month, int day);                // 0 = Sunday

std::string GetDigitShow(unsigned amount);  // shortened
std::string getGoldShow();                  // the hero's
std::string getSilverShow();
std::string getPriceShow(uint64_t amount);  // what he is to pay: shortened only where nothing is lost

bool CheckVip(int level);  // false, with a toast, when the hero's VIP level is lower

}  // namespace zav
