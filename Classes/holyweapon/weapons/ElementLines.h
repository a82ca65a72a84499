#pragma once
// A weapon's random attributes, each with the gem power that it has and needs, and below them the inlay stage that they reach.
// 196 x 135; it follows the weapon by itself.
#include "Components/windows/Form.h"

namespace zav {

struct HolyRandAttr;
struct PlayerHolyWeapon;

class ElementLines : public Form {
public:
    explicit ElementLines(uint64_t uid);

private:
    void setStonDisplay(const PlayerHolyWeapon& weapon);
    void addLine(float y, const PlayerHolyWeapon& weapon, const HolyRandAttr& attribute);
    void addStage(const PlayerHolyWeapon& weapon);
};

}  // namespace zav
