#include "mainui/friends/RelationMgr.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Clock.h"
#include "engine/base/Notifications.h"

#include <algorithm>
#include <tuple>

namespace zav {

using engine::post;

RelationMgr g_RelationSystem;

namespace {

enum Code : uint16_t {
    kFriendList = 280,
    kAddFriend = RelationMgr::kAddCode,
    kRemoveFriend,
    kFriendDetail,
    kFriendEquip,
    kNearbyList,
    kNearbyDetail,
    kNearbyEquip,
    kChatToList,
    kChatToDetail,
    kChatToEquip,
    kBeAdded,
    kLevelUpdate,
    kPrestigeUpdate,
    kArenaUpdate,
    kLoginTimeUpdate,
    kSendFlower = 310,
    kClaim = RelationMgr::kClaimCode,
    kMyFlowerRecs,
    kMyFlowerNum,
    kFriendFlowerRecs,
    kFriendFlowerNum,
};
enum Source : uint8_t { kOfFriend, kOfGuildMember };

Code equipmentCode(RelationList list)
{
    constexpr Code kCodes[] = {kFriendEquip, kNearbyEquip, kChatToEquip};
    return kCodes[size_t(list)];
}

constexpr int kTooOften = 2407, kAdded = 2408, kFlowersSent = 2413, kTierClaimed = 2416;
constexpr int kMostFriends = 40;
constexpr int kNearbyPause = 3000;  // milliseconds
constexpr int kUnusedEquipValues = 7;

constexpr ResultToast kRefusals[] = {
    {kAddFriend, 1575, 2409},  {kAddFriend, 1576, 2410},  {kAddFriend, 1577, 2411},  {kAddFriend, 1578, 2412},
    {kSendFlower, 1580, 2414}, {kSendFlower, 1581, 1002}, {kSendFlower, 1582, 1006}, {kSendFlower, 1583, 2415},
    {kSendFlower, 1586, 1004}, {kClaim, 1584, 2417},      {kClaim, 1585, 2418},      {kClaim, 1587, 1004},
};

bool isRefused(uint16_t code, PacketReader& in) { return toastResult(kRefusals, code, in.result(), {kMostFriends}); }
void tell(int textId) { Alert::show(text(textId), 3, kNewsIcon); }

Relation readNearbyEntry(PacketReader& in)
{
    return {.playerId = in.u64(), .partnerTplId = in.u32(), .name = in.shortText(), .offlineSeconds = in.u32()};
}

Relation readFriendEntry(PacketReader& in)
{
    Relation entry = readNearbyEntry(in);
    entry.online = in.flag();
    return entry;
}

// What a list tells of him. What else is known stays.
void takeEntry(Relation& player, const Relation& entry)
{
    player.playerId = entry.playerId;
    player.partnerTplId = entry.partnerTplId;
    player.name = entry.name;
    player.offlineSeconds = entry.offlineSeconds;
    player.online = entry.online;
}

FriendMsg readFriendMsg(PacketReader& in) { return {.playerId = in.u64(), .name = in.shortText()}; }

FriendPartnerEquipData readSlot(PacketReader& in)
{
    FriendPartnerEquipData slot{.itemId = in.u32()};
    if (slot.itemId == 0) return slot;
    slot.strengthenLevel = in.u8();
    for (int i = 0; i < kUnusedEquipValues; ++i) in.u32();
    return slot;
}

Relation withEquipment(Relation player, PacketReader& in)
{
    const int count = in.u8();
    player.skillId = in.u32();
    player.partners.clear();
    for (int i = 0; i < count; ++i) {
        FriendPartner partner{.partnerId = in.u32(), .level = in.u8()};
        for (FriendPartnerEquipData& slot : partner.equips) slot = readSlot(in);
        for (uint32_t& figure : partner.figures) figure = in.u32();
        player.partners[partner.partnerId] = partner;
    }
    return player;
}

std::vector<RecvFlowerRec> readFlowerRecs(PacketReader& in)
{
    return in.list(in.u32(), [&] { return RecvFlowerRec{.level = in.u8(), .senderName = in.shortText(), .time = in.u64()}; });
}

struct FlowerFigures {
    uint32_t count, stat;

    static FlowerFigures read(PacketReader& in) { return {in.u32(), in.u32()}; }
    void storeIn(Flowers& flowers) const
    {
        flowers.flowerCount = count;
        flowers.flowerStat = stat;
    }
};

void skipThirdFigure(PacketReader& in) { in.u32(); }  // nothing shows it

}  // namespace

// --- what is known

const Relation* RelationMgr::find(RelationList list, uint64_t id) const
{
    const Players& all = lists_[size_t(list)];
    const auto found = all.find(id);
    return found == all.end() ? nullptr : &found->second;
}

Relation* RelationMgr::record(RelationList list, uint64_t id) { return find(list, id) ? &players(list)[id] : nullptr; }

const Relation* RelationMgr::FindFriendByName(std::string_view name) const
{
    for (const auto& [id, player] : lists_[size_t(RelationList::friends)])
        if (player.name == name) return &player;
    return nullptr;
}

std::vector<uint64_t> RelationMgr::ordered(RelationList list) const
{
    std::vector<uint64_t> ids;
    for (const auto& [id, player] : lists_[size_t(list)]) ids.push_back(id);
    if (list != RelationList::friends) return ids;
    std::ranges::reverse(ids);  // of two who were seen at the same time, the higher id comes first
    std::ranges::stable_sort(ids, {}, [this](uint64_t id) { return FindFriend(id)->offlineSeconds; });
    return ids;
}

std::optional<FriendMsg> RelationMgr::takeFriendMsg()
{
    if (friendMsgs_.empty()) return std::nullopt;
    FriendMsg oldest = std::move(friendMsgs_.front());
    friendMsgs_.pop_front();
    return oldest;
}

// --- requests

void RelationMgr::CmdAskFriendList() { request(kFriendList).send(); }
void RelationMgr::CmdAddFriend(uint64_t id) { request(kAddFriend).u8(0).u64(id).sendCalmly(); }
void RelationMgr::CmdAddFriendByName(const std::string& name) { request(kAddFriend).u8(1).text(name).sendCalmly(); }
void RelationMgr::CmdRemoveFriend(uint64_t id) { request(kRemoveFriend).u64(id).send(); }
void RelationMgr::CmdAskFriendEquip(uint64_t id, uint8_t source) { request(kFriendEquip).u64(id).u8(source).send(); }
void RelationMgr::CmdAskChatToPlayerList() { request(kChatToList).send(); }

void RelationMgr::CmdAskAroundPlayerList()
{
    if (!askingNearby_.take(kNearbyPause)) return Alert::show(text(kTooOften));
    request(kNearbyList).send();
}

void RelationMgr::askDetail(RelationList list, uint64_t id)
{
    constexpr Code kCodes[] = {kFriendDetail, kNearbyDetail, kChatToDetail};
    request(kCodes[size_t(list)]).u64(id).send();
}

void RelationMgr::askEquipment(RelationList list, uint64_t id)
{
    Request ask = request(equipmentCode(list)).u64(id);
    if (list == RelationList::friends) ask.u8(kOfFriend);
    ask.look();
}

void RelationMgr::CmdSendFlowerToFriend(uint64_t id, uint8_t level) { request(kSendFlower).u64(id).u8(level).sendOnce(); }
void RelationMgr::CmdReceiveFlowerFromFriend(uint8_t tier) { request(kClaim).u8(tier).sendOnce(); }
void RelationMgr::CmdAskMyRecvFlowerRec() { request(kMyFlowerRecs).send(); }
void RelationMgr::CmdAskMyFlowerNum() { request(kMyFlowerNum).send(); }
void RelationMgr::CmdAskFriendRecvFlowerRec(uint64_t id) { request(kFriendFlowerRecs).u64(id).send(); }
void RelationMgr::CmdAskFriendFlowerNum(uint64_t id) { request(kFriendFlowerNum).u64(id).send(); }

// --- replies

void RelationMgr::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kFriendList:
            return OnFriendListRet(in);
        case kAddFriend:
            return OnAddFriendRet(in);
        case kRemoveFriend:
            return OnRemoveFriendRet(in);
        case kFriendDetail:
            return OnDetailRet(RelationList::friends, in);
        case kFriendEquip:
            return OnFriendEquipRet(in);
        case kNearbyList:
            return replace(RelationList::nearby, in.list(in.u8(), [&] { return readNearbyEntry(in); }));
        case kNearbyDetail:
            return OnDetailRet(RelationList::nearby, in);
        case kNearbyEquip:
            if (in.result() == 0) OnEquipment(RelationList::nearby, in);
            return;
        case kBeAdded:
            return OnBeAddedFriendNotify(in);
        case kLevelUpdate:
        case kPrestigeUpdate:
        case kArenaUpdate:
        case kLoginTimeUpdate:
            return OnFriendUpdate(packet->opcode(), in);
        case kSendFlower:
            return OnSendFlowerRet(in);
        case kClaim:
            return OnReceiveFlowerRet(in);
        case kMyFlowerRecs:
            myFlowers_.recvFlowers = readFlowerRecs(in);
            return post(kFlowersChanged);
        case kMyFlowerNum:
            return OnAskFlowerNumRet(in);
        case kFriendFlowerRecs:
            return OnAskFriendRecvFlowerRecRet(in);
        case kFriendFlowerNum:
            return OnAskFriendFlowerNumRet(in);
    }
}

void RelationMgr::replace(RelationList list, const std::vector<Relation>& entries)
{
    Players listed;
    for (const Relation& entry : entries) {
        Relation& player = listed[entry.playerId];
        if (const Relation* known = find(list, entry.playerId)) player = *known;
        takeEntry(player, entry);
    }
    players(list) = std::move(listed);
    post(kRelationListChanged, list);
}

void RelationMgr::OnFriendListRet(PacketReader& in)
{
    const auto friends = in.list(in.u8(), [&] { return readFriendEntry(in); });
    const auto notices = in.list(in.u8(), [&] { return readFriendMsg(in); });
    friendMsgs_.insert(friendMsgs_.end(), notices.begin(), notices.end());
    replace(RelationList::friends, friends);
    post(kFriendListArrived);
    if (!notices.empty()) post(kFriendMsgArrived);  // the server tells them once, and it may have been the chat that asked
}

void RelationMgr::OnAddFriendRet(PacketReader& in)
{
    if (isRefused(kAddFriend, in)) return;
    const Relation entry = readFriendEntry(in);
    takeEntry(players(RelationList::friends)[entry.playerId], entry);
    post(kRelationListChanged, RelationList::friends);
    bool isOfInterest = false;
    post(kFriendAdded, isOfInterest);
    if (isOfInterest) tell(kAdded);
}

void RelationMgr::OnRemoveFriendRet(PacketReader& in)
{
    if (in.result() != 0) return;
    players(RelationList::friends).erase(in.u64());
    post(kRelationListChanged, RelationList::friends);
}

void RelationMgr::OnDetailRet(RelationList list, PacketReader& in)
{
    if (in.result() != 0) return;
    Relation* player = record(list, in.u64());
    if (!player) return;
    std::tie(player->level, player->job, player->prestige, player->arenaRank) =
        std::tuple{in.u8(), in.u8(), in.u32(), in.u32()};
    post(kRelationDetailArrived, RelationNews{list, player->playerId});
}

void RelationMgr::OnFriendEquipRet(PacketReader& in)
{
    if (in.result() != 0) return;
    const uint8_t source = in.u8();
    if (source == kOfFriend) OnEquipment(RelationList::friends, in);
    if (source == kOfGuildMember) post(kMemberEquipArrived, withEquipment({.playerId = in.u64()}, in));
}

void RelationMgr::OnEquipment(RelationList list, PacketReader& in)
{
    Relation* player = record(list, in.u64());
    if (!player) return;
    *player = withEquipment(*player, in);
    if (isWished(equipmentCode(list))) post(kRelationEquipArrived, RelationNews{list, player->playerId});
}

void RelationMgr::OnBeAddedFriendNotify(PacketReader& in)
{
    friendMsgs_.push_back(readFriendMsg(in));
    post(kFriendMsgArrived);
}

void RelationMgr::OnFriendUpdate(uint16_t code, PacketReader& in)
{
    Relation* player = record(RelationList::friends, in.u64());
    const uint32_t value = code == kLevelUpdate ? in.u8() : in.u32();
    if (!player) return;
    if (code == kLoginTimeUpdate) {
        player->offlineSeconds = value;
        return post(kRelationListChanged, RelationList::friends);
    }
    if (code == kLevelUpdate) player->level = uint8_t(value);
    if (code == kPrestigeUpdate) player->prestige = value;
    if (code == kArenaUpdate) player->arenaRank = value;
    post(kRelationChanged);
}

// --- replies about flowers

void RelationMgr::OnSendFlowerRet(PacketReader& in)
{
    if (isRefused(kSendFlower, in)) return;
    Relation* receiver = record(RelationList::friends, in.u64());
    const uint8_t level = in.u8();
    skipThirdFigure(in);
    const uint32_t sentToday = in.u32();
    if (receiver) {
        FlowerFigures::read(in).storeIn(receiver->flowers);
        auto& records = receiver->flowers.recvFlowers;
        records.push_back({level, hero().name, uint64_t(engine::wallSeconds())});
        if (records.size() > kShownFlowerRecs) records.erase(records.begin());
    }
    sentToday_ = sentToday;
    tell(kFlowersSent);
    post(kFlowersChanged);
}

void RelationMgr::OnReceiveFlowerRet(PacketReader& in)
{
    if (isRefused(kClaim, in)) return;
    const uint8_t tier = in.u8();
    const bool isClaimed = in.flag();
    FlowerFigures::read(in).storeIn(myFlowers_);
    if (tier < kTiers) claimed_[tier] = isClaimed;
    tell(kTierClaimed);
    post(kFlowersChanged);
}

void RelationMgr::OnAskFlowerNumRet(PacketReader& in)
{
    const auto figures = FlowerFigures::read(in);
    skipThirdFigure(in);
    const uint32_t sentToday = in.u32();
    claimed_ = std::array{in.flag(), in.flag(), in.flag()};
    sentToday_ = sentToday;
    figures.storeIn(myFlowers_);
    post(kFlowersChanged);
}

void RelationMgr::OnAskFriendRecvFlowerRecRet(PacketReader& in)
{
    Relation* player = record(RelationList::friends, in.u64());
    if (!player) return;
    player->flowers.recvFlowers = readFlowerRecs(in);
    post(kFlowersChanged);
}

void RelationMgr::OnAskFriendFlowerNumRet(PacketReader& in)
{
    Relation* player = record(RelationList::friends, in.u64());
    if (!player) return;
    const auto figures = FlowerFigures::read(in);
    skipThirdFigure(in);
    figures.storeIn(player->flowers);
    post(kFlowersChanged);
}

}  // namespace zav
