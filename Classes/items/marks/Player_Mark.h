#pragma once
// One mark of the player's, and the two orders in which the server writes it.
#include <cstdint>

namespace zav {

class PacketReader;
struct MarkTemplate;

enum class MarkPlace : uint8_t { huntBag, bag, worn, extensionBag };

struct Player_Mark {
    uint64_t uid = 0;
    uint32_t markId = 0;  // the row of its present level
    MarkPlace place = MarkPlace::huntBag;
    uint8_t position = 0;
    uint32_t experience = 0;
    uint8_t level = 0;
    bool unlocked[2] = {};  // its bonuses

    const MarkTemplate* config() const;  // null when the table lacks it: it keeps its place and shows nothing

    // What follows the uid.
    static Player_Mark readListed(uint64_t uid, PacketReader& in);
    static Player_Mark readResult(uint64_t uid, PacketReader& in);  // of a merge or an exchange
};

}  // namespace zav
