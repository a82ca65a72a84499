// The tables of the practice world: all can be read, survive a missing or damaged file, and name each other correctly.
#include "TableFiles.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/config/TableFiles.h"
#include "core/data/Records.h"

using namespace zav;

namespace {

const std::string kWorld = "assets/";  // tests run where the package is built

TEST(SampleTables, EachIsReadAndSurvivesAMissingOrDamagedFile)
{
    TableFiles files;
    for (const TableFile& table : allTableFiles()) {
        engine::files().setPlaces(kWorld, files.writable());
        const std::string bytes = engine::files().read(table.file).value_or("");
        EXPECT_FALSE(bytes.empty()) << table.file;
        EXPECT_TRUE(table.load()) << table.file;

        engine::files().setPlaces(files.package(), files.writable());
        EXPECT_FALSE(table.load()) << table.file << " is missing";
        for (size_t length : {bytes.size() / 16 * 8, bytes.size() - 1, size_t(0)}) {
            files.writeRaw(files.writable() + table.file, bytes.substr(0, length));
            EXPECT_FALSE(table.load()) << table.file << " ends after " << length;
        }
        files.remove(table.file);
    }
    EXPECT_EQ(MapModelLocator::getMapInfoByMapId(1)->name, "青溪镇") << "a damaged file leaves the old rows";
}

// All values that an attribute has anywhere in a table.
std::set<std::string> values(const std::string& table, const char* attribute)
{
    std::set<std::string> found;
    auto file = XmlFile::open("Config/" + table + ".dat");
    std::function<void(XmlRow)> collect = [&](XmlRow row) {
        if (row.has(attribute)) found.insert(row[attribute]);
        for (XmlRow child : row) collect(child);
    };
    if (file) collect(file->root());
    return found;
}

TEST(SampleTables, NameEachOtherCorrectly)
{
    engine::files().setPlaces(kWorld, "/nowhere/");
    struct Link {
        const char *table, *attribute, *toTable, *toAttribute;
    };
    const Link links[] = {{"partner", "modelid", "npc_model", "id"},
                          {"partner", "commonattack", "skill", "id"},
                          {"partner", "activeskill", "skill", "id"},
                          {"partner", "needtask", "task_config", "taskid"},
                          {"partner", "id", "partnerbattle", "id"},
                          {"login", "partnerid", "partner", "id"},
                          {"world", "destinationmapid", "map", "id"},
                          {"game_copy", "mapid", "map", "id"},
                          {"game_copy", "citymap", "world", "destinationmapid"},
                          {"game_copy", "specialpicture", "npc_model", "id"},
                          {"battlemap", "mapid", "map", "id"},
                          {"npc", "npcid", "npc", "id"},
                          {"npc", "mapid", "map", "id"},
                          {"npc", "modelid", "npc_model", "id"},
                          {"npc", "partnerid", "npcpartner", "id"},
                          {"npcpartner", "modelid", "npc_model", "id"},
                          {"npcpartner", "activeskill", "skill", "id"},
                          {"skill", "modelid", "skilldisplay", "id"},
                          {"reborn", "subdungeon", "game_copy", "copyid"},
                          {"reborn", "pictype", "npc_model", "id"},
                          {"boss", "mapid", "map", "id"},
                          {"boss", "npcid", "npc", "id"},
                          {"familyboss", "mapid", "map", "id"},
                          {"familyboss", "npcid", "npc", "id"},
                          {"outmonster", "npcid", "npc", "id"},
                          {"task_config", "prevtask", "task_config", "taskid"},
                          {"task_config", "goal_param", "npcpartner", "id"},
                          {"task_config", "taskid", "task_client", "taskid"},
                          {"task_client", "acceptnpcid", "npc", "id"},
                          {"task_client", "delivernpcid", "npc", "id"},
                          {"scenario", "copyid", "game_copy", "copyid"},
                          {"scenario", "bkimg", "map", "id"},
                          {"scenario", "npcid", "npc", "id"}};
    for (const Link& link : links) {
        const std::set<std::string> named = values(link.table, link.attribute), known = values(link.toTable, link.toAttribute);
        EXPECT_FALSE(named.empty()) << link.table << " " << link.attribute;
        for (const std::string& id : named)
            EXPECT_TRUE(id == "0" || known.contains(id)) << link.table << " " << link.attribute << " " << id;
    }
}

TEST(SampleTables, BelongToTheRecordsOfTheMap)
{
    engine::files().setPlaces(kWorld, "/nowhere/");
    for (const TableFile& table : allTableFiles()) table.load();
    NpcVO monster;
    monster.npcId = monster.modelId = 2001;
    EXPECT_EQ(monster.getConfigNPCVO()->name, "山贼");
    EXPECT_EQ(monster.getModelVO()->headcoord, 88);
    EXPECT_EQ(MapCopyVO{.copyId = 101}.getConfigCopyInfo()->copyname, "竹林小径");
    EXPECT_EQ(TaskVO{.taskId = 2}.getTaskConfigVO()->goal_num, 3u);
    EXPECT_EQ(TaskVO{.taskId = 2}.getTaskClientVO()->taskname, "赶走山贼");
}

}  // namespace
