// How partners grow: training, gold pills and inheritance.
#include "sandbox/server/Service.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

using Values = std::array<uint32_t, 3>;
using PillCounts = std::array<std::array<uint8_t, 6>, 3>;  // by group and level: they are taken in order
using PillPlace = std::array<uint8_t, 3>;                  // group, level, position

// unsaved holds the latest single result until it is saved or cancelled, and pills how many were
// taken. heirs leads from the one who gave to the one who received, and keeps him from giving
// again.
struct Growth {  // all by partner
    static constexpr const char* key = "growth";
    std::map<uint32_t, Values> unsaved;
    std::map<uint32_t, PillCounts> pills;
    std::map<uint32_t, uint32_t> heirs;
    SAVED(unsaved, pills, heirs)
};

// The results of one call of train. Without results it means a refusal, or, in saveOfBatch, that
// there is nothing to choose from.
struct Batch {
    uint32_t partner = 0;
    std::vector<Values> results;
};

constexpr uint16_t kFailed = 1;

void writeValues(Request& out, const Values& values) { out.u32(values[0]).u32(values[1]).u32(values[2]); }

// --- training

XmlRow trainingAt(int level) { return rowWith(worldTable("train").child(1), "level", level); }

// Takes the price, sends the reply and gives back its results; none when it was refused.
Batch train(PacketReader& in, Visit& visit, uint16_t code, uint32_t times)
{
    Team& team = teamOf(visit.role());
    const Partner* partner = team.find(in.u32());
    const uint8_t number = in.u8();
    // The packet counts styles from 0 and the table from 1. Style 0 is the one paid in silver; the
    // others cost gold.
    const XmlRow style = rowWith(worldTable("train").child(2), "trainserialnum", number + 1);
    const auto refused = [&](uint16_t result) { return visit.refuse(code, result), Batch{}; };
    if (!partner || !style) return refused(kFailed);
    if (visit.role().vipLevel < uint32_t(style["viplevel"])) return refused(1536);
    const int limit = trainingAt(partner->level)["maxtrain"], least = style["trainmin"];
    // Refused only when even the lowest of the three values has reached the limit. With one still
    // below, training goes on and the clamp holds the others.
    if (int(std::ranges::min(partner->trained)) >= limit) return refused(1537);

    // A single training is priced by the hero's level, a batch by the partner's own. Only style 0
    // uses this price.
    const uint32_t silver = trainingAt(times == 1 ? team.hero().level : partner->level)["trainconsume"];
    const uint32_t price = times * (number == 0 ? silver : uint32_t(style["trainconsumenum"]));
    if (!visit.pay(number == 0 ? &Role::silver : &Role::gold, price)) return refused(number == 0 ? 1534 : 1535);

    // Every result starts from the partner's present values, not from the result before it, as
    // only one of them can be saved.
    Batch batch{partner->id, std::vector(times, partner->trained)};
    // Added up as int, so a sum below 0 becomes 1 instead of wrapping round. With a value of 95, a
    // least of 2, a roll of 7 and a limit of 100, the 104 becomes 100.
    for (Values& result : batch.results)
        for (uint32_t& value : result) value = uint32_t(std::clamp(int(value) + least + visit.realm.roll(16), 1, limit));
    visit.send(code).u16(0).u32(partner->id).u8(number).u32(price).list(batch.results, writeValues);
    return batch;
}

void save(Visit& visit, uint16_t code, Partner& partner, const Values& values)
{
    partner.trained = values;
    Request& reply = visit.send(code);
    reply.u16(0).u32(partner.id);
    writeValues(reply, values);
    tellPartner(visit, partner);
}

void trainOnce(PacketReader& in, Visit& visit)
{
    const Batch one = train(in, visit, 67, 1);
    // A new result replaces the partner's unsaved one; a refused training leaves it alone.
    if (!one.results.empty()) visit.kept<Growth>().unsaved[one.partner] = one.results.front();
}

void saveTraining(PacketReader& in, Visit& visit)
{
    // extract takes the entry out and hands it over in one step, so a result can be saved only
    // once. The partner behind its key was found by train when the entry was made.
    const auto unsaved = visit.kept<Growth>().unsaved.extract(in.u32());
    if (!unsaved) return visit.refuse(68, kFailed);
    save(visit, 68, *teamOf(visit.role()).find(unsaved.key()), unsaved.mapped());
}

void cancelTraining(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    visit.kept<Growth>().unsaved.erase(id);
    visit.send(73).u32(id);
}

void tellUnsaved(PacketReader&, Visit& visit)
{
    const auto& unsaved = visit.kept<Growth>().unsaved;
    visit.send(74).u8(unsaved.size()).list(unsaved, [](Request& out, const auto& one) {
        out.u32(one.first).u8(true);
        writeValues(out, one.second);
    });
}

void trainBatch(PacketReader& in, Visit& visit)
{
    Batch batch = train(in, visit, 69, 10);
    // A refused batch leaves the earlier one waiting. The batch is not a member of Growth, so it
    // is not among what SAVED lists there.
    if (!batch.results.empty()) visit.passing<Batch>() = std::move(batch);
}

void saveOfBatch(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    const uint8_t chosen = in.u8();
    Batch& batch = visit.passing<Batch>();
    if (id != batch.partner || chosen >= batch.results.size()) return visit.refuse(70, kFailed);
    // exchange empties the stored batch before save runs, so the other results are gone and a
    // second choice fails the check above. The temporary lives until save returns.
    save(visit, 70, *teamOf(visit.role()).find(id), std::exchange(batch, {}).results[chosen]);
}

// --- gold pills

const std::map<PillPlace, XmlRow>& pillRows()
{
    static const auto rows = [] {
        std::map<PillPlace, XmlRow> all;
        for (XmlRow row : worldTable("medicine").child(1)) {
            // The table counts from 1 and the places from 0: group 1, level 2, position 3 becomes
            // {0, 1, 2}.
            const auto fromZero = [&](const char* column) { return uint8_t(int(row[column]) - 1); };
            all[{fromZero("medicinegroup"), fromZero("medicinesubgroup"), fromZero("medicinesubgroupordinal")}] = row;
        }
        return all;
    }();
    return rows;
}

bool isTaken(const PillCounts& counts, const PillPlace& place) { return place[2] < counts[place[0]][place[1]]; }

void ratePills(Role& role, Partner& partner)
{
    // Built anew from the counts each time, so rating a partner again after every pill adds
    // nothing twice.
    Bonus& bonus = partner.bonuses["pills"] = {};
    for (auto [place, row] : pillRows())
        if (isTaken(role.part<Growth>().pills[partner.id], place))
            bonus[Attribute(int(row["attributeid"]))] += int(row["attributenum"]);
}

void takePill(PacketReader& in, Visit& visit)
{
    Partner* partner = teamOf(visit.role()).find(in.u32());
    const bool forGold = in.flag();
    const PillPlace place{in.u8(), in.u8(), in.u8()};
    if (!partner || !pillRows().contains(place)) return visit.refuse(71, 1530);
    uint8_t& taken = visit.kept<Growth>().pills[partner->id][place[0]][place[1]];
    const XmlRow pill = pillRows().at(place);
    // The position must equal the count: with 2 taken, positions 0 and 1 are done and only 2 is
    // next. The VIP level matters only when paying gold.
    if (taken != place[2] || (forGold && visit.role().vipLevel < uint32_t(pill["viplevel"]))) return visit.refuse(71, 1530);
    // Gold is paid at the item's goldprice in place of the item; otherwise one pill is taken from
    // the items. If either fails, the count stays as it was.
    if (forGold ? !visit.pay(&Role::gold, rowWith(worldTable("item").child(1), "id", pill["itemid"])["goldprice"])
                : !takeItems(visit, pill["itemid"], 1))
        return visit.refuse(71, forGold ? 1532 : 1531);
    ++taken;
    visit.send(71).u16(0).u32(partner->id).u8(forGold).u8(place[0]).u8(place[1]).u8(place[2]).u32(pill["attributenum"]);
    ratePills(visit.role(), *partner);
    tellPartner(visit, *partner);
}

void tellPills(Visit& visit)
{
    const std::vector<Partner>& partners = teamOf(visit.role()).partners;
    visit.send(100).u8(partners.size()).list(partners, [&](Request& out, const Partner& partner) {
        const PillCounts& counts = visit.kept<Growth>().pills[partner.id];
        out.u32(partner.id).u8(counts.size());
        for (uint8_t group = 0; group < counts.size(); ++group) {
            out.u8(group).u8(counts[group].size());
            for (uint8_t level = 0; level < counts[group].size(); ++level) {
                // Found by walking the table to the first gap, and sent ahead of the flags so that
                // their number is known.
                uint8_t positions = 0;
                while (pillRows().contains({group, level, positions})) ++positions;
                out.u8(positions);
                for (uint8_t position = 0; position < positions; ++position) out.u8(position < counts[group][level]);
            }
        }
    });
}

// --- inheritance

enum Kind : uint8_t { plain, forGold, forPills };
constexpr uint32_t kInheritancePill = 1701;
constexpr uint16_t kGainsNothing = 21;

// The result of the reply.
uint16_t payForInheritance(Visit& visit, uint8_t kind, int levelsGained, uint32_t totalGain)
{
    const XmlRow table = worldTable("inherit"), full = rowWith(table.child(2), "mainpartnerlevel", visit.role().level);
    if (kind != plain && visit.role().vipLevel < uint32_t(table.child(3).child(1)["viplevel"])) return 5;
    if (kind == forGold) return visit.pay(&Role::gold, full["inheritconsumegold"]) ? 0 : 2;
    if (kind == forPills) return takeItems(visit, kInheritancePill, full["inheritconsumepills"]) ? 0 : 17;
    const uint32_t insight = rowWith(table.child(1), "inheritleveldiff", levelsGained)["inheritconsumeexp"];
    // Insight is checked before silver is paid, so a lack of it costs no silver. A total gain of
    // 30 costs 30000 silver.
    if (visit.role().insight < insight) return 15;
    return visit.pay(&Role::silver, 1000 * totalGain) && visit.pay(&Role::insight, insight) ? 0 : 3;
}

void inherit(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    Growth& growth = visit.kept<Growth>();
    const Partner* source = team.find(in.u32());
    Partner* target = team.find(in.u32());
    const uint8_t kind = in.u8();
    // Only the source is looked up in heirs: a partner gives once but may receive from several.
    if (!source || !target || source == target || growth.heirs.contains(source->id)) return visit.refuse(250, kFailed);

    const uint32_t share = kind == plain ? 2 : 1;
    // Everything is worked out on a copy, so a refusal for want of gain or payment leaves the
    // target as he was.
    Partner heir = *target;
    // From a source at 46 to a target at 12, plain gives 23 and the other kinds 36. A target
    // already higher keeps his level.
    heir.level = std::max(heir.level, kind == plain ? source->level / 2 : source->level - 10);
    heir.beastStage = uint8_t(std::max<int>(heir.beastStage, source->beastStage - 5));
    uint32_t totalGain = 0;
    for (size_t i = 0; i < heir.trained.size(); ++i) {
        // With 120 against 40, plain gives 60 and adds 20 to the total. As the larger value is
        // kept, the subtraction cannot go below 0.
        heir.trained[i] = std::max(heir.trained[i], source->trained[i] / share);
        totalGain += heir.trained[i] - target->trained[i];
    }
    std::vector<PillPlace> pills;
    for (auto [place, row] : pillRows()) {
        // From 5 pills taken, plain passes on 5 / 2 = 2, positions 0 and 1. If the target has
        // taken 1 already, only position 1 is added.
        if (isTaken(growth.pills[heir.id], place) || place[2] >= growth.pills[source->id][place[0]][place[1]] / share) continue;
        pills.push_back(place);
        totalGain += uint32_t(row["attributenum"]);
    }
    if (totalGain == 0 && heir.level == target->level && heir.beastStage == target->beastStage)
        return visit.refuse(250, kGainsNothing);
    if (const uint16_t result = payForInheritance(visit, kind, heir.level - target->level, totalGain))
        return visit.refuse(250, result);

    *target = heir;
    // One step for each listed pill: in a case where only position 1 was missing, the count goes
    // from 1 to 2. ratePills below reads these counts, so it has to come later.
    for (const PillPlace& place : pills) ++growth.pills[heir.id][place[0]][place[1]];
    growth.heirs[source->id] = heir.id;
    Request& reply = visit.send(250);
    reply.u16(0).u32(source->id).u32(heir.id).u8(kind);
    writeValues(reply, heir.trained);
    reply.u8(pills.size()).list(pills, [](Request& out, const PillPlace& place) {
        out.u8(place[0]).u8(place[1]).u8(place[2]);
    });
    ratePills(visit.role(), *target);
    tellPartner(visit, *target);
}

void tellInheritances(Visit& visit)
{
    const auto& heirs = visit.kept<Growth>().heirs;
    visit.send(251).u16(heirs.size()).list(heirs, [](Request& out, const auto& one) { out.u32(one.first).u32(one.second); });
}

// The higher a partner's level, the more he has had of everything.
void trainVeteransTeam(Role& role, Realm&)
{
    // Works on the partners that gatherVeteransTeam adds, so that has to have run before.
    for (Partner& partner : teamOf(role).partners) {
        const auto level = uint32_t(partner.level);
        partner.trained = {5 * level + 3, 3 * level + 8, 4 * level + 1};
        PillCounts& counts = role.part<Growth>().pills[partner.id];
        // The sum grows with the position, so the taken ones leave no gap, as a mere count
        // demands. For a partner at level 12, group 0 and level 0 allow 8 * position < 12, that is
        // positions 0 and 1.
        for (const auto& [place, row] : pillRows())
            if (7 * place[0] + 11 * place[1] + 8 * place[2] < partner.level) ++counts[place[0]][place[1]];
        ratePills(role, partner);
    }
    rateTeam(role);
}

}  // namespace

const Service& trainingService()
{
    static const Service service{
        .handlers = {{67, trainOnce},
                     {68, saveTraining},
                     {69, trainBatch},
                     {70, saveOfBatch},
                     {71, takePill},
                     {73, cancelTraining},
                     {74, tellUnsaved},
                     {250, inherit}},
        .veteran = trainVeteransTeam,
        .entering =
            [](Visit& visit) {
                tellPills(visit);
                tellInheritances(visit);
            },
    };
    return service;
}

}  // namespace zav::sandbox
