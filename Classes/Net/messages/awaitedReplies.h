#pragma once

namespace zav {

// Some requests go out only once at a time, until their reply comes. After a lost connection it never does: all may go again.
void forgetAwaitedReplies();

}  // namespace zav
