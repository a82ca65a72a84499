#pragma once
// The player's holy weapons and gems, and the day's draws at the forge, as the server tells them. Nothing comes unasked on
// entering the world: weapons, slots and gems are each fetched when a window first needs them. Readers change the records and
// post; windows refresh themselves. Keep uids, not pointers: a list replaces every record. What pays or consumes goes out once
// until its reply has come.
#include "core/data/Deadline.h"
#include "engine/base/Object.h"
#include "holyweapon/PlayerHolyWeapon.h"

#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kWeaponsChanged = "holy weapons changed";  // any of them, in any way; or the wash stones
inline constexpr std::string_view kGemsChanged = "gems changed";
inline constexpr std::string_view kForgeChanged = "forge changed";
// What happened. Each comes just before the "changed" above.
inline constexpr std::string_view kWeaponsListed = "holy weapons listed", kGemsListed = "gems listed";
inline constexpr std::string_view kGemsComposed = "gems composed";  // an ElementStone: what was gained
// The value of each of these is the weapon's uid.
inline constexpr std::string_view kWeaponDrawn = "holy weapon drawn", kWeaponFed = "holy weapon fed";
inline constexpr std::string_view kWashResultsCame = "wash results came", kWashResultKept = "wash result kept";

// The requests that buttons wait for.
inline constexpr uint16_t kDrawWeapon = 902, kFeedWeapon = 905, kGemList = 907, kComposeGems = 908, kBuyGem = 909, kForge = 913,
                          kWash = 916, kKeepWash = 917, kGiveUpWash = 919;

enum class ArticaftLayerType : uint8_t { weapons, gems, inlay = 3 };
enum class DrawMode : uint8_t { free, gold, seal };

struct ForgeDraws {  // of one draw type, today
    uint8_t freeDrawsLeft = 0, goldDrawsDone = 0;
    Deadline drawCountdown = {};  // to the next free one
};

class ArticaftData : public engine::Owner {
public:
    static constexpr int kWeaponBagSize = 96, kGemBagSize = 50;
    ArticaftData();

    // --- weapons
    const std::map<uint64_t, PlayerHolyWeapon>& weapons() const { return weapons_; }
    const PlayerHolyWeapon* GetHW(uint64_t uid) const;
    const HolyWeaponTemplate* templateOf(uint64_t uid) const;  // null when the weapon or its row is missing
    int GetBagHWCount() const;                                 // those that nobody wears
    int GetFreeHWBagPosNum() const;
    uint32_t CalcHwExAttr(uint64_t uid, uint32_t partnerId) const;  // as the server reckons exAttrValue
    bool DelHW(uint64_t uid) { return weapons_.erase(uid) != 0; }   // false when it is not held
    uint32_t washStoneCount = 0;

    // --- gems
    const ElementStone* GetStone(uint64_t uid) const;
    const ElementStone* LookupStoneById(uint32_t gemId) const;  // the first stack
    int GetBagStoneCount() const { return int(gems_.size()); }
    int GetFreeStoneBagPosNum() const;
    bool CanAddStone(const std::map<uint32_t, uint32_t>& countsByGemId) const;
    std::vector<ElementStone> gemsAscending() const;  // by level, then by id
    std::vector<ElementStone> gemsDescending() const;
    bool DelStone(uint64_t uid) { return gems_.erase(uid) != 0; }  // false when it is not held

    // --- the forge
    const ForgeDraws& draws(uint8_t drawType) const { return draws_.at(drawType - 1u); }  // 1 to 3
    uint32_t goldHolyCount = 0;
    static bool drawPending();

    // --- what the server has told
    bool hwListLoaded = false, slotsAsked = false, gemListLoaded = false, forgeInfoLoaded = false;
    void setRoleQuery(bool asked) { slotsAsked = asked; }

    // --- requests
    void askForMissingWeapons();  // the list and the waiting wash results, unless they have come
    void CmdAskHWList();
    void CmdAskHWWashList();
    void CmdAskRoleEquippingHW();
    static void CmdAskStoneList();
    static void CmdOpenGemShop();  // the same, and the reply opens the shop
    void CmdAskGenerateInfo();     // the reply opens the forge
    static void refreshForge();    // asks for the same, but opens nothing
    void askAtMidnight();          // the free draws, if they are due; to be called once a second
    void CmdGenerateHW(uint8_t drawType, DrawMode mode);
    void CmdEquipOnHW(uint64_t uid, uint32_t partnerId, uint8_t slot);
    void CmdEquipOffHW(uint32_t partnerId, uint8_t slot);
    void CmdHWLockInfo(uint64_t uid, bool lock);
    void CmdHolyweaponHolyCompose(uint64_t target, const std::vector<uint64_t>& food);
    void CmdHwInlayStone(uint64_t weapon, uint64_t stack, uint8_t hole);
    void CmdHwUnInlayStone(uint64_t weapon, uint8_t hole);
    void CmdStoneCompose(uint64_t stack, uint32_t gemsUsed);  // only if it holds so many
    void CmdStoneBuy(uint32_t gemId);
    void CmdWashStoneInfo(uint64_t uid, uint8_t times, const std::vector<bool>& lockOfEachAttribute);
    void CmdKeepWashStoneInfo(uint64_t uid, uint8_t result);
    void CmdGiveupWashStoneInfo(uint64_t uid);

    void OnPacket(NetPacket* packet);
    void ClearDatas();

private:
    // in ArticaftDataWeapons.cpp
    void OnAskHWList(PacketReader& in);
    void OnAskRoleEquippingHWList(PacketReader& in);
    void OnHwSlotOpenStateUpdate(PacketReader& in);
    void OnHwEquipOnRet(PacketReader& in);
    void OnHwEquipOffRet(PacketReader& in);
    void OnHWNewAdd(PacketReader& in);
    void OnUpdateExAttrValue(PacketReader& in);
    void OnHWLOCKINFO(PacketReader& in);
    void OnHwComposeRet(PacketReader& in);
    void OnHwAskGenerateInfo(PacketReader& in);
    void OnHwGenerateRet(PacketReader& in);
    void OnWASHSTONE(PacketReader& in);
    void OnSAVEWASHSTONE(PacketReader& in);
    void OnGIVEUPWASHSTONE(PacketReader& in);
    void OnWashStoneUpdate(PacketReader& in);
    void OnAskHWWashList(PacketReader& in);
    // in ArticaftDataGems.cpp
    void OnAskStoneList(PacketReader& in);
    void OnStoneUpdate(PacketReader& in);
    void OnShopBuyStoneRet(PacketReader& in);
    void OnStoneComposeRet(PacketReader& in);
    void OnHwInlayRet(PacketReader& in);
    void OnHwUnInlayRet(PacketReader& in);
    static ElementStone readStack(PacketReader& in);
    void storeStack(const ElementStone& stack, bool isNew);  // one that is not new has to be held
    void setCount(uint64_t stack, uint32_t count);           // 0 removes it
    void AddStone(uint64_t uid, uint32_t gemId, uint32_t count);

    PlayerHolyWeapon* weapon(uint64_t uid);

    std::map<uint64_t, PlayerHolyWeapon> weapons_;
    std::map<uint64_t, ElementStone> gems_;
    std::array<ForgeDraws, 3> draws_;
    AskingAtEnd atMidnight_;
    uint32_t exRatioA_ = 0, exRatioB_ = 0;
};

extern ArticaftData g_ArticaftData;

}  // namespace zav
