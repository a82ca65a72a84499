#include "core/resources/writablePath.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

namespace zav {

static bool isSafe(std::string_view name)
{
    using namespace std::literals;
    if (name.find_first_of("\\\0"sv) != name.npos) return false;
    for (size_t from = 0; from <= name.size();) {
        size_t end = std::min(name.find('/', from), name.size());
        if (end == from || name[from] == '.') return false;
        from = end + 1;
    }
    return true;
}

std::optional<std::string> writablePath(std::string_view name)
{
    const std::string& folder = engine::files().writablePath();
    if (!folder.empty() && isSafe(name)) return folder + std::string(name);
    engine::log("no place for a file named \"%s\"", std::string(name).c_str());
    return std::nullopt;
}

}  // namespace zav
