// The three shops for items, and the mysterious merchant.
#include "items/shops/ShopTemplateMgr.h"
#include "sandbox/server/items/Bag.h"
#include "sandbox/server/items/items.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

// Sells goods for silver, gold, items or pills, buys the hero's things and gives them back, and
// runs a merchant whose offers are drawn at random. The table in shopsService leads a request to
// its handler, which reads the packet, looks up the goods and checks them. Payment is the last
// check before goods are handed out. Purchases, Stall and Ledger carry what must outlast a
// request. The value of done must stay 0, because the result of pay is tested as a condition.
enum Result : uint16_t {
    done = 0,
    // The next six count on from here, so bagFull is 1563 and vipTooLow 1568. A new result put
    // among them would shift the numbers that the client gets.
    noSuchGoods = 1562,
    bagFull,
    tooLittleSilver,
    tooLittleGold,
    tooFewItems,
    noMoreRefreshes,
    vipTooLow,
    limitReached = 1860,
    tooFewPills = 2050,
};

// --- shops

constexpr uint8_t kActivityShop = 1;

struct Purchases {
    static constexpr const char* key = "purchases";
    std::map<std::string, uint32_t> today, ever;  // by "kind/shop/goods"
    SAVED(today, ever)
};

struct SoldItems {
    std::map<uint64_t, Item> byUid;
};

// What every request to a shop, and its reply, begins with.
struct Counter {
    uint16_t code;
    uint8_t kind;
    uint32_t shop;
    // Braces evaluate from left to right, so the kind is read before the shop. As arguments of a
    // plain function call the two reads could swap.
    static Counter read(uint16_t code, PacketReader& in) { return {code, in.u8(), in.u32()}; }
    Request&& reply(Visit& visit, Result result) const { return visit.send(code).u8(kind).u16(result); }
    void refuse(Visit& visit, Result result) const { reply(visit, result); }
};

// Takes the price as well as checking it, so callers make their other checks first. The price is
// that of the item itself, not one from the shop's row, and pills share buyprice with silver.
Result pay(Visit& visit, SaleType currency, const ItemTemplate& item)
{
    switch (currency) {
        case SaleType::silver:
            return visit.pay(&Role::silver, item.buyprice) ? done : tooLittleSilver;
        case SaleType::gold:
            return visit.pay(&Role::gold, item.goldprice) ? done : tooLittleGold;
        case SaleType::item:
            return takeItems(visit, item.itemprice.id, item.itemprice.count) ? done : tooFewItems;
        case SaleType::shadowPills:
            return visit.pay(&Role::shadowPills, item.buyprice) ? done : tooFewPills;
    }
    return noSuchGoods;
}

// Where the last of its kind lies.
uint8_t positionOf(Bag& bag, uint32_t id)
{
    // Searches from the back and dereferences what it finds, so an unworn item with this id must
    // lie in the bag. That is why buy gives the item before it asks.
    return std::find_if(bag.items.rbegin(), bag.items.rend(), [id](const Item& item) { return item.id == id && !item.wearer; })
        ->position;
}

void buy(PacketReader& in, Visit& visit)
{
    const auto counter = Counter::read(202, in);
    const uint32_t id = in.u32();
    const XmlRow shops = worldTable(counter.kind == kActivityShop ? "activity_shop" : "shop").child(1);
    const XmlRow row = rowWith(rowWith(shops, "shopid", counter.shop), "goodsid", id);
    if (!row || !itemKind(id)) return counter.refuse(visit, noSuchGoods);

    const auto goods = GoodsTemplate::read(row);
    Purchases& purchases = visit.kept<Purchases>();
    // A new entry starts at 0. Goods without a limit are counted too, under today. For kind 1,
    // shop 3 and goods 1001 the key is "1/3/1001".
    uint32_t& bought =
        (goods.limittype == LimitType::total ? purchases.ever
                                             : purchases.today)[formatText("%d/%d/%d", counter.kind, counter.shop, id)];
    // With a buylimit of 5, the sixth purchase finds bought at 5 and is refused.
    if (goods.limittype != LimitType::none && bought >= uint32_t(goods.buylimit)) {
        counter.reply(visit, limitReached).u32(counter.shop).u32(id);
        return;
    }
    if (!hasRoomFor(visit.role(), id, 1)) return counter.refuse(visit, bagFull);
    if (const Result result = pay(visit, goods.saletype, *itemKind(id))) return counter.refuse(visit, result);
    giveItems(visit, id, 1);
    counter.reply(visit, done)
        .u32(counter.shop)
        .u32(id)
        .u8(positionOf(visit.kept<Bag>(), id))
        .u8(uint8_t(goods.limittype))
        .u32(++bought);
}

// Of a stack as of one, sold or bought back: that is the price that the windows show.
uint32_t worth(const Item& item)
{
    // Equipment gains with its level: a saleprice of 200, a bonus of 120 and a ratio of 1.5 make
    // 200 + 180 = 380. The product is cut to whole silver before it is added.
    const float bonus = item.kind().isEquipment() ? float(strengtheningRow(item.level)["enhbasicsales"]) : 0;
    return item.kind().saleprice + uint32_t(bonus * item.kind().strengthenuseratio);
}

void sell(PacketReader& in, Visit& visit)
{
    const auto counter = Counter::read(203, in);
    const uint64_t uid = in.u64();
    const Item* item = visit.kept<Bag>().inBag(uid);
    if (!item) return counter.refuse(visit, noSuchGoods);
    visit.add(&Role::silver, worth(*item));
    // Must come before the erase, since item points into the bag.
    visit.passing<SoldItems>().byUid[uid] = *item;
    visit.kept<Bag>().erase(uid);
    counter.reply(visit, done).u32(counter.shop).u64(uid);
}

void buyBack(PacketReader& in, Visit& visit)
{
    const auto counter = Counter::read(204, in);
    auto& sold = visit.passing<SoldItems>().byUid;
    const auto found = sold.find(in.u64());
    if (found == sold.end()) return counter.refuse(visit, noSuchGoods);
    // A copy, because sold.erase(found) destroys the stored item while this one is still needed.
    Item item = found->second;
    const int position = visit.kept<Bag>().firstFree();
    if (position < 0) return counter.refuse(visit, bagFull);
    if (!visit.pay(&Role::silver, worth(item))) return counter.refuse(visit, tooLittleSilver);
    sold.erase(found);
    item.position = uint8_t(position);
    addItem(visit, item);
    counter.reply(visit, done).u32(counter.shop).u64(item.uid);
}

// --- the merchant

constexpr size_t kMostSales = 40;

struct Offer {
    uint32_t id = 0;
    uint8_t count = 1;
    bool isSold = false;
    SAVED(id, count, isSold)
};

struct Stall {
    static constexpr const char* key = "merchant";
    std::vector<Offer> offers;
    // 0 lies in the past, so the first sendOffers stocks a new stall.
    int64_t restocksAt = 0;
    int refreshes = 0;  // today
    SAVED(offers, restocksAt, refreshes)
};

struct Sale {
    std::string buyer;
    uint32_t id = 0;
    SAVED(buyer, id)
};

struct Ledger {  // of all roles
    static constexpr const char* key = "merchant's ledger";
    std::vector<Sale> sales = {{"山间客", 1003}, {"窗前听竹", 2502}, {"阿福", 1901}, {"白衣小七", 1802}, {"风中铃", 1007}};
    SAVED(sales)
};

// One offer from each group that the hero's level band names.
void restock(Visit& visit)
{
    const XmlRow table = worldTable("mystery");
    Stall& stall = visit.kept<Stall>();
    stall.offers.clear();
    // refreshtime is in hours: 2 puts the next restocking 7200 seconds ahead. A paid refresh comes
    // through here too and so restarts the wait.
    stall.restocksAt = visit.now() + 3600 * int64_t(table.child(1)["refreshtime"]);
    for (XmlRow band : table.child(2)) {
        // The upper end is not part of the band: from 20 to 30, level 29 fits and level 30 does
        // not.
        if (visit.role().level < int(band["lowlevel"]) || visit.role().level >= int(band["highlevel"])) continue;
        for (int place = 1; const int group = band[("goodsgroup" + std::to_string(place)).c_str()]; ++place) {
            // One draw serves the whole group. mincount and maxcount are bounds for the draw, not
            // amounts: with rows for 1 to 25 and 26 to 60, a draw of 30 picks the second. Rows
            // whose bounds overlap would each add an offer.
            const int drawn = 1 + visit.realm.roll(100);
            for (XmlRow row : table.child(4))
                if (int(row["goodsgroup"]) == group && int(row["mincount"]) <= drawn && drawn <= int(row["maxcount"]))
                    stall.offers.push_back({.id = row["itemid"], .count = row["itemnum"]});
        }
    }
}

void sendOffers(Visit& visit)
{
    const Stall& stall = visit.kept<Stall>();
    if (visit.now() >= stall.restocksAt) restock(visit);
    Request& reply = visit.send(201);
    reply.u8(stall.offers.size()).list(stall.offers, [](Request& out, const Offer& offer) {
        out.u32(offer.id).u8(offer.count).u8(offer.isSold);
    });
    reply.u64(uint64_t(stall.restocksAt - visit.now())).u8(stall.refreshes);
}

void sendLedger(PacketReader&, Visit& visit)
{
    const auto& sales = visit.realm.part<Ledger>().sales;
    visit.send(209).u16(sales.size()).list(sales, [](Request& out, const Sale& sale) { out.text(sale.buyer).u32(sale.id); });
}

void buyOffer(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    const uint8_t index = in.u8();
    auto& offers = visit.kept<Stall>().offers;
    // The id is compared as well as the index, because a restocking may have put another item in
    // that place since the client got its list.
    if (index >= offers.size() || offers[index].id != id || offers[index].isSold) return visit.refuse(205, noSuchGoods);
    if (!hasRoomFor(visit.role(), id, offers[index].count)) return visit.refuse(205, bagFull);
    if (const Result result = pay(visit, SaleType::silver, *itemKind(id))) return visit.refuse(205, result);
    offers[index].isSold = true;
    giveItems(visit, id, offers[index].count);
    visit.send(205).u16(done).u32(id).u8(index);

    auto& sales = visit.realm.part<Ledger>().sales;
    sales.push_back({visit.role().name, id});
    if (sales.size() > kMostSales) sales.erase(sales.begin());
}

void refreshForGold(PacketReader&, Visit& visit)
{
    Stall& stall = visit.kept<Stall>();
    // Refreshes are priced one by one: after two today, the row with refreshnum 3 applies. Where
    // the rows end, so do the refreshes.
    const XmlRow price = rowWith(worldTable("mystery").child(5), "refreshnum", stall.refreshes + 1);
    if (!price) return visit.refuse(206, noMoreRefreshes);
    if (visit.role().vipLevel < uint32_t(price["needviplevel"])) return visit.refuse(206, vipTooLow);
    if (!visit.pay(&Role::gold, price["needgold"])) return visit.refuse(206, tooLittleGold);
    ++stall.refreshes;
    // Sets restocksAt ahead, so that sendOffers below sends this stock and does not draw again.
    restock(visit);
    visit.send(206).u16(done);
    sendOffers(visit);
}

// The offers and restocksAt stay as they are: the stall follows its own clock, not the change of
// day.
void forgetYesterday(Visit& visit)
{
    visit.kept<Purchases>().today.clear();
    visit.kept<Stall>().refreshes = 0;
}

}  // namespace

const Service& shopsService()
{
    // Built on the first call and shared from then on. Request 210 is answered with code 201, the
    // one that sendOffers writes.
    static const Service service{
        .handlers = {{202, buy},
                     {203, sell},
                     {204, buyBack},
                     {205, buyOffer},
                     {206, refreshForGold},
                     {208, sendLedger},
                     {210, [](PacketReader&, Visit& visit) { sendOffers(visit); }}},
        .newDay = forgetYesterday,
    };
    return service;
}

}  // namespace zav::sandbox
