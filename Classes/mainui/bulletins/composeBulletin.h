#pragma once
// From a bulletin to its words. A template of "Config/messages.dat" holds placeholders "[v1]", "[v2]" ...; its type says what
// each value stands for: a name as it is, or the id of an item, an NPC, a stronghold. What was filled in is never read again.
#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace zav {

struct BulletDelInfo;

struct bubbleInfo {  // what the owl has to tell
    int kind = 0;
    std::array<std::string, 3> strings = {};
};

struct ComposedBulletin {
    enum class Outlet : uint8_t { none, marquee, chat, owl };  // as the server and the table number them
    enum class Goal : uint32_t { world = 1, alsoWorld, guild };
    Outlet outlet = Outlet::none;
    std::string text = {};
    Goal goal = Goal::world;  // of a line of the chat
    bubbleInfo bubble = {};
};

ComposedBulletin CombinationOfStrings(const BulletDelInfo& bulletin);

// A line of the guild's log; the first value is its age in seconds. "" when the template is missing or of another kind.
std::string CombinationOfStringsByFamily(int messageId, const std::vector<std::string>& values);

}  // namespace zav
