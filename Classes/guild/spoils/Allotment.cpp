#include "guild/spoils/Allotment.h"

#include <algorithm>

namespace zav {

void Allotment::addMember(uint64_t roleId, uint8_t bags)
{
    shares_[roleId] = bags;
    arrows_[roleId] = {};
}

void Allotment::give(uint64_t roleId, int more)
{
    shares_.at(roleId) = uint8_t(shares_.at(roleId) + more);
    UpdateMemberArrowState();
}

int Allotment::bagsLeft() const
{
    int left = bags_;
    for (const auto& [roleId, bags] : shares_) left -= bags;
    return left;
}

void Allotment::UpdateMemberArrowState()
{
    const int left = bagsLeft();
    for (const auto& [roleId, has] : shares_) {
        const int couldHave = std::min(has + left, most_);
        Arrows& arrows = arrows_[roleId];
        if (bags_ == 0 || couldHave <= 0 || (couldHave == least_ && has == 1))
            arrows = {};
        else if (couldHave != least_)  // at the least they stay as they were
            arrows = {.fewer = has != 1, .more = has == 1 || has != couldHave};
    }
}

}  // namespace zav
