#pragma once
// The modules that open the parts of the team's windows, for PlayerDataProxy::isModuleOpen().

namespace zav {

inline constexpr int kStrengthenModule = 1, kUniqueSkillModule = 2, kFormationModule = 3, kTrainingModule = 5,
                     kEsotericModule = 6, kMarksModule = 12, kInheritModule = 13, kGoldPillModule = 14, kBeastPowerModule = 24,
                     kPropertiesModule = 28, kHolyWeaponModule = 29;

}  // namespace zav
