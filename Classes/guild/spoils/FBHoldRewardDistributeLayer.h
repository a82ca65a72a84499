#pragma once
// The guild's own hold. For guild funds its leader hands its yield out to all members.
#include "Components/windows/Form.h"

namespace zav {

class FBHoldRewardDistributeLayer : public Form {
public:
    FBHoldRewardDistributeLayer(engine::Size size, uint32_t holdId);

private:
    float addLine(float y, const std::vector<std::string>& items, ColorStyle color);  // gives the place after them
};

}  // namespace zav
