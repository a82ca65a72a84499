#pragma once
// What a feature plugs into the game, in one list per feature. The core serves every feature through these registers and names
// them only where their order counts (LoadStep, Leaving). That each code, table, door and question has its owner is checked by
// tests/whole/SeamsTest.cpp.
#include "core/AlertGoldType.h"
#include "core/Door.h"
#include "core/data/RewardVO.h"
#include "engine/scene/Node.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct lua_State;

namespace zav {

class MapMode;
class NetPacket;

// --- received packets, by operation code
struct CodeRange {
    uint16_t first, last;
    CodeRange(int code) : first(uint16_t(code)), last(first) {}
    CodeRange(int first, int last) : first(uint16_t(first)), last(uint16_t(last)) {}
};
struct PacketRoute {
    std::vector<CodeRange> codes;
    std::function<void(NetPacket&)> handle;  // gets the packet at its first body byte; reads it and keeps nothing
};
inline PacketRoute route(std::initializer_list<CodeRange> codes, std::function<void(NetPacket&)> handle)
{
    return {codes, std::move(handle)};
}
template <class Data>
auto to(Data& data)  // route({{900, 919}, 924, 925}, to(g_ArticaftData))
{
    return [&data](NetPacket& packet) { data.OnPacket(&packet); };
}

// --- tables that features read at start, in this order, and again after an update
enum class LoadStep {
    family,
    phalanx,
    train,
    medicine,
    item,
    esoteric,
    mark,
    uniqueskill,
    shop,
    activityShop,
    mystery,
    inherit,
    flower,
    weishou,
    signin,
    actFirst,
    actRebate,
    ninjiatask,
    sorvelhill,
    attrdes,
    levelupreward,
    holyweapon,
    familyfortbattle,
    nationalday,
    achievement,
    actSigninNew,
    helper,
    jumpconfig,
    familyPray,
    market,
    rebornboss,
    onFirstUse,  // not read at start; only again after an update
};
struct TableLoader {
    LoadStep step;
    std::string file;  // "Config/item.dat"
    std::function<bool(const std::string& file)> load;
};
template <class Store>
auto into(Store& store)  // {LoadStep::shop, "Config/shop.dat", into(g_ShopTemplateMgr)}
{
    return [&store](const std::string& file) { return store.LoadConfig(file); };
}

// --- tables of a timed activity, which only an update brings. `load` reads one, on any thread, and gives back the step that
// puts its rows among the live ones, on the main thread and perhaps more than once; none when it is missing or damaged.
struct ActivityTable {
    std::string file;  // "Config/activity_item.dat"
    std::function<std::function<void()>(const std::string& file)> load;
};

// --- what happens when the player leaves the game world, in this order. By then the map's windows, effects and guide are gone,
// and pop-up layer and loading overlay belong to the next scene.
enum class Leaving {
    taskController,
    bossController,
    ninjaRoad,
    gemRoad,
    gameData,
    mapData,
    mapResources,
    ordinaryShop,
    activityShop,
    mysteriousShop,
    items,
    marks,
    relations,
    inherit,
    esoteric,
    partners,
    phalanxs,
    uniqueSkill,
    mainUi,
    helper,
    cardGamble,
    convoy,
    godMountain,
    activity,
    stageReward,
    articaft,
    helpConvoy,
    recharge,
    interest,
    achievement,
    arena,
    familyReborn,
    guild,
    guildWar,
    rebirth,
    advisor,
    mail,
    forbiddenArt,
    sealDemon,
    shadowCalls,
    fight,
    floatButton,
    count,
};
struct LeavingStep {
    Leaving step;
    std::function<void()> run;
};

// --- functions that scripts call by name; core/script/binding.h makes one of a lambda
struct ScriptFunction {
    const char* name;
    int (*call)(lua_State*);
};

// --- what happens when the player says yes to a question of the gold confirmation. Whether he can pay was checked before.
struct Confirmed {
    AlertGoldType type;
    std::function<void(const AlertParameters&)> act;
};

// --- what there is to win and to own: how reward icons, bag cells and slots show it
struct RewardLook {
    int quality = 1;  // colour of frame and name, see getColorByQuality()
    std::string name = {}, description = {};
    // The picture is one of these:
    std::string icon = {};   // a file: "Icon/ICON.png"
    std::string frame = {};  // of the interface's sheets
    std::string model = {};  // the sheet "UI/MODEL", whose frames play
    // A tap shows name and description, or instead:
    std::string largePicture = {};    // "Icon/PICTURE.jpg"
    bool holdsPartner = false;        // a package: the large picture that the reward's row names
    std::function<void()> open = {};  // a window of its own
};
struct RewardKind {
    std::vector<RewardType> types;
    std::function<std::optional<RewardLook>(const RewardVO&)> look;  // none: there is no such thing
    // The hero's own, by its unique id: `value` tells what it is, `count` how many, of a mark its level.
    std::function<std::optional<RewardVO>(uint64_t uid)> owned = {};
};

// --- kinds of map with rules of their own: a boss, a board (map/MapMode.h)
struct MapKind {
    std::vector<int> mapTypes;
    MapMode& (*mode)();
};

// --- what the entries of an NPC's dialogue do, by the `functionid` of "Config/npc.dat"
enum NpcFunctionKind {
    npcRecruits = 1,
    npcSellsByType,  // one shop of several
    npcIsMerchant,
    npcHuntsMarks,
    npcBlesses,         // acts in place of the dialogue
    npcTakesGiftCards,  // the same
    npcShowsMoon,
    npcLeadsToBoss,
    npcTellsScore,  // of a festival, and opens its shop
    npcSellsActivityWares,
    npcTellsSpending,
    npcListsTasks,
    npcAdvises,
};
enum class Dialogue { closes, stays };
struct NpcFunction {
    int kind;
    std::function<Dialogue(uint32_t parameter)> act;
};

// --- what buttons of the main screen and tiles of the helper hub open on a floor that they cannot call
struct DoorEntry {
    Door door;
    std::function<void(uint32_t parameter)> open;
};

// --- what a feature does when the player is shown its newly opened module: most ask for their first-visit guide
struct NewModule {
    int module;
    std::function<void()> start;
};

struct OwnedItem {
    std::string name;
    uint32_t count = 0;
};

struct Feature {
    std::string_view name;
    std::vector<PacketRoute> packets = {};
    std::vector<TableLoader> tables = {};
    std::vector<ActivityTable> activityTables = {};
    std::vector<LeavingStep> leavingWorld = {};
    std::vector<ScriptFunction> scripts = {};
    std::vector<Confirmed> confirmed = {};
    std::vector<RewardKind> rewards = {};
    std::vector<MapKind> maps = {};
    std::vector<NpcFunction> npcFunctions = {};
    std::vector<DoorEntry> doors = {};
    std::vector<NewModule> newModules = {};
    std::function<void()> newDay = {};  // renews what it keeps of today. A window that is open observes kNewDay instead

    // What the ground floor asks, which may call no feature.
    std::function<void()> enterWorld = {};          // the hero's record is filled: shows the map in place of the login views
    std::function<bool()> expectsManyPackets = {};  // now: the connection makes no pauses, and a tick handles up to 500
    std::function<std::optional<OwnedItem>(uint32_t itemId)> ownedItem = {};  // to pay with; none: there is no such item
    std::function<uint32_t()> markPoints = {};                                // likewise
};

// All features: the list of Classes/features.cpp. Tests put in their own.
const std::vector<const Feature*>& features();
void useFeatures(std::vector<const Feature*> list);

const PacketRoute* packetRoute(uint16_t opcode);  // null: it is for the scripts alone

const Confirmed* confirmedAction(AlertGoldType type);  // null for those that only tell something

// None when there is no such thing or no such type.
std::optional<RewardLook> rewardLook(const RewardVO& reward);
std::optional<RewardVO> ownedReward(RewardType type, uint64_t uid);

MapMode* mapMode(int mapType);                          // null: a plain map
Dialogue runNpcFunction(int kind, uint32_t parameter);  // an unknown kind does nothing, and the dialogue closes
void startNewModule(int module);
inline constexpr std::string_view kNewDay = "new day";
void startNewDay();  // tells the features, then posts kNewDay

void enterWorld();
void leaveWorld();  // runs every leaving step in order

}  // namespace zav
