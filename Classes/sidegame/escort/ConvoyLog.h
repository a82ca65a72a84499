#pragma once
// What has happened to the hero's escorts and robberies. Each kind fills the fields that it tells of.
#include "sidegame/escort/NinjiaTaskTplMgr.h"

#include <string>
#include <vector>

namespace zav {

class PacketReader;

struct ConvoyLog {
    enum class Kind : uint8_t { started, defended, wasRobbed, robbed, robberyFailed, finished };
    Kind kind = Kind::started;
    int64_t time = 0;                       // seconds since the epoch
    std::string name = {}, guildName = {};  // of the other player
    uint64_t reportId = 0;                  // of an attack on the hero
    uint8_t taskLevel = 0;
    ConvoyRewards rewards = {};  // won or lost
};

struct ConvoyLogList {
    std::vector<ConvoyLog> records;
    bool isWhole = true;  // a kind that is not known has no known length: nothing after it can be read
    static ConvoyLogList read(PacketReader& in);
};

ConvoyRewards readTypedRewards(PacketReader& in);  // each after a type, which is always the same

}  // namespace zav
