#pragma once
// One reward of a level-up award, over its name and amount. A tap tells what it is. Its place is the middle of the picture.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

#include <optional>

namespace zav {

struct AwardPart {
    RewardVO reward;
    std::string name, amount;
    std::string icon = {};  // none: it is a mark, whose frames play

    static std::optional<AwardPart> of(const RewardVO& reward);  // none when there is nothing to show
};

class AwardIcon : public Form {
public:
    explicit AwardIcon(const AwardPart& part);

private:
    void showTip(const AwardPart& part);
};

}  // namespace zav
