#include "sandbox/server/Visit.h"

#include "sandbox/server/Service.h"

#include <algorithm>
#include <climits>
#include <sstream>

namespace zav::sandbox {

namespace {
// By their numbers in message 10.
constexpr Property kProperties[] = {&Role::gold,
                                    &Role::silver,
                                    &Role::vigour,
                                    &Role::insight,
                                    &Role::fame,
                                    &Role::initiative,
                                    nullptr,
                                    &Role::ninjaSoul,
                                    &Role::power,
                                    &Role::uniqueSkill,
                                    &Role::rankLevel,
                                    &Role::vipLevel,
                                    nullptr,
                                    &Role::vigourBought,
                                    &Role::recharged,
                                    &Role::beastSoul,
                                    &Role::rechargedForGift,
                                    &Role::shadowPills};

const std::map<RewardType, Property> kMoney = {{RewardType::gold, &Role::gold},
                                               {RewardType::secondGold, &Role::gold},
                                               {RewardType::silver, &Role::silver},
                                               {RewardType::fame, &Role::fame},
                                               {RewardType::insight, &Role::insight},
                                               {RewardType::energy, &Role::vigour},
                                               {RewardType::ninjaSoul, &Role::ninjaSoul},
                                               {RewardType::beastSoul, &Role::beastSoul},
                                               {RewardType::shadowPill, &Role::shadowPills}};

enum : uint8_t { oneByOne, fullList };  // how message 770 opens its modules
constexpr uint16_t kLoggedInElsewhere = 6;
constexpr int kMostLevelsAtOnce = 2;  // of a task; after a greater leap only the last module is announced

XmlRow levelRow(int level) { return rowWith(worldTable("exp"), "level", level); }

// The icons of the higher modules come with the level, unannounced.
void sendModules(Visit& visit, uint8_t mode, std::vector<int> modules)
{
    constexpr int kLastAnnounced = 33;
    std::erase_if(modules, [](int module) { return module > kLastAnnounced; });
    if (!modules.empty()) visit.send(770).u8(mode).u8(modules.size()).list(modules, [](Request& out, int m) { out.u8(m); });
}
}  // namespace

Role& Visit::role() const
{
    Role* role = realm.find(roleId_);
    if (!role) throw std::runtime_error("no role is in the world");
    return *role;
}

void Visit::enter(Role& role)
{
    leave();
    roleId_ = role.id;
    realm.enterGame(role);
    played_ = role.played;
}

void Visit::leave()
{
    roleId_ = 0;
    lastSecond_ = 0;
    passing_ = Parts();
}

bool Visit::isTakenOver() const { return roleId_ != 0 && (!isInWorld() || role().played != played_); }

std::vector<PacketPtr> Visit::takePackets()
{
    std::vector<PacketPtr> packets;
    for (Request& packet : unsent_) packets.push_back(packet.packet());
    unsent_.clear();
    return packets;
}

void Visit::set(Property property, uint32_t value)
{
    role().*property = value;
    const auto number = std::ranges::find(kProperties, property);
    if (number != std::end(kProperties)) send(10).u8(1).u8(unsigned(number - kProperties)).u32(value);
}

bool Visit::pay(Property property, uint32_t amount)
{
    if (role().*property < amount) return false;
    if (amount > 0) set(property, role().*property - amount);
    return true;
}

void Visit::give(const RewardVO& reward)
{
    const auto type = RewardType(reward.type);
    if (kMoney.contains(type)) return add(kMoney.at(type), reward.count);
    if (type == RewardType::experience) return gainExperience(reward.count);
    for (const Service* service : services())
        if (service->gifts.contains(type)) service->gifts.at(type)(*this, reward);
}

void Visit::gainExperience(uint32_t amount)
{
    Role& hero = role();
    const int before = hero.level;
    hero.experience += amount;
    while (levelRow(hero.level + 1) && hero.experience >= uint32_t(levelRow(hero.level)["exp"]))
        hero.experience -= uint32_t(levelRow(hero.level++)["exp"]);
    announceGrowth(amount, before);
}

void Visit::setLevel(int level)
{
    while (level > 1 && !levelRow(level)) --level;
    role().experience = 0;
    announceGrowth(0, std::exchange(role().level, uint8_t(std::max(level, 1))));
}

void Visit::announceGrowth(uint32_t experience, int levelBefore)
{
    for (const Service* service : services())
        if (service->grown) service->grown(*this, experience, levelBefore);
    std::vector<int> opened = modulesThatOpen(levelBefore, role().level);
    std::erase_if(opened, [this](int module) { return !role().modules.insert(module).second; });
    sendModules(*this, role().level > levelBefore + kMostLevelsAtOnce ? fullList : oneByOne, opened);
}

void Visit::openModule(int wanted)
{
    std::vector<int> opened = modulesThatOpen(0, INT_MAX);
    std::erase_if(opened, [=, this](int id) { return (wanted != 0 && wanted != id) || !role().modules.insert(id).second; });
    sendModules(*this, wanted == 0 ? fullList : oneByOne, opened);
}

void Visit::keepTime()
{
    if (isTakenOver()) {
        leave();
        send(kLoggedInElsewhere);
    }
    if (!isInWorld() || std::exchange(lastSecond_, now()) == now()) return;
    const auto weekOf = [](int64_t day) { return (day + 3) / 7; };  // the epoch began on a Thursday
    const int64_t today = realm.today(), last = std::exchange(role().day, today);
    for (const Service* service : services()) {
        if (last != today && service->newDay) service->newDay(*this);
        if (weekOf(last) != weekOf(today) && service->newWeek) service->newWeek(*this);
        if (service->tick) service->tick(*this);
    }
}

bool Visit::obey(const std::string& line)
{
    std::string word;
    int64_t number = 0;
    std::istringstream(line) >> word >> number;
    for (const Service* service : services()) {
        if (!service->commands.contains(word)) continue;
        service->commands.at(word)(*this, std::clamp<int64_t>(number, 0, INT32_MAX));
        keepTime();
        return true;
    }
    return false;
}

void writeReward(Request& out, const RewardVO& reward)
{
    out.u8(reward.type).u32(reward.value).u32(reward.count).u32(reward.extra);
}

void writeRewards(Request& out, const std::vector<RewardVO>& rewards) { out.u8(rewards.size()).list(rewards, writeReward); }

}  // namespace zav::sandbox
