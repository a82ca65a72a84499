#pragma once
// A stronghold between the banners of its attackers and its defenders, as things stand now. Its place is its middle.
#include "Components/windows/Form.h"

namespace zav {

class FBStrongHoldIcon : public Form {
public:
    explicit FBStrongHoldIcon(uint32_t holdId, std::function<void()> onTap = {});  // named "hold3"

    static engine::Ref<engine::Sprite> createIcon(uint32_t holdId);  // the building alone

private:
    void addBanner(float y, std::string_view frame, const std::string& family, bool hasWon);
};

}  // namespace zav
