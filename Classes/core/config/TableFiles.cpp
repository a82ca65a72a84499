#include "core/config/TableFiles.h"

#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/text/Language.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <set>

namespace zav {

namespace {

enum class Pass { rules, maps, figures, none };  // none: read before the passes, or when first asked for

struct CoreTable {
    Pass pass;
    const char* file;
    bool (*load)();
};

const CoreTable kCoreTables[] = {
    {Pass::rules, "Config/partner.dat", ConfigData::loadPartner},
    {Pass::rules, "Config/partnerbattle.dat", ConfigData::loadPartnerBattle},
    {Pass::rules, "Config/exp.dat", ConfigData::loadExpConfig},
    {Pass::rules, "Config/arena.dat", ConfigData::loadArenaConfig},
    {Pass::rules, "Config/scenebuf.dat", ConfigData::loadSceneBufConfig},
    {Pass::rules, "Config/answer_config.dat", ConfigData::loadAnswerConfig},
    {Pass::rules, "Config/welfare.dat", ConfigData::loadWelfareConfig},
    {Pass::rules, "Config/daily.dat", ConfigData::loadDailyTaskConfig},
    {Pass::rules, "Config/forbiddance.dat", ConfigData::loadForbiddanceConfig},
    {Pass::rules, "Config/messages.dat", ConfigData::loadMessageConfig},
    {Pass::rules, "Config/functionunlock.dat", ConfigData::loadModuleOpenConfig},
    {Pass::rules, "Config/outmonster.dat", ConfigData::loadGolemConfig},
    {Pass::rules, "Config/zazendes.dat", ConfigData::loadZazendesConfig},
    {Pass::rules, "Config/alarmclock.dat", ConfigData::loadLocalNotificationConfig},
    {Pass::rules, "Config/guide.dat", ConfigData::loadGuideConfig},

    {Pass::maps, "Config/task_config.dat", MapModelLocator::loadTaskConfig},
    {Pass::maps, "Config/task_client.dat", MapModelLocator::loadTaskClient},
    {Pass::maps, "Config/map.dat", MapModelLocator::loadMapConfig},
    {Pass::maps, "Config/game_copy.dat", MapModelLocator::loadMapCopyConfig},
    {Pass::maps, "Config/world.dat", MapModelLocator::loadWorldConfig},

    {Pass::figures, "Config/npc.dat", MapModelLocator::loadNpcConfig},
    {Pass::figures, "Config/npc_model.dat", MapModelLocator::loadNpcModelConfig},
    {Pass::figures, "Config/npcpartner.dat", MapModelLocator::loadNpcPartnerConfig},
    {Pass::figures, "Config/skill.dat", MapModelLocator::loadSkillConfig},
    {Pass::figures, "Config/skilldisplay.dat", MapModelLocator::loadSkillDisplayConfig},
    {Pass::figures, "Config/reborn.dat", MapModelLocator::loadReborthChapterConfig},
    {Pass::figures, "Config/pvpbuff.dat", MapModelLocator::loadPvpBuffConfig},
    {Pass::figures, "Config/tipsconfig.dat", MapModelLocator::loadRewardConfig},

    {Pass::none, "Config/language.dat", Language::loadConfig},
    {Pass::none, "Config/loadingtips.dat", MapModelLocator::loadLoadingTipsConfig},
    {Pass::none, "Config/battlemap.dat", MapModelLocator::loadBattleMap},
    {Pass::none, "Config/jumpconfig.dat", MapModelLocator::loadJumpFightConfig},
    {Pass::none, "Config/boss.dat", MapModelLocator::loadBossConfig},
    {Pass::none, "Config/familyboss.dat", MapModelLocator::loadBossConfig},
    {Pass::none, "Config/scenario.dat", MapModelLocator::loadScenePlayConfig},
};

void run(Pass pass)
{
    for (const CoreTable& table : kCoreTables)
        if (table.pass == pass) table.load();
}

std::vector<const TableLoader*> featureTables()
{
    std::vector<const TableLoader*> loaders;
    for (const Feature* feature : features())
        for (const TableLoader& loader : feature->tables) loaders.push_back(&loader);
    std::ranges::stable_sort(loaders, {}, [](const TableLoader* loader) { return loader->step; });
    return loaders;
}

}  // namespace

void ConfigData::loadConfig() { run(Pass::rules); }
void MapModelLocator::loadAllMapConfig() { run(Pass::maps); }
void MapModelLocator::loadAllNpcConfig() { run(Pass::figures); }

void ConfigData::loadConfigStep()
{
    for (const TableLoader* loader : featureTables())
        if (loader->step != LoadStep::onFirstUse) loader->load(loader->file);
}

std::vector<TableFile> allTableFiles()
{
    std::vector<TableFile> all;
    for (const CoreTable& table : kCoreTables) all.push_back({table.file, table.load});
    for (const TableLoader* loader : featureTables()) all.push_back({loader->file, [=] { return loader->load(loader->file); }});
    return all;
}

void reloadTables(const std::vector<std::string>& changedFiles)
{
    // The arena's prizes and the activity shop keep what they have until the next start.
    const std::set<std::string_view> fixed{"Config/arena.dat", "Config/activity_shop.dat"};
    auto changed = [&](const std::string& file) {
        return std::ranges::any_of(changedFiles, [&](const std::string& name) { return name.find(file) != std::string::npos; });
    };
    if (changed("Config/studioLanguage.dat") && !changed("Config/language.dat")) Language::loadConfig();  // it reads both
    const bool bothBosses = changed("Config/boss.dat");  // one loader reads both of their files
    for (const TableFile& table : allTableFiles())
        if (changed(table.file) && !fixed.contains(table.file) && !(bothBosses && table.file == "Config/familyboss.dat"))
            table.load();
    engine::forgetLayouts();  // the update may have brought new ones
}

}  // namespace zav
