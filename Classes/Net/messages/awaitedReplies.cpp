#include "Net/messages/awaitedReplies.h"

#include "Net/messages/BoardMessages.h"
#include "Net/messages/MapMessages.h"
#include "engine/base/Notifications.h"

#include <map>
#include <set>

namespace zav {

static std::map<uint16_t, std::set<uint16_t>> awaited;  // request: the codes that answer it

bool isAwaited(uint16_t request) { return awaited.contains(request); }

void awaitReply(uint16_t request, std::initializer_list<uint16_t> otherReplies)
{
    const auto [entry, isNew] = awaited.try_emplace(request, otherReplies);
    entry->second.insert(request);
    if (isNew) engine::post(kAwaitedChanged);
}

bool endWaitFor(uint16_t reply)
{
    return std::erase_if(awaited, [&](const auto& entry) { return entry.second.contains(reply); }) > 0;
}

void forgetAwaitedReplies()
{
    PAttackNPC::iswait = PRewardSeven::isLock = PGemDrawCard::isSend = PGemUseCard::isSend = false;
    PCastdice::isEnable = true;
    awaited.clear();
    engine::post(kAwaitedChanged);
}

}  // namespace zav
