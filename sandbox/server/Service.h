#pragma once
// What one feature of the game needs of the practice server, in one list; sandbox/server/services.cpp names them all. It is a
// stage set, not a second game: keep what a player would notice, by the simplest rule that reaches every window and refusal.
// Where a fixed answer serves, it is a line of text in sandbox/server/answers. All of this runs on the server's thread: it
// touches nothing of the client's, and reads its tables through worldTable().
#include "core/config/Xml.h"
#include "sandbox/server/Visit.h"

#include <functional>

namespace zav::sandbox {

using Handler = std::function<void(PacketReader& request, Visit& visit)>;  // has to read the request to its end

// A kind of map with rules of its own: sandbox/server/map/maps.h. `entry` is the second value of request 11: a copy, a boss.
struct MapRules {
    std::function<uint16_t(Visit&, uint32_t mapId, uint32_t entry)> admit = {};  // 0, or the refusal
    std::function<void(Visit&)> entered = {};                                    // pushes that follow who is there
    std::function<void(Visit&)> leaving = {};
    std::function<void(Visit&, uint64_t monsterId)> attack = {};  // answers 19 in place of the usual fight
};

// How an activity stands, for its tile in the helper hub. The client's ACTIVITY_INFO says what the numbers mean.
struct HubTile {
    uint32_t id = 0;
    uint8_t count = 0, limit = 0;
    uint32_t time = 0;
    uint16_t state = 0;
};

struct Service {
    std::map<uint16_t, Handler> handlers = {};
    std::function<void(Role&, Realm&)> newRole = {};  // what every role begins with
    std::function<void(Role&, Realm&)> veteran = {};  // and then, what the veteran has besides
    std::function<void(Visit&)> entering = {};        // pushes that follow the hero's record, in the order of the services
    std::function<void(Visit&)> newDay = {};          // before `entering` too, when the day has changed since his last visit
    std::function<void(Visit&)> newWeek = {};         // the same when a Monday has come
    std::function<void(Visit&)> tick = {};            // the clock has moved, by one second or by many
    std::function<void(Visit&, uint32_t experience, int levelBefore)> grown = {};  // the hero has gained experience or levels
    std::function<void(Visit&, uint32_t npcId, bool wasLast)> monsterBeaten = {};  // on the map, after the report
    std::map<int, MapRules> maps = {};                                             // by `maptype`
    std::map<RewardType, std::function<void(Visit&, const RewardVO&)>> gifts = {};
    std::map<std::string, std::function<void(Visit&, int64_t)>> commands = {};  // of the chat: a word and a number
    // By the numbers of activity/helper/tiles.h. A cool-down takes its price and ends (175); false refuses.
    std::map<int, std::function<HubTile(Visit&)>> tiles = {};
    std::map<int, std::function<bool(Visit&, uint32_t value)>> cooldowns = {};
};

const std::vector<const Service*>& services();

// The root of one of the package's tables, as it was built: worldTable("item") is "Config/item.dat".
XmlRow worldTable(const std::string& name);
XmlRow rowWith(XmlRow section, const char* attribute, int64_t value);  // the first; an empty row when there is none
std::vector<int> modulesThatOpen(int above, int upTo);                 // at a level between these

Role& addRole(Realm& realm, Role role);  // with what every role begins with
Role& addVeteran(Realm& realm, const std::string& user, uint16_t area);

}  // namespace zav::sandbox
