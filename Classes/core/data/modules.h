#pragma once
// The functions of the game that open one after another, as the server and "Config/functionunlock.dat" number them. For
// PlayerDataProxy::isModuleOpen().

namespace zav {

inline constexpr int kStrengthenModule = 1, kUniqueSkillModule = 2, kFormationModule = 3, kTrainingModule = 5,
                     kEsotericModule = 6, kVigourModule = 8, kGoldTouchModule = 9, kSweepModule = 11, kMarksModule = 12,
                     kInheritModule = 13, kGoldPillModule = 14, kHelperModule = 15, kFriendsModule = 21, kRecruitModule = 22,
                     kBeastPowerModule = 24, kGuildModule = 25, kEscortModule = 26, kTrainingGroundModule = 27,
                     kPropertiesModule = 28, kHolyWeaponModule = 29, kGemModule = 33,
                     kLevelGuideModule = 100;  // a level sets off its guide; nothing is announced

}  // namespace zav
