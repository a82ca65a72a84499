#pragma once
// Which uid lies in which cell of an open bag. Nothing moves under the player's hand: what has gone leaves a gap, and what is
// new takes the first one.
#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

namespace zav {

class BagPlaces {
public:
    uint64_t at(size_t cell) const { return cell < uids_.size() ? uids_[cell] : 0; }  // 0: empty
    void clear() { uids_.clear(); }
    std::optional<size_t> follow(const std::vector<uint64_t>& held);  // gives the cell of the last newcomer

private:
    std::vector<uint64_t> uids_;
};

}  // namespace zav
