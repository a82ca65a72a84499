#pragma once
// The guide herself, blinking, on a light panel for her words.
#include "Components/windows/Form.h"

namespace zav {

class BackPlane : public Form {
public:
    static constexpr engine::Size kSize{340, 180};
    static constexpr ColorStyle kInk = 1;

    enum class Side { left, right };  // on which she stands
    explicit BackPlane(Side side = Side::left);
};

// "Touch to go on", in red.
engine::Ref<engine::Node> closingHint();

}  // namespace zav
