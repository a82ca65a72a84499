#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "login/roles/ChangeNameBox.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using testing::ElementsAre;

TEST(ChangeNameBox, StaysOpenUntilTheNameWillDo)
{
    TestClient client;
    Language::loadConfig();
    for (const char* sheet : {"UI/commonUI.plist", "UI/UIAssets_1.plist", "UI/UIAssets_3.plist"}) frames().addSheet(sheet);
    PopUpManager::initManager(client.stage().add(make<ColorLayer>(kBlack, 0)));
    std::vector<std::string> names;
    PopUpManager::addPopUp(make<ChangeNameBox>(true, [&](const std::string& name) { names.push_back(name); }));
    client.turn(0.4f);

    client.tap(text(1020));
    client.turn(0.4f);
    EXPECT_TRUE(client.sees(text(1126))) << "the prompt in the field is no name";
    client.tap(text(1126));
    client.turn(0.4f);

    client.tap(text(2190));
    client.type("竹下朔");
    client.tap(text(1020));
    client.turn(0.4f);
    EXPECT_TRUE(PopUpManager::isPopUpClear());

    PopUpManager::addPopUp(make<ChangeNameBox>(true, [&](const std::string& name) { names.push_back(name); }));
    client.turn(0.4f);
    client.tap("random name");
    client.tap(text(1020));
    ASSERT_EQ(names.size(), 2u);
    EXPECT_EQ(names[0], "竹下朔");
    EXPECT_FALSE(names[1].empty());

    auto* box = PopUpManager::addPopUp(make<ChangeNameBox>(true, [&](const std::string& name) { names.push_back(name); }));
    box->setPromptContent("改个名字");
    box->setEditBoxContent("青岚");
    box->setRandomBtnView(false);
    client.turn(0.4f);
    EXPECT_TRUE(client.sees("改个名字"));
    EXPECT_FALSE(box->getRandomBtnView() || client.sees("random name"));
    client.tap(text(1020));
    EXPECT_EQ(names.back(), "青岚");
    PopUpManager::dispose();
}
