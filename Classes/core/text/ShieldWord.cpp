#include "core/text/ShieldWord.h"

#include "core/text/Util.h"
#include "engine/io/Files.h"

#include <algorithm>

namespace zav {

namespace {
constexpr std::string_view kMask = "***";

std::string withoutBlanks(std::string_view text)
{
    std::string rest(text);
    std::erase(rest, ' ');
    return rest;
}
}  // namespace

void ShieldWord::readWord(std::string_view name)
{
    words_ = strSplit(engine::files().read("Config/" + std::string(name)).value_or(""), "\r\n");
}

bool ShieldWord::isTheShield(std::string_view text) const
{
    const std::string rest = withoutBlanks(text);
    return rest.empty() || std::ranges::any_of(words_, [&](const std::string& word) { return rest.find(word) != rest.npos; });
}

std::string ShieldWord::translationShield(std::string_view text) const
{
    std::string result = withoutBlanks(text);
    if (result.empty()) return std::string(kMask);
    // The first listed word that still occurs, at its first place, again and again. A word of asterisks alone would be found
    // in every mask; any other leaves fewer letters each time.
    for (bool found = true; found;) {
        found = false;
        for (const std::string& word : words_) {
            if (word.find_first_not_of('*') == word.npos) continue;
            const size_t at = result.find(word);
            if (at == result.npos) continue;
            result.replace(at, word.size(), kMask);
            found = true;
            break;
        }
    }
    return result;
}

}  // namespace zav
