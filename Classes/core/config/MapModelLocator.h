#pragma once
// The world of the game, one base for each group of tables: MapModelLocator::getMapInfoByMapId(101). All is static. Most tables
// are read at start, before the player is let on, some when they are first asked for; which files when, says TableFiles.h.
#include "core/config/BossTables.h"
#include "core/config/FightTables.h"
#include "core/config/FigureTables.h"
#include "core/config/MapTables.h"
#include "core/config/PlotTables.h"
#include "core/config/RebornTables.h"
#include "core/config/TaskTables.h"

namespace zav {

struct MapModelLocator : MapTables, FigureTables, FightTables, TaskTables, PlotTables, BossTables, RebornTables {
    static void loadAllMapConfig();  // third pass
    static void loadAllNpcConfig();  // fourth pass
};

}  // namespace zav
