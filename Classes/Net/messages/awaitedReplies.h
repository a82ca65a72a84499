#pragma once
// Which requests wait for their reply. Every request does, from its sending until a packet with its code comes, a refusal too,
// 20 seconds have passed on a living link, or the connection goes. The pump keeps the book: no reader has to free anything.
// What was sent with sendCalmly() waits for another 0.3 seconds: he looks at what he has got.
//
//     request(612).u32(id).sendOnce();                            // nothing goes out while a 612 waits
//     button({160, 32}, text(kBuy), buy, {.waitsFor = 612});      // off meanwhile
//     onMissedReply(this, 612, [this] { close(); });              // where the game itself stands still until the reply
#include "engine/base/Notifications.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string_view>
#include <vector>

namespace zav {

bool isAwaited(uint16_t request);
// A request of this code is still unanswered, and was sent within the last 20 seconds. For the reader of a reply: a later one,
// whose reply is the one that counts.
bool isUnanswered(uint16_t reply);
bool isJustSent(uint16_t request);  // within the last 0.3 seconds, answered or not
inline constexpr std::string_view kAwaitedChanged = "awaited replies changed";

// The server has dropped the request, or its reply could not be read. A lost connection has a notice of its own.
void onMissedReply(engine::Owner* owner, uint16_t request, std::function<void()> act);

// --- for the connection
void awaitReply(uint16_t request, std::initializer_list<uint16_t> otherReplies, bool isCalm);
std::vector<uint16_t> endWaitsFor(uint16_t reply);  // the requests that it answers. Posts nothing: its reader comes first
void tellMissed(const std::vector<uint16_t>& requests);
void endOverdueWaits();
void endRests();              // of calm requests
void restartWaits();          // none counts as older than this moment
void forgetAwaitedReplies();  // after a lost connection none comes: all may go again

bool isAnyResting();  // for tests: a calm request that has been answered

}  // namespace zav
