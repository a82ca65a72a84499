#include "guild/members/guildName.h"

#include "Components/questions/toastResult.h"
#include "core/text/ShieldWord.h"
#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "guild/guildToast.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPunctuation = 1128, kNoName = 12100, kForbiddenWord = 12101, kTooLong = 12105, kHasBlank = 12106;
constexpr unsigned kLongestName = 6, kLongestTyped = 36;

bool refuse(int why, int icon = kWarningIcon)
{
    Alert::show(text(why), 3, icon);
    return false;
}

bool hits(const char* wordList, const std::string& name)
{
    ShieldWord words;
    words.readWord(wordList);
    return words.isTheShield(name);
}

}  // namespace

Ref<EditBox> makeGuildNameBox()
{
    auto box = make<EditBox>(Size{130, 28}, make<NineSlice>(getUISpriteFrame("editBox_bg")), 10.f);
    box->setFontColor(kBlack);
    box->setLongest(kLongestTyped);
    box->setName("guild name");
    return box;
}

bool hasFitWords(const std::string& name)
{
    if (name.empty()) return refuse(kNoName);
    if (hits("wordfilter.conf", name)) return refuse(kForbiddenWord, kRefusedIcon);
    if (hits("wordPunctuation.conf", name)) return refuse(kPunctuation, kRefusedIcon);
    return true;
}

bool hasFitShape(const std::string& name)
{
    if (Util::getStringLength(name) > kLongestName) return refuse(kTooLong);
    if (name.find(' ') != name.npos) return refuse(kHasBlank);
    return true;
}

}  // namespace zav
