#pragma once
// The bags of one battle while the leader shares them out. Everybody begins with one, and keeps it.
#include <cstdint>
#include <map>

namespace zav {

class Allotment {
public:
    struct Arrows {
        bool fewer = false, more = false;
    };
    Allotment(int bags, int least, int most) : bags_(bags), least_(least), most_(most) {}  // the limits are for one member

    void addMember(uint64_t roleId, uint8_t bags);
    void give(uint64_t roleId, int more);
    void UpdateMemberArrowState();  // once, after the last member

    const std::map<uint64_t, uint8_t>& shares() const { return shares_; }
    Arrows arrowsOf(uint64_t roleId) const { return arrows_.at(roleId); }
    int bagsLeft() const;  // below 0 when there are more members than bags
    bool isComplete() const { return bags_ > 0 && bagsLeft() == 0; }

private:
    const int bags_, least_, most_;
    std::map<uint64_t, uint8_t> shares_;
    std::map<uint64_t, Arrows> arrows_;
};

}  // namespace zav
