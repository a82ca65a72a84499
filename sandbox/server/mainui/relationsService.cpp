// Friends and flowers. Every role can make friends of the sample players; those who are online are near him.
#include "mainui/friends/FlowerTemplateMgr.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/mainui/mainui.h"
#include "sandbox/server/mainui/players.h"

namespace zav::sandbox {

namespace {

enum Result : uint16_t {
    kDone,
    kNoSuchPlayer = 1575,
    kIsFriend,
    kIsHimself,
    kNoGiftLeft = 1580,
    kNoSilver,
    kNoGold,
    kNoFriend,
    kTooFewFlowers,
    kClaimedBefore,
    kGiftNeedsVip,
    kTierNeedsVip,
};
constexpr size_t kKeptGifts = 5;

struct Gift {
    uint8_t level = 0;
    std::string sender;
    int64_t time = 0;
    SAVED(level, sender, time)
};

XmlRow flowerRow(int section, int wireLevel) { return rowWith(worldTable("flower").child(section), "level", wireLevel + 1); }
SendFlowerTemplate giftOf(int level) { return SendFlowerTemplate::read(flowerRow(2, level)); }

struct Vase {
    uint32_t flowers = 0, charm = 0;
    std::vector<Gift> gifts;
    SAVED(flowers, charm, gifts)

    void add(Gift gift)
    {
        flowers += uint32_t(giftOf(gift.level).flowernum);
        charm += uint32_t(giftOf(gift.level).rewardfame);
        if (gifts.size() >= kKeptGifts) gifts.erase(gifts.begin());
        gifts.push_back(std::move(gift));
    }
    void writeGifts(Request& to) const
    {
        to.u32(uint32_t(gifts.size())).list(gifts, [](Request& out, const Gift& gift) {
            out.u8(gift.level).shortText(gift.sender).u64(uint64_t(gift.time));
        });
    }
};

struct Relations {
    static constexpr const char* key = "relations";
    std::set<uint64_t> friends;
    std::vector<uint64_t> notices;  // that come with the next list
    Vase own;
    std::map<uint64_t, Vase> vases;  // of the friends
    uint32_t sentToday = 0;
    std::set<int> claimed;
    SAVED(friends, notices, own, vases, sentToday, claimed)
};

Relations& relations(Visit& visit) { return visit.kept<Relations>(); }

// --- the lists

void writeNearby(Request& out, const SamplePlayer& one)
{
    out.u64(one.id).u32(one.templateId).shortText(one.name).u32(one.secondsAway);
}

void writeFriend(Request& out, uint64_t id)
{
    writeNearby(out, *samplePlayer(id));
    out.u8(samplePlayer(id)->isOnline);
}

void writeNotice(Request& out, uint64_t id) { out.u64(id).shortText(samplePlayer(id)->name); }

void listFriends(PacketReader&, Visit& visit)
{
    Relations& all = relations(visit);
    visit.send(280).u8(all.friends.size()).list(all.friends, writeFriend).u8(all.notices.size()).list(all.notices, writeNotice);
    all.notices.clear();
}

void listNearby(PacketReader&, Visit& visit)
{
    std::vector<SamplePlayer> near(kSamplePlayers.begin(), kSamplePlayers.end());
    std::erase_if(near, [](const SamplePlayer& one) { return !one.isOnline; });
    visit.send(285).u8(near.size()).list(near, writeNearby);
}

void addFriend(PacketReader& in, Visit& visit)
{
    const bool isByName = in.flag();
    const std::string name = isByName ? in.text() : "";
    const SamplePlayer* player = isByName ? samplePlayer(name) : samplePlayer(in.u64());
    if (name == visit.role().name) return visit.refuse(281, kIsHimself);
    if (!player) return visit.refuse(281, kNoSuchPlayer);
    if (!relations(visit).friends.insert(player->id).second) return visit.refuse(281, kIsFriend);
    Request& reply = visit.send(281);
    reply.u16(kDone);
    writeFriend(reply, player->id);
}

void removeFriend(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    if (!relations(visit).friends.erase(id)) return visit.refuse(282, kNoFriend);
    visit.send(282).u16(kDone).u64(id);
}

Handler detail(uint16_t code)
{
    return [code](PacketReader& in, Visit& visit) {
        const SamplePlayer* one = samplePlayer(in.u64());
        if (!one) return visit.refuse(code, kNoSuchPlayer);
        const unsigned job = rowWith(worldTable("partner").child(1), "id", one->templateId)["class"];
        visit.send(code).u16(kDone).u64(one->id).u8(one->level).u8(job).u32(one->prestige).u32(one->arenaRank);
    };
}

// Only that of friends and guild members has a source.
Handler equipment(uint16_t code, bool hasSource)
{
    return [=](PacketReader& in, Visit& visit) {
        const SamplePlayer* one = samplePlayer(in.u64());
        const uint8_t source = hasSource ? in.u8() : 0;
        if (!one) return visit.refuse(code, kNoSuchPlayer);
        Request& reply = visit.send(code);
        reply.u16(kDone);
        if (hasSource) reply.u8(source);
        reply.u64(one->id);
        writeEquipment(reply, *one);
    };
}

// --- flowers

Result payForGift(Visit& visit, const SendFlowerTemplate& gift)
{
    if (relations(visit).sentToday >= uint32_t(worldTable("flower").child(1)["time"])) return kNoGiftLeft;
    if (int(visit.role().vipLevel) < gift.needviplevel) return kGiftNeedsVip;
    if (gift.usedcoin > 0) return visit.pay(&Role::silver, uint32_t(gift.usedcoin)) ? kDone : kNoSilver;
    return visit.pay(&Role::gold, uint32_t(gift.usedgold)) ? kDone : kNoGold;
}

void giveFlowers(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    const uint8_t level = in.u8();
    const SendFlowerTemplate gift = giftOf(level);
    Relations& all = relations(visit);
    if (!all.friends.contains(id)) return visit.refuse(310, kNoFriend);
    if (const Result refusal = payForGift(visit, gift)) return visit.refuse(310, refusal);

    Vase& vase = all.vases[id];
    vase.add({level, visit.role().name, visit.now()});
    visit.send(310).u16(kDone).u64(id).u8(level).u32(0).u32(++all.sentToday).u32(vase.flowers).u32(vase.charm);
    visit.give(RewardType::fame, uint32_t(gift.rewardfame));
    const auto buff = uint32_t(gift.rewardbuff);
    const uint32_t effect = rowWith(worldTable("scenebuf").child(1), "id", buff)["effectnum"];
    setBuff(visit, buff, buffValue(visit, buff) + effect);
    countDeed(visit, Deed::flowersSent);
}

void claim(PacketReader& in, Visit& visit)
{
    const uint8_t index = in.u8();
    const auto tier = ReceiveFlowerTemplate::read(flowerRow(3, index));
    Relations& all = relations(visit);
    if (int(visit.role().vipLevel) < tier.needviplevel) return visit.refuse(311, kTierNeedsVip);
    if (int(all.own.flowers) < tier.flowernum) return visit.refuse(311, kTooFewFlowers);
    if (!all.claimed.insert(index).second) return visit.refuse(311, kClaimedBefore);
    visit.send(311).u16(kDone).u8(index).u8(true).u32(all.own.flowers).u32(all.own.charm);
    visit.give(RewardType::fame, uint32_t(tier.rewardfame));
}

void tellOwnFlowers(PacketReader&, Visit& visit)
{
    const Relations& all = relations(visit);
    Request& reply = visit.send(313);
    reply.u32(all.own.flowers).u32(all.own.charm).u32(0).u32(all.sentToday);
    for (int tier = 0; tier < 3; ++tier) reply.u8(all.claimed.contains(tier));
}

void tellFriendsGifts(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    Request& reply = visit.send(314);
    reply.u64(id);
    if (relations(visit).friends.contains(id)) relations(visit).vases[id].writeGifts(reply);
}

void tellFriendsFlowers(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    Relations& all = relations(visit);
    Request& reply = visit.send(315);
    reply.u64(id);
    if (all.friends.contains(id)) reply.u32(all.vases[id].flowers).u32(all.vases[id].charm).u32(0);
}

void setUpVeteran(Role& role, Realm& realm)
{
    const auto& [talker, closest, absent, tea, angler, deer] = kSamplePlayers;
    Relations& all = role.part<Relations>();
    all.friends = {closest.id, absent.id, tea.id};
    all.notices = {deer.id};
    all.own.add({0, absent.name, realm.now() - 4 * kDay});
    all.own.add({1, closest.name, realm.now() - kDay});
    all.own.add({0, tea.name, realm.now()});
    all.vases[closest.id].add({2, talker.name, realm.now() - 2 * kDay});
    all.vases[closest.id].add({0, angler.name, realm.now() - kDay});
}

}  // namespace

void addHeroAsFriend(Visit& visit, const SamplePlayer& player) { writeNotice(visit.send(291), player.id); }

const Service& relationsService()
{
    static const Service service{
        .handlers = {{280, listFriends},
                     {281, addFriend},
                     {282, removeFriend},
                     {283, detail(283)},
                     {284, equipment(284, true)},
                     {285, listNearby},
                     {286, detail(286)},
                     {287, equipment(287, false)},
                     {288, [](PacketReader&, Visit&) {}},  // nobody would read the answer
                     {310, giveFlowers},
                     {311, claim},
                     {312, [](PacketReader&, Visit& visit) { relations(visit).own.writeGifts(visit.send(312)); }},
                     {313, tellOwnFlowers},
                     {314, tellFriendsGifts},
                     {315, tellFriendsFlowers}},
        .veteran = setUpVeteran,
        .newDay = [](Visit& visit) { relations(visit).sentToday = 0; },
        .commands = {{"befriend",
                      [](Visit& visit, int64_t which) {
                          addHeroAsFriend(visit, kSamplePlayers[size_t(which) % kSamplePlayers.size()]);
                      }}},
    };
    return service;
}

}  // namespace zav::sandbox
