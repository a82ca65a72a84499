// Bulletins, "!" marks and scene buffs.
#include "sandbox/server/Service.h"
#include "sandbox/server/mainui/mainui.h"

namespace zav::sandbox {

namespace {

constexpr int kWelcome = 1, kGreatPower = 7, kFlowersCame = 126;  // rows of the messages
constexpr uint32_t kGoodMeal = 1, kFightingSpirit = 2;            // buffs

struct MainScreen {
    static constexpr const char* key = "main screen";
    uint32_t lastBulletin = 0;
    std::vector<Bulletin> unconfirmed;
    std::map<int, std::map<int, bool>> marks;  // group, index: it is new
    std::map<uint32_t, uint32_t> buffs;
    SAVED(lastBulletin, unconfirmed, marks, buffs)
};

void tellBulletins(Visit& visit, const std::vector<Bulletin>& batch)
{
    visit.send(1003).u8(batch.size()).list(batch, [](Request& out, const Bulletin& bulletin) {
        out.u32(bulletin.id).u8(bulletin.kind).u16(bulletin.messageId).u8(bulletin.route).u8(bulletin.values.size());
        for (const std::string& value : bulletin.values) out.text(value);
    });
}

void tellMarks(Visit& visit)
{
    const auto& marks = visit.kept<MainScreen>().marks;
    Request& out = visit.send(45);
    out.u8(marks.size());
    for (const auto& [group, entries] : marks) {
        out.u8(group).u8(entries.size());
        for (const auto& [index, isNew] : entries) out.u8(index).u8(!isNew);
    }
}

void tellBuffs(Visit& visit)
{
    const auto& buffs = visit.kept<MainScreen>().buffs;
    visit.send(162).u8(buffs.size()).list(buffs, [](Request& out, const auto& buff) { out.u32(buff.first).u32(buff.second); });
}

bool isForTheOwl(const Bulletin& bulletin)
{
    if (bulletin.route != Bulletin::byTemplate) return bulletin.route == Bulletin::owl;
    return int(rowWith(worldTable("messages"), "id", bulletin.messageId)["displaymode"]) == Bulletin::owl;
}

void markSeen(PacketReader& in, Visit& visit)
{
    const auto group = MarkGroup(in.u8());
    setMark(visit, group, in.u8(), false);
}

void confirmBulletin(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    std::erase_if(visit.kept<MainScreen>().unconfirmed, [id](const Bulletin& bulletin) { return bulletin.id == id; });
    visit.send(1004).u16(0).u32(id);
}

void enter(Visit& visit)
{
    tellMarks(visit);
    tellBuffs(visit);
    std::vector<Bulletin> batch = visit.kept<MainScreen>().unconfirmed;
    if (batch.size() > 200) batch.resize(200);  // their count is one byte
    batch.push_back({.messageId = kGreatPower, .values = {kWorldTalker, "36800"}});
    tellBulletins(visit, batch);
}

void giveVeteran(Role& role, Realm&)
{
    MainScreen& screen = role.part<MainScreen>();
    screen.unconfirmed = {{.messageId = kFlowersCame, .values = {kGuildTalker, "9"}, .id = ++screen.lastBulletin}};
    screen.marks[int(MarkGroup::mall)][2] = true;
    screen.buffs[kFightingSpirit] = 10;
}

void announce(Visit& visit, int64_t) { postBulletin(visit, {.messageId = kWelcome, .values = {visit.role().name}}); }

void toggleBuff(Visit& visit, int64_t id)
{
    const uint32_t value = rowWith(worldTable("scenebuf").child("buffs"), "id", id)["effectnum"];
    setBuff(visit, uint32_t(id), buffValue(visit, uint32_t(id)) > 0 ? 0 : value);
}

}  // namespace

void postBulletins(Visit& visit, std::vector<Bulletin> batch)
{
    MainScreen& screen = visit.kept<MainScreen>();
    for (Bulletin& bulletin : batch) {
        bulletin.id = ++screen.lastBulletin;
        if (isForTheOwl(bulletin)) screen.unconfirmed.push_back(bulletin);
    }
    tellBulletins(visit, batch);
}

void setMark(Visit& visit, MarkGroup group, uint8_t index, bool isNew)
{
    visit.kept<MainScreen>().marks[int(group)][index] = isNew;
    tellMarks(visit);
}

void setBuff(Visit& visit, uint32_t id, uint32_t value)
{
    auto& buffs = visit.kept<MainScreen>().buffs;
    buffs[id] = value;
    if (value == 0) buffs.erase(id);
    tellBuffs(visit);
}

uint32_t buffValue(Visit& visit, uint32_t id)
{
    const auto& buffs = visit.kept<MainScreen>().buffs;
    return buffs.contains(id) ? buffs.at(id) : 0;
}

uint32_t usableVigour(Visit& visit) { return visit.role().vigour + buffValue(visit, kGoodMeal); }

const Service& mainScreenService()
{
    static const Service service{
        .handlers = {{46, markSeen}, {1004, confirmBulletin}},
        .veteran = giveVeteran,
        .entering = enter,
        .commands = {{"announce", announce}, {"buff", toggleBuff}},
    };
    return service;
}

}  // namespace zav::sandbox
