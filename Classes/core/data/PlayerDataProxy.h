#pragma once
// Keeps the hero's record. Every change of a property goes through here: it is stored first, then told by a notification, so
// that windows refresh themselves. Main thread only.
#include "core/data/GameData.h"

#include <string_view>
#include <vector>

namespace zav {

class NetPacket;

// A module was opened and its animation is due; the value is its number, an int.
inline constexpr std::string_view kModuleOpened = "player module opened";
// Newly opened modules wait until the activity page is closed; then call openNextModule().
inline constexpr std::string_view kModulesWait = "player modules wait for the activity page";
// The power of the spirit beasts changed.
inline constexpr std::string_view kTailMonsterPowerChanged = "player tail monster power changed";

class PlayerDataProxy {
public:
    static PlayerVO& getPlayer() { return GameData::sharedGameData().player; }
    static void destoryPlayerVO() { getPlayer() = {}; }  // a fresh record for another login

    // The records of one property-change message: `second` is the property's number, `first` its value.
    static void svrPropChange(const std::vector<MObect>& records);

    static void changeGold(uint32_t gold);                  // "NOTE_PLAYERPROP_GOLD_CHANGED"
    static void changeSilver(uint32_t silver);              // "NOTE_PLAYERPROP_COPPER_CHANGED"
    static void changePhyPower(uint32_t vigour);            // "NOTE_PLAYERPROP_PHYPOWER_CHANGED"
    static void changeSophisticate(uint32_t points);        // "NOTE_PLAYERPROP_SOPHISTICATE_CHANGED"
    static void changeShengwan(uint32_t prestige);          // "NOTE_PLAYERPROP_SHENGWAN_CHANGED"
    static void changeFirstHand(uint32_t initiative);       // "NOTE_PLAYERPROP_FIRSTHAND_CHANGED"
    static void changeNinjaSoul(uint32_t points);           // "NOTE_PLAYERPROP_NINJASOUL_CHANGED"
    static void changePower(uint32_t power);                // "NOTE_PLAYERPROP_POWER_CHANGED" with the PREVIOUS power, an int
    static void changeUniqueID(uint32_t value);             // "NOTE_PLAYERPROP_UNIQEID_CHANGED"
    static void changeRankLevel(uint32_t level);            // "NOTE_PLAYERPROP_RANKLEVEL_CHANGED"
    static void changeVIPlevel(uint8_t level);              // "NOTE_PLAYERPROP_VIPLEVEL_CHANGED"
    static void changeBuyTiliNum(uint16_t purchasesToday);  // "NOTE_PLAYERPROP_BUY_TILI_CHANGED"
    static void changeRechargeGold(uint32_t gold);          // "NOTE_PLAYERPROP_RECHARGE_GOLD_CHANGE"
    static void changeTailMonsterPower(uint32_t power);     // kTailMonsterPowerChanged
    static void changeShadowNumber(uint32_t count);         // "NOTE_PLAYERPROP_SHADOW_CHANGE"
    static void changeLevel(uint8_t level);                 // "NOTE_PLAYERPROP_LEVEL_CHANGED"
    static void changePosition(int x, int y);
    static void changeDesPosition(int x, int y);

    // --- modules: the functions of the game that open one after another
    static bool isModuleOpen(int module) { return getPlayer().openModules.contains(uint8_t(module)); }
    static bool isModuleOpenEffectPlay(int module);  // its opening is still to be played
    static void changeModule(uint8_t module);        // closes every window and opens it: kModuleOpened
    static void resetModuleOpenEffect(int module);   // its opening was played; the next one in the queue follows
    static void openNextModule();                    // the head of the queue, if any
    static void OnModuleOpen(NetPacket& packet);     // 770
};

}  // namespace zav
