// The battle speed that a player has chosen, and the advisor's marks.
#include "sandbox/server/Service.h"
#include "sandbox/server/map/maps.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

struct System {
    int opensAt;         // the level of its module, or of one before it: the list has no gaps
    const char* source;  // of the partners' bonuses
    int enough;          // for each level of the hero
};
constexpr System kSystems[] = {{1, "arts", 12},    {5, "equipment", 40}, {26, "pills", 6},         {36, "holy weapons", 20},
                               {36, "trained", 6}, {36, "marks", 30},    {36, "unique skills", 10}};

// Of the systems that are open to him, from 800 for nothing to 10000.
std::vector<int> marksOf(Role& role)
{
    std::map<std::string, int> gained;
    for (const Partner& partner : teamOf(role).partners) {
        for (uint32_t trained : partner.trained) gained["trained"] += int(trained);
        for (const auto& [source, bonus] : partner.bonuses)
            for (const auto& [attribute, value] : bonus) gained[source] += value;
    }
    std::vector<int> marks;
    for (const System& system : kSystems)
        if (role.level >= system.opensAt)
            marks.push_back(800 + 92 * std::min(100, 100 * gained[system.source] / (system.enough * role.level)));
    return marks;
}

void analyse(PacketReader&, Visit& visit)
{
    const std::vector<int> marks = marksOf(visit.role());
    Request& reply = visit.send(1206);
    reply.u32(visit.role().power).u8(marks.size());
    for (size_t id = 0; id < marks.size(); ++id) reply.u8(id).u16(marks[id]);
}

void tellWeakest(PacketReader&, Visit& visit)
{
    const std::vector<int> marks = marksOf(visit.role());
    const auto weakest = std::ranges::min_element(marks);
    visit.send(1207).u8(weakest - marks.begin()).u16(*weakest);
}

void callMonster(Visit& visit, int64_t npcId) { addMonster(visit, uint32_t(npcId), visit.role().x + 3, visit.role().y); }

}  // namespace

const Service& fightService()
{
    static const Service service{
        .handlers = {{1012, [](PacketReader& in, Visit& visit) { visit.role().fightSpeed = in.u8(); }},
                     {1206, analyse},
                     {1207, tellWeakest}},
        .commands = {{"monster", callMonster}},
    };
    return service;
}

}  // namespace zav::sandbox
