#pragma once
// The hero's friends, the players near him, and the flowers that they give each other. The lists are filled on demand: a friend
// is known only after CmdAskFriendList(). A reply changes the records and posts; no window is known here.
//
// Every reply may move the records, so keep a player's id, never a pointer. Names are what other players wrote: plain text.
#include "core/data/Throttle.h"
#include "core/data/modules.h"
#include "mainui/friends/Relation.h"

#include <deque>
#include <optional>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

struct RelationNews {
    RelationList list;
    uint64_t playerId;
};
inline constexpr std::string_view kRelationListChanged = "relation list changed";        // the value is the RelationList
inline constexpr std::string_view kFriendListArrived = "friend list arrived";            // after that, when it came whole
inline constexpr std::string_view kRelationChanged = "relation changed";                 // a friend's level, prestige or rank
inline constexpr std::string_view kRelationDetailArrived = "relation detail arrived";    // the value is a RelationNews
inline constexpr std::string_view kRelationEquipArrived = "relation equipment arrived";  // the same, while he still wants it
// After CmdAskFriendEquip(id, 1). The value is a Relation with id, skill and partners: the guild knows his name and template.
inline constexpr std::string_view kMemberEquipArrived = "member equipment arrived";
// The value is a bool. Whatever is open and offers to add friends sets it, and then the player is told of his success.
inline constexpr std::string_view kFriendAdded = "friend added";
inline constexpr std::string_view kFriendMsgArrived = "friend notice arrived";  // by itself or with the list
inline constexpr std::string_view kFlowersChanged = "flowers changed";

class RelationMgr {
public:
    static constexpr uint16_t kAddCode = 281, kClaimCode = 311;
    static constexpr size_t kTiers = 3, kShownFlowerRecs = 5;

    // --- players. Null when he is not in that list.
    const Relation* find(RelationList list, uint64_t id) const;
    const Relation* FindFriend(uint64_t id) const { return find(RelationList::friends, id); }
    const Relation* FindFriendByName(std::string_view name) const;
    std::vector<uint64_t> ordered(RelationList list) const;  // friends: the last seen first; others by id

    static void CmdAskFriendList();
    static void CmdAddFriend(uint64_t id);
    static void CmdAddFriendByName(const std::string& name);
    static void CmdRemoveFriend(uint64_t id);
    static void CmdAskFriendEquip(uint64_t id, uint8_t source);  // 0: a friend, 1: a member of the hero's guild
    void CmdAskAroundPlayerList();                               // within three seconds of the last: only a toast
    static void CmdAskChatToPlayerList();                        // what concerns this list is answered to the scripts alone
    static void askDetail(RelationList list, uint64_t id);
    static void askEquipment(RelationList list, uint64_t id);

    // --- notices
    size_t friendMsgCount() const { return friendMsgs_.size(); }
    std::optional<FriendMsg> takeFriendMsg();  // the oldest

    // --- flowers. Levels and tiers count from 0.
    const Flowers& myFlowers() const { return myFlowers_; }
    uint32_t sentToday() const { return sentToday_; }
    bool isClaimed(size_t tier) const { return claimed_.at(tier); }

    static void CmdSendFlowerToFriend(uint64_t id, uint8_t level);  // nothing while the last gift waits for its reply
    static void CmdReceiveFlowerFromFriend(uint8_t tier);
    static void CmdAskMyRecvFlowerRec();
    static void CmdAskMyFlowerNum();
    static void CmdAskFriendRecvFlowerRec(uint64_t id);
    static void CmdAskFriendFlowerNum(uint64_t id);

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    using Players = std::map<uint64_t, Relation>;
    Players& players(RelationList list) { return lists_[size_t(list)]; }
    Relation* record(RelationList list, uint64_t id);
    void replace(RelationList list, const std::vector<Relation>& entries);

    void OnFriendListRet(PacketReader& in);
    void OnAddFriendRet(PacketReader& in);
    void OnRemoveFriendRet(PacketReader& in);
    void OnDetailRet(RelationList list, PacketReader& in);
    void OnFriendEquipRet(PacketReader& in);
    void OnEquipment(RelationList list, PacketReader& in);
    void OnBeAddedFriendNotify(PacketReader& in);
    void OnFriendUpdate(uint16_t code, PacketReader& in);
    void OnSendFlowerRet(PacketReader& in);
    void OnReceiveFlowerRet(PacketReader& in);
    void OnAskFlowerNumRet(PacketReader& in);
    void OnAskFriendRecvFlowerRecRet(PacketReader& in);
    void OnAskFriendFlowerNumRet(PacketReader& in);

    std::array<Players, 3> lists_;
    std::deque<FriendMsg> friendMsgs_;
    Flowers myFlowers_;
    std::array<bool, kTiers> claimed_ = {};
    uint32_t sentToday_ = 0;
    Throttle askingNearby_;
};

extern RelationMgr g_RelationSystem;

}  // namespace zav
