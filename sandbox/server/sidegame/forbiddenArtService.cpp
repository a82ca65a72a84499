// The forbidden art. A seal is ripe at once; a refresh raises the offered one by a level, and planting it offers a plain one.
#include "activity/helper/tiles.h"
#include "core/config/ForbiddanceTables.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1 };
enum Kind : uint8_t { none, experience, money };  // also the ids of the two offered seals
enum State : uint8_t { forSale = 1, vacant, planted, cooling };
constexpr uint8_t kTopLevel = 5, kTopQuality = 3, kFormedIds = 10;
constexpr size_t kPositions = 8;

struct Site {
    uint8_t number = 0, quality = 1;
    uint8_t kind = none, level = 0;  // of its seal
    uint32_t partnerId = 0;
    int64_t coolsUntil = 0;
    SAVED(number, quality, kind, level, partnerId, coolsUntil)
};

struct Reel {
    static constexpr const char* key = "forbiddenArt";
    std::vector<Site> sites = {{.number = 1}, {.number = 2}};
    std::array<uint8_t, 2> offered = {2, 1};  // levels
    uint8_t pills = 3, pillsBought = 0, refreshes = 0;
    SAVED(sites, offered, pills, pillsBought, refreshes)
};

XmlRow section(const char* name) { return worldTable("forbiddance").child(name); }
ConfigForbiddance rules() { return ConfigForbiddance::read(section("base")); }
uint32_t pillPrice(int purchase) { return rowWith(section("bloodprices"), "boughtnum", purchase)["usegold"]; }
ConfigFceSite::Quality termsOf(size_t number, uint8_t quality)
{
    return ConfigFceSite::read(rowWith(section("sites"), "siteid", int64_t(number))).qualities[quality - 1u];
}

Site* siteAt(Visit& visit, uint32_t number)
{
    auto& sites = visit.kept<Reel>().sites;
    return number >= 1 && number <= sites.size() ? &sites[number - 1] : nullptr;
}

uint8_t* offeredLevel(Visit& visit, uint8_t id)
{
    return id == experience || id == money ? &visit.kept<Reel>().offered[id - 1u] : nullptr;
}
State stateOf(Visit& visit, const Site& site) { return site.kind ? planted : site.coolsUntil > visit.now() ? cooling : vacant; }

void writeSite(Request& out, Visit& visit, const Site& site)
{
    const State state = stateOf(visit, site);
    const int64_t value = state == planted ? kFormedIds + site.number : state == cooling ? site.coolsUntil - visit.now() : 0;
    out.u8(site.number).u8(site.quality).u8(state).u32(uint32_t(value));
}

void writeSeal(Request& out, const Site& site)
{
    out.u8(kFormedIds + site.number).u8(site.kind).u8(site.level).u32(0).u8(2).u32(0);
}

void sendReel(PacketReader&, Visit& visit)
{
    const Reel& reel = visit.kept<Reel>();
    Request& reply = visit.send(500);
    reply.u8(2 + unsigned(std::ranges::count_if(reel.sites, [](const Site& site) { return site.kind != none; })));
    for (const Kind kind : {experience, money}) reply.u8(kind).u8(kind).u8(*offeredLevel(visit, kind)).u32(0).u8(1).u32(0);
    for (const Site& site : reel.sites)
        if (site.kind) writeSeal(reply, site);
    reply.u8(std::min(reel.sites.size() + 1, kPositions));
    for (const Site& site : reel.sites) writeSite(reply, visit, site);
    if (reel.sites.size() < kPositions) reply.u8(reel.sites.size() + 1).u8(1).u8(forSale).u32(0);
    reply.u8(reel.pills).u8(reel.pillsBought).u8(reel.refreshes);
}

// --- positions

void sellSite(PacketReader&, Visit& visit)
{
    auto& sites = visit.kept<Reel>().sites;
    if (sites.size() == kPositions || !visit.pay(&Role::gold, termsOf(sites.size() + 1, 1).op))
        return visit.refuse(501, failed);
    sites.push_back({.number = uint8_t(sites.size() + 1)});
    Request& reply = visit.send(501);
    reply.u16(done);
    writeSite(reply, visit, sites.back());
    reply.u8(0);
}

void raiseSite(PacketReader& in, Visit& visit)
{
    Site* site = siteAt(visit, in.u8());
    if (!site || site->quality == kTopQuality || !visit.pay(&Role::gold, termsOf(site->number, uint8_t(site->quality + 1)).op))
        return visit.refuse(503, failed);
    visit.send(503).u16(done).u8(site->number).u8(++site->quality);
}

bool clearCooldown(Visit& visit, uint32_t number)
{
    Site* site = siteAt(visit, number);
    if (!site || stateOf(visit, *site) != cooling) return false;
    uint32_t price = 0;
    for (XmlRow row : section("cooldowns"))
        if (ConfigFceClearCD::read(row).lowcdtime < site->coolsUntil - visit.now()) price = row["needgold"];
    if (!visit.pay(&Role::gold, price)) return false;
    site->coolsUntil = 0;
    return true;
}

void harvest(PacketReader& in, Visit& visit)
{
    Site* site = siteAt(visit, in.u8());
    if (!site || !site->kind) return visit.refuse(502, failed);
    const auto terms = termsOf(site->number, site->quality);
    const auto income = ConfigFceIncome::read(rowWith(section("incomes"), "level", visit.role().level));
    const uint32_t amount =
        (site->kind == money ? income.coins : income.exps)[site->level - 1u] * (100u + terms.effect / 100) / 100;
    if (site->kind == money) {
        visit.give(RewardType::silver, amount);
    } else if (Partner* partner = teamOf(visit.role()).find(site->partnerId)) {
        partner->gain(amount, visit.role().level);
        tellPartner(visit, *partner);
    }
    site->kind = none;
    site->coolsUntil = visit.now() + terms.cd;
    Request& reply = visit.send(502);
    reply.u16(done);
    writeSite(reply, visit, *site);
    reply.u8(kFormedIds + site->number).u32(amount).u8(0);
}

// --- seals

void topSeal(PacketReader& in, Visit& visit)
{
    const uint8_t id = in.u8();
    uint8_t* level = offeredLevel(visit, id);
    if (!level || *level == kTopLevel || !visit.pay(&Role::gold, rules().onetouchfulluesdgold))
        return visit.refuse(504, failed);
    visit.send(504).u16(done).u8(id).u8(*level = kTopLevel);
}

void refreshSeal(PacketReader& in, Visit& visit)
{
    const uint8_t id = in.u8();
    uint8_t *level = offeredLevel(visit, id), &refreshes = visit.kept<Reel>().refreshes;
    const uint32_t price = std::min<uint32_t>((refreshes + 1u) * rules().refreshuesdgold, rules().topgold);
    if (!level || *level == kTopLevel || !visit.pay(&Role::gold, price)) return visit.refuse(505, failed);
    ++refreshes;
    countDeed(visit, Deed::sealRefresh);
    visit.send(505).u16(done).u8(id).u8(++*level);
}

bool mayPlant(Visit& visit, uint8_t kind, uint32_t partnerId)
{
    if (kind == money) return visit.kept<Reel>().pills > 0;
    const Partner* partner = teamOf(visit.role()).find(partnerId);
    return kind == experience && partner && partner->level < visit.role().level;
}

void form(Visit& visit, Site& site, uint8_t kind, uint8_t level, uint32_t partnerId)
{
    site.kind = kind;
    site.level = level;
    site.partnerId = partnerId;
    if (kind == money) --visit.kept<Reel>().pills;
    countDeed(visit, Deed::sealing);
    countDeed(visit, Deed::planting);
}

void plant(PacketReader& in, Visit& visit)
{
    const uint32_t partnerId = in.u32();
    Site* site = siteAt(visit, in.u8());
    const uint8_t kind = in.u8();
    if (!site || stateOf(visit, *site) != vacant || !mayPlant(visit, kind, partnerId)) return visit.refuse(506, failed);
    form(visit, *site, kind, std::exchange(*offeredLevel(visit, kind), 1), partnerId);
    Request& reply = visit.send(506);
    reply.u16(done);
    writeSite(reply, visit, *site);
    writeSeal(reply, *site);
    reply.u8(kind).u8(1).u8(visit.kept<Reel>().pills);
}

void plantAll(PacketReader& in, Visit& visit)
{
    const uint8_t kind = in.u8();
    const uint32_t partnerId = in.u32();
    std::vector<Site> formed;
    for (Site& site : visit.kept<Reel>().sites) {
        if (stateOf(visit, site) != vacant) continue;
        if (!mayPlant(visit, kind, partnerId) || !visit.pay(&Role::gold, rules().onetouchfulluesdgold)) break;
        form(visit, site, kind, kTopLevel, partnerId);
        formed.push_back(site);
    }
    if (formed.empty()) return visit.refuse(507, failed);
    const auto write = [&](Request& out, const Site& site) {
        writeSeal(out, site);
        writeSite(out, visit, site);
    };
    visit.send(507).u16(done).u8(formed.size()).list(formed, write).u8(visit.kept<Reel>().pills);
}

void sellPill(PacketReader&, Visit& visit)
{
    Reel& reel = visit.kept<Reel>();
    const int limit = rowWith(section("limits"), "viplevel", visit.role().vipLevel)["boughtnumlimit"];
    if (reel.pillsBought >= limit || !visit.pay(&Role::gold, pillPrice(reel.pillsBought + 1))) return visit.refuse(508, failed);
    ++reel.pillsBought;
    visit.send(508).u16(done).u8(++reel.pills).u8(pillPrice(reel.pillsBought + 1));
}

void beginDay(Visit& visit)
{
    Reel& reel = visit.kept<Reel>();
    reel.pillsBought = reel.refreshes = 0;
    reel.pills = std::max(reel.pills, Reel().pills);
}

}  // namespace

const Service& forbiddenArtService()
{
    static const Service service{
        .handlers = {{500, sendReel},
                     {501, sellSite},
                     {502, harvest},
                     {503, raiseSite},
                     {504, topSeal},
                     {505, refreshSeal},
                     {506, plant},
                     {507, plantAll},
                     {508, sellPill}},
        .newDay = beginDay,
        .cooldowns = {{int(Cooldown::seal), clearCooldown}},
    };
    return service;
}

}  // namespace zav::sandbox
