#pragma once
// Marks are hunted into a hunt bag, picked up into a bag of sixteen places, merged to raise their level, and worn in the eight
// slots of a partner or put aside in the extension bag. "Fate", in older names, is a mark too. This keeps those that the player
// owns; `hunt` keeps the rest. A command changes nothing: the reply does, and posts. Each mark knows its own place, so keep
// uids and look them up.
#include "items/marks/MarkHunting.h"

#include <map>
#include <optional>

namespace zav {

class NetPacket;
struct PlayerPartner;

inline constexpr std::string_view kMarksChanged = "marks changed";  // an owned mark, or which slots are open
inline constexpr std::string_view kFragmentsChanged = "mark fragments changed";
inline constexpr std::string_view kMarkExchanged = "mark exchanged";
inline constexpr std::string_view kBagMergedInto = "mark bag merged";  // the value is the id of the mark that is left

inline constexpr uint8_t kMarkBagSize = 16, kMarkSlots = 8;  // of a partner, and of the extension bag
inline constexpr uint32_t kExtensionBag = 0;                 // stands where a partner's id would

class PlayerMarksManager {
public:
    using Position = std::optional<uint8_t>;    // none: the first free one
    static constexpr uint16_t kExchange = 128;  // the request

    const std::map<uint64_t, Player_Mark>& marks() const { return marks_; }
    const Player_Mark* getMarkByUId(uint64_t uid) const;
    const Player_Mark* getBagMarkByPos(uint8_t position) const { return markAt(MarkPlace::bag, position); }
    const Player_Mark* getMarkByMarkId(uint32_t markId) const;  // in the bag, the first by uid
    const Player_Mark* markInSlot(uint32_t partnerId, uint8_t slot) const;
    int getBagMarksNum() const;
    int getFreePos() const;  // how many places of the bag are free
    bool isFull() const { return getFreePos() == 0; }
    int getFirstFreeBagPos() const { return firstFree(MarkPlace::bag, kMarkBagSize); }  // -1: none
    int getFirstFreeExtBagPos() const { return firstFree(MarkPlace::extensionBag, kMarkSlots); }
    uint32_t fragments() const { return fragments_; }
    int autoMergesUsed() const { return autoMergesUsed_; }
    void beginDay() { autoMergesUsed_ = 0; }  // the server tells the number at the login only

    // A move to a place where a mark lies asks whether to merge the two.
    void CmdEquipOn(uint64_t uid, uint32_t partnerId, Position slot = {}) const;
    void CmdEquipOff(uint64_t uid, uint32_t partnerId, Position inBag = {}) const;
    void CmdSaveToExtBag(uint64_t uid, Position slot = {}) const;
    void CmdRemoveFromExtBag(uint64_t uid, Position inBag = {}) const;
    void CmdMoveMark(uint32_t partnerId, uint64_t uid, uint8_t to) const;        // inside the bag
    void CmdMoveMarkOnBody(uint64_t uid, uint32_t partnerId, uint8_t to) const;  // among the slots of one partner
    void CmdSwallowFate(uint32_t partnerId, uint64_t moved, uint64_t lying) const;
    void CmdOnceSwallowAllMarks(bool automatic) const;
    void CmdMarkExchange(uint32_t markId) const;

    void OnPacket(NetPacket* packet);
    void ClearDatas();

    MarkHunting hunt;

private:
    friend class MarkHunting;  // hands over what is picked up

    const Player_Mark* markAt(MarkPlace place, uint8_t position) const;
    int firstFree(MarkPlace place, uint8_t size) const;
    const Player_Mark* markForCommand(uint64_t uid) const;
    bool mergesWith(const Player_Mark* lying, uint64_t uid, uint32_t partnerId) const;
    bool wearsGroupOf(const PlayerPartner& partner, const Player_Mark& mark) const;
    void moveToBag(uint16_t code, uint64_t uid, uint32_t partnerId, Position inBag) const;

    void store(const Player_Mark& mark, uint32_t partnerId = 0);
    void move(uint64_t uid, MarkPlace place, uint8_t position, uint32_t partnerId = 0);
    void delMark(uint64_t uid);
    void setFragments(uint32_t count);
    void logMark(int textId, uint64_t uid) const;

    void OnMarkFateList(PacketReader& in);
    void OnEquippingMarkList(PacketReader& in);
    void OnMarkStateUpdate(PacketReader& in);
    void onMovedAcross(PacketReader& in, uint16_t code, MarkPlace to, int logText);
    void OnMoveMarkRet(PacketReader& in);
    void OnMoveMarkOnBodyRet(PacketReader& in);
    void OnDestroyMarkRet(PacketReader& in);
    void OnSwallowMarkRet(PacketReader& in);
    void OnOnceSwallowAllFatesRet(PacketReader& in);
    void OnMarkExchangeRet(PacketReader& in);
    void OnMarkRewardUpdate(PacketReader& in);

    std::map<uint64_t, Player_Mark> marks_;
    uint32_t fragments_ = 0;
    uint8_t autoMergesUsed_ = 0;
};

extern PlayerMarksManager g_PlayerMarksManager;

}  // namespace zav
