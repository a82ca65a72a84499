#include "login/roles/roleName.h"

#include "core/text/Language.h"
#include "core/text/ShieldWord.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

static constexpr unsigned kMostCharacters = 6;
static constexpr int kPrompt = 2190;         // stands in the name's field at first, and may be sent as it is
static constexpr int kSystemSender = 12350;  // the name under which the game itself speaks in the chat
static constexpr int kEmpty = 1126, kTooLong = 1127, kForbidden = 1129, kHasBlank = 1130;

int faultOfRoleName(const std::string& name)
{
    if (name.empty() || name == text(kPrompt)) return kEmpty;
    if (Util::getStringLength(name) > kMostCharacters) return kTooLong;
    if (name == text(kSystemSender)) return kForbidden;

    struct List {
        const char *file, *complaint;
    };
    for (const List& list : {List{"wordfilter.conf", "屏蔽字无法输出!"}, List{"wordPunctuation.conf", "非法字符！"}}) {
        ShieldWord words;
        words.readWord(list.file);
        if (!words.isTheShield(name)) continue;
        engine::log("%s", list.complaint);
        return kForbidden;
    }
    return name.find(' ') == name.npos ? 0 : kHasBlank;
}

std::string randomRoleName(bool female)
{
    auto* names = KWLoginServerDataProxy::getInstance();
    names->activeCreateRoleData(false);
    return names->getRandomSurName() + (female ? names->getRandomFemaleName() : names->getRandomMaleName());
}

}  // namespace zav
