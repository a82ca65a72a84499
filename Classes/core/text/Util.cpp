#include "core/text/Util.h"

#include "core/text/Language.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <limits>

namespace zav {

namespace {
constexpr uint64_t kTenThousand = 10'000, kHundredMillion = 100'000'000;

// 1 for a plain letter, else what the first byte says, kept inside the text.
size_t characterBytes(std::string_view text)
{
    size_t bytes = 1;
    if (const auto lead = uint8_t(text.front()); lead & 0x80)
        for (int bit = 0x40; bit && (lead & bit); bit >>= 1) ++bytes;
    return std::min(bytes, text.size());
}

std::string clock(std::initializer_list<unsigned> parts)
{
    std::string text;
    for (unsigned part : parts) text += formatText(text.empty() ? "%02d" : ":%02d", part);
    return text;
}
}  // namespace

unsigned Util::getStringLength(std::string_view text)
{
    unsigned count = 0;
    for (; !text.empty(); ++count) text.remove_prefix(characterBytes(text));
    return count;
}

int Util::getCharLength(std::string_view text) { return text.empty() ? 0 : int(characterBytes(text)); }

std::string Util::splitStringByLength(std::string_view text, int characters, bool dots)
{
    std::string_view rest = text;
    for (; characters > 0 && !rest.empty(); --characters) rest.remove_prefix(characterBytes(rest));
    if (rest.empty()) return std::string(text);
    return std::string(text.substr(0, text.size() - rest.size())) + (dots ? "..." : "");
}

std::vector<std::string> Util::strSplit(std::string_view text, std::string_view delimiters)
{
    std::vector<std::string> pieces;
    for (size_t from = 0; (from = text.find_first_not_of(delimiters, from)) != text.npos;) {
        const size_t to = std::min(text.find_first_of(delimiters, from), text.size());
        pieces.emplace_back(text.substr(from, to - from));
        from = to;
    }
    return pieces;
}

std::vector<std::string> Util::getSubstrString(std::string_view text, std::string_view separator)
{
    std::vector<std::string> pieces;
    for (size_t at; !separator.empty() && (at = text.find(separator)) != text.npos; text.remove_prefix(at + separator.size()))
        pieces.emplace_back(text.substr(0, at));
    pieces.emplace_back(text);
    return pieces;
}

std::string Util::getCountdownTimeStr(unsigned seconds, bool withHours)
{
    const unsigned minutes = seconds / 60 % 60;
    return withHours ? clock({seconds / 3600, minutes, seconds % 60}) : clock({minutes, seconds % 60});
}

std::string Util::getActureTimeStr(unsigned seconds, bool withHours)
{
    const unsigned minutes = seconds / 60 % 60;
    return withHours ? clock({seconds / 3600, minutes}) : clock({minutes});
}

std::string Util::getTimeOfDay(unsigned seconds)
{
    return seconds <= kSecondsADay ? getCountdownTimeStr(seconds, true) : text(2540, seconds / kSecondsADay);
}

std::tm Util::getLocalTime(int64_t secondsSinceEpoch)
{
    using Limits = std::numeric_limits<std::time_t>;  // 32 bits on some phones
    const auto time = std::time_t(std::clamp<int64_t>(secondsSinceEpoch, Limits::min(), Limits::max()));
    std::tm local{};
    localtime_r(&time, &local);
    return local;
}

unsigned Util::getSecondNow()
{
    const std::tm now = getLocalTime(engine::wallSeconds());
    return unsigned(now.tm_hour * 3600 + now.tm_min * 60 + now.tm_sec);
}

std::string Util::monetarySimplification(uint64_t value)
{
    if (value < kTenThousand) return std::to_string(value);
    if (value < kHundredMillion) return std::to_string(value / kTenThousand) + text(1173);
    return std::to_string(value / kHundredMillion) + text(1172);
}

std::string Util::numberSimplification(const std::string& label, uint64_t value)
{
    if (value < kTenThousand) return label + " " + std::to_string(value);
    if (value < kHundredMillion) return text(12139, label, value / kTenThousand);
    return text(12138, label, value / kHundredMillion);
}

std::string Util::errorCodeShow(uint16_t code) { return Language::getLanguageById(90'000'000 + code); }

int Util::toRGB(engine::Color color) { return color.r << 16 | color.g << 8 | color.b; }

engine::Color Util::RGBToHX(std::string_view decimal)
{
    unsigned rgb = 0;
    std::from_chars(decimal.data(), decimal.data() + decimal.size(), rgb);
    return {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb)};
}

std::string LTrim(std::string_view text)
{
    const size_t first = text.find_first_not_of(' ');
    return std::string(first == text.npos ? text : text.substr(first));
}

std::string RTrim(std::string_view text)
{
    const size_t last = text.find_last_not_of(' ');
    return std::string(last == text.npos ? text : text.substr(0, last + 1));
}

std::string trim(std::string_view text) { return LTrim(RTrim(text)); }

std::string getFrameName(std::string_view text)
{
    const auto pieces = strSplit(text, ":");
    return pieces.empty() ? "" : pieces.front();
}

void logTime()
{
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    const std::string now = Util::getCountdownTimeStr(Util::getSecondNow(), true) + "   " +
                            std::to_string(std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count());
    engine::log("CurrentTime is %s ", now.c_str());
}

}  // namespace zav
