#pragma once
// The small pictures that the windows of the holy weapons share. Those windows hold the sheet "articaftRes".
#include "Components/windows/Form.h"
#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

inline constexpr engine::Size kWeaponCell{49, 49};

engine::Ref<engine::Sprite> weaponIcon(uint64_t uid);                   // empty when there is no such weapon
engine::Ref<engine::Sprite> markedIcon(const HolyWeaponTemplate& row);  // a custom-made one says so in its corner

// A padlock, shut or open, both under this name.
void addLock(Form& form, engine::Point at, const std::string& name, const std::function<bool()>& isLocked,
             const std::function<void()>& onTap);
engine::Sprite* addArrow(Form& form, engine::Point at, float scale);  // to the right

}  // namespace zav
