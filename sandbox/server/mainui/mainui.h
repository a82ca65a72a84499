#pragma once
// What other services show on the player's main screen. Each changes what is kept of the role and tells the client.
//
//     postBulletin(visit, {.messageId = 2, .values = {visit.role().name, "1001"}});  // a row of Config/messages.xml
//     setMark(visit, MarkGroup::system, 1, true);
#include "sandbox/server/mainui/players.h"
#include "sandbox/server/saved.h"

#include <cstdint>
#include <string>
#include <vector>

namespace zav::sandbox {

class Visit;

struct Bulletin {
    enum Route : uint8_t { byTemplate, marquee, chat, owl };
    uint16_t messageId = 0;  // 0: the first value is the text, and the route says where it goes
    std::vector<std::string> values = {};
    uint8_t route = byTemplate;
    uint8_t kind = 0;  // 242, 243, 244: with a button to the activities, the news, the NPC of the second value
    uint32_t id = 0;   // given when it is posted
    SAVED(messageId, values, route, kind, id)
};
// What the owl gets comes again with every visit until it is confirmed.
void postBulletins(Visit& visit, std::vector<Bulletin> batch);
inline void postBulletin(Visit& visit, const Bulletin& bulletin) { postBulletins(visit, {bulletin}); }

enum class MarkGroup : uint8_t { activity = 1, mall, achievement, system };
void setMark(Visit& visit, MarkGroup group, uint8_t index, bool isNew);  // it is new until the client says that it was seen

void setBuff(Visit& visit, uint32_t id, uint32_t value);  // a row of Config/scenebuf.xml; the value 0 ends it
uint32_t buffValue(Visit& visit, uint32_t id);
uint32_t usableVigour(Visit& visit);  // for copies: his own, and what a buff lends him

// The sample players who answer in the chat, and one whom no whisper reaches.
inline constexpr const char *kWorldTalker = kSamplePlayers[0].name, *kGuildTalker = kSamplePlayers[1].name,
                            *kAbsentPlayer = kSamplePlayers[2].name;
void sayInWorld(Visit& visit, const std::string& sender, const std::string& text);
void sayInGuild(Visit& visit, const std::string& sender, const std::string& text);
void whisper(Visit& visit, const std::string& sender, const std::string& text);  // to the hero

}  // namespace zav::sandbox
