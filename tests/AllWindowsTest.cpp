// Every window that a feature offers by name: it shows all its texts and pictures, and leaves nothing behind.
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "core/Feature.h"
#include "core/data/TimerManager.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "tests/TestClient.h"

using namespace zav;
using namespace engine;

namespace {
struct Left {
    size_t observers = observerCount(), schedules = scheduledCount(), touches = touchHandlerCount(), actions = runningActions(),
           timers = TimerManager::getInstance().count();
    bool operator==(const Left&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Left& left)
{
    return out << left.observers << " observers, " << left.schedules << " schedules, " << left.touches << " touch handlers, "
               << left.actions << " actions, " << left.timers << " timers";
}
}  // namespace

TEST(AllWindows, ShowEverythingAndLeaveNothingBehind)
{
    TestClient client;
    Language::loadConfig();
    KWLoginServerDataProxy::getInstance()->activeCreateRoleData(false);
    for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3", "UIAssets_4", "mainUI", "KWUIAssets"})
        frames().addSheet("UI/" + std::string(sheet) + ".plist");
    PopUpManager::initManager(client.stage().add(make<ColorLayer>(kBlack, 0)));
    AssetsPreDownloadController::getInstance();  // says that it has read its table
    client.picture();

    const auto openAndClose = [&](const WindowEntry& entry) {
        Ref<Node> window = entry.open();
        ASSERT_TRUE(window) << entry.name;
        PopUpManager::addPopUp(window);
        client.turn(0.4f);
        client.picture();
        for (const std::string& text : client.texts()) EXPECT_NE(text, "unkown") << entry.name;

        std::vector<Weak<Node>> nodes;
        findNode(window.get(), [&](Node& node) { return nodes.push_back(&node), false; });
        PopUpManager::removePopUp(window.get());
        window = nullptr;
        client.turn(0.4f);
        EXPECT_EQ(std::ranges::count_if(nodes, &Weak<Node>::get), 0) << entry.name;
    };
    for (const Feature* feature : features()) {
        for (const WindowEntry& entry : feature->windows) {
            SCOPED_TRACE(entry.name);
            takeLog();
            openAndClose(entry);  // what is made once and stays
            client.turn();
            const Left before;
            openAndClose(entry);
            client.picture();
            EXPECT_EQ(Left(), before);
            EXPECT_THAT(takeLog(), testing::IsEmpty());
        }
    }
    PopUpManager::dispose();
}
