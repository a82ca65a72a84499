// How a feature writes its windows.
#include "Components/windows/WindowFrame.h"
#include "Net/messages/MapMessages.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "tests/InWorld.h"
#include "tests/TestClient.h"

using namespace zav;
using namespace engine;

namespace {

int funds, gifts;

struct DonateWindow : WindowFrame {
    DonateWindow() : WindowFrame({200, 120}, "捐献", {.priority = -132})
    {
        label({20, 80}, [] { return std::to_string(funds); });
        button({100, 30}, "捐", [] { funds += 50, --gifts, post("funds changed"); }, {.enabledIf = [] { return gifts > 0; }});
        helpMark({180, 100}, {"每天可以捐献一次。"});
        refreshOn("funds changed");
    }
};

struct StartPage : Form {
    StartPage()
    {
        layOut("UIStudio/KWIndex_1.json");
        label("accountLabel", "青岚", {.anchor = {1, 0}});
        label("a later version has it", "新");
    }
};

}  // namespace

TEST(Form, ShowsWhatChangedAndReactsOnlyWhileItMay)
{
    TestClient client;
    frames().addSheet("UI/commonUI.plist");
    frames().addSheet("UI/UIAssets_1.plist");
    PopUpManager::initManager(client.stage().add(make<ColorLayer>(kBlack, 0)));
    funds = 100, gifts = 1;
    client.stage().add(make<DonateWindow>());
    client.turn(0.4f);
    EXPECT_TRUE(client.sees("捐献") && client.sees("100"));
    client.tap("捐");
    EXPECT_TRUE(client.sees("150"));
    client.tap("捐");
    EXPECT_EQ(funds, 150) << "no gift is left";

    client.tap("help");
    client.turn(0.4f);
    EXPECT_TRUE(client.sees("每天可以捐献一次。"));
    PopUpManager::dispose();
}

using WaitingButton = InWorld;
TEST_F(WaitingButton, PaysOnceForTwoTapsInOneFrame)
{
    constexpr Point kPlace{100, 100};
    auto* panel = director().scene()->add(make<WindowFrame>(director().size()), 100);
    const auto* buy = panel->button(kPlace, "买", [] { PBuyTili::send(); }, {.waitsFor = PBuyTili::code});
    turn(0.4f);
    for (int finger : {0, 1}) touchBegan(finger, kPlace), touchEnded(finger, kPlace);
    EXPECT_FALSE(buy->isEnabled());
    expectSent(PBuyTili::code, 1);
    settle();
    EXPECT_TRUE(buy->isEnabled());
}

TEST(Form, PutsWidgetsIntoThoseOfALayout)
{
    TestClient client;
    auto* page = client.stage().add(make<StartPage>());
    const auto* place = dynamic_cast<Widget*>(findNode(page, [](Node& node) { return node.name() == "accountLabel"; }));
    const auto* name = client.find<Label>("青岚");
    ASSERT_TRUE(place && name);
    EXPECT_EQ(name->position(), (Point{place->size().width, 0}));
    EXPECT_TRUE(client.sees("新"));
    EXPECT_TRUE(client.logged("The layout lacks a later version has it"));
}
