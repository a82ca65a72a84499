#pragma once
// The stronghold war, staged for each role alone. A guild that he has founded, or the first sample guild, defends hold 1. Each
// phase lasts as long as the table says; once he has done its deed, closing and opening the map begins the next one.
#include "core/config/Xml.h"
#include "sandbox/server/guild/guilds.h"

#include <array>

namespace zav::sandbox {

enum class WarPhase : uint8_t { free = 1, bidding, prepare, fighting };

struct WarFighter {
    enum State : uint8_t { waiting, fighting, held, dead };
    GuildMember member = {};
    State state = waiting;
    uint8_t gate = 0;  // of a defender
    SAVED(member, state, gate)
};

struct WarReport {
    uint8_t arena = 0;
    uint64_t id = 0;
    bool isWon = false;
    GuildMember attacker = {}, defender = {};
    SAVED(arena, id, isWon, attacker, defender)
};

struct WarField {
    enum Result : uint8_t { undecided, taken, held };
    std::vector<WarFighter> attackers = {}, defenders = {};  // none until the battle begins
    std::vector<WarReport> reports = {};
    Result result = undecided;
    uint8_t arena = 0;
    uint32_t buffId = 0;
    uint64_t readyId = 0;
    SAVED(attackers, defenders, reports, result, arena, buffId, readyId)

    WarFighter* attacker(uint64_t id);  // null when there is none
};

struct WarHold {
    uint32_t id = 0;
    uint64_t owner = 0, defender = 0, attacker = 0, bidder = 0;  // guilds
    uint32_t price = 0;
    int64_t bidEndsAt = 0;
    std::array<uint32_t, 2> stakes = {};  // the hero's: on the attackers, on the defenders
    WarField field = {};
    SAVED(id, owner, defender, attacker, bidder, price, bidEndsAt, stakes, field)

    bool hasBattle() const { return attacker != 0 && defender != 0; }
    uint64_t winner() const
    {
        return field.result == WarField::taken ? attacker : field.result == WarField::held ? defender : 0;
    }
};

struct WarSpoils {
    uint32_t holdId = 0;  // 0: there was no such battle
    bool isLost = false;
    uint8_t bags = 0;                        // 0: handed out
    std::map<uint64_t, uint8_t> given = {};  // by member, of all who took part
    std::map<uint64_t, uint8_t> fights = {};
    int64_t endsAt = 0;  // then, or when the next ones come, each member gets one
    SAVED(holdId, isLost, bags, given, fights, endsAt)
};

struct War {
    static constexpr const char* key = "stronghold war";
    static constexpr uint8_t kGates = 4, kPlaces = 3;

    uint64_t guildId = 0;  // for which it was staged
    WarPhase phase = WarPhase::free;
    int64_t endsAt = 0;
    bool isDeedDone = false, wasOutbid = false;
    std::vector<WarHold> holds = {};
    std::array<uint64_t, kGates* kPlaces> lineUp = {};  // of his guild
    WarSpoils defended = {}, attacked = {};
    SAVED(guildId, phase, endsAt, isDeedDone, wasOutbid, holds, lineUp, defended, attacked)

    WarHold* hold(uint32_t id) { return id >= 1 && id <= holds.size() ? &holds[id - 1] : nullptr; }
    bool isOurs(uint64_t guild) const { return guild != 0 && guild == guildId; }
};

War& warOf(Visit& visit);  // as it stands by the clock
void beginNextPhase(Visit& visit, War& war, int64_t at);
uint32_t secondsToNextBattle(Visit& visit);

XmlRow fortRow(uint32_t holdId);
std::vector<GuildMember> membersOf(Visit& visit, uint64_t guildId);  // the strongest first

// The ready attacker against the first defender of the arena. The further in, the stronger he has to be among his own.
void fightOnce(Visit& visit, War& war, WarHold& hold);

// --- the spoils
uint32_t bagOf(const War& war, const WarSpoils& spoils, Office office);  // an item
void handOut(Visit& visit, const War& war, WarSpoils& spoils);           // only the hero gets his; what the others get is told
void shareEvenly(Visit& visit, const War& war, WarSpoils& spoils);       // one for each

}  // namespace zav::sandbox
