#pragma once
// The general rules of the game, one base for each group of tables: ConfigData::GetPartnerTpl(3). All is static. The tables are
// read at start, before the player is let on; which files when, says TableFiles.h.
#include "core/config/ArenaTables.h"
#include "core/config/FightTables.h"
#include "core/config/FigureTables.h"
#include "core/config/ForbiddanceTables.h"
#include "core/config/PartnerTables.h"
#include "core/config/QuizTables.h"
#include "core/config/RuleTables.h"
#include "core/config/WelfareTables.h"

namespace zav {

struct ConfigData : PartnerTables, ArenaTables, QuizTables, WelfareTables, ForbiddanceTables, RuleTables {
    static void loadConfig();      // first pass
    static void loadConfigStep();  // second pass: the tables of the features

    // What MapModelLocator answers too.
    static auto getNpcModeConfigByID(uint32_t id) { return FigureTables::getNpcModeConfigByID(id); }
    static auto GetNpcCfgByID(uint32_t id) { return FigureTables::GetNpcCfgByID(id); }
    static auto getNpcPartnerByID(uint32_t id) { return FigureTables::getNpcPartnerConfig(id); }
    static auto getSkillConfigByID(uint32_t id) { return FightTables::getSkillVO(id); }
    static auto getSkillDisplayConfigByID(uint32_t id) { return FightTables::getSkillDisplayVO(id); }
    static auto getBuffEffectConfigByID(uint32_t id) { return FightTables::getBuffEffectVO(id); }
};

}  // namespace zav
