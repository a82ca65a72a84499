// The first messages of a connection: who it is, and the roles of that account.
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Roles.h"

#include "core/text/Util.h"

namespace zav::sandbox {

namespace {

// Fills a table with handlers for signing in and for creating, choosing, deleting and renaming
// roles. Each reads its packet and returns its reply. Request 1 stores the user and the area in
// the Session, and the later ones compare them with the role asked for, so it must come first. The
// roles themselves sit in one Roles object that the handlers share.
enum Result : uint16_t { done = 0, failed = 1, nameTaken = 10, noSuchRole = 11, tooManyRoles = 20 };
constexpr size_t kMostRoles = 3;
constexpr unsigned kLongestName = 6;

Result checkName(const Roles& roles, const std::string& name, uint16_t area)
{
    if (name.empty() || Util::getStringLength(name) > kLongestName) return failed;
    return roles.isTaken(name, area) ? nameTaken : done;
}

void describe(Request& reply, const Role& role)
{
    // std::move is just a cast here, to reach the writing methods. The fields go into reply
    // itself, which the callers go on filling afterwards.
    std::move(reply).u64(role.id).text(role.name).u32(role.templateId).u8(role.level);
}

// What the client knows of its hero from now on.
Request hero(const Role& role)
{
    // The id, the name, the level and the template come from the role. The rest is fixed, so a
    // hero is shown with 300 gold and 5000 silver each time he is chosen.
    Request reply(3, 0);
    std::move(reply).u16(done).u64(role.id).text(role.name);
    std::move(reply).u32(1).u16(6).u16(5);                                          // in the first town
    std::move(reply).u32(300).u32(5000);                                            // gold, silver
    std::move(reply).u16(role.level).u16(200).u32(0).u32(10).u32(role.templateId);  // vigour, sophistication, prestige
    std::move(reply).u32(10).u32(0).u32(0).u32(500).u32(0).u32(0);                  // initiative to rank level
    std::move(reply).u8(1).u8(45);                                                  // open modules: the recharge page
    std::move(reply).u8(0).u16(0).u32(0).u32(0).u32(0).u32(0);                      // VIP level to achievement points
    std::move(reply).u64(0).text("").u8(1);                                         // no guild; battle speed
    return reply;
}

}  // namespace

void addLoginHandlers(Handlers& to, const std::filesystem::path& folder)
{
    // An empty folder is passed on as an empty path. Joined with the file name it would become
    // plain "roles.json" in the working directory. The handlers copy this pointer, which keeps the
    // roles alive after the function returns.
    const auto roles = std::make_shared<Roles>(folder.empty() ? folder : folder / "roles.json");

    // The account's own role, or null.
    const auto own = [roles](uint64_t id, const Session& session) {
        Role* role = roles->find(id);
        return role && role->user == session.user && role->area == session.area ? role : nullptr;
    };

    to[1] = [roles](PacketReader& in, Session& session) {
        // Assigns the whole session, so a role chosen under an earlier login is dropped along with
        // the old user.
        session = {.user = in.text()};
        in.u32();  // the client's version
        session.area = in.u16();
        if (session.user.empty()) return only(Request(1, 0).u16(failed));
        const std::list<Role*> all = roles->of(session.user, session.area);
        Request reply = Request(1, 0).u16(done).u8(unsigned(all.size()));
        for (const Role* role : all) {
            describe(reply, *role);
            std::move(reply).u8(role->mustRename);
        }
        return only(std::move(reply));
    };

    to[2] = [roles](PacketReader& in, Session& session) {
        // The name is read before the template, because designated initializers run in the order
        // written.
        Role role{.user = session.user, .area = session.area, .name = in.text(), .templateId = in.u32()};
        Result result = checkName(*roles, role.name, session.area);
        if (session.user.empty() || role.templateId < 1 || role.templateId > 6) result = failed;
        // Tested last so that it wins: a full account gets tooManyRoles even when the name or the
        // template is wrong too.
        if (roles->of(session.user, session.area).size() >= kMostRoles) result = tooManyRoles;
        if (result != done) return only(Request(2, 0).u16(result));
        Request reply = Request(2, 0).u16(done);
        // Describes the role that add returns, since the local one was given no id here and has
        // been moved from.
        describe(reply, roles->add(std::move(role)));
        return only(std::move(reply));
    };

    to[3] = [roles, own](PacketReader& in, Session& session) {
        Role* role = own(in.u64(), session);
        if (!role) return only(Request(3, 0).u16(noSuchRole));
        session.role = role->id;
        roles->enterGame(*role);
        return only(hero(*role));
    };

    to[5] = [roles, own](PacketReader& in, Session& session) {
        const uint64_t id = in.u64();
        if (!own(id, session)) return only(Request(5, 0).u16(noSuchRole));
        roles->remove(id);
        return only(Request(5, 0).u16(done).u64(id));
    };

    to[7] = [roles, own](PacketReader& in, Session& session) {
        Role* role = own(in.u64(), session);
        // Read before the role is checked, so the packet is used up in the same order either way.
        const std::string name = in.text();
        const Result result = role ? checkName(*roles, name, session.area) : noSuchRole;
        if (result != done) return only(Request(7, 0).u16(result));
        role->name = name;
        role->mustRename = false;
        // The two lines above write straight into the role, past the methods of Roles, so the
        // saving has to be asked for here.
        roles->save();
        return only(Request(7, 0).u16(done).u64(role->id));
    };
}

}  // namespace zav::sandbox
