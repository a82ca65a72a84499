#pragma once
// Texts, times and numbers as the windows show them. Texts are UTF-8; a character cut off at a text's end counts as one.
#include "engine/base/Geometry.h"

#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

inline constexpr unsigned kSecondsADay = 86'400;

namespace Util {

// --- characters
unsigned getStringLength(std::string_view text);
int getCharLength(std::string_view text);                                                   // bytes of the first character
std::string splitStringByLength(std::string_view text, int characters, bool dots = false);  // cut there; dots: "abc..."

// --- pieces
std::vector<std::string> strSplit(std::string_view text, std::string_view delimiters);        // at any of them; no empty pieces
std::vector<std::string> getSubstrString(std::string_view text, std::string_view separator);  // at the whole separator

// --- time
std::string getCountdownTimeStr(unsigned seconds, bool withHours);  // "01:02:05"; else "02:05", whole hours dropped
std::string getActureTimeStr(unsigned seconds, bool withHours);     // "01:02"; else "02"
std::string getTimeOfDay(unsigned seconds);                         // up to a day as a countdown, then whole days
std::tm getLocalTime(int64_t secondsSinceEpoch);
unsigned getSecondNow();  // since local midnight

// --- numbers
std::string monetarySimplification(uint64_t value);  // in ten thousands, then in hundred millions
std::string numberSimplification(const std::string& label, uint64_t value);
std::string errorCodeShow(uint16_t code);  // what a failed reply tells the player

// --- colours as 0xRRGGBB
int toRGB(engine::Color color);
engine::Color RGBToHX(std::string_view decimal);

}  // namespace Util

using Util::strSplit;

// Without the blanks before it, after it, or both; a text of nothing but blanks stays as it is.
std::string LTrim(std::string_view text);
std::string RTrim(std::string_view text);
std::string trim(std::string_view text);
inline void eraseStringVector(std::vector<std::string>& texts, std::string_view text) { std::erase(texts, text); }
std::string getFrameName(std::string_view text);  // its part before the first ":"
void logTime();                                   // into the log

}  // namespace zav
