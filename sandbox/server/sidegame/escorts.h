#pragma once
// What the escorts and the guild's help with them share.
#include "sandbox/server/Service.h"

#include <optional>

namespace zav::sandbox {

struct EscortPay {
    uint32_t silver = 0, fame = 0;
    SAVED(silver, fame)

    EscortPay share(uint32_t tenThousandths) const
    {
        return {silver * tenThousandths / 10'000, fame * tenThousandths / 10'000};
    }
    void lose(const EscortPay& part) { silver -= part.silver, fame -= part.fame; }
    void giveTo(Visit& visit) const;
};

XmlRow escortRules();
XmlRow escortTask(int level, int taskLevel);
EscortPay escortPay(int level, int taskLevel);
inline constexpr uint32_t kRobbersTake = 2000;  // of those who rob the hero or whom he helps, in 1/10000

struct OwnHelpRequest {
    int taskLevel;
    int64_t since;
};
std::optional<OwnHelpRequest> ownHelpRequest(Visit& visit);  // while nobody has answered it

}  // namespace zav::sandbox
