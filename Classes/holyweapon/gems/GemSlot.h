#pragma once
// A gem in its setting, with the count in the corner and the name below. Its place is its middle.
#include "Components/windows/Form.h"
#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

engine::Ref<engine::Sprite> gemPicture(uint32_t gemId);  // empty when there is no such gem

class GemSlot : public engine::Node {  // its window holds the sheet "gamstone"
public:
    GemSlot();
    void show(const ElementStone& stack);  // one without gems empties it

private:
    engine::Sprite* icon_;
    ShaderLabelFX *count_, *name_;
};

}  // namespace zav
