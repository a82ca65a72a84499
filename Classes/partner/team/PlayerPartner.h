#pragma once
// One partner that the player owns; the hero himself, the "main role", is one of them. Whoever writes into it from outside
// the roster posts kPartnerChanged.
#include "partner/training/GoldPillMgr.h"

#include <string>
#include <vector>

namespace zav {

struct ConfigPartnerVO;

using EducateValue = std::array<uint32_t, 3>;  // what training raises: ninjitsu, magic, leixlaeg

struct PlayerPartner {
    enum Property : uint8_t {
        ninjitsu,
        magic,
        leixlaeg,
        hp,
        initiative,
        accuracy,
        unshown,  // comes with the property changes; no window has a place for it
        ninjitsuAttack,
        magicAttack,
        ninjitsuDefence,
        magicDefence,
        leixlaegAttack,
        leixlaegDefence,
        criticalDamage,
        dodge,
        critical,
        toughness,
        block,
        pierce,
        counter,
        damageDealt,   // hundredths of a percent
        damageSpared,  // hundredths of a percent
        markPower,
        chakra,
        propertyCount,
    };
    struct Slot {
        uint8_t open = 0;
        uint64_t uid = 0;  // 0: empty
    };

    uint32_t id = 0;  // of his template too
    uint16_t level = 1;
    uint32_t exp = 0;       // since the last level
    uint8_t phalanxId = 0;  // 0: on no formation
    bool leftTeam = false;  // still owned, but neither counted nor listed
    uint8_t tailPowerStage = 0;
    std::array<int32_t, propertyCount> properties = {};

    std::array<uint64_t, 6> equipUids = {};  // by body slot; 0: empty
    std::array<Slot, 8> markSlots = {};
    std::array<Slot, 4> holyWeaponSlots = {};
    GoldPillMgr goldPills = {};

    EducateValue educateValues = {};     // saved
    EducateValue tmpEducateValues = {};  // of the last training
    bool hasTmpEducate = false;          // it waits to be saved or cancelled

    bool isMainRole() const;
    const ConfigPartnerVO* config() const;  // null, with a log line, when the table lacks him
    std::string name() const;               // of the main role: the hero's
    uint32_t skillId() const;               // the active one

    int getPartnerFreeMarkPos() const;                    // the first open slot without a mark; -1: none
    int FindPartnerMarkPosByGroup(uint32_t group) const;  // the first slot with a mark of this group; -1: none
};

std::string GetJobName(int classId);

}  // namespace zav
