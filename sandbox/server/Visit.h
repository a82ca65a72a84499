#pragma once
// One connection to the practice server, as a handler sees it: whose role plays, and how to answer. Packets go out in the order
// in which they were begun, so begin the reply before paying when it has to come first:
//
//     void buyVigour(PacketReader&, Visit& visit)
//     {
//         if (!visit.pay(&Role::gold, 20)) return visit.refuse(520, kTooLittleGold);  // pushes the new gold
//         visit.give(RewardType::energy, 40);
//         visit.send(520).u16(0).u16(++visit.role().vigourBought);
//     }
#include "Net/PacketIo.h"
#include "sandbox/server/Realm.h"

#include <deque>

namespace zav::sandbox {

using Property = uint32_t Role::*;

class Visit {
public:
    explicit Visit(Realm& realm) : realm(realm) {}

    Realm& realm;
    std::string user = {};  // "" until the login
    uint16_t area = 0;

    bool isInWorld() const { return realm.find(roleId_) != nullptr; }
    Role& role() const;  // throws before one is chosen
    void enter(Role& role);
    void leave();
    int64_t now() const { return realm.now(); }
    uint32_t secondsUntil(int64_t time) const { return time > now() ? uint32_t(time - now()) : 0; }

    template <class T>
    T& kept()  // a feature's part of the role
    {
        return role().part<T>();
    }
    template <class T>
    T& passing()  // ends with the role's visit
    {
        return passing_.get<T>();
    }

    // --- to the client
    Request& send(uint16_t code) { return unsent_.emplace_back(code, 0); }
    void refuse(uint16_t code, uint16_t result) { send(code).u16(result); }
    std::vector<PacketPtr> takePackets();

    // --- changes of the role, each told to the client
    void set(Property property, uint32_t value);
    void add(Property property, uint32_t amount) { set(property, role().*property + amount); }
    bool pay(Property property, uint32_t amount);  // false, and nothing is taken, when he has less
    void give(const RewardVO& reward);             // things go to the feature that keeps their kind
    void give(RewardType type, uint32_t count, uint32_t id = 0) { give({.type = uint8_t(type), .value = id, .count = count}); }
    void setLevel(int level);
    void openModule(int module);  // 0: all

    void keepTime();                     // a new day, what has run out, and the end when another game has taken the role
    bool obey(const std::string& line);  // "setgold 500"; false when it is no command

private:
    void gainExperience(uint32_t amount);
    void announceGrowth(uint32_t experience, int levelBefore);

    bool isTakenOver() const;

    uint64_t roleId_ = 0;
    int played_ = 0;  // the role's, when he entered
    int64_t lastSecond_ = 0;
    Parts passing_;
    std::deque<Request> unsent_;
};

void writeReward(Request& out, const RewardVO& reward);                 // as Util::parseRewardVO reads it, without an id
void writeRewards(Request& out, const std::vector<RewardVO>& rewards);  // with a count of one byte

}  // namespace zav::sandbox
