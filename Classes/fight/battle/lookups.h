#pragma once
// What the tables and the screen say about the fighters and skills of a report.
#include "Net/messages/BattleReport.h"
#include "engine/base/Geometry.h"

namespace zav {

struct ConfigNpcModelVO;
struct ConfigSkillDisplayVO;

inline constexpr uint32_t kBlessing = 399998;  // the buff effect that the hero wears in a kBlessedFight

inline bool isSlot(int slot) { return slot >= 1 && slot <= 2 * kSlotsASide; }
inline bool isOnTheRight(int slot) { return slot > kSlotsASide; }
engine::Point slotPoint(int slot);  // where its fighter's feet are
int slotDepth(int slot);

// Both are null when a table lacks a row on the way.
const ConfigNpcModelVO* getConfigNpcModelVO(const FightMsgVO& report, const Friends& fighter);
const ConfigSkillDisplayVO* getSkillDisplayBySkillId(uint32_t skillId);

bool isNamed(const FightMsgVO& report, const Friends& fighter);  // after a player: a leader, or one who was lent
std::string nameOf(const FightMsgVO& report, const Friends& fighter);
std::string getJuezhaoName(const FightMsgVO& report, const Friends& fighter);  // of his active skill

bool yieldsNinjaSoul(const FightMsgVO& report);

}  // namespace zav
