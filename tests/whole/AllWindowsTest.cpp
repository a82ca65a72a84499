// Every window of desktop/tour/windows.h, in the world: one test for each feature.
#include "desktop/tour/Tour.h"
#include "engine/engine.h"
#include "tests/testName.h"
#include "tests/whole/windows.h"

#include <algorithm>
#include <map>
#include <set>

using namespace zav;
using namespace engine;
using desktop::Tour;
using desktop::WindowEntry;

namespace {

std::vector<std::string> featuresWithWindows()
{
    std::vector<std::string> names;
    for (const desktop::WindowList& list : desktop::windowLists()) names.push_back(list.feature);
    return names;
}

struct EachFeature : testing::TestWithParam<std::string> {
    static void forEachWindow(const std::function<void(const WindowEntry&)>& act)
    {
        const auto list = std::ranges::find(desktop::windowLists(), GetParam(), &desktop::WindowList::feature);
        for (const WindowEntry& entry : list->windows) {
            SCOPED_TRACE("window \"" + entry.name + "\"");
            ASSERT_NO_THROW(act(entry));
        }
    }
};

TEST(WindowLists, NameEachWindowOnce)
{
    std::set<std::string> names;
    for (const WindowEntry* entry : allWindows()) EXPECT_TRUE(names.insert(entry->name).second) << entry->name;
}

// --- the veteran's windows

using AllWindows = EachFeature;

TEST_P(AllWindows, ShowEverythingAndLeaveNothingBehind)
{
    Tour tour;
    tour.enterAsVeteran();
    forEachWindow([&](const WindowEntry& entry) {
        const auto openAndClose = [&](bool draws) {
            Ref<Node> window = show(entry);
            draws ? tour.picture(entry.name) : tour.settle();
            std::vector<Weak<Node>> nodes;
            findNode(window.get(), [&](Node& node) { return nodes.push_back(&node), false; });
            close(tour, std::move(window));
            EXPECT_EQ(std::ranges::count_if(nodes, &Weak<Node>::get), 0) << "nodes outlive it";
            return registrations();
        };
        // The first time makes what is made once and stays. The world lives meanwhile: only what grows each time is a leak.
        const auto first = openAndClose(true), second = openAndClose(false);
        if (second == first) return;
        for (const auto& [what, count] : openAndClose(false))
            EXPECT_FALSE(count > second.at(what) && second.at(what) > first.at(what)) << "it leaves " << what << " behind";
    });
}

INSTANTIATE_TEST_SUITE_P(, AllWindows, testing::ValuesIn(featuresWithWindows()), testName);

// --- leaving the world

// What can be read, and how many things are shown. In no order: who stands in front of whom changes as they walk.
std::string lookAt(Node& root)
{
    std::multiset<std::string> texts;
    int shown = 0;
    findNode(&root, [&](Node& node) {
        if (!node.isShown()) return false;
        ++shown;
        if (const std::string* text = Tour::textOf(node); text && !text->empty()) texts.insert(*text);
        return false;
    });
    std::string look;
    for (const std::string& text : texts) look += text + " | ";
    return look + std::to_string(shown) + " things";
}

struct NextRole : EachFeature {
    using Looks = std::map<std::string, std::string>;

    // Each time on the same morning in a new practice world: all that stays is what the game keeps in memory.
    static Looks play(void (Tour::*enter)(const Tour::RoleChange&))
    {
        Tour tour;
        (tour.*enter)({});
        Looks looks{{"the world", lookAt(*director().scene())}};
        forEachWindow([&](const WindowEntry& entry) {
            seedRandom(1);
            Ref<Node> window = show(entry);
            looks[entry.name + ", before any reply"] = lookAt(*window);
            tour.settle();
            looks[entry.name] = lookAt(*window);
            close(tour, std::move(window));
        });
        tour.loseConnection();
        return looks;
    }
};

TEST_P(NextRole, FindsNothingOfTheVeteran)
{
    const Looks alone = play(&Tour::enterAsNewRole);
    play(&Tour::enterAsVeteran);
    Looks afterVeteran = play(&Tour::enterAsNewRole);
    for (const auto& [where, look] : alone) EXPECT_EQ(afterVeteran[where], look) << where;
}

INSTANTIATE_TEST_SUITE_P(, NextRole, testing::ValuesIn(featuresWithWindows()), testName);

}  // namespace
