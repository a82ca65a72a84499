#pragma once
// The player's esoteric arts: each raises one attribute, level by level, for sophistication. The server sends them after
// entering the world and adds those that a cleared dungeon opens.
#include "partner/skills/EsotitleTemplateMgr.h"

#include <optional>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kEsotericRaised = "esoteric art raised";  // its id, a uint8_t

struct EsotericData {
    uint8_t id = 0, level = 0;

    const EsotitleTemplate* config() const { return g_EsotitleTemplateMgr.GetEsoTitleTpl(id); }
    const EsoTemplate* nextLevel() const;  // null at the highest
};

class PlayerEsoteric {
public:
    const EsotericData* GetEsoData(uint8_t id) const;    // null: he lacks it
    std::vector<EsotericData> GetSortedEsoList() const;  // as the window shows them; all have a template

    // Opened since he last looked. His very first arts do not count.
    std::optional<uint8_t> newArt() const { return newArt_; }
    void ResetEsoOpenState() { newArt_.reset(); }

    void CmdEsotericLvlup(uint8_t id);  // dropped when it follows the last one too closely
    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    void OnEsoLvlupRet(PacketReader& in);
    void OnAddEsoDatas(PacketReader& in);
    std::vector<EsotericData> storeArts(PacketReader& in);

    std::map<uint8_t, EsotericData> arts_;
    std::optional<uint8_t> newArt_;
};

inline PlayerEsoteric g_PlayerEsoteric;

}  // namespace zav
