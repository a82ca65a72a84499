#pragma once
// The questions that the gold confirmation asks, and the parameters each of them takes. Who opens one and who carries it out
// agree on these; how they read on the screen stands in Components/questions/confirmations.cpp.
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <vector>

namespace zav {

enum class AlertGoldType : uint8_t {
    clearCooldown,      // price, kind (1 arena, 2 quiz, 4 seal), position of the seal
    buyVigour,          // price, vigour gained, purchases left today
    unused2,            //
    buyBloodPill,       // price, -, purchases left today
    unsealPosition,     // price
    raiseSealPosition,  // 5: price, position, its grade
    refreshSeal,        // price, seal
    topSealLevel,       // price, -, seal
    unused8,            //
    resetCopy,          // price, town
    buyChallenge,       // 10: price
    deleteRole,         // role
    guildPrayer,        // price
    buyBeastSeals,      // price, purchases left
    sealBeast,          // price, beast's name, its power
    openCard,           // 15: price, card, 1
    giveFlowers,        // price, friend's role, level of the flowers, friend's name, my prestige, his buff
    callMarkHost,       // price
    signInLater,        // price, day
    exchangeMark,       // currency (1 mark points, 2 silver), mark, amount, mark's name
    leaveCopy,          // 20: vigour lost
    takeGoldPill,       // price, partner, group, level, position, level's name, gain, what it gains
    bossRebirth,        // price
    bossRevive,         // price
    bossInspire,        // price
    unused25,           // 25: price; Alert::show2() carries it out as bossRebirth
    composeNow,  // item, kind 0: price, item, name, kind. Equipment, kind 1: price, item, worn, worn item, partner, name, kind
    refreshMystery,    // price
    destroyItem,       // item, name
    dismissPartner,    // partner, name
    raiseBeastPower,   // 30: power needed, partner's name, stage's name, gain, partner
    speedUpConvoy,     // price, minutes
    finishConvoy,      // VIP level needed, price
    refreshConvoys,    // price
    takeBestConvoy,    // VIP level needed, price
    clearRobCooldown,  // 35: price
    dismissMember,     // member's role, name
    callSealHelp,      // price
    speedUpTraining,   // price, for whom
    touchGoldOften,    // times, price, silver gained
    touchGold,         // 40: price, silver gained
    gemRoadSteps,      // price, steps
    drawHolyWeapon,    // price, draws left, draw's name, kind of draw (1 to 3)
    buyGem,            // price, gem, name
    robConvoyAgain,    // price, strength of the shadow, role robbed
    buyVipGift,        // 45: VIP level, price
    washHolyWeapon,    // wash stones, price, weapon, times, then 0 or 1 for each row: locked
    buyGoods,        // goods' name, price, currency's name, currency (0 gold, 1 silver, 2 items), sheet, goods, item paid with
    attackReborn,    // price
    signedIn,        // reward, count, VIP level that doubles it or 0
    signedInVip,     // 50: reward, count, count again for VIP
    signInNeedsVip,  // VIP level
    count,
};

struct AlertParameter {
    std::string text;
    AlertParameter(std::string text) : text(std::move(text)) {}
    AlertParameter(const char* text) : text(text) {}
    template <std::integral T>
    AlertParameter(T number) : text(std::to_string(number))
    {
    }
};

// Numbers or texts: {price, "2"}. One that is missing reads as "" and 0. Counted from 0, negative ones from the end.
class AlertParameters {
public:
    AlertParameters(std::initializer_list<AlertParameter> all = {}) : all_(all) {}
    void add(AlertParameter one) { all_.push_back(std::move(one)); }
    int count() const { return int(all_.size()); }
    bool has(int index) const { return find(index) != nullptr; }
    const std::string& operator[](int index) const;
    uint64_t number(int index) const;  // its leading digits

private:
    const AlertParameter* find(int index) const;
    std::vector<AlertParameter> all_;
};

}  // namespace zav
