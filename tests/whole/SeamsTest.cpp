// The features together leave nothing open: whatever the server may send or a player may tap has its owner.
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/config/TableFiles.h"
#include "core/script/binding.h"
#include "engine/base/Log.h"
#include "tests/core/config/TableFiles.h"

#include <gmock/gmock.h>

#include <lua.hpp>
#include <map>
#include <set>

using namespace zav;

namespace {

template <class Entry, class Key>
std::set<int> offered(std::vector<Entry> Feature::*entries, Key Entry::*key)
{
    std::set<int> all;
    for (const Feature* feature : features())
        for (const Entry& entry : feature->*entries) all.insert(int(entry.*key));
    return all;
}

TEST(Seams, NothingHasTwoOwners)
{
    std::map<std::string, std::string_view> owners;
    for (const Feature* feature : features()) {
        const auto claim = [&](const std::string& what) {
            const auto [at, isNew] = owners.emplace(what, feature->name);
            EXPECT_TRUE(isNew) << what << " is claimed by " << at->second << " and " << feature->name;
        };
        const auto claimAll = [&](const std::string& kind, const auto& entries, auto key) {
            for (const auto& entry : entries) claim(kind + std::to_string(int(entry.*key)));
        };
        for (const PacketRoute& route : feature->packets)
            for (const CodeRange range : route.codes)
                for (int code = range.first; code <= range.last; ++code) claim("operation code " + std::to_string(code));
        claimAll("gold question ", feature->confirmed, &Confirmed::type);
        claimAll("NPC function ", feature->npcFunctions, &NpcFunction::kind);
        claimAll("door ", feature->doors, &DoorEntry::door);
        for (const RewardKind& kind : feature->rewards)
            for (const RewardType type : kind.types) claim("reward type " + std::to_string(int(type)));
        for (const MapKind& kind : feature->maps)
            for (const int type : kind.mapTypes) claim("map type " + std::to_string(type));
        for (const ScriptFunction& function : feature->scripts) claim(std::string("script function ") + function.name);
    }
}

TEST(Seams, EveryCodeOfTheProtocolHasItsReader)
{
    // clang-format off
    const CodeRange protocol[] = {
        {1, 7}, {10, 34}, 36, 37, {40, 42}, 45, 46, {55, 62}, {64, 74}, 80, {84, 88}, 100, {105, 107}, {110, 133}, {150, 158},
        {160, 166}, 170, 171, 175, 180, 181, {201, 207}, 209, 250, 251, {280, 287}, {291, 295}, {310, 315}, {400, 407},
        {439, 447}, {500, 508}, {510, 518}, 520, {600, 621}, {625, 631}, {700, 717}, {750, 752}, 760, 770, {780, 782},
        {900, 925}, {930, 950}, 954, 955, {1001, 1005}, 1010, 1011, 1013, 1014, {1017, 1020}, 1025, 1026, {1028, 1030}, 1040,
        {1042, 1045}, {1100, 1108}, {1200, 1207}, {1250, 1252}, {5000, 5002}, 5005, 5006, {5010, 5012}, {10009, 10012}};
    // clang-format on
    for (const CodeRange range : protocol)
        for (uint16_t code = range.first; code <= range.last; ++code) EXPECT_TRUE(packetRoute(code)) << code;
}

// clang-format off
const std::vector<std::string> kReadAtStart = {
    "partner", "partnerbattle", "exp", "arena", "scenebuf", "answer_config", "welfare", "daily", "forbiddance", "messages",
    "functionunlock", "outmonster", "zazendes", "alarmclock", "guide",
    "family", "phalanx", "train", "medicine", "item", "esoteric", "mark", "uniqueskill", "shop", "activity_shop", "mystery",
    "inherit", "flower", "weishou", "signin", "act_first", "act_rebate", "ninjiatask", "sorvelhill", "attrdes", "levelupreward",
    "holyweapon", "familyfortbattle", "nationalday", "achievement", "act_signin_new", "helper", "jumpconfig", "family_pray",
    "market", "rebornboss",
    "task_config", "task_client", "map", "game_copy", "world",
    "npc", "npc_model", "npcpartner", "skill", "skilldisplay", "reborn", "pvpbuff", "tipsconfig"};
// clang-format on

// For tests without a package: every table that was asked for is named in a complaint.
std::vector<std::string> tablesAskedFor()
{
    const std::string folder = "Config/";
    std::vector<std::string> names;
    for (const std::string& line : engine::takeLog())
        if (const size_t at = line.find(folder); at != std::string::npos)
            names.push_back(line.substr(at + folder.size(), line.find(".dat", at) - at - folder.size()));
    return names;
}

std::string asLines(const std::vector<std::string>& names)  // of which a failure tells the difference
{
    std::string lines;
    for (const std::string& name : names) lines += name + '\n';
    return lines;
}

TEST(Seams, EveryTableIsReadAtTheStartInItsTurn)
{
    const TableFiles none;
    engine::takeLog();
    ConfigData::loadConfig();
    ConfigData::loadConfigStep();
    MapModelLocator::loadAllMapConfig();
    MapModelLocator::loadAllNpcConfig();
    EXPECT_EQ(asLines(tablesAskedFor()), asLines(kReadAtStart));
}

TEST(Seams, EveryTableIsReadAgainAfterAnUpdate)
{
    const TableFiles none;
    std::set<std::string> names(kReadAtStart.begin(), kReadAtStart.end());
    names.insert({"loadingtips", "battlemap", "boss", "scenario"});  // else read on first use
    names.erase("arena");                                            // stays until the next start
    names.erase("activity_shop");                                    // comes with the tables of its activity
    for (const std::string& name : names) {
        engine::takeLog();
        reloadTables({"Config/" + name + ".dat"});
        EXPECT_THAT(tablesAskedFor(), testing::Contains(name));
    }
}

TEST(Seams, EveryStepOfLeavingHasItsOwner)
{
    const std::set<int> left = offered(&Feature::leavingWorld, &LeavingStep::step);
    for (int step = 0; step < int(Leaving::count); ++step) EXPECT_TRUE(left.contains(step)) << "Leaving " << step;
}

TEST(Seams, EveryDoorNpcFunctionAndKindOfMapIsOffered)
{
    const std::set<int> doors = offered(&Feature::doors, &DoorEntry::door),
                        functions = offered(&Feature::npcFunctions, &NpcFunction::kind);
    for (int door = 0; door < int(Door::count); ++door) EXPECT_TRUE(doors.contains(door)) << "door " << door;
    for (int kind = 1; kind <= 13; ++kind) EXPECT_TRUE(functions.contains(kind)) << "NPC function " << kind;
    for (int type : {3, 5, 6, 7}) EXPECT_TRUE(mapMode(type)) << "map type " << type;
}

TEST(Seams, EveryGoldQuestionThatActsIsServed)
{
    using enum AlertGoldType;
    const std::set onlyTell{unused2, unused8, unused25, signInLater, signedIn, signedInVip};
    for (int type = 0; type < int(count); ++type)
        EXPECT_TRUE(onlyTell.contains(AlertGoldType(type)) || confirmedAction(AlertGoldType(type))) << "question " << type;
}

TEST(Seams, ScriptsFindEveryFunction)
{
    const std::shared_ptr<lua_State> lua(luaL_newstate(), lua_close);
    script::open(lua);
    const auto isBound = [&](const std::string& name) {
        return luaL_dostring(lua.get(), ("return " + name).c_str()) == 0 && lua_isfunction(lua.get(), -1);
    };
    for (const char* name : {"genPacket", "SendPacket", "getActHotTipByIndex", "knownHotTip", "gotoRecharge", "PopUI",
                             "showPerdayAward", "showActWeb", "OnActEnter", "OnActExit", "getServerZoneID", "showGiftsPkg",
                             "getLuaLanguageById", "getLuaLanguageByKey"})
        EXPECT_TRUE(isBound(name)) << name;
    for (const std::string name :
         {"new", "new_local", ".call", "delete", "luaCreateWritePacket", "luaWriteByte", "luaWriteShort", "luaWriteLong",
          "luaWriteString", "luaWriteInt64", "luaReadByte", "luaReadShort", "luaReadLong", "luaReadInt64", "luaReadString"})
        EXPECT_TRUE(isBound("NetPacket['" + name + "']")) << name;
}

}  // namespace
