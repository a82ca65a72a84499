// A player who taps, drags and types at random in the veteran's world, while server and phone misbehave. Nothing may crash, be
// missing or unreadable, and no screen may be without a way out. The log tells each step. A long run, with a seed of one's own:
//
//     ZAV_SEED=17 ZAV_GESTURES=100000 build/sanitized/tests --gtest_filter='RandomPlayers.*/0'
//
// HastyPlayers get their replies late and do not wait for them.
// ZAV_PICTURES names a folder for the log and for a picture of where he got stuck.
#include "core/Feature.h"
#include "core/config/TableFiles.h"
#include "login/AccountScene.h"
#include "login/LoginController.h"
#include "login/account/AccountInfoProxy.h"
#include "login/roles/GameSelectRole.h"
#include "sandbox/server/PracticeServer.h"
#include "tests/whole/windows.h"

#include <iostream>
#include <random>
#include <set>

using namespace zav;
using namespace engine;

namespace {

class RandomPlayer : public desktop::Tour {
public:
    RandomPlayer(unsigned seed, std::string folder, unsigned lag)
        : Tour({.folder = std::move(folder), .lag = lag}), isPatient_(lag == 0), dice_(seed)
    {
        tolerate("NetPacket");                        // a refusal of what cannot be refused is a cut packet
        tolerate("is longer than its reader reads");  // or a longer one
        tolerate("Unkown id 9000");                   // and its result has no text
        enterAsVeteran();
    }

    void play(int gestures)
    {
        for (int i = 1; i <= gestures; ++i) {
            if (AccountScene::isOnStage()) comeBack();
            if (oneIn(25)) mishap();
            gesture();
            turn(oneIn(4) ? 0.35f : 0.05f);
            if (i % 100 == 0) frame(true);
            watchForWayOut();
            for (const PacketPtr& request : server().takeRequests()) asked_.insert(request->opcode());
        }
        server().holdReplies(false);
        finish();
        std::cout << touches_ << " touches; requests:";
        for (uint16_t code : asked_) std::cout << ' ' << code;
        std::cout << std::endl;
    }

private:
    void letReact() override { isPatient_ ? Tour::letReact() : turn(); }

    int below(size_t count) { return int(dice_() % count); }
    bool oneIn(size_t count) { return below(count) == 0; }
    Point anywhere() { return {float(below(size_t(director().size().width))), float(below(size_t(director().size().height)))}; }

    // --- eyes

    struct Sight {
        Node* cover = nullptr;        // the top one
        std::vector<Node*> controls;  // from there on
        std::vector<Node*> pictures;
    };
    static void look(Node& node, Sight& sight)
    {
        if (!node.isVisible()) return;
        const auto* handler = dynamic_cast<TouchNode*>(&node);
        if (handler && handler->covers() == Covers::screen) sight = {&node};
        if (node.size().width > 0)
            (handler || dynamic_cast<MenuItem*>(&node) ? sight.controls : sight.pictures).push_back(&node);
        for (const Ref<Node>& child : node.children()) look(*child, sight);
    }
    static Sight look()
    {
        Sight sight;
        look(*director().scene(), sight);
        look(director().overlay(), sight);
        return sight;
    }
    static Point middleOf(const Node& node) { return node.toWorld(node.size().center()); }

    static std::vector<Node*> onScreen(std::vector<Node*> nodes)
    {
        std::erase_if(nodes, [](const Node* node) { return !Rect({}, director().size()).contains(middleOf(*node)); });
        return nodes;
    }

    Point aim()
    {
        const std::vector<Node*> nodes = onScreen(oneIn(3) ? look().pictures : look().controls);
        if (nodes.empty() || oneIn(10)) return anywhere();
        const Node& node = *nodes[size_t(below(nodes.size()))];
        const Point at = middleOf(node);
        log("random: aims at %s \"%s\" (%.0f, %.0f)", typeid(node).name(), node.name().c_str(), at.x, at.y);
        return at;
    }

    // --- hands

    void gesture()
    {
        const int kind = below(100);
        if (kind < 5 && !look().cover) return openAnyDoor();
        if (kind >= 98) {
            const char* words[] = {"你好", "7", "[v1]%s%n", "../a b", "阿风\n", "999999999999", "\n"};
            return type(words[below(std::size(words))]);
        }
        ++touches_;
        if (kind < 75) return tap(aim());
        if (kind < 83) return log("random: twice"), ++touches_, doubleTap(aim());
        if (kind < 90) {
            const Point from = aim();
            return log("random: swipes"), drag(from, from + Point{float(below(240) - 120), float(below(160) - 80)}, 0.1f);
        }
        if (kind < 96) {
            const Point from = aim(), to = aim();
            return log("random: carries"), drag(from, to, 0.1f, 0.3f);
        }
        ++touches_;
        twoFingers();
    }

    void twoFingers()
    {
        const Point first = aim(), second = aim();
        log("random: with two fingers");
        touchBegan(1, first), touchBegan(2, second);
        turn();
        touchEnded(1, first), touchEnded(2, second);
    }

    // What lies deep is seldom reached by chance.
    void openAnyDoor()
    {
        std::vector<Door> doors;
        for (const Feature* feature : features())
            for (const DoorEntry& entry : feature->doors) doors.push_back(entry.door);
        if (doors.empty()) return;
        const Door door = doors[size_t(below(doors.size()))];
        log("random: opens door %d", int(door));
        openDoor(door);
    }

    // --- what happens to him

    void mishap()
    {
        const int kind = below(100);
        log("random: mishap %d", kind);
        server().holdReplies(kind < 25);  // until the next one
        if (kind < 25) return;
        if (kind < 50) return server().refuseNextRequest(uint16_t(1 + below(oneIn(2) ? 20 : 2000)));
        if (kind < 70) return server().repeatAnOldPacket();
        if (kind < 78) return pass(below(30));
        if (kind < 86) return onServer(oneIn(5) ? "nextday" : "skip " + std::to_string(below(4000)));
        if (kind < 89) return onServer(oneIn(4) ? "setgold 0" : "setgold 9000");
        if (kind < 94) return goToBackground(below(oneIn(10) ? 1000 : 60));
        if (kind < 97) {
            const std::vector<TableFile> tables = allTableFiles();
            return reloadTables({tables[size_t(below(tables.size()))].file});
        }
        server().hangUp();
    }

    void onServer(const std::string& line)
    try {
        server().withVisit([&](sandbox::Visit& visit) { visit.obey(line); });
    } catch (const std::runtime_error&) {
        // he is between two roles
    }

    void comeBack()
    {
        log("random: comes back");
        server().holdReplies(false);
        server().refuseNextRequest(0);
        turn(1);
        director().overlay().removeAll();
        if (find<GameSelectRole>()) return takeAnotherRole();
        oneIn(6) ? enterAsNewRole() : enterAsVeteran();
    }

    // He has asked for it in the system window, and is logged in again already.
    void takeAnotherRole()
    {
        const auto& roles = AccountInfoProxy::getRolesList();
        LoginController::cmdSelectRole(roles.at(oneIn(3) ? size_t(below(roles.size())) : 0).id);
        waitUntil("the other role is in the world", [] { return !AccountScene::isOnStage(); });
    }

    // --- a screen that chance has not left for long is tried with nothing but taps

    void watchForWayOut()
    {
        Node* cover = look().cover;
        if (cover != lastCover_.get()) lastCover_ = cover, sameFor_ = 0;
        if (!cover || ++sameFor_ < 200) return;
        server().holdReplies(false);
        const auto isLeft = [&] { return look().cover != lastCover_.get() || !lastCover_; };
        for (size_t i = 0; i < 2000 && !isLeft(); ++i) {
            const std::vector<Node*> controls = onScreen(look().controls);
            tap(controls.empty() || oneIn(5) ? anywhere() : middleOf(*controls[size_t(below(controls.size()))]));
            turn(0.5f);
        }
        if (!isLeft()) giveUp(std::string("there is no way out of ") + typeid(*cover).name());
    }

    const bool isPatient_;
    std::mt19937 dice_;
    size_t touches_ = 0;        // each from a finger's landing to its lifting
    std::set<uint16_t> asked_;  // tells how far he has come
    Weak<Node> lastCover_;
    int sameFor_ = 0;
};

int setting(const char* name, int usual) { return std::getenv(name) ? std::atoi(std::getenv(name)) : usual; }

void play(int usualSeed, bool withLag)
{
    const char* folder = std::getenv("ZAV_PICTURES");
    const auto seed = unsigned(setting("ZAV_SEED", usualSeed));
    RandomPlayer player(seed, folder ? folder : "", withLag ? seed : 0);
    try {
        player.play(setting("ZAV_GESTURES", 1000));
    } catch (const desktop::Stuck& stuck) {
        if (folder) player.pictureOfTheEnd();
        std::string last;
        for (const PacketPtr& request : player.server().takeRequests()) last += " " + std::to_string(request->opcode());
        FAIL() << stuck.what() << "\nHis last requests:" << last.substr(0, 200);
    }
}

using RandomPlayers = testing::TestWithParam<int>;
using HastyPlayers = RandomPlayers;

TEST_P(RandomPlayers, BreakNothing) { play(GetParam(), false); }
TEST_P(HastyPlayers, BreakNothing) { play(GetParam(), true); }

INSTANTIATE_TEST_SUITE_P(, RandomPlayers, testing::Values(1, 2, 3, 4));
INSTANTIATE_TEST_SUITE_P(, HastyPlayers, testing::Values(1, 2));

}  // namespace
