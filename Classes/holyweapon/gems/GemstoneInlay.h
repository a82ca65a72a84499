#pragma once
// The left half of the inlay window, 206 x 237: a weapon, its holes, and what their gems switch on. A tap on a gem shows its
// tip; carried to the bag it comes out.
#include "Components/windows/Form.h"

#include <optional>

namespace zav {

struct Press;

class GemstoneInlay : public Form {
public:
    GemstoneInlay(uint64_t uid, float bagBeginsAt);  // an x of its own

    std::optional<uint8_t> holeInLineWith(engine::Point inWorld) const;  // at any height
    engine::Node* firstHole() const { return holes_.empty() ? nullptr : holes_[0]; }

private:
    void setStoneCisternDisplay(size_t count);
    uint32_t gemIn(uint64_t hole) const;
    std::optional<uint64_t> filledHoleAt(engine::Point at) const;
    bool takeOutIfOverBag(const Press& press) const;

    const uint64_t uid_;
    const float bagBeginsAt_;
    std::vector<engine::Node*> holes_;
};

}  // namespace zav
