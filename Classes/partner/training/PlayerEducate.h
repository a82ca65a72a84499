#pragma once
// Training raises a partner's three trained values, up to a limit that grows with his level. The server rolls new values, which
// wait in his record until they are saved or cancelled (PlayerPartnerSystem::CmdEducateCancel); a batch rolls ten results at
// once, of which one can be saved. Every change of a record is told by kPartnerChanged.
#include "partner/team/PlayerPartner.h"

#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

struct EducateBatch {
    static constexpr size_t kResults = 10;
    uint32_t partner;
    std::vector<EducateValue> results;  // none: one of them was saved
};
inline constexpr std::string_view kEducateBatch = "batch of trainings";  // an EducateBatch; only its window keeps it

int32_t educateLimit(const PlayerPartner& partner);  // of each value; 0, with a log line, when the table lacks his level

class PlayerEducate {
public:
    enum Code : uint16_t { train = 67, save, trainBatch, saveOfBatch, cancel = 73, leftOver };

    // Styles count from 0. False when nothing was sent; one who is at his limit is told so.
    bool CmdEducatePartner(uint32_t id, uint8_t style);
    bool CmdMultiEducatePartner(uint32_t id, uint8_t style);
    void CmdEducateSavePartner(uint32_t id);
    void CmdMultiEducateSavePartner(uint32_t id, uint8_t result);
    void CmdAskTmpEducateValue();  // what an earlier login left unsaved; asks once

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

    uint8_t chosenStyle = 0;

private:
    bool hasAskedLeftOver_ = false;
};

inline PlayerEducate g_PlayerEducate;

}  // namespace zav
