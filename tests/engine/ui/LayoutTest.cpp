// A layout file becomes windows: read once, built many times.
#include "engine/engine.h"

#include <gmock/gmock.h>

#include <filesystem>

using namespace engine;
using testing::ElementsAre;

namespace {
constexpr const char* kLayout = R"({
    "size": [960, 640],
    "root": {"kind": "panel", "name": "page", "size": [200, 100], "children": [
        {"kind": "label", "name": "Txtpack@", "text": "背包", "at": [50, 80]},
        {"kind": "label", "name": "plain", "text": "背包", "at": [50, 60]},
        {"kind": "button", "name": "closeBtn", "at": [180, 90], "size": [20, 20]},
        {"kind": "scrollPanel", "name": "list", "size": [100, 50], "content": [100, 200], "children": [
            {"kind": "checkBox", "name": "tick", "at": [20, 190], "size": [20, 20], "checked": true}]}]}})";

struct LayoutTest : testing::Test {
    LayoutTest()
    {
        director().run(scene);
        writeFile(folder + "UIStudio/page.ExportJson", kLayout);
        files().setPlaces(folder, folder);
        setLayoutTexts([](std::string_view, std::string_view key) { return "<" + std::string(key) + ">"; });
    }
    ~LayoutTest() override { std::filesystem::remove_all(folder); }
    void tap(Point at, Point to)
    {
        touchBegan(0, at);
        touchMoved(0, to);
        touchEnded(0, to);
    }
    // One for each test: they run at the same time.
    std::string folder = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name() + "/";
    Ref<Scene> scene = make<Scene>();
};
}  // namespace

TEST_F(LayoutTest, IsBuiltTwiceFromOneReading)
{
    auto first = buildLayout("UIStudio/page.ExportJson");
    writeFile(folder + "UIStudio/page.ExportJson", "{");
    auto second = buildLayout("UIStudio/page.ExportJson");
    ASSERT_TRUE(first && second);
    first->find("plain")->setText("商店");
    EXPECT_EQ(second->find("plain")->text(), "背包");
    EXPECT_EQ(second->find("Txtpack@")->text(), "<背包>");
    EXPECT_EQ(layoutSize("UIStudio/page.ExportJson"), (Size{480, 320}));
    EXPECT_EQ(first->find("nothing"), nullptr);

    forgetLayouts();
    takeLog();
    EXPECT_FALSE(buildLayout("UIStudio/page.ExportJson"));
    EXPECT_FALSE(buildLayout("UIStudio/missing.json"));
    EXPECT_THAT(takeLog(),
                ElementsAre("The layout UIStudio/page.ExportJson is damaged", "The layout UIStudio/missing.json is missing"));
}

TEST_F(LayoutTest, AnswersTapsAlsoInsideAListThatScrolls)
{
    auto page = buildLayout("UIStudio/page.ExportJson");
    scene->add(page);
    std::string tapped;
    for (const char* name : {"closeBtn", "tick", "plain"})
        page->find(name)->onTap([&](Widget& widget) { tapped += widget.name() + " "; });

    tap({180, 90}, {180, 90});
    tap({20, 40}, {20, 40});
    EXPECT_FALSE(page->find("tick")->isChecked());
    tap({20, 40}, {20, 60});  // a drag
    EXPECT_FALSE(page->find("tick")->isChecked());
    EXPECT_EQ(page->find("list")->part<ScrollView>()->offset().y, -130);
    page->find("closeBtn")->setEnabled(false);
    tap({180, 90}, {180, 90});
    EXPECT_EQ(tapped, "closeBtn tick ");
}
