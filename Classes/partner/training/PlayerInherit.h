#pragma once
// Inheritance: once in his life a partner, the source, passes level, training and gold pills on to another one, the target.
#include "partner/team/PlayerPartner.h"

#include <map>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kInherited = "partner inherited";  // the id of whose gifts were passed on, a uint32_t

enum class InheritKind : uint8_t { plain, gold, pill };  // the plain one passes on half, the others all but ten levels

// What the target will be, as far as the client can tell beforehand.
struct InheritOutcome {
    InheritOutcome(const PlayerPartner& source, const PlayerPartner& target, InheritKind kind);

    int level, tailPowerStage;
    EducateValue trainingGain = {}, pillGain = {};  // by attribute
    uint64_t totalGain = 0;
};

class PlayerInherit {
public:
    static constexpr uint16_t kInherit = 250, kAllDone = 251;

    bool DoseInherited(uint32_t source) const { return done_.contains(source); }
    bool DoseBeInherited(uint32_t target) const;

    void CmdPartnerInherit(uint32_t source, uint32_t target, InheritKind kind);
    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

    int shownPage = 0;  // of those who can be a target, from one window to the next

private:
    void OnPartnerInheritRet(PacketReader& in);
    void OnInheritList(PacketReader& in);

    std::map<uint32_t, uint32_t> done_;  // the target of each source
};

inline PlayerInherit g_PlayerInherit;

}  // namespace zav
