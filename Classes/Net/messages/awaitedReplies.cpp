#include "Net/messages/awaitedReplies.h"

#include "Net/messages/BoardMessages.h"
#include "Net/messages/MapMessages.h"

namespace zav {

void forgetAwaitedReplies()
{
    PAttackNPC::iswait = PRewardSeven::isLock = PGemDrawCard::isSend = PGemUseCard::isSend = false;
    PCastdice::isEnable = true;
}

}  // namespace zav
