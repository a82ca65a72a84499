#pragma once
// Which requests wait for their reply. Every request does, from its sending until a packet with its code comes, a refusal too,
// or the connection goes. The pump keeps the book: no reader has to free anything.
//
//     request(612).u32(id).sendOnce();                            // nothing goes out while a 612 waits
//     button({160, 32}, text(kBuy), buy, {.waitsFor = 612});      // off meanwhile
#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace zav {

bool isAwaited(uint16_t request);
inline constexpr std::string_view kAwaitedChanged = "awaited replies changed";

// --- for the connection
void awaitReply(uint16_t request, std::initializer_list<uint16_t> otherReplies);
bool endWaitFor(uint16_t reply);  // false when nothing waited for it. Posts nothing: its reader comes first
void forgetAwaitedReplies();      // after a lost connection none comes: all may go again

}  // namespace zav
