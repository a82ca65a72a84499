// Owned marks: wearing, moving, merging and exchanging them.
#include "sandbox/server/items/marks.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

using enum MarkPlace;

// --- the record

XmlRow markRows(MarkSection section) { return worldTable("mark").child(int(section)); }

XmlRow Mark::row() const { return rowWith(markRows(MarkSection::marks), "markid", id); }

Mark& Marks::add(uint32_t id, MarkPlace place, uint8_t position, uint32_t wearer)
{
    return all.emplace_back(Mark{.uid = ++lastUid, .id = id, .place = place, .position = position, .wearer = wearer});
}

void Marks::remove(uint64_t uid)
{
    all.remove_if([uid](const Mark& mark) { return mark.uid == uid; });
}

Mark* Marks::find(uint64_t uid)
{
    const auto found = std::ranges::find(all, uid, &Mark::uid);
    return found == all.end() ? nullptr : &*found;
}

Mark* Marks::at(MarkPlace place, uint8_t position, uint32_t wearer)
{
    for (Mark* mark : in(place))
        if (mark->position == position && mark->wearer == wearer) return mark;
    return nullptr;
}

std::vector<Mark*> Marks::in(MarkPlace place)
{
    std::vector<Mark*> found;
    for (Mark& mark : all)
        if (mark.place == place) found.push_back(&mark);
    return found;
}

static int sizeOf(MarkPlace place) { return place == huntBag ? 20 : place == bag ? 16 : 8; }

std::optional<uint8_t> Marks::freePosition(MarkPlace place)
{
    for (uint8_t position = 0; position < sizeOf(place); ++position)
        if (!at(place, position)) return position;
    return std::nullopt;
}

void writeListed(Request& out, const Mark& mark)
{
    out.u64(mark.uid).u32(mark.id).u8(unsigned(mark.place)).u8(mark.position);
    out.u32(mark.experience).u8(mark.row()["marklevel"]).u8(true).u8(mark.isAwake);
}

namespace {

enum Result : uint16_t {
    done,
    impossible,
    bagFull = 1525,
    tooFewFragments = 1546,
    levelTooLow,
    noRoomForExchange,
    slotClosed,
    slotTaken,
    cannotMerge = 1559,
    groupWorn = 1850,
    tooLittleSilver = 1925,
};

void writeResult(Request& out, const Mark& mark)
{
    out.u64(mark.uid).u32(mark.id).u32(mark.experience).u8(mark.row()["marklevel"]);
    out.u8(unsigned(mark.place)).u8(mark.position).u8(true).u8(mark.isAwake);
}

// --- what they do for the partners

int openSlots(const Partner& partner)
{
    int count = 0;
    for (XmlRow slot : markRows(MarkSection::slots)) count += partner.level >= int(slot["partnerlevel"]);
    return count;
}

void rate(Partner& partner, Marks& marks)
{
    Bonus& bonus = partner.bonuses["marks"] = {};
    partner.markPower = 0;
    for (const Mark* mark : marks.in(worn)) {
        if (mark->wearer != partner.id) continue;
        const XmlRow row = mark->row();
        if (row.has("markattrid1")) bonus[Attribute(int(row["markattrid1"]))] += int(row["markattrnum1"]);
        if (row.has("markattrid2") && mark->isAwake) bonus[Attribute(int(row["markattrid2"]))] += int(row["markattrnum2"]);
        partner.markPower += uint32_t(row["markexp"]) * uint32_t(row["marklevel"]);
    }
}

void tellWearer(Visit& visit, uint32_t partnerId)
{
    Partner* partner = teamOf(visit.role()).find(partnerId);
    if (!partner) return;
    rate(*partner, visit.kept<Marks>());
    tellPartner(visit, *partner);
}

struct ToldSlots {
    std::map<uint32_t, int> open;  // by partner
};

void tellOpenedSlots(Visit& visit)
{
    for (const Partner& partner : teamOf(visit.role()).partners) {
        const int open = openSlots(partner);
        if (std::exchange(visit.passing<ToldSlots>().open[partner.id], open) == open) continue;
        Request& push = visit.send(126);
        push.u32(partner.id);
        for (int slot = 0; slot < sizeOf(worn); ++slot) push.u8(slot < open);
    }
}

void tellMarks(Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    std::vector<Mark> owned;
    std::ranges::copy_if(marks.all, back_inserter(owned), [](const Mark& mark) { return mark.place != huntBag; });
    visit.send(111).u8(owned.size()).list(owned, writeListed).u32(marks.fragments).u8(marks.autoMerges);

    const auto& partners = teamOf(visit.role()).partners;
    visit.send(123).u8(partners.size()).list(partners, [&](Request& out, const Partner& partner) {
        const int open = visit.passing<ToldSlots>().open[partner.id] = openSlots(partner);
        out.u32(partner.id);
        for (uint8_t slot = 0; slot < sizeOf(worn); ++slot) {
            const Mark* mark = marks.at(worn, slot, partner.id);
            out.u8(slot < open);
            if (slot < open) out.u64(mark ? mark->uid : 0);
        }
    });
}

// --- moving

bool shareAGroup(const Mark& a, const Mark& b)
{
    const std::vector<std::string> ours = a.row()["markgroup"], theirs = b.row()["markgroup"];
    return std::ranges::find_first_of(ours, theirs) != ours.end();
}

bool clashes(Marks& marks, const Mark& mark, uint32_t wearer, const Mark* leaving = nullptr)
{
    return std::ranges::any_of(marks.in(worn), [&](const Mark* other) {
        return other != &mark && other != leaving && other->wearer == wearer && shareAGroup(mark, *other);
    });
}

Result tryToMove(Visit& visit, Mark* mark, MarkPlace from, MarkPlace to, std::optional<uint8_t> position, uint32_t wearer)
{
    Marks& marks = visit.kept<Marks>();
    if (!mark || mark->place != from) return impossible;
    if (!position) return bagFull;
    if (*position >= sizeOf(to)) return impossible;
    if (to == worn) {
        const Partner* partner = teamOf(visit.role()).find(wearer);
        if (!partner || *position >= openSlots(*partner)) return slotClosed;
        if (clashes(marks, *mark, wearer)) return groupWorn;
    }
    if (marks.at(to, *position, wearer)) return slotTaken;
    mark->place = to;
    mark->position = *position;
    mark->wearer = wearer;
    return done;
}

// Out of the bag into a slot, or back.
Handler moveAcross(uint16_t code, MarkPlace from, MarkPlace to)
{
    return [=](PacketReader& in, Visit& visit) {
        Marks& marks = visit.kept<Marks>();
        Mark* mark = marks.find(in.u64());
        const uint32_t partner = in.u32();
        const bool isChosen = to != bag || in.flag();
        const uint8_t chosen = in.u8(), left = mark ? mark->position : 0;
        if (mark && from == worn && mark->wearer != partner) return visit.refuse(code, impossible);
        const auto position = isChosen ? chosen : marks.freePosition(to);
        const Result result = tryToMove(visit, mark, from, to, position, to == worn ? partner : 0);
        if (result != done) return visit.refuse(code, result);
        visit.send(code).u16(done).u32(partner).u64(mark->uid).u8(mark->position).u8(left);
        tellWearer(visit, partner);
    };
}

void moveInBag(PacketReader& in, Visit& visit)
{
    Mark* mark = visit.kept<Marks>().find(in.u64());
    const uint8_t from = in.u8(), to = in.u8();
    if (const Result result = tryToMove(visit, mark, bag, bag, to, 0)) return visit.refuse(121, result);
    visit.send(121).u16(done).u64(mark->uid).u8(from).u8(to);
}

void moveAmongSlots(PacketReader& in, Visit& visit)
{
    Mark* mark = visit.kept<Marks>().find(in.u64());
    const uint32_t partner = in.u32();
    const uint8_t from = in.u8(), to = in.u8();
    const MarkPlace place = partner ? worn : extensionBag;
    if (mark && mark->wearer != partner) return visit.refuse(125, impossible);
    if (const Result result = tryToMove(visit, mark, place, place, to, partner)) return visit.refuse(125, result);
    visit.send(125).u16(done).u64(mark->uid).u32(partner).u8(from).u8(to);
}

// --- merging

// Of two marks the higher one absorbs the other.
auto rank(const Mark& mark)
{
    const MarkKind kind = mark.kind();
    return std::tuple(kind == MarkKind::devourer, kind != MarkKind::experience, int(mark.row()["markquality"]),
                      int(mark.row()["marklevel"]));
}

bool canMerge(const Mark& a, const Mark& b) { return a.kind() != MarkKind::devourer || b.kind() != MarkKind::devourer; }

void absorb(Marks& marks, Mark& keeper, const Mark& absorbed)
{
    keeper.experience += uint32_t(absorbed.row()["markexp"]) + absorbed.experience;
    keeper.isAwake |= absorbed.id == uint32_t(keeper.row()["unlockneedmarkid2"]);
    while (uint32_t(keeper.row()["nextmarkid"]) != 0 && keeper.experience >= uint32_t(keeper.row()["leveluptotalexp"]))
        keeper.id = keeper.row()["nextmarkid"];
    marks.remove(absorbed.uid);
}

void merge(PacketReader& in, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    const uint32_t partner = in.u32();
    const uint64_t movedUid = in.u64(), lyingUid = in.u64();
    Mark *moved = marks.find(movedUid), *lying = marks.find(lyingUid);
    if (!moved || !lying || moved == lying || moved->place == huntBag || lying->place == huntBag || !canMerge(*moved, *lying))
        return visit.refuse(124, cannotMerge);

    const auto [isDevourer, isNoExperience, quality, level] = rank(*moved);
    const bool replacesTopMark = quality == 5 && rank(*lying) == std::tuple(isDevourer, isNoExperience, quality, 10);
    const bool movedKeeps = rank(*moved) >= rank(*lying) || replacesTopMark;
    if (movedKeeps && lying->place == worn && clashes(marks, *moved, lying->wearer, lying))
        return visit.refuse(124, cannotMerge);

    Mark& keeper = movedKeeps ? *moved : *lying;
    keeper.place = lying->place;
    keeper.position = lying->position;
    keeper.wearer = lying->wearer;
    absorb(marks, keeper, movedKeeps ? *lying : *moved);
    Request& reply = visit.send(124);
    reply.u16(done).u32(partner).u64(movedUid).u64(lyingUid);
    writeResult(reply, keeper);
    tellWearer(visit, partner);
}

// Marks of the best quality are never given up unasked.
void mergeAll(PacketReader& in, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    marks.autoMerges += in.flag();
    std::vector<Mark*> all = marks.in(bag);
    if (all.size() < 2) return visit.refuse(127, cannotMerge);
    std::ranges::stable_sort(all, std::greater(), [](const Mark* mark) { return rank(*mark); });
    Mark& keeper = *all[0];
    for (Mark* mark : all)
        if (mark != &keeper && int(mark->row()["markquality"]) < 5) absorb(marks, keeper, *mark);

    uint8_t position = 0;
    all = marks.in(bag);
    visit.send(127).u16(done).u8(true).u64(keeper.id).u8(all.size()).list(all, [&](Request& out, Mark* mark) {
        mark->position = position++;
        writeResult(out, *mark);
    });
}

// --- getting them

void exchange(PacketReader& in, Visit& visit)
{
    Marks& marks = visit.kept<Marks>();
    const XmlRow goods = rowWith(markRows(MarkSection::exchange), "markid", in.u32());
    const uint32_t price = goods["exchangeconsume"];
    const auto position = marks.freePosition(bag);
    if (!goods) return visit.refuse(128, impossible);
    if (visit.role().level < int(goods["exchangelevel"])) return visit.refuse(128, levelTooLow);
    if (!position) return visit.refuse(128, noRoomForExchange);
    if (int(goods["cointype"]) == MarkShopTemplate::silver) {
        if (!visit.pay(&Role::silver, price)) return visit.refuse(128, tooLittleSilver);
    } else {
        if (marks.fragments < price) return visit.refuse(128, tooFewFragments);
        marks.fragments -= price;
    }
    Request& reply = visit.send(128);
    reply.u16(done);
    writeResult(reply, marks.add(goods["markid"], bag, *position));
    reply.u32(marks.fragments);
}

// What finds no room in the bag is lost.
void giveMarks(Visit& visit, const RewardVO& reward)
{
    Marks& marks = visit.kept<Marks>();
    for (uint32_t given = 0; given < std::max(reward.count, 1u); ++given)
        if (const auto position = marks.freePosition(bag))
            writeListed(visit.send(133), marks.add(reward.value, bag, *position));
}

void equipVeteran(Role& role, Realm&)
{
    Marks& marks = role.part<Marks>();
    marks.fragments = 58;
    const auto add = [&](uint32_t id, uint32_t experience, MarkPlace place, uint8_t position, uint32_t wearer = 0) {
        marks.add(id, place, position, wearer).experience = experience;
    };
    Partner& hero = teamOf(role).hero();
    add(302, 150, worn, 0, hero.id);
    add(503, 1010, worn, 1, hero.id);
    add(401, 30, worn, 3, hero.id);
    add(710, 39'400, extensionBag, 0);
    add(602, 300, extensionBag, 2);
    uint8_t position = 0;
    for (const uint32_t id : {201, 101, 601, 401, 501, 801, 701}) add(id, std::min(id % 70, 59u), bag, position++);
    rate(hero, marks);
    rateTeam(role);
}

}  // namespace

const Service& marksService()
{
    static const Service service{
        .handlers = {{119, moveAcross(119, bag, worn)},
                     {120, moveAcross(120, worn, bag)},
                     {121, moveInBag},
                     {124, merge},
                     {125, moveAmongSlots},
                     {127, mergeAll},
                     {128, exchange},
                     {131, moveAcross(131, bag, extensionBag)},
                     {132, moveAcross(132, extensionBag, bag)}},
        .veteran = equipVeteran,
        .entering = tellMarks,
        .newDay = [](Visit& visit) { visit.kept<Marks>().autoMerges = 0; },
        .tick = tellOpenedSlots,  // of a partner who has joined or risen
        .gifts = {{RewardType::mark, giveMarks}},
        .commands = {{"addmark",
                      [](Visit& visit, int64_t id) {
                          if (rowWith(markRows(MarkSection::marks), "markid", id))
                              visit.give(RewardType::mark, 1, uint32_t(id));
                      }},
                     {"setfragments",
                      [](Visit& visit, int64_t count) {
                          visit.send(129).u32(visit.kept<Marks>().fragments = uint32_t(count));
                      }}},
    };
    return service;
}

}  // namespace zav::sandbox
