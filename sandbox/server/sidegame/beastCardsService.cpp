// The card game. Which card is the beast's own is rolled when they are dealt; every other one holds a prize of the table.
#include "sandbox/server/Service.h"
#include "sandbox/server/partner/Team.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

// Runs the card game as a set of request handlers over one saved Cards record. beginRun deals the
// first beast; flip pays for a card and then either hands out a random prize or, on the beast's
// own card, seals the beast and deals the next. After the ninth beast, or on endRun, the beast
// becomes 0 and the sums won in the run are sent. Between games raiseStage spends the beast souls
// that sealing brings. Checks come before payment and payment before any change, so a refused
// request costs nothing.
enum Result : uint16_t {
    done = 0,
    failed = 1,
    needsVip = 1588,
    // Counts on from 1588, so this is 1589 and soldOut is 1594; a name put in between would shift
    // the codes after it.
    tooLittleGold,
    levelTooLow,
    tooLittlePower,
    noFreeFlip,
    noRunLeft,
    soldOut
};
// Used as the child number in the weishou table, so the order must follow that of the table.
enum Section { beasts = 1, prizes, pictures, runPrices, flipPrices, stages };
constexpr uint8_t kLastBeast = 9, kFreeFlips = 9, kRunsADay = 2, kPowerPrize = 100;
// The position here is the position in Cards::sums and in the replies, so both lists need the same
// four places.
constexpr RewardType kSummedUp[] = {RewardType::beastSoul, RewardType::silver, RewardType::fame, RewardType::insight};

struct Cards {
    static constexpr const char* key = "beastCards";
    // ownCard counts from 1, like the index that a flip sends.
    uint8_t beast = 0, ownCard = 0;    // no beast: no run
    std::vector<uint32_t> faces = {};  // 0: face down
    std::array<uint32_t, 4> sums = {};
    // beginDay tops up runs and clears both bought counts, while beginRun sets freeFlips anew.
    uint32_t runs = kRunsADay, freeFlips = 0, runsBought = 0, flipsBought = 0;
    SAVED(beast, ownCard, faces, sums, runs, freeFlips, runsBought, flipsBought)
};

XmlRow section(Section which) { return worldTable("weishou").child(which); }
TailMonsterTemplate beastRow(uint8_t id) { return TailMonsterTemplate::read(rowWith(section(beasts), "weishouid", id)); }

// Lays out one card more than the beast's number, all face down: beast 3 gets 4 cards. Sums and
// free flips stay untouched, so they carry over from beast to beast within a run.
void deal(Visit& visit, uint8_t beast)  // 0 ends the run
{
    Cards& cards = visit.kept<Cards>();
    cards.beast = beast;
    cards.faces.assign(beast ? beast + 1u : 0, 0);
    cards.ownCard = uint8_t(1 + visit.realm.roll(beast + 1));
}

// The reward is handed out at once; the sums only record it for the end of the run. A type outside
// kSummedUp is given but not added up.
void win(Visit& visit, RewardType type, uint32_t amount)
{
    visit.give(type, amount);
    for (size_t i = 0; i < std::size(kSummedUp); ++i)
        if (kSummedUp[i] == type) visit.kept<Cards>().sums[i] += amount;
}

uint32_t seal(Visit& visit)  // gives the power that it brings
{
    // Read before deal puts the next beast in its place.
    const uint8_t beast = visit.kept<Cards>().beast;
    const uint32_t power = beastRow(beast).power;
    win(visit, RewardType::beastSoul, power);
    deal(visit, beast == kLastBeast ? 0 : uint8_t(beast + 1));
    return power;
}

// Writes nothing while a beast is still there, so callers must have dealt or sealed first.
void writeSumsAfterRun(Request& out, const Cards& cards)
{
    if (cards.beast == 0)
        for (const uint32_t sum : cards.sums) out.u32(sum);
}

void sendCards(PacketReader&, Visit& visit)
{
    const Cards& cards = visit.kept<Cards>();
    Request& reply = visit.send(407);
    reply.u8(cards.beast != 0).u8(cards.beast).u8(cards.faces.size());
    for (size_t i = 0; i < cards.faces.size(); ++i) reply.u8(i + 1).u8(cards.faces[i] != 0).u32(cards.faces[i]);
    reply.u32(cards.runs).u32(cards.freeFlips).u32(cards.runsBought).u32(cards.flipsBought);
}

void beginRun(PacketReader&, Visit& visit)
{
    Cards& cards = visit.kept<Cards>();
    // A run under way is refused as failed; noRunLeft is for a player between runs.
    if (cards.beast != 0 || cards.runs == 0) return visit.refuse(400, cards.beast ? failed : noRunLeft);
    cards.sums = {};
    cards.freeFlips = kFreeFlips;
    deal(visit, 1);
    visit.send(400).u16(done).u8(--cards.runs);
}

void endRun(PacketReader&, Visit& visit)
{
    if (visit.kept<Cards>().beast == 0) return visit.refuse(401, failed);
    deal(visit, 0);
    Request& reply = visit.send(401);
    reply.u16(done);
    writeSumsAfterRun(reply, visit.kept<Cards>());
}

// Gives done, which is 0, on success, so callers can treat any other result as the refusal to
// send.
Result payForFlip(Visit& visit, bool withGold)
{
    Cards& cards = visit.kept<Cards>();
    if (!withGold) {
        if (cards.freeFlips == 0) return noFreeFlip;
        --cards.freeFlips;
        return done;
    }
    uint32_t price = 0;
    // The last fitting row wins, so rows must rise by mindrawcard. If they began at 1, 5 and 10,
    // then after four bought flips the fifth would cost the gold of the row from 5.
    for (XmlRow row : section(flipPrices))
        if (uint32_t(row["mindrawcard"]) <= cards.flipsBought + 1) price = row["gold"];
    if (!visit.pay(&Role::gold, price)) return tooLittleGold;
    ++cards.flipsBought;
    return done;
}

void flip(PacketReader& in, Visit& visit)
{
    Cards& cards = visit.kept<Cards>();
    const uint8_t beast = in.u8(), index = in.u8(), withGold = in.u8();
    // With no run a sent beast of 0 matches, but then there are no faces and the index check
    // refuses it.
    if (beast != cards.beast || index < 1 || index > cards.faces.size() || cards.faces[index - 1u] != 0)
        return visit.refuse(402, failed);
    if (const Result result = payForFlip(visit, withGold)) return visit.refuse(402, result);

    // Settled before seal, which deals again and rolls another ownCard.
    const bool seals = index == cards.ownCard;
    uint8_t kind = kPowerPrize;
    uint32_t face = 0, amount = 0;
    if (seals) {
        amount = seal(visit);
    } else {
        const XmlRow prize = section(prizes).child(1 + visit.realm.roll(7));
        kind = prize["rewardtype"];
        amount = prize["rewardnum"];
        // A face other than 0 marks the card as open, so a rewardcardid must not be 0.
        face = cards.faces[index - 1u] = prize["rewardcardid"];
        win(visit, RewardType(kind), amount);
    }
    Request& reply = visit.send(402);
    // After a seal cards already holds the next beast, while beast is still the one flipped for.
    reply.u16(done).u32(cards.freeFlips).u32(cards.flipsBought).u8(cards.beast != 0).u8(seals).u8(beast);
    reply.u8(index).u8(true).u32(face).u8(kind).u32(amount);
    writeSumsAfterRun(reply, cards);
}

void sealForGold(PacketReader& in, Visit& visit)
{
    const Cards& cards = visit.kept<Cards>();
    const uint8_t beast = in.u8();
    // The test for 0 is needed because without a run 0 would equal cards.beast.
    if (beast == 0 || beast != cards.beast) return visit.refuse(403, failed);
    if (visit.role().vipLevel < beastRow(beast).goldSealVipLevel) return visit.refuse(403, needsVip);
    if (!visit.pay(&Role::gold, beastRow(beast).goldSeal)) return visit.refuse(403, tooLittleGold);
    seal(visit);
    Request& reply = visit.send(403);
    reply.u16(done).u8(beast).u8(cards.beast != 0);
    writeSumsAfterRun(reply, cards);
}

void sellRun(PacketReader&, Visit& visit)
{
    Cards& cards = visit.kept<Cards>();
    // Offers are numbered by purchase: after two bought runs the third row is looked up, and a
    // purchase of 0 in the result is taken as sold out.
    const auto offer = BuySealNumTemplate::read(rowWith(section(runPrices), "buyweishousealnum", cards.runsBought + 1));
    if (offer.purchase == 0) return visit.refuse(404, soldOut);
    if (visit.role().vipLevel < offer.vipLevel) return visit.refuse(404, needsVip);
    if (!visit.pay(&Role::gold, offer.gold)) return visit.refuse(404, tooLittleGold);
    visit.send(404).u16(done).u8(++cards.runsBought).u8(++cards.runs);
}

// Shares its price and count with flips paid in gold, but adds the flip to the free ones for
// later.
void sellFlip(PacketReader&, Visit& visit)
{
    if (const Result result = payForFlip(visit, true)) return visit.refuse(405, result);
    Cards& cards = visit.kept<Cards>();
    visit.send(405).u16(done).u32(cards.flipsBought).u32(++cards.freeFlips);
}

void raiseStage(PacketReader& in, Visit& visit)
{
    Partner* partner = teamOf(visit.role()).find(in.u32());
    // An unknown partner and a last stage without a successor both end as an empty row, refused
    // alike.
    const XmlRow row = partner ? rowWith(section(stages), "powerid", partner->beastStage + 1) : XmlRow();
    if (!row) return visit.refuse(406, failed);
    const auto next = TailMonsterPowerTemplate::read(row);
    if (visit.role().level < next.partnerlevel) return visit.refuse(406, levelTooLow);
    if (!visit.pay(&Role::beastSoul, next.consumepower)) return visit.refuse(406, tooLittlePower);
    // Replaces the bonus of the stage before, so a row's hp is the whole bonus and not an
    // increase.
    partner->bonuses["beast"] = {{Attribute::hp, int(next.hp)}};
    visit.send(406).u16(done).u32(partner->id).u8(++partner->beastStage);
    tellPartner(visit, *partner);
}

void beginDay(Visit& visit)
{
    Cards& cards = visit.kept<Cards>();
    // Tops up without taking away: 0 runs become 2, but 5 stay 5.
    cards.runs = std::max<uint32_t>(cards.runs, kRunsADay);
    cards.runsBought = cards.flipsBought = 0;
}

}  // namespace

const Service& beastCardsService()
{
    static const Service service{
        .handlers = {{400, beginRun},
                     {401, endRun},
                     {402, flip},
                     {403, sealForGold},
                     {404, sellRun},
                     {405, sellFlip},
                     {406, raiseStage},
                     {407, sendCards}},
        .newDay = beginDay,
    };
    return service;
}

}  // namespace zav::sandbox
