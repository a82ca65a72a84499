// The connection and the packet pump, against the practice server on this machine.
#include "Net/BlowFish.h"
#include "Net/FrameReader.h"
#include "Net/PacketIo.h"
#include "Net/ProtocolNames.h"
#include "Net/Socket.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "core/data/GameData.h"
#include "fight/boss/BossMessages.h"
#include "sandbox/server/PracticeServer.h"
#include "sidegame/BoardMessages.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace zav {
namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kHere = "127.0.0.1";

bool eventually(const std::function<bool()>& happened)
{
    for (const auto end = Clock::now() + 20s; Clock::now() < end; std::this_thread::sleep_for(1ms))
        if (happened()) return true;
    return false;
}

class Connection : public testing::Test {
protected:
    Connection()
    {
        engine::observe(&listener_, "NOTE_SOCKET_SERVER_CONNECTED_FAILED", [this] { ++failed_; });
        engine::observe(&listener_, "NOTE_GAME_SERVER_CLOSED", [this] { ++closed_; });
        g_Socket.scripts = [this](NetPacket& packet) { seen_.push_back(packet.opcode()); };
    }
    ~Connection() override
    {
        g_Socket.Disconnect();
        g_Socket.scripts = nullptr;
        while (g_Socket.GetRecvPacket()) {
        }
    }

    void connect()
    {
        g_Socket.Connect(kHere, server_.port(), 3000);
        ASSERT_TRUE(eventually([] { return g_Socket.IsConnect(); }));
        ASSERT_NE(g_Socket.GetRecvPacket(), nullptr);  // the notice
    }
    // Ticks the pump until the scripts have seen so many packets.
    bool pumpUntil(size_t count)
    {
        return eventually([&] { return g_Socket.getPackage(), seen_.size() >= count; });
    }

    sandbox::PracticeServer server_;
    engine::Owner listener_;
    int failed_ = 0, closed_ = 0;
    std::vector<int> seen_;
};

TEST_F(Connection, SendsARequestAndPostsItsReply)
{
    PSwitchMap arrived;
    engine::observe(&listener_, "ProtocolNameOfSwitchMap",
                    [&](const engine::Note& note) { arrived = *note.get<const PSwitchMap>(); });
    EXPECT_FALSE(PSwitchMap::send(2));  // not connected yet
    connect();
    GameData::sharedGameData().areaId = 7;
    server_.beSilent();
    EXPECT_TRUE(PSwitchMap::send(2));
    std::vector<PacketPtr> requests;
    ASSERT_TRUE(eventually([&] { return !requests.empty() || !(requests = server_.takeRequests()).empty(); }));
    server_.push(11);
    ASSERT_TRUE(pumpUntil(1));
    EXPECT_EQ(arrived.mapId, 2u);
    EXPECT_EQ(arrived.x, 6);
    EXPECT_EQ(requests.at(0)->headerWord(), 7u);
}

TEST_F(Connection, SpeaksEveryRequestAsTheServerReadsIt)
{
    connect();
    const std::vector<std::function<bool()>> requests{
        [] { return Request(1, 0).text("7").u32(0).u16(1).send(); },
        [] { return Request(3, 0).u64(10001).send(); },  // the veteran
        [] { return PSwitchMap::send(1, 2); },
        [] { return PPlayerMove::send(1, 2, 3, 4); },
        [] { return PAttackNPC::send(uint64_t(5) << 32); },
        [] { return PPlayerSetPratice::send(); },
        [] { return PBuyTili::send(); },
        [] { return PChangeFightSpeed::send(2); },
        [] { return PRewardSeven::send(2); },
        [] { return PGetCopyInfo::send(1, 1); },
        [] { return PQuitMapCopy::send(); },
        [] { return PRaidCopy::send(1, 101, 3, 1); },
        [] { return PRaidStopCopy::send(); },
        [] { return PResetCopyNum::send(1); },
        [] { return PTakeTask::send(1, 2); },
        [] { return PRewardTask::send(1, 2); },
        [] { return PCancelTask::send(1); },
        [] { return PPickBoxItem::send(1); },
        [] { return PBossAutoFight::send(); },
        [] { return PBossCircleBorn::send(); },
        [] { return PBossInspire::send(PBossInspire::forInsight); },
        [] { return PGemDrawCard::send(); },
        [] { return PGemUseCard::send(0, 3); },
        [] { return PGemTrigger::send(4); },
        [] { return PCastdice::send(); },
        [] { return PFamilyTriggerEvent::send(4); },
        [] { return PFamilyScoreInfo::send(); },
    };
    for (const auto& send : requests) EXPECT_TRUE(send());
    size_t count = 0;
    EXPECT_TRUE(eventually([&] { return (count += server_.takeRequests().size()) == requests.size(); })) << count;
    EXPECT_THAT(server_.takeComplaints(), IsEmpty());
}

TEST_F(Connection, TellsWhenItIsLostAndConnectsAgain)
{
    connect();
    PAttackNPC::send(1);
    PCastdice::send();
    server_.hangUp();
    ASSERT_TRUE(eventually([&] { return g_Socket.getPackage(), closed_ == 1; }));
    EXPECT_FALSE(g_Socket.IsConnect());
    EXPECT_FALSE(isAwaited(PAttackNPC::code) || isAwaited(PCastdice::code));  // no reply will come
    EXPECT_FALSE(PAttackNPC::send(1));
    EXPECT_FALSE(isAwaited(PAttackNPC::code));
    connect();
}

TEST_F(Connection, ARequestWaitsUntilItsReplyComesOrTheConnectionGoes)
{
    EXPECT_FALSE(request(11).sendOnce() || isAwaited(11)) << "nothing was sent";
    connect();
    EXPECT_TRUE(request(9001).sendOnce({11}));  // neither gets an answer of its own
    EXPECT_TRUE(request(9002).sendOnce());
    EXPECT_FALSE(request(9001).sendOnce());
    PSwitchMap::send(2);
    EXPECT_TRUE(isAwaited(11));
    server_.push(11);
    ASSERT_TRUE(pumpUntil(1));
    EXPECT_FALSE(isAwaited(11) || isAwaited(9001));
    EXPECT_TRUE(isAwaited(9002));
    server_.hangUp();
    ASSERT_TRUE(eventually([&] { return g_Socket.getPackage(), closed_ == 1; }));
    EXPECT_FALSE(isAwaited(9002));
}

TEST_F(Connection, WhatPaysRestsAfterItsSendingOrAfterItsReply)
{
    engine::useManualClock(0);
    connect();
    EXPECT_TRUE(request(11).sendCalmly());
    EXPECT_TRUE(request(12).sendSteadily());
    engine::advanceClock(0.2);
    server_.push(11);
    server_.push(12);
    ASSERT_TRUE(pumpUntil(2));
    EXPECT_FALSE(isAwaited(12) || request(12).sendSteadily());

    engine::advanceClock(0.2);
    g_Socket.getPackage();
    EXPECT_TRUE(request(12).sendSteadily());
    EXPECT_TRUE(isAwaited(11) && !request(11).sendCalmly());
    engine::advanceClock(0.1);
    g_Socket.getPackage();
    EXPECT_TRUE(!isAwaited(11) && request(11).sendCalmly());
}

TEST_F(Connection, AReplyIsMissedAfterTwentySecondsInFrontOrWhenItCannotBeRead)
{
    int missed = 0, others = 0;
    onMissedReply(&listener_, PSwitchMap::code, [&] { ++others; });  // one owner may wait for several
    onMissedReply(&listener_, PAttackNPC::code, [&] { ++missed; });
    connect();
    server_.beSilent();
    engine::useManualClock(1'767'232'800);
    const auto after = [](double seconds) {
        engine::advanceClock(seconds);
        g_Socket.getPackage();
        return isAwaited(PAttackNPC::code);
    };
    PAttackNPC::send(1);
    EXPECT_TRUE(after(15));
    g_Socket.setInFront(false);
    EXPECT_TRUE(after(50));
    server_.push(PSwitchMap::code);
    ASSERT_TRUE(eventually([] { return g_Socket.hasUnread(); }));
    g_Socket.setInFront(true);
    g_Socket.setInFront(false);  // a call
    EXPECT_TRUE(after(1));
    g_Socket.setInFront(true);
    EXPECT_TRUE(after(49));  // nothing has come since his first return: the reply may be held back
    server_.push(PSwitchMap::code);
    ASSERT_TRUE(pumpUntil(2));
    EXPECT_TRUE(after(19));
    EXPECT_FALSE(after(1));
    EXPECT_EQ(missed, 1);

    PAttackNPC::send(1);
    server_.push(*Request(PAttackNPC::code, 0).u8(0).packet());
    EXPECT_TRUE(eventually([&] { return g_Socket.getPackage(), missed == 2; }));
    EXPECT_FALSE(isAwaited(PAttackNPC::code));
    EXPECT_EQ(others, 0);
}

TEST_F(Connection, OnlyTheLastOfSeveralRepliesCounts)
{
    connect();
    server_.beSilent();
    std::vector<bool> overtaken;
    g_Socket.scripts = [&](NetPacket& packet) { overtaken.push_back(isUnanswered(packet.opcode())); };
    for (int i = 0; i < 3; ++i) PGetCopyInfo::send(1, 0);
    server_.push(PGetCopyInfo::code, 4);  // one of them unasked
    EXPECT_TRUE(eventually([&] { return g_Socket.getPackage(), overtaken.size() == 4; }));
    EXPECT_THAT(overtaken, ElementsAre(true, true, false, false));

    engine::useManualClock(1'767'232'800);
    PGetCopyInfo::send(1, 0);  // this one is lost
    const auto isOvertaken = [&](double seconds) {
        engine::advanceClock(seconds);
        PGetCopyInfo::send(1, 0);
        overtaken.clear();
        server_.push(PGetCopyInfo::code);
        EXPECT_TRUE(eventually([&] { return g_Socket.getPackage(), !overtaken.empty(); }));
        return overtaken.front();
    };
    EXPECT_TRUE(isOvertaken(15));
    EXPECT_FALSE(isOvertaken(5));
}

TEST_F(Connection, TellsWhenAnAttemptFails)
{
    server_.refuse();
    for (const char* address : {kHere, "255.255.255.255", "not an address"}) {  // refused, unreachable, nonsense
        failed_ = 0;
        g_Socket.Connect(address, server_.port(), 3000);
        EXPECT_TRUE(eventually([&] { return g_Socket.getPackage(), failed_ == 1; })) << address;
        EXPECT_FALSE(g_Socket.isConnecting());
    }
    EXPECT_THAT(seen_, IsEmpty());  // the scripts hear no notices
}

TEST_F(Connection, GivesUpWhenNobodyAnswers)
{
    server_.ignoreNewcomers();
    net_client client;  // without the 3 s that the game adds
    const auto start = Clock::now();
    client.Connect(kHere, server_.port(), 1999);
    EXPECT_TRUE(client.isConnecting());
    EXPECT_EQ(client.SendPacket(Request(1, 0).packet()), -1);
    PacketPtr notice;
    ASSERT_TRUE(eventually([&] { return (notice = client.GetRecvPacket()) != nullptr; }));
    EXPECT_EQ(notice->notice(), Notice::failed);
    EXPECT_GE(Clock::now() - start, 1s);  // whole seconds count
    EXPECT_LT(Clock::now() - start, 1900ms);

    client.Connect(kHere, server_.port(), 60'000);
    std::this_thread::sleep_for(5ms);
    client.Disconnect();  // at once, and without a notice
    client.Stop();
    EXPECT_EQ(client.GetRecvPacket(), nullptr);
    sandbox::PracticeServer other;
    client.Connect(kHere, other.port(), 1000);  // a stopped one starts again
    EXPECT_TRUE(eventually([&] { return client.IsConnect(); }));
}

TEST_F(Connection, PutsFramesTogetherFromPieces)
{
    connect();
    server_.sendInPieces(5);
    server_.push(14);
    server_.push(1013);
    ASSERT_TRUE(pumpUntil(2));
    EXPECT_THAT(seen_, ElementsAre(14, 1013));
}

TEST_F(Connection, HandlesABurstInOrder)
{
    constexpr int kMany = 50'000;
    static bool isBossMap;
    const Feature bossMap{.name = "boss map", .expectsManyPackets = [] { return isBossMap; }};
    const auto before = features();
    useFeatures({&bossMap});
    connect();

    isBossMap = false;
    server_.push(511, 3);
    ASSERT_TRUE(pumpUntil(1));
    EXPECT_EQ(seen_.size(), 1u);  // one a tick
    ASSERT_TRUE(pumpUntil(3));

    isBossMap = true;
    server_.push(511, kMany - 1);
    server_.push(512);
    ASSERT_TRUE(pumpUntil(3 + kMany));
    EXPECT_EQ(seen_.size(), 3u + kMany);
    EXPECT_EQ(seen_.back(), 512);
    EXPECT_EQ(closed_, 0);
    useFeatures(before);
}

TEST_F(Connection, HurriesWhenItHasBeenBehindForHalfASecond)
{
    connect();
    engine::useManualClock(1'767'232'800);
    const auto receive = [this](int count) {
        server_.push(511, count);
        ASSERT_TRUE(eventually([this] { return server_.catchUp() == g_Socket.traffic(); }));
    };
    const auto seenAfter = [this](double seconds) {
        seen_.clear();
        engine::advanceClock(seconds);
        g_Socket.getPackage();
        return seen_.size();
    };
    receive(45);
    EXPECT_EQ(seenAfter(5), 1u);
    EXPECT_EQ(seenAfter(0.49), 1u);
    EXPECT_EQ(seenAfter(0.01), 20u);
    EXPECT_EQ(seenAfter(0.02), 20u);
    EXPECT_EQ(seenAfter(0.02), 3u);
    receive(5);
    EXPECT_EQ(seenAfter(0.02), 1u);
}

TEST_F(Connection, ReadsTheNextPacketAfterABrokenOne)
{
    connect();
    std::string damaged = Request(200, 0).packet()->GetBuffToSend(10240);
    damaged[5] ^= 0x55;
    server_.send(damaged);
    server_.push(*Request(11, 0).u16(0).u32(1).u16(6).u8(0).packet());  // a byte too short
    server_.push(*Request(9999, 0).u32(1).packet());                    // claimed by nobody
    ASSERT_TRUE(pumpUntil(1));
    EXPECT_THAT(seen_, ElementsAre(9999));  // the scripts never saw the others
    EXPECT_TRUE(g_Socket.IsConnect());

    server_.send(std::string(40, '\0'));  // no frame can begin like this: what follows would be nonsense too
    EXPECT_TRUE(eventually([&] { return g_Socket.getPackage(), closed_ == 1; }));
}

TEST_F(Connection, ForgetsWhatAnEarlierConnectionLeft)
{
    connect();
    server_.push(*Request(200, 0).packet());
    server_.hangUp();
    ASSERT_TRUE(eventually([] { return !g_Socket.IsConnect(); }));
    connect();  // nobody has read the packet and the notice of the first one
    server_.push(*Request(9999, 0).packet());
    ASSERT_TRUE(pumpUntil(1));
    EXPECT_THAT(seen_, ElementsAre(9999));
    EXPECT_EQ(closed_, 0);

    server_.push(*Request(9998, 0).packet());
    std::this_thread::sleep_for(50ms);
    g_Socket.Disconnect();
    ASSERT_TRUE(pumpUntil(2));  // but what came before a mere Disconnect is still read
}

// --- a link that may be dead: in real time, with less patience

// It is there and can send, but reads nothing until it is asked to.
class DeafServer {
public:
    DeafServer()
    {
        const int smallest = 1;
        setsockopt(sockets_[0], SOL_SOCKET, SO_RCVBUF, &smallest, sizeof smallest);
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(sockets_[0], reinterpret_cast<sockaddr*>(&address), size), 0);
        listen(sockets_[0], 8);
        getsockname(sockets_[0], reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
    }
    ~DeafServer()
    {
        for (const int socket : sockets_) close(socket);
    }
    void connect(net_client& client)
    {
        client.Connect(kHere, port_, 3000);
        EXPECT_TRUE(eventually([&] { return client.IsConnect(); }));
        sockets_.push_back(accept(sockets_[0], nullptr, nullptr));
    }
    // With the last one that has connected.
    void speak() const
    {
        const std::string frame = Request(200, 0).packet()->GetBuffToSend(10240);
        send(sockets_.back(), frame.data(), frame.size(), MSG_NOSIGNAL);
    }
    size_t readToTheEnd() const
    {
        char bytes[4096];
        size_t sum = 0;
        for (ssize_t count; (count = recv(sockets_.back(), bytes, sizeof bytes, 0)) > 0;) sum += size_t(count);
        return sum;
    }

private:
    std::vector<int> sockets_{socket(AF_INET, SOCK_STREAM, 0)};  // the first one listens
    uint16_t port_ = 0;
};

TEST(Link, OutlivesSilenceAndAbsencesButIsLostWhenNothingGetsThrough)
{
    const Patience little{.askEvery = 1, .longestSilence = 1500ms, .betweenLooks = 100ms};
    net_client stays(little), leaves(little), sends(little);
    DeafServer server;
    for (net_client* client : {&stays, &leaves, &sends}) server.connect(*client);
    constexpr size_t kRequests = 50, kSize = 8000;
    for (size_t i = 0; i < kRequests; ++i) sends.SendPacket(Request(9, 0).text(std::string(kSize, 'x')).packet());

    for (net_client* client : {&leaves, &sends}) client->setInFront(false);
    std::this_thread::sleep_for(2s);
    for (net_client* client : {&leaves, &sends}) client->setInFront(true);
    std::this_thread::sleep_for(200ms);
    EXPECT_TRUE(sends.IsConnect());
    leaves.setInFront(false);  // he was back for a moment
    std::this_thread::sleep_for(100ms);
    leaves.setInFront(true);

    for (const auto end = Clock::now() + 20s; sends.IsConnect() && Clock::now() < end; std::this_thread::sleep_for(20ms))
        server.speak();
    ASSERT_FALSE(sends.IsConnect());
    EXPECT_LT(server.readToTheEnd(), kRequests * kSize) << "what waited has arrived after all";
    EXPECT_TRUE(leaves.IsConnect());
    EXPECT_TRUE(stays.IsConnect());
}

// --- frames, byte by byte

std::string frameOf(size_t body)
{
    const PacketPtr packet = Request(9, 0).packet();
    packet->AppendData(std::string(body, 'x').data(), body);
    return packet->GetBuffToSend(20480);
}

// Hands the stream to a reader in pieces of at most so many bytes. The number of packets, or -1 when it gave up.
int packetsIn(std::string_view stream, size_t piece = 10240)
{
    FrameReader frames;
    PacketQueue packets;
    while (!stream.empty()) {
        const std::span<char> room = frames.room();
        const size_t count = std::min({piece, room.size(), stream.size()});
        stream.copy(room.data(), count);
        if (!frames.take(count, packets)) return -1;
        stream.remove_prefix(count);
    }
    int count = 0;
    while (packets.next()) ++count;
    return count;
}

TEST(Frames, SurviveEveryDamage)
{
    const std::string good = frameOf(4), largest = frameOf(20472 - NetPacket::kHeader);
    ASSERT_EQ(largest.size(), 20476u);
    const std::string twoAndAHalf = good + good + good.substr(0, 9);
    for (size_t piece : {1, 5, 7, 10240}) EXPECT_EQ(packetsIn(twoAndAHalf, piece), 2) << piece;
    EXPECT_EQ(packetsIn(largest + good + largest), 3);

    std::string odd = good, overlong = good;
    odd[3] = 23;  // 19 bytes of secret: no whole blocks
    odd += "abc";
    EXPECT_EQ(packetsIn(odd + good), 1);
    const std::string lie("\0\0\x01\0\0\x09\0\0\0\0", 10);  // says that it is 256 bytes long
    overlong.replace(4, 16, g_BlowFish().encipher(lie));
    EXPECT_EQ(packetsIn(overlong + good), 1);

    std::string tooLong = good;
    tooLong[2] = 0x50;                                     // 20500
    EXPECT_EQ(packetsIn(tooLong + good), 0);               // all that had arrived is gone
    EXPECT_EQ(packetsIn(tooLong + good, good.size()), 1);  // what arrives later is read
    EXPECT_EQ(packetsIn(std::string(40, '\0')), -1);
}

}  // namespace
}  // namespace zav
