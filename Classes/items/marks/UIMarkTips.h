#pragma once
// The small box that describes a mark.
//
//     add(UIMarkTips::ofKind(markId))->hangFrom(touch.position);
#include "Components/windows/HangingTip.h"

#include <cstdint>
#include <string>
#include <vector>

namespace zav {

class UIMarkTips : public HangingTip {
public:
    struct Words {
        std::string text;
        float fontSize;
        engine::Color color = engine::kWhite;
    };
    using Lines = std::vector<std::vector<Words>>;  // from the top

    // Of a mark that is not known the box is empty.
    static engine::Ref<UIMarkTips> ofKind(uint32_t markId, engine::Color nameColor = engine::kWhite);
    static engine::Ref<UIMarkTips> ofOwned(uint64_t uid);  // with its experience and what is still locked
    explicit UIMarkTips(const Lines& lines);
};

}  // namespace zav
