// Answers that need thought, one list for each feature.
#include "sandbox/server/PracticeServer.h"

namespace zav::sandbox {

void addLoginHandlers(Handlers& to, const std::filesystem::path& folder);
void addMapHandlers(Handlers& to);

Handlers allHandlers(const std::filesystem::path& folder)
{
    Handlers all;
    addLoginHandlers(all, folder);
    addMapHandlers(all);
    return all;
}

std::vector<PacketPtr> only(Request&& reply)
{
    std::vector<PacketPtr> all;
    all.push_back(std::move(reply).packet());
    return all;
}

}  // namespace zav::sandbox
