#pragma once
// A short word of the guide in the lower right corner. The game goes on around it, and it leaves by itself.
#include "Components/windows/TouchPanel.h"

namespace zav {

class BackPlane;

class GuideTipLayer : public TouchPanel {
public:
    enum class Offers { nothing, wayToShop };  // with the offer it stays longer, and no touch closes it
    explicit GuideTipLayer(const std::string& words, Offers offers = Offers::nothing);

    void setBackScale(float scale);  // of her panel: the words keep their size. At 1 it takes every touch

    bool touchBegan(const engine::Touch& touch) override;

private:
    BackPlane* back_;
    bool isArmed_ = false;  // a touch closes it
};

}  // namespace zav
