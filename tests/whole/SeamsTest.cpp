// The features together leave nothing open: whatever the server may send or a player may tap has its owner.
#include "core/Feature.h"

#include <gmock/gmock.h>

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

TEST(Seams, EveryStepOfLoadingAndLeavingHasItsOwner)
{
    const std::set<int> loaded = offered(&Feature::tables, &TableLoader::step),
                        left = offered(&Feature::leavingWorld, &LeavingStep::step);
    for (int step = 0; step <= int(LoadStep::onFirstUse); ++step) EXPECT_TRUE(loaded.contains(step)) << "LoadStep " << step;
    const std::set partsOfTheScene{Leaving::propertyUp, Leaving::guide};  // they end with it
    for (int step = 0; step <= int(Leaving::floatButton); ++step)
        EXPECT_TRUE(left.contains(step) || partsOfTheScene.contains(Leaving(step))) << "Leaving " << step;
}

TEST(Seams, EveryDoorNpcFunctionAndKindOfMapIsOffered)
{
    const std::set<int> doors = offered(&Feature::doors, &DoorEntry::door),
                        functions = offered(&Feature::npcFunctions, &NpcFunction::kind);
    for (int door = 0; door <= int(Door::beastCards); ++door) EXPECT_TRUE(doors.contains(door)) << "door " << door;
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

TEST(Seams, ScriptsFindTheFunctionsOfTheFeatures)
{
    std::set<std::string> names;
    for (const Feature* feature : features())
        for (const ScriptFunction& function : feature->scripts) names.insert(function.name);
    EXPECT_THAT(names, testing::IsSupersetOf({"getActHotTipByIndex", "knownHotTip", "gotoRecharge", "showPerdayAward",
                                              "OnActEnter", "OnActExit", "showGiftsPkg"}));
}

}  // namespace
