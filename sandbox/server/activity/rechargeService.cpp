// Payments, the VIP levels that they bring, and the gift bags of those.
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/payments.h"
#include "sandbox/server/items/items.h"

namespace zav::sandbox {

namespace {

// Turns payments and gift codes into gold, silver and VIP levels, and sells one gift bag for each
// VIP level. Payments come in through the functions of payments.h, the bags through packets 954
// and 955. The level that `creditPayment` sets is the one that `buyGift` asks for.
enum Result : uint16_t { done = 0, levelTooLow = 1930, boughtAlready, tooLittleGold, bagFull, noSuchGift };
constexpr uint32_t kGiftCardSilver = 88'000;

struct VipGifts {
    static constexpr const char* key = "vipGifts";
    std::set<int> bought;
    SAVED(bought)
};

struct GiftCards {
    static constexpr const char* key = "giftCards";
    std::set<std::string> used;
    SAVED(used)
};

void listGifts(PacketReader&, Visit& visit)
{
    const std::set<int>& bought = visit.kept<VipGifts>().bought;
    visit.send(954).u8(bought.size()).list(bought, [](Request& out, int level) { out.u8(level); });
}

void buyGift(PacketReader& in, Visit& visit)
{
    const uint8_t level = in.u8();
    const XmlRow row = rowWith(worldTable("vip"), "viplevel", level);
    const uint32_t bag = row["privilegebag"];
    // A level without a row or without a bag ends here.
    if (bag == 0) return visit.refuse(955, noSuchGift);
    if (visit.role().vipLevel < level) return visit.refuse(955, levelTooLow);
    if (visit.kept<VipGifts>().bought.contains(level)) return visit.refuse(955, boughtAlready);
    if (!hasRoomFor(visit.role(), bag, 1)) return visit.refuse(955, bagFull);
    // Gold is taken after the other checks, so no refusal costs anything.
    if (!visit.pay(&Role::gold, row["cost"])) return visit.refuse(955, tooLittleGold);
    giveItems(visit, bag, 1);
    visit.kept<VipGifts>().bought.insert(level);
    visit.send(955).u16(done).u8(level);
}

}  // namespace

// The first one brings its gold twice.
void creditPayment(Visit& visit, int payLevel)
{
    const Role& role = visit.role();
    const uint32_t gold = rowWith(worldTable("pay").child(1), "level", payLevel)["gold"];
    // Must run before `recharged` grows, since 0 there marks the first payment. A first payment of
    // 100 gold brings 200 but counts as 100 towards the VIP level.
    visit.add(&Role::gold, role.recharged == 0 ? 2 * gold : gold);
    visit.add(&Role::recharged, gold);
    uint32_t reached = 0;
    // The last row that fits wins, so the table must ascend by `prepaid`.
    for (XmlRow level : worldTable("vip"))
        if (role.recharged >= uint32_t(level["prepaid"])) reached = level["viplevel"];
    // A level already higher than the payments reach is not lowered.
    if (reached > role.vipLevel) visit.set(&Role::vipLevel, reached);
    countForEvents(visit, gold);
}

bool creditGiftCard(Visit& visit, const std::string& code)
{
    // `insert` records the code and reports whether it was new, so one code pays a role once.
    if (!visit.kept<GiftCards>().used.insert(code).second) return false;
    visit.add(&Role::silver, kGiftCardSilver);
    return true;
}

const Service& rechargeService()
{
    static const Service service{
        .handlers = {{954, listGifts}, {955, buyGift}},
        .veteran =
            [](Role& role, Realm&) {
                // Counted as bought, without the bags being given.
                role.part<VipGifts>().bought = {1, 3};
            },
    };
    return service;
}

}  // namespace zav::sandbox
