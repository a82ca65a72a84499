#pragma once
// Where a downloaded file goes. Everyone who writes or removes a file whose name comes from a server or a table asks here.
#include <optional>
#include <string>
#include <string_view>

namespace zav {

// The full path in the writable folder; nothing, with a log line, when the name could lead out of it or to a file of the
// game's own: absolute names, empty parts, backslashes and parts that begin with a dot (the game keeps its settings in such).
std::optional<std::string> writablePath(std::string_view name);

}  // namespace zav
