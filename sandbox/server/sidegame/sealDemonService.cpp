// The sealing of the demon. A round begins with six seats taken; once the hero sits, a guild mate arrives every few seconds.
#include "activity/helper/tiles.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/guild/guilds.h"
#include "sandbox/server/mainui/mainui.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, tooLittleGold = 2, notAllowed = 15 };
enum Owl : uint16_t { sealedOwl = 133, helpedOwl };
constexpr uint8_t kArrivals = 1;
constexpr size_t kSeats = 9;
constexpr int kRewardsADay = 3, kSecondsBetweenArrivals = 6;

struct Seated {
    uint64_t id = 0;  // 0: hired
    std::string name = {};
    uint32_t templateId = 0;
    bool isRewarded = false;
};

Seated sample(size_t index, bool isRewarded = true)
{
    const SamplePlayer& player = kSamplePlayers[index];
    return {player.id, player.name, player.templateId, isRewarded};
}

struct Round {
    std::vector<Seated> seats{sample(0), sample(1), {}, sample(3, false), sample(4), sample(5)};
    std::vector<Seated> toCome{{800101, "折柳", 4, true}, {800102, "听松", 3, true}};
    int64_t nextComesAt = 0;  // 0 until the hero sits
};

struct Today {
    static constexpr const char* key = "sealDemon";
    int rewards = 0;
    SAVED(rewards)
};

XmlRow rules() { return worldTable("outmonster").child(1).child(1); }
bool earnsReward(Visit& visit) { return visit.kept<Today>().rewards < kRewardsADay; }

bool maySeal(Visit& visit)
{
    const Guild* guild = guildOf(visit);
    return guild && guild->level >= int(rules()["familylevel"]);
}

void writeSeated(Request& out, const Seated& one) { out.u64(one.id).text(one.name).u32(one.templateId).u8(one.isRewarded); }

void tellState(PacketReader&, Visit& visit)
{
    if (!maySeal(visit)) return visit.refuse(625, notAllowed);
    const std::vector<Seated>& seats = visit.passing<Round>().seats;
    visit.send(625).u16(done).u8(earnsReward(visit)).u8(seats.size()).list(seats, writeSeated);
}

void sealIfFull(Visit& visit)
{
    if (visit.passing<Round>().seats.size() < kSeats) return;
    const Round round = std::exchange(visit.passing<Round>(), {});
    const auto hero = std::ranges::find(round.seats, visit.role().id, &Seated::id);
    if (hero == round.seats.end()) return;
    std::string others;
    for (const Seated& one : round.seats)
        if (one.id != 0 && one.id != hero->id) others += (others.empty() ? "" : "、") + one.name;
    if (!hero->isRewarded) return postBulletin(visit, {helpedOwl, {others}});
    ++visit.kept<Today>().rewards;
    visit.give(RewardType::fame, rules()["reward"]);
    postBulletin(visit, {sealedOwl, {std::string(rules()["reward"]), others}});
}

void join(PacketReader& in, Visit& visit)
{
    const bool isHired = in.flag();
    const Role& hero = visit.role();
    Round& round = visit.passing<Round>();
    if (!maySeal(visit)) return visit.refuse(626, notAllowed);
    if (!isHired && round.nextComesAt != 0) return visit.refuse(626, failed);
    if (isHired && !visit.pay(&Role::gold, rules()["gold"])) return visit.refuse(626, tooLittleGold);
    round.seats.push_back(isHired ? Seated() : Seated{hero.id, hero.name, hero.templateId, earnsReward(visit)});
    if (!isHired) round.nextComesAt = visit.now() + kSecondsBetweenArrivals;
    visit.send(626).u16(done).u8(round.seats.size()).u8(round.seats.size() == kSeats);
    sealIfFull(visit);
}

void letNextArrive(Visit& visit)
{
    Round& round = visit.passing<Round>();
    if (round.nextComesAt == 0 || round.nextComesAt > visit.now()) return;
    round.nextComesAt = visit.now() + kSecondsBetweenArrivals;
    round.seats.push_back(round.toCome.back());
    round.toCome.pop_back();
    Request& push = visit.send(627);
    push.u8(kArrivals).u8(1);
    writeSeated(push, round.seats.back());
    sealIfFull(visit);
}

HubTile tile(Visit& visit)
{
    return {.count = uint8_t(visit.kept<Today>().rewards), .limit = kRewardsADay, .time = !maySeal(visit)};
}

}  // namespace

const Service& sealDemonService()
{
    static const Service service{
        .handlers = {{625, tellState}, {626, join}},
        .newDay = [](Visit& visit) { visit.kept<Today>() = {}; },
        .tick = letNextArrive,
        .tiles = {{int(GuildActivity::sealDemon), tile}},
    };
    return service;
}

}  // namespace zav::sandbox
