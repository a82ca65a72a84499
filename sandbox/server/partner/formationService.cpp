// The formation: who stands where, and the cells that open as the hero grows.
#include "sandbox/server/Service.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t {
    done = 0,
    failed = 1,
    cellClosed = 1515,
    formationFull = 1516,
    heroStays = 1518,
    levelTooLow = 1519,
    tooLittleInsight = 1520,
};
// Cells are counted from 0 to 8, and the hero is one of the five who may stand.
constexpr int kCells = 9, kMostFighters = 5;

bool isOpen(int cell, int level)
{
    // The range check comes first, so a cell number of 9 or more from a packet counts as closed
    // and does not get to index the formation. The table counts from 1: cell 0 asks row 1.
    return cell < kCells && level >= int(rowWith(worldTable("phalanx").child(2), "phalanxnumber", cell + 1)["playerlevel"]);
}

void tellFormation(Visit& visit)
{
    const Team& team = teamOf(visit.role());
    Request& push = visit.send(80);
    push.u8(kFormationId).u8(1).u8(kFormationId).u8(team.formationLevel);
    for (int cell = 0; cell < kCells; ++cell) push.u8(isOpen(cell, visit.role().level)).u32(team.formation[cell]);
}

// Whoever stands there takes his old place.
void moveHero(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    in.u8();
    const int from = team.cellOf(in.u32()), to = in.u8();
    if (from < 0) return visit.refuse(84, failed);
    if (!isOpen(to, visit.role().level)) return visit.refuse(84, cellClosed);
    // An empty cell holds 0, so moving there just leaves 0 behind. The same people still stand,
    // and no power is told.
    std::swap(team.formation[from], team.formation[to]);
    visit.send(84).u16(done).u8(kFormationId).list(team.formation, [](Request& out, uint32_t id) { out.u32(id); });
}

void putHero(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    in.u8();
    const Partner* partner = team.find(in.u32());
    const int cell = in.u8();
    if (!partner || partner->left || team.cellOf(partner->id) >= 0) return visit.refuse(85, failed);
    if (!isOpen(cell, visit.role().level)) return visit.refuse(85, cellClosed);
    const uint32_t replaced = team.formation[cell];
    // Replacing the hero would take him off the formation; he can only change places through
    // moveHero.
    if (replaced == team.hero().id) return visit.refuse(85, heroStays);
    // Only an empty cell adds a fighter; a replacement keeps the number. With four zeros among the
    // nine cells, 9 - 4 = 5 stand already and a sixth is refused.
    if (replaced == 0 && kCells - std::ranges::count(team.formation, 0u) >= kMostFighters)
        return visit.refuse(85, formationFull);
    team.formation[cell] = partner->id;
    visit.send(85).u16(done).u8(kFormationId).u8(cell).u32(partner->id).u32(replaced);
    tellPower(visit);
}

void removeHero(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    in.u8();
    const uint32_t id = in.u32();
    if (id == team.hero().id) return visit.refuse(86, heroStays);
    // leaveFormation returns silently for someone who does not stand, so the refusal has to come
    // from here.
    if (!team.find(id) || team.cellOf(id) < 0) return visit.refuse(86, failed);
    leaveFormation(visit, id);
}

void raiseFormation(PacketReader& in, Visit& visit)
{
    Team& team = teamOf(visit.role());
    in.u8();
    // Above the highest level there is no row, which is answered like a hero whose level is too
    // low.
    const XmlRow next = rowWith(worldTable("phalanx").child(1), "phalanxlevel", team.formationLevel + 1);
    if (!next || visit.role().level < int(next["playerlevel"])) return visit.refuse(87, levelTooLow);
    if (!visit.pay(&Role::insight, next["experience"])) return visit.refuse(87, tooLittleInsight);
    visit.send(87).u16(done).u8(kFormationId).u16(++team.formationLevel);
}

void openCells(Visit& visit, uint32_t, int levelBefore)
{
    const int level = visit.role().level;
    std::vector<int> opened;
    // Tested against both levels, so a rise of several levels at once reports each cell passed on
    // the way.
    for (int cell = 0; cell < kCells; ++cell)
        if (isOpen(cell, level) && !isOpen(cell, levelBefore)) opened.push_back(cell);
    if (!opened.empty()) visit.send(88).u8(opened.size()).list(opened, [](Request& out, int cell) { out.u8(cell); }).u8(level);
}

}  // namespace

// Serves removeHero and also dismiss in the team service, which calls it without knowing whether
// the partner stands; if he does not, nothing is sent.
void leaveFormation(Visit& visit, uint32_t id)
{
    Team& team = teamOf(visit.role());
    const int cell = team.cellOf(id);
    if (cell < 0) return;
    team.formation[cell] = 0;
    visit.send(86).u16(done).u8(kFormationId).u8(cell).u32(id);
    tellPower(visit);
}

const Service& formationService()
{
    static const Service service{
        .handlers = {{84, moveHero}, {85, putHero}, {86, removeHero}, {87, raiseFormation}},
        .entering = tellFormation,
        .grown = openCells,
    };
    return service;
}

}  // namespace zav::sandbox
