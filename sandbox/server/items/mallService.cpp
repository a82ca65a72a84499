// The gold mall. Its countdowns begin with the role's first look. Every new day frees the daily limits, every Monday the weekly
// ones, and each morning brings back what has ended for as long again.
#include "items/mall/MallConfigData.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/items/marks.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

using Currency = MALLCONFIGDATA::Currency;

enum Result : uint16_t {
    done,
    tooLittleGold = 2,
    tooLittleSilver,
    bagFull = 6,
    usedUp = 8,
    noSuchGoods = 12,
    tooFewItems = 17
};

enum LimitKind : uint8_t { daily = 1, weekly, whileOnSale };

struct Mall {
    static constexpr const char* key = "mall";
    int64_t openedAt = 0;            // his first look; 0: not yet
    int64_t stockedAt = 0;           // when the goods that end came
    std::map<uint32_t, int> bought;  // by goods: here its id is unique over all sheets
    SAVED(openedAt, stockedAt, bought)
};

struct Goods : MALLCONFIGDATA {
    int stays;  // seconds; 0: for ever
};

std::vector<Goods> allGoods()
{
    std::vector<Goods> all;
    for (XmlRow row : worldTable("market").child(1)) all.push_back({MALLCONFIGDATA::read(row), row["keeptime"]});
    return all;
}

uint32_t untilEnd(Visit& visit, const Goods& goods) { return visit.secondsUntil(visit.kept<Mall>().stockedAt + goods.stays); }

bool isOnSale(Visit& visit, const Goods& goods) { return goods.stays == 0 || untilEnd(visit, goods) > 0; }

struct State {
    MallState kind;
    uint32_t value;
};

// No goods of the table has both an end and a condition that needs a state.
State stateOf(Visit& visit, const Goods& goods)
{
    if (goods.stays > 0) return {MallState::saleEnd, untilEnd(visit, goods)};
    switch (const MallState kind = goods.stateOfCondition()) {
        case MallState::none:
            return {kind, 0};
        case MallState::needsItem:
            return {kind, true};
        case MallState::firstFlag:
            return {kind, visit.role().guildId != 0};
        case MallState::secondFlag:
            return {kind, visit.role().recharged > 0};
        default:
            return {kind, visit.secondsUntil(visit.kept<Mall>().openedAt + std::stoi(goods.conditionText))};
    }
}

void writeGoods(Request& out, Visit& visit, const Goods& goods)
{
    const State state = stateOf(visit, goods);
    out.u32(goods.id).u8(unsigned(state.kind)).u32(state.value).u16(visit.kept<Mall>().bought[goods.id]);
}

template <class F>
void writeBySheet(Request& out, const std::vector<Goods>& all, F writeOne)
{
    std::map<uint16_t, std::vector<Goods>> sheets;
    for (const Goods& goods : all) sheets[goods.sheet].push_back(goods);
    out.u16(sheets.size());
    for (const auto& [sheet, listed] : sheets) out.u16(sheet).u16(listed.size()).list(listed, writeOne);
}

void list(PacketReader&, Visit& visit)
{
    Mall& mall = visit.kept<Mall>();
    if (mall.openedAt == 0) mall.openedAt = mall.stockedAt = visit.now();
    std::vector<Goods> all = allGoods();
    std::erase_if(all, [&](const Goods& goods) { return !isOnSale(visit, goods); });
    writeBySheet(visit.send(1017), all, [&](Request& out, const Goods& goods) { writeGoods(out, visit, goods); });
}

bool hasRoom(Role& role, const Goods& goods)
{
    if (RewardType(goods.itemType) == RewardType::item) return hasRoomFor(role, goods.itemId, goods.pile);
    return RewardType(goods.itemType) != RewardType::mark || role.part<Marks>().freePosition(MarkPlace::bag);
}

Result pay(Visit& visit, const Goods& goods)
{
    if (goods.currency == Currency::item) return takeItems(visit, goods.currencyItem, goods.price()) ? done : tooFewItems;
    if (goods.currency == Currency::silver) return visit.pay(&Role::silver, goods.price()) ? done : tooLittleSilver;
    return visit.pay(&Role::gold, goods.price()) ? done : tooLittleGold;
}

// With the conditions the client is trusted.
void buy(PacketReader& in, Visit& visit)
{
    const uint16_t sheet = in.u16();
    const std::vector<Goods> all = allGoods();
    const auto goods = std::ranges::find(all, in.u32(), &Goods::id);
    if (goods == all.end() || goods->sheet != sheet || !isOnSale(visit, *goods)) return visit.refuse(1018, noSuchGoods);
    int& bought = visit.kept<Mall>().bought[goods->id];
    if (goods->isSoldOut(bought)) return visit.refuse(1018, usedUp);
    if (!hasRoom(visit.role(), *goods)) return visit.refuse(1018, bagFull);
    if (const Result result = pay(visit, *goods)) return visit.refuse(1018, result);
    visit.give(RewardType(goods->itemType), goods->pile, goods->itemId);
    visit.send(1018).u16(done).u16(sheet).u32(goods->id).u16(++bought);
}

void freeLimits(Visit& visit, LimitKind kind)
{
    std::vector<Goods> freed = allGoods();
    std::erase_if(freed, [kind](const Goods& goods) { return goods.limitKind != kind; });
    for (const Goods& goods : freed) visit.kept<Mall>().bought.erase(goods.id);
    writeBySheet(visit.send(1020), freed, [](Request& out, const Goods& goods) { out.u32(goods.id).u16(goods.limit); });
}

void beginDay(Visit& visit)
{
    Mall& mall = visit.kept<Mall>();
    if (mall.openedAt == 0) return;
    freeLimits(visit, daily);

    std::vector<Goods> back = allGoods();
    std::erase_if(back, [&](const Goods& goods) { return isOnSale(visit, goods); });
    for (const Goods& goods : back)
        if (goods.limitKind == whileOnSale) mall.bought.erase(goods.id);
    mall.stockedAt = visit.now();
    visit.send(1019).u16(back.size()).list(back, [&](Request& out, const Goods& goods) {
        out.u16(goods.sheet);
        writeGoods(out, visit, goods);
        out.u8(true);
    });
}

void beginWeek(Visit& visit)
{
    if (visit.kept<Mall>().openedAt != 0) freeLimits(visit, weekly);
}

}  // namespace

const Service& mallService()
{
    static const Service service{.handlers = {{1017, list}, {1018, buy}}, .newDay = beginDay, .newWeek = beginWeek};
    return service;
}

}  // namespace zav::sandbox
