// Each part of the tour as a test, and the tour itself: that it goes in step with the server, and fails when it should.
#include "Components/questions/Alert.h"
#include "Net/Socket.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/UiHelpers.h"
#include "engine/engine.h"
#include "sandbox/World.h"
#include "tests/InWorld.h"
#include "tests/testName.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <climits>

using namespace desktop;
using namespace engine;
using namespace zav;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

std::vector<std::string> partNames()
{
    std::vector<std::string> names;
    for (const TourPart& part : tourParts()) names.push_back(part.name);
    return names;
}

void play(const std::string& part, unsigned lag)
{
    const TourParts parts = tourParts();
    Tour tour({.lag = lag});
    std::ranges::find(parts, part, &TourPart::name)->play(tour);
    tour.finish();
}

using Journey = testing::TestWithParam<std::string>;
using LaggingJourney = Journey;

TEST_P(Journey, Plays) { play(GetParam(), 0); }
TEST_P(LaggingJourney, Plays) { play(GetParam(), 1); }

INSTANTIATE_TEST_SUITE_P(, Journey, testing::ValuesIn(partNames()), testName);
INSTANTIATE_TEST_SUITE_P(, LaggingJourney, testing::Values("whole-first-hour", "sidegame-escort-robbing"), testName);

// A feature of one packet, which nothing else sends.
struct Touring : InWorld {
    static constexpr uint16_t kSample = 64000;
    ~Touring() override { useFeatures(usual); }

    void readSamples(std::function<void(NetPacket&)> read)
    {
        sample.packets = {route({kSample}, std::move(read))};
        std::vector<const Feature*> all = usual;
        all.push_back(&sample);
        useFeatures(all);
    }
    void push(Request&& packet) { server().push(*packet.packet()); }

    const std::vector<const Feature*> usual = features();
    Feature sample{.name = "sample"};
};

TEST_F(Touring, HasReadTheRepliesAfterATapButNotWithinADoubleTap)
{
    int taps = 0, replies = 0, repliesAtTap = 0;
    Owner listener;
    readSamples([&](NetPacket&) { ++replies; });
    auto item = make<MenuItem>(make<Label>("试试", 20), nullptr, nullptr, [&] {
        ++taps;
        repliesAtTap = replies;
        server().push(*Request(kSample, 0).packet(), 40);
    });
    director().scene()->add(make<Menu>(Menu::Items{item}, INT_MIN), director().center(), 1000);
    tap("试试");
    EXPECT_EQ(replies, 40);
    doubleTap("试试");
    EXPECT_EQ(taps, 3);
    EXPECT_EQ(repliesAtTap, 40);
    EXPECT_EQ(replies, 120);
}

TEST_F(Touring, WaitsForRepliesThatComeLateAndInOrder)
{
    Owner asker;
    std::string replies;
    const int64_t begin = tickMilliseconds();
    const auto keep = [&](char reply) {
        replies += reply;
        EXPECT_GE(tickMilliseconds(), begin + 200) << replies;
        EXPECT_LE(tickMilliseconds(), begin + 900) << replies;
    };
    readSamples([&](NetPacket& packet) { keep(char(packet.ReadByte())); });
    lag(1);
    for (char reply : {'1', '2', '3'}) push(Request(kSample, 0).u8(uint8_t(reply)));
    http().get(&asker, "http://" + world().web.host() + "/login/serverinfo.php", [&](const HttpResponse&) { keep('w'); });
    letReact();
    std::erase(replies, 'w');
    EXPECT_EQ(replies, "123");
}

TEST_F(Touring, CountsRequestsAndComparesTheirBodies)
{
    EXPECT_EQ(expectSent(3).idText(), PlayerDataProxy::getPlayer().id);
    expectNotSent(3);
    request(5).u64(77).send();
    expectSent(request(5).u64(77));
    request(5).u64(78).send();
    EXPECT_THAT([&] { expectSent(request(5).u64(77)); }, ThrowsMessage<Stuck>(HasSubstr("not 00 00 00 4e")));
    EXPECT_THAT([&] { expectSent(5); }, ThrowsMessage<Stuck>(HasSubstr("sent 1 times, not 0")));
}

TEST_F(Touring, ComesBackWithTheSameRoleOrAnother)
{
    command("setgold 77");
    enterAsNewRole([](sandbox::Role& role) { role.gold = 5; });
    EXPECT_EQ(PlayerDataProxy::getPlayer().gold, 5u);
    loseConnection();
    enterAsVeteran();
    enterAgain();
    EXPECT_EQ(PlayerDataProxy::getPlayer().gold, 77u);
    Alert::show("再见");
    seeToast("再见");
    seeNo("再见");
}

TEST_F(Touring, FailsOnWhatIsMissingOrCannotBeRead)
{
    readSamples([](NetPacket& packet) {
        packet.ReadByte();
        post("half read");
        packet.ReadShort();
    });
    const std::pair<const char*, std::function<void()>> faults[] = {
        {"nothing.png", [] { getUISpriteFrame("nothing"); }},
        {"Icon/nothing.png", [] { make<Sprite>("Icon/nothing.png"); }},
        {"Unkown id 7654321", [] { text(7654321); }},
        {"lacks U+0416", [] { make<BitmapLabel>("Ж", "Fonts/btnFnt.fnt"); }},
        {"no answer to request 64000", [] { request(kSample).send(); }},
        {"协议号64000", [&] { push(Request(kSample, 0).u8(1)); }},
        {"packet 64000, cut short, posts", [&] { push(Request(kSample, 0).u8(1).u16(1)); }},
        {"packet 64000 is longer than its reader reads", [&] { push(Request(kSample, 0).u32(1)); }},
    };
    for (const auto& [message, cause] : faults) {
        cause();
        EXPECT_THAT([&] { finish(); }, ThrowsMessage<Stuck>(HasSubstr(message)));
    }
    tolerate("nothing.png");
    getUISpriteFrame("nothing");
}

}  // namespace
