#include "holyweapon/BagPlaces.h"

#include <algorithm>

namespace zav {

std::optional<size_t> BagPlaces::follow(const std::vector<uint64_t>& held)
{
    for (uint64_t& uid : uids_)
        if (std::ranges::find(held, uid) == held.end()) uid = 0;

    std::optional<size_t> newest;
    for (const uint64_t uid : held) {
        if (std::ranges::find(uids_, uid) != uids_.end()) continue;
        newest = size_t(std::ranges::find(uids_, 0u) - uids_.begin());
        if (*newest == uids_.size()) uids_.emplace_back();
        uids_[*newest] = uid;
    }
    return newest;
}

}  // namespace zav
