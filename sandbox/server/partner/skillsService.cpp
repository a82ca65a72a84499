// What the hero learns: esoteric arts and unique skills.
#include "sandbox/server/Service.h"
#include "sandbox/server/partner/Team.h"
#include "sandbox/server/partner/arts.h"

namespace zav::sandbox {

namespace {

// Both maps go by id. Sub-skills are activated strictly in order, so a count is enough: 3 means
// numbers 1, 2 and 3. By default the first unique skill is open and nothing of it activated.
struct Skills {
    static constexpr const char* key = "skills";
    std::map<uint8_t, uint8_t> arts;               // the level of each
    std::map<uint8_t, uint8_t> unique = {{1, 0}};  // how many sub-skills of each are activated
    SAVED(arts, unique)
};

constexpr uint16_t kFailed = 1;
constexpr int kArtsModule = 6, kSubSkills = 9, kUniqueSkills = 3;

// --- esoteric arts

XmlRow allArts() { return worldTable("esoteric").child(1); }
XmlRow artLevel(XmlRow art, int level) { return rowWith(art.child(1), "esolevel", level); }

void sendArts(Visit& visit, uint16_t code, const std::map<uint8_t, uint8_t>& arts)
{
    visit.send(code).u8(arts.size()).list(arts, [](Request& out, const auto& art) { out.u8(art.first).u8(art.second); });
}

// Those that are new.
std::map<uint8_t, uint8_t> learnArts(Role& role, uint32_t copy)
{
    // try_emplace succeeds only for an art not yet known, so clearing a copy again neither resets
    // a raised art to level 1 nor reports it. Copy 0 stands for the arts a new role begins with.
    std::map<uint8_t, uint8_t> learnt;
    for (XmlRow art : allArts())
        if (uint32_t(art["requirecopyid"]) == copy && role.part<Skills>().arts.try_emplace(art["esoid"], 1).second)
            learnt[art["esoid"]] = 1;
    return learnt;
}

void raiseArt(PacketReader& in, Visit& visit)
{
    const uint8_t id = in.u8();
    auto& arts = visit.kept<Skills>().arts;
    // Checked before arts[id] is used, as that would add an unknown art at level 0.
    if (!arts.contains(id)) return visit.refuse(105, kFailed);
    // Each level's row names its successor in nexteso; when that leads to no row, the art cannot
    // be raised further.
    const XmlRow art = rowWith(allArts(), "esoid", id), now = artLevel(art, arts[id]), next = artLevel(art, now["nexteso"]);
    if (!next) return visit.refuse(105, kFailed);
    if (visit.role().level < int(next["playerlevel"])) return visit.refuse(105, 1852);
    if (!visit.pay(&Role::insight, next["consumeexp"])) return visit.refuse(105, 1542);
    arts[id] = next["esolevel"];
    visit.send(105).u16(0).u8(id).u32(visit.role().insight).u8(arts[id]);

    const auto attribute = Attribute(int(art["esoattrid"]));
    // attrnum is the whole value of a level, so only the difference is added: from 100 to 130
    // gives 30. Adding the whole would count the earlier levels twice.
    const int gain = int(next["attrnum"]) - int(now["attrnum"]);
    // Initiative is added to the role itself and skips the partners' bonuses below.
    if (attribute == Attribute::initiative) return visit.add(&Role::initiative, uint32_t(gain));
    Team& team = teamOf(visit.role());
    for (Partner& partner : team.partners) partner.bonuses["arts"][attribute] += gain;
    for (const Partner& partner : team.partners) tellPartner(visit, partner);  // afterwards, so the power rises in one step
}

// --- unique skills

XmlRow uniqueSkill(int id) { return rowWith(worldTable("uniqueskill").child(1), "uniqueskillid", id); }

uint32_t battleSkill(const Role& role, int id)
{
    const char* columns[] = {"wuren_m_skillid", "anren_m_skillid", "jianren_m_skillid"};  // the same for women
    // Classes count from 1 and columns from 0: class 2 takes the second column, anren_m_skillid.
    return uniqueSkill(id)[columns[int(rowWith(worldTable("partner").child(1), "id", role.templateId)["class"]) - 1]];
}

void activateSubSkill(PacketReader& in, Visit& visit)
{
    const uint8_t id = in.u8(), number = in.u8();
    auto& unique = visit.kept<Skills>().unique;
    const XmlRow sub = rowWith(uniqueSkill(id).child(1), "subuniqueskillid", number);
    // Only the next number in order will do: after 3 comes 4, and neither a repeated 3 nor a 5 is
    // accepted. contains stands before unique[id], which would otherwise open a closed skill.
    if (!sub || !unique.contains(id) || number != unique[id] + 1) return visit.refuse(181, kFailed);
    if (visit.role().level < int(sub["minlevel"])) return visit.refuse(181, 1560);
    if (!visit.pay(&Role::ninjaSoul, sub["ninjasoulconsume"])) return visit.refuse(181, 1561);
    unique[id] = number;
    visit.send(181).u16(0).u8(id).u8(number).u32(visit.role().ninjaSoul);

    if (number == kSubSkills) {
        visit.set(&Role::uniqueSkill, battleSkill(visit.role(), id));
        // The entry with 0 is what opens the next skill, since activateSubSkill refuses an id
        // without one. After the last skill nothing follows.
        if (id < kUniqueSkills) unique[uint8_t(id + 1)] = 0;
    }
    Partner& hero = teamOf(visit.role()).hero();
    // Unlike an art, a sub-skill strengthens the hero alone.
    hero.bonuses["unique skills"][Attribute(int(sub["attributeid"]))] += int(sub["attributenum"]);
    tellPartner(visit, hero);
}

void tellSkills(Visit& visit)
{
    const Skills& skills = visit.kept<Skills>();
    sendArts(visit, 106, skills.arts);
    Request& push = visit.send(180);
    push.u8(kUniqueSkills).u32(visit.role().uniqueSkill).u8(skills.unique.size());
    for (const auto& [id, activated] : skills.unique) {
        push.u8(id).u8(activated);
        for (unsigned number = 1; number <= activated; ++number) push.u8(number);
    }
}

// One art is left for the first dungeon to open, and two sub-skills of the second unique skill to activate.
void teachVeteran(Role& role, Realm&)
{
    Skills& skills = role.part<Skills>();
    skills.arts = {{1, 6}, {2, 4}, {3, 3}, {4, 5}, {5, 2}, {21, 3}, {6, 4}, {7, 2}, {8, 5}, {9, 1}, {10, 3}, {11, 2}};
    skills.unique = {{1, kSubSkills}, {2, 7}};
    // Set by hand because the finished first skill did not pass through activateSubSkill, which
    // would have set it.
    role.uniqueSkill = battleSkill(role, 1);
}

}  // namespace

void openArtsOf(Visit& visit, uint32_t clearedCopy)
{
    if (!visit.role().modules.contains(kArtsModule)) return;
    if (const auto learnt = learnArts(visit.role(), clearedCopy); !learnt.empty()) sendArts(visit, 107, learnt);
}

const Service& skillsService()
{
    static const Service service{
        .handlers = {{105, raiseArt}, {181, activateSubSkill}},
        .newRole = [](Role& role, Realm&) { learnArts(role, 0); },
        .veteran = teachVeteran,
        .entering = tellSkills,
    };
    return service;
}

}  // namespace zav::sandbox
