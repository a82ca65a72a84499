#include "engine/base/Notifications.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/base/Log.h"

namespace engine {

namespace {
struct Registration {
    Owner* owner;
    std::shared_ptr<Owner::Life> life;
    Observer call;
    bool ended = false;
    bool isOver() const { return ended || life->gone(); }
};
using List = std::vector<std::shared_ptr<Registration>>;  // shared: a callback may end its own registration

std::map<std::string, List, std::less<>>& lists()
{
    static auto* all = new std::map<std::string, List, std::less<>>;
    return *all;
}

// An owner is told apart by its life too: a new object may stand where a dead one stood.
bool belongs(const Registration& r, const Owner* owner) { return r.owner == owner && !r.isOver(); }

void end(List& list, const Owner* owner)
{
    for (auto& r : list)
        if (belongs(*r, owner)) r->ended = true;
    std::erase_if(list, [](const auto& r) { return r->isOver(); });
}
}  // namespace

void detail::observe(Owner* owner, std::string_view name, Observer f)
{
    auto at = lists().find(name);
    if (at == lists().end()) at = lists().emplace(name, List{}).first;
    List& list = at->second;
    std::erase_if(list, [](const auto& r) { return r->isOver(); });
    if (std::ranges::any_of(list, [&](const auto& r) { return belongs(*r, owner); })) return;
    list.push_back(std::make_shared<Registration>(Registration{owner, owner->life(), std::move(f)}));
}

void detail::passOver(const Note& note)
{
    if (note.hasPlainValue()) logFault("an observer of \"%s\" expects another type", std::string(note.name).c_str());
}

void stopObserving(Owner* owner, std::string_view name)
{
    if (auto at = lists().find(name); at != lists().end()) end(at->second, owner);
}

void stopObserving(Owner* owner)
{
    for (auto& [name, list] : lists()) end(list, owner);
}

static size_t posts = 0;
size_t postCount() { return posts; }

void post(const Note& note)
{
    ++posts;
    auto at = lists().find(note.name);
    if (at == lists().end()) return;
    const List now = at->second;  // who comes while the post runs hears the next one
    for (const auto& r : now)
        if (!r->isOver() && r->life->alive()) r->call(note);
}

size_t observerCount()
{
    size_t count = 0;
    for (auto& [name, list] : lists()) count += size_t(std::ranges::count_if(list, [](const auto& r) { return !r->isOver(); }));
    return count;
}

}  // namespace engine
