// Hunting marks: a host that was used goes dark, but for the first, and may light the next.
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/items/marks.h"

namespace zav::sandbox {

namespace {

using enum MarkPlace;

enum Result : uint16_t {
    done,
    impossible,
    huntBagFull = 1543,
    tooLittleSilver,
    bagFull,
    lastHostLit = 1551,
    tooLittleGold,
    callNeedsVip,
    callsUsedUp,
    litAlready,
    oneKeyClosed,
};

constexpr int kFirstHost = 1, kLastHost = 5;
constexpr uint32_t kFragmentsOfACall = 1;

XmlRow comfort(HuntComfort kind) { return rowWith(markRows(MarkSection::comforts), "vipfunctiontype", int(kind)); }

bool isOpen(HuntComfort kind, const Role& role)
{
    return MarkTemplateMgr::IsVipFuncOpen(MarkVipFuncTemplate::read(comfort(kind)), int(role.vipLevel), role.level);
}

int bestHost(const Marks& marks) { return *marks.litHosts.rbegin(); }

void tellHunt(Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    const auto drawn = marks.in(huntBag);
    visit.send(110).u8(drawn.size()).list(drawn, [](Request& out, const Mark* mark) { writeListed(out, *mark); });
    Request& hosts = visit.send(112);
    hosts.u8(kLastHost);
    for (int host = kFirstHost; host <= kLastHost; ++host)
        hosts.u8(host).u8(marks.litHosts.contains(host)).u8(host == bestHost(marks));
}

// --- drawing

uint32_t rollMark(Realm& realm, int dropBag)
{
    const int roll = realm.roll(100) + 1;
    for (XmlRow drop : markRows(MarkSection::drops))
        if (int(drop["randbagid"]) == dropBag && roll <= int(drop["maxcount"])) return drop["markid"];
    return 0;
}

Result draw(Visit& visit, int host, bool isOneKey)
{
    Marks& marks = visit.kept<Marks>();
    const XmlRow row = rowWith(markRows(MarkSection::hosts), "charnumber", host);
    const auto position = marks.freePosition(huntBag);
    if (!marks.litHosts.contains(host)) return impossible;
    if (!position) return huntBagFull;
    if (!visit.pay(&Role::silver, row["coinconsume"])) return tooLittleSilver;

    const Mark& mark = marks.add(rollMark(visit.realm, row["randbagid"]), huntBag, *position);
    const bool lightsNext = visit.realm.roll(100) < int(row["nextcharpro"]);
    if (host != kFirstHost) marks.litHosts.erase(host);
    if (lightsNext) marks.litHosts.insert(host + 1);
    Request& reply = visit.send(113);
    reply.u16(done).u8(isOneKey).u8(host).u8(host == kFirstHost).u8(lightsNext).u8(bestHost(marks));
    reply.u64(mark.uid).u32(mark.id).u8(mark.position);
    countDeed(visit, Deed::markHunt);
    return done;
}

void hunt(PacketReader& in, Visit& visit)
{
    if (const Result result = draw(visit, in.u8(), false)) visit.refuse(113, result);
}

void huntAtOnce(PacketReader&, Visit& visit)
{
    const Marks& marks = visit.kept<Marks>();
    Result result = isOpen(HuntComfort::oneKeyHunt, visit.role()) ? done : oneKeyClosed;
    while (result == done) {
        result = draw(visit, bestHost(marks), true);
        if (result == done && bestHost(marks) == kLastHost) result = lastHostLit;
    }
    visit.send(116).u16(result);
}

void callUp(PacketReader& in, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    const uint8_t host = in.u8();
    const XmlRow row = rowWith(markRows(MarkSection::vipHosts), "lightencharnumber", host);
    if (!row) return visit.refuse(130, impossible);
    if (!isOpen(HuntComfort::callUp, visit.role())) return visit.refuse(130, callNeedsVip);
    if (marks.callUps >= int(comfort(HuntComfort::callUp)["usetime"])) return visit.refuse(130, callsUsedUp);
    if (marks.litHosts.contains(host)) return visit.refuse(130, litAlready);
    if (!visit.pay(&Role::gold, row["lightengoldconsume"])) return visit.refuse(130, tooLittleGold);
    ++marks.callUps;
    marks.litHosts.insert(host);
    visit.send(130).u16(done).u8(host).u32(marks.fragments += kFragmentsOfACall);
}

// --- emptying the hunt bag

Mark* drawnMark(Visit& visit, uint64_t uid)
{
    Mark* mark = visit.kept<Marks>().find(uid);
    return mark && mark->place == huntBag ? mark : nullptr;
}

void keepFragment(Marks& marks, uint64_t uid)
{
    ++marks.fragments;
    marks.remove(uid);
}

bool moveToBag(Marks& marks, Mark& mark)
{
    const auto position = marks.freePosition(bag);
    if (!position) return false;
    mark.place = bag;
    mark.position = *position;
    return true;
}

void pickUp(PacketReader& in, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    const uint64_t uid = in.u64();
    Mark* mark = drawnMark(visit, uid);
    if (!mark || mark->kind() == MarkKind::junk) return visit.refuse(114, impossible);
    if (mark->kind() == MarkKind::fragment) {
        keepFragment(marks, uid);
        visit.send(114).u16(done).u64(uid).u32(marks.fragments);
        return;
    }
    if (!moveToBag(marks, *mark)) return visit.refuse(114, bagFull);
    Request& reply = visit.send(114);
    reply.u16(done);
    writeListed(reply, *mark);
}

void pickUpAll(PacketReader&, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    std::vector<uint64_t> fragments;
    std::vector<Mark> moved;
    bool lacksRoom = false;
    for (Mark* mark : marks.in(huntBag)) {
        if (mark->kind() == MarkKind::junk) continue;
        if (mark->kind() == MarkKind::fragment)
            keepFragment(marks, fragments.emplace_back(mark->uid));
        else if (moveToBag(marks, *mark))
            moved.push_back(*mark);
        else
            lacksRoom = true;
    }
    if (lacksRoom && moved.empty() && fragments.empty()) return visit.refuse(117, bagFull);
    Request& reply = visit.send(117);
    reply.u16(done).u32(marks.fragments).u8(fragments.size()).list(fragments, [](Request& out, uint64_t uid) { out.u64(uid); });
    reply.u8(moved.size());
    for (const Mark& mark : moved) reply.u64(mark.uid).u8(unsigned(mark.place)).u8(mark.position);
}

uint64_t sellMark(Visit& visit, const Mark& mark)
{
    const uint64_t uid = mark.uid;
    visit.add(&Role::silver, mark.row()["markprice"]);
    visit.kept<Marks>().remove(uid);
    return uid;
}

void sell(PacketReader& in, Visit& visit)
{
    const Mark* mark = drawnMark(visit, in.u64());
    if (!mark) return visit.refuse(115, impossible);
    const uint64_t uid = sellMark(visit, *mark);
    visit.send(115).u16(done).u64(uid);
}

void sellJunk(PacketReader&, Visit& visit)
{
    std::vector<uint64_t> sold;
    for (const Mark* mark : visit.kept<Marks>().in(huntBag))
        if (mark->kind() == MarkKind::junk) sold.push_back(sellMark(visit, *mark));
    visit.send(118).u8(sold.size()).list(sold, [](Request& out, uint64_t uid) { out.u64(uid); });
}

void leaveVeteransDraws(Role& role, Realm&)
{
    uint8_t position = 0;
    for (const uint32_t id : {301, 804, 803}) role.part<Marks>().add(id, huntBag, position++);
    role.part<Marks>().litHosts.insert(2);
}

}  // namespace

const Service& markHuntService()
{
    static const Service service{
        .handlers =
            {{113, hunt}, {114, pickUp}, {115, sell}, {116, huntAtOnce}, {117, pickUpAll}, {118, sellJunk}, {130, callUp}},
        .veteran = leaveVeteransDraws,
        .entering = tellHunt,
        .newDay = [](Visit& visit) { visit.kept<Marks>().callUps = 0; },
    };
    return service;
}

}  // namespace zav::sandbox
