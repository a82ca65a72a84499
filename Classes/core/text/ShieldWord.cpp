#include "core/text/ShieldWord.h"

#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <algorithm>

namespace zav {

namespace {
constexpr const char* kMask = "***";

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

const std::string* ShieldWord::wordIn(std::string_view text) const
{
    const auto word = std::ranges::find_if(words_, [&](const std::string& each) { return text.find(each) != text.npos; });
    return word == words_.end() ? nullptr : &*word;
}

int ShieldWord::getIndex(std::string_view text) const
{
    if (const std::string* word = wordIn(text)) return int(text.find(*word));
    engine::log("ShieldWord::getIndex error!");
    return 0;
}

int ShieldWord::getLength(std::string_view text) const
{
    if (const std::string* word = wordIn(text)) return int(word->size());
    engine::log("ShieldWord::getLength error!");
    return 0;
}

bool ShieldWord::isTheShield(std::string_view text) const
{
    const std::string rest = withoutBlanks(text);
    return rest.empty() || wordIn(rest);
}

std::string ShieldWord::translationShield(std::string_view text) const
{
    std::string result = withoutBlanks(text);
    if (result.empty()) return kMask;
    // A word of asterisks alone would be found in every mask; any other leaves fewer letters each time.
    ShieldWord list = *this;
    std::erase_if(list.words_, [](const std::string& word) { return word.find_first_not_of('*') == word.npos; });
    while (list.isTheShield(result)) result.replace(size_t(list.getIndex(result)), size_t(list.getLength(result)), kMask);
    return result;
}

}  // namespace zav
