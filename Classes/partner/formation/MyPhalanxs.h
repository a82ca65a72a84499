#pragma once
// The player's formations: 3 x 3 cells on which his partners stand in battle. The server owns them; a cell changes only with
// its reply. Cells keep ids, so the formation may come before the roster; an id that the roster lacks is an empty cell.
#include "engine/base/Object.h"

#include <array>
#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;
struct PlayerPartner;
struct PPhalanxList;

inline constexpr std::string_view kPhalanxChanged = "phalanx changed";

struct Phalanx {
    static constexpr int kCells = 9;
    struct Cell {
        bool open = false;
        uint32_t partnerId = 0;
        PlayerPartner* partner() const;  // null when it is closed or empty
    };

    uint8_t id = 0;
    uint16_t level = 0;
    std::array<Cell, kCells> cells = {};  // 0 to 2 are the front column from the top, 6 to 8 the rear one

    int getHeroPos(uint32_t partnerId) const;      // -1: on no cell
    std::vector<PlayerPartner*> GetHeros() const;  // in the order in which they attack
    std::vector<uint8_t> openCells() const;
    int GetWholeFirstAttackValue() const;  // the initiative of those who attack, and what the formation's level adds
};

class MyPhalanxs : public engine::Owner {
public:
    enum Code : uint16_t { list = 80, moveHero = 84, putHero, removeHero, levelUp, cellsOpened };

    MyPhalanxs();

    Phalanx* getPhalanx(uint8_t id);
    Phalanx* getDefaultPhalanx() { return defaultId_ ? getPhalanx(defaultId_) : nullptr; }
    Phalanx& addPhalanx(uint8_t id);              // or the one that is there; a new one becomes the default
    bool setDefaultPhalanx(uint8_t id);           // false, and all as before, when there is none of this id
    int getHeroNumOnPhalanx(uint8_t id);          // on closed cells too; -1: no such formation
    std::vector<uint8_t> getFreePos(uint8_t id);  // its open cells, whoever stands there
    int getFreePos();                             // how many they are on the formation that the table knows
    std::vector<uint8_t> GetOpenedGridNum() { return getFreePos(defaultId_); }

    // In this copy alone, which the server's replies change by themselves.
    bool removePhalanxHero(uint8_t id, uint8_t cell);  // false for the first cell and for a closed one
    bool upgradePhalanx(uint8_t id);                   // false for one that the table lacks

    // --- requests for the default formation; without one nothing is sent
    void CmdPutHero(uint32_t partnerId, int cell);
    void CmdMoveHero(uint32_t partnerId, int cell);
    void CmdRemoveHero(uint32_t partnerId);
    void CmdLvlupPhalanx();

    void OnPacket(NetPacket* packet);
    void ClearDatas();

private:
    void OnPhalanxListRet(const PPhalanxList& list);
    void OnChangeHeroPosInPhalanx(PacketReader& in);
    void OnSetHeroToPhalanx(PacketReader& in);
    void OnRemoveHeroFromPhalanx(PacketReader& in);
    void OnPhalanxLvlupRet(PacketReader& in);
    void OnPhalanxGridOpenStateUpdate(PacketReader& in);
    void place(uint8_t id, uint8_t cell, uint32_t partnerId);

    uint8_t defaultId_ = 0;
    std::map<uint8_t, Phalanx> phalanxs_;
};

extern MyPhalanxs g_MyPhalanxs;

}  // namespace zav
