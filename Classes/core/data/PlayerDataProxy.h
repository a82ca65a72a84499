#pragma once
// Keeps the hero's record. Every change of a property goes through here: it is stored first, then told by a notification, so
// that windows refresh themselves. Main thread only.
#include "core/data/GameData.h"

#include <string_view>
#include <vector>

namespace zav {

class NetPacket;

// A module is announced now; the value is its number, an int.
inline constexpr std::string_view kModuleOpened = "player module opened";
inline constexpr std::string_view kPartnerLevelUp = "NOTE_PARTNER_LVLUP";  // not for the main role; posted by the team
// Newly opened modules wait until the activity page is closed: then reset `newModulesWait`.
inline constexpr std::string_view kModulesWait = "player modules wait for the activity page";

// A property of the hero has changed.
inline constexpr std::string_view kGoldChanged = "NOTE_PLAYERPROP_GOLD_CHANGED";
inline constexpr std::string_view kSilverChanged = "NOTE_PLAYERPROP_COPPER_CHANGED";
inline constexpr std::string_view kVigourChanged = "NOTE_PLAYERPROP_PHYPOWER_CHANGED";
inline constexpr std::string_view kSophisticationChanged = "NOTE_PLAYERPROP_SOPHISTICATE_CHANGED";
inline constexpr std::string_view kPrestigeChanged = "NOTE_PLAYERPROP_SHENGWAN_CHANGED";
inline constexpr std::string_view kInitiativeChanged = "NOTE_PLAYERPROP_FIRSTHAND_CHANGED";
inline constexpr std::string_view kNinjaSoulChanged = "NOTE_PLAYERPROP_NINJASOUL_CHANGED";
inline constexpr std::string_view kPowerChanged = "NOTE_PLAYERPROP_POWER_CHANGED";  // with the PREVIOUS power, an int
inline constexpr std::string_view kUniqueIdChanged = "NOTE_PLAYERPROP_UNIQEID_CHANGED";
inline constexpr std::string_view kRankLevelChanged = "NOTE_PLAYERPROP_RANKLEVEL_CHANGED";
inline constexpr std::string_view kVipLevelChanged = "NOTE_PLAYERPROP_VIPLEVEL_CHANGED";
inline constexpr std::string_view kVigourPurchasesChanged = "NOTE_PLAYERPROP_BUY_TILI_CHANGED";
inline constexpr std::string_view kRechargedGoldChanged = "NOTE_PLAYERPROP_RECHARGE_GOLD_CHANGE";
inline constexpr std::string_view kShadowPillsChanged = "NOTE_PLAYERPROP_SHADOW_CHANGE";
inline constexpr std::string_view kLevelChanged = "NOTE_PLAYERPROP_LEVEL_CHANGED";
inline constexpr std::string_view kTailMonsterPowerChanged = "player tail monster power changed";

class PlayerDataProxy {
public:
    // As numbered in the property-change message.
    enum class Property : uint32_t {
        gold,
        silver,
        phyPower,
        sophisticate,
        shengwan,
        firstHand,
        ninjaSoul = 7,
        power,
        uniqueID,
        rankLevel,
        vipLevel,
        buyTiliNum = 13,
        rechargeGold,
        tailMonsterPower,
        accumulateRecharge,
        shadowNumber,
    };

    static PlayerVO& getPlayer() { return GameData::sharedGameData().player; }
    static void destoryPlayerVO() { getPlayer() = {}; }  // a fresh record for another login

    // The records of one property-change message: `second` is the property's number, `first` its value.
    static void svrPropChange(const std::vector<MObect>& records);

    // Each posts its notification.
    static void changeGold(uint32_t gold) { change(Property::gold, gold); }
    static void changeSilver(uint32_t silver) { change(Property::silver, silver); }
    static void changePhyPower(uint32_t vigour) { change(Property::phyPower, vigour); }
    static void changeSophisticate(uint32_t points) { change(Property::sophisticate, points); }
    static void changeShengwan(uint32_t prestige) { change(Property::shengwan, prestige); }
    static void changeFirstHand(uint32_t initiative) { change(Property::firstHand, initiative); }
    static void changeNinjaSoul(uint32_t points) { change(Property::ninjaSoul, points); }
    static void changePower(uint32_t power) { change(Property::power, power); }
    static void changeUniqueID(uint32_t value) { change(Property::uniqueID, value); }
    static void changeRankLevel(uint32_t level) { change(Property::rankLevel, level); }
    static void changeVIPlevel(uint8_t level) { change(Property::vipLevel, level); }
    static void changeBuyTiliNum(uint16_t purchasesToday) { change(Property::buyTiliNum, purchasesToday); }
    static void changeRechargeGold(uint32_t gold) { change(Property::rechargeGold, gold); }
    static void changeTailMonsterPower(uint32_t power) { change(Property::tailMonsterPower, power); }
    static void changeShadowNumber(uint32_t count) { change(Property::shadowNumber, count); }
    static void changeLevel(uint8_t level);
    static void changePosition(int x, int y);
    static void changeDesPosition(int x, int y);

    // --- modules: the functions of the game that open one after another. All that a 770 names are open at once; when each is
    // announced, map/guide/Tutorial.h decides, and only then is its first-use guidance due.
    static bool isModuleOpen(int module) { return getPlayer().openModules.contains(uint8_t(module)); }
    static bool isModuleOpenEffectPlay(int module);  // its first-use guidance is still to be played
    static void changeModule(uint8_t module);        // opens it with its guidance
    static void resetModuleOpenEffect(int module);   // that was played, or will not be
    static void openNextModule();                    // announces the first that waits: closes every window, kModuleOpened
    static void postponeModule(int module);          // its announcement was cut short, and comes again
    static void OnModuleOpen(NetPacket& packet);     // 770

private:
    static void change(Property property, uint32_t value);
};

// The short way to read his record.
inline const PlayerVO& hero() { return PlayerDataProxy::getPlayer(); }
uint64_t heroId();  // as messages carry it; the record keeps it as decimal text

}  // namespace zav
