// The first messages of a connection: who it is, and the roles of that account. And the commands that change a hero.
#include "core/text/Util.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/map/maps.h"

namespace zav::sandbox {

namespace {

// Answers the messages that come before play: signing in, and creating, choosing, deleting and
// renaming the roles of an account. logIn sets visit.user and visit.area, which the other handlers
// rely on, so it has to come first. selectRole then puts a role into play, sends its figures and
// lets the services add their own messages. The table at the end also holds commands that change
// the hero or move the realm's clock.
enum Result : uint16_t { done = 0, failed = 1, nameTaken = 10, noSuchRole = 11, tooManyRoles = 20 };
constexpr size_t kMostRoles = 3;
constexpr unsigned kLongestName = 6;
constexpr uint16_t kVeteransArea = 1;

struct Veterans {
    static constexpr const char* key = "veterans";
    std::set<std::string> users;  // who were given theirs; one that is deleted stays away
    SAVED(users)
};

Result checkName(const Visit& visit, const std::string& name)
{
    if (name.empty() || Util::getStringLength(name) > kLongestName) return failed;
    return visit.realm.isTaken(name, visit.area) ? nameTaken : done;
}

Role* ownRole(const Visit& visit, uint64_t id)
{
    Role* role = visit.realm.find(id);
    // A role of another user or area counts as missing, so the handlers answer noSuchRole for it
    // just as for an unknown id.
    return role && role->user == visit.user && role->area == visit.area ? role : nullptr;
}

Request&& describe(Request& reply, const Role& role)
{
    return reply.u64(role.id).text(role.name).u32(role.templateId).u8(role.level);
}

void logIn(PacketReader& in, Visit& visit)
{
    // Runs while user and area still hold the values of the former login.
    visit.leave();
    visit.user = in.text();
    in.u32();  // the client's version
    visit.area = in.u16();
    if (visit.user.empty()) return visit.refuse(1, failed);
    // insert reports true just the first time, and the area is tested first, so a login elsewhere
    // does not use up the gift. The role is added before the list below is made and so appears in
    // this very reply.
    if (visit.area == kVeteransArea && visit.realm.part<Veterans>().users.insert(visit.user).second)
        addVeteran(visit.realm, visit.user, visit.area);
    const std::list<Role*> all = visit.realm.of(visit.user, visit.area);
    visit.send(1).u16(done).u8(all.size()).list(all, [](Request& out, const Role* role) {
        describe(out, *role).u8(role->mustRename);
    });
}

void createRole(PacketReader& in, Visit& visit)
{
    // Designated initializers run in the order written, which is also the order of the packet: the
    // name, then the template.
    Role role{.user = visit.user, .area = visit.area, .name = in.text(), .templateId = in.u32()};
    // Later checks overwrite earlier ones. A taken name on an account with three roles is
    // therefore reported as tooManyRoles, not nameTaken.
    Result result = checkName(visit, role.name);
    if (visit.user.empty() || role.templateId < 1 || role.templateId > 6) result = failed;
    if (visit.realm.of(visit.user, visit.area).size() >= kMostRoles) result = tooManyRoles;
    Request& reply = visit.send(2);
    reply.u16(result);
    if (result == done) describe(reply, addRole(visit.realm, std::move(role)));
}

void sendHero(Visit& visit)
{
    const Role& role = visit.role();
    Request& reply = visit.send(3);
    // The fields carry no labels, so their order and widths are the format. The level takes 16
    // bits here but 8 in describe.
    reply.u16(done).u64(role.id).text(role.name).u32(role.mapId).u16(role.x).u16(role.y);
    reply.u32(role.gold).u32(role.silver).u16(role.level).u16(role.vigour).u32(role.insight).u32(role.fame);
    reply.u32(role.templateId).u32(role.initiative).u32(role.ninjaSoul).u32(role.uniqueSkill).u32(role.power);
    reply.u32(role.beastSoul).u32(role.rankLevel);
    reply.u8(role.modules.size()).list(role.modules, [](Request& out, int module) { out.u8(module); });
    reply.u8(role.vipLevel).u16(role.vigourBought).u32(role.recharged).u32(role.rechargedForGift).u32(role.shadowPills);
    reply.u32(role.achievePoints).u64(role.guildId).text(role.guildName).u8(role.fightSpeed);
}

void selectRole(PacketReader& in, Visit& visit)
{
    Role* role = ownRole(visit, in.u64());
    if (!role) return visit.refuse(3, noSuchRole);
    // Comes before sendHero, which writes the role's map and place into the reply.
    returnToTown(*role);
    visit.enter(*role);
    visit.keepTime();
    visit.takePackets();  // what happened while he was away is part of what he is told now
    sendHero(visit);
    // After the hero's own reply, so what the services send on entering reaches a client that
    // already knows its hero.
    for (const Service* service : services())
        if (service->entering) service->entering(visit);
}

void deleteRole(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    if (!ownRole(visit, id)) return visit.refuse(5, noSuchRole);
    visit.realm.remove(id);
    visit.send(5).u16(done).u64(id);
}

void renameRole(PacketReader& in, Visit& visit)
{
    Role* role = ownRole(visit, in.u64());
    const std::string name = in.text();
    const Result result = role ? checkName(visit, name) : noSuchRole;
    if (result != done) return visit.refuse(7, result);
    role->name = name;
    role->mustRename = false;
    visit.send(7).u16(done).u64(role->id);
}

auto setting(Property property)
{
    // The value is cut to 32 bits, and the captured property decides which field of the role it
    // goes to.
    return [property](Visit& visit, int64_t value) { visit.set(property, uint32_t(value)); };
}

}  // namespace

const Service& loginService()
{
    // The cap of 255 for setplayerlevel is the most that the 8 bits in describe can hold, and it
    // is applied before the value is narrowed to int. nextday skips just what is left of the day.
    static const Service service{
        .handlers = {{1, logIn}, {2, createRole}, {3, selectRole}, {5, deleteRole}, {7, renameRole}},
        .commands = {{"setgold", setting(&Role::gold)},
                     {"setmoney", setting(&Role::silver)},
                     {"setfame", setting(&Role::fame)},
                     {"setviplevel", setting(&Role::vipLevel)},
                     {"setplayerlevel",
                      [](Visit& visit, int64_t level) { visit.setLevel(int(std::min<int64_t>(level, 255))); }},
                     {"openmodule", [](Visit& visit, int64_t module) { visit.openModule(int(module)); }},
                     {"skip", [](Visit& visit, int64_t seconds) { visit.realm.skip(seconds); }},
                     {"nextday", [](Visit& visit, int64_t) { visit.realm.skip(kDay - visit.realm.secondOfDay()); }}},
    };
    return service;
}

}  // namespace zav::sandbox
