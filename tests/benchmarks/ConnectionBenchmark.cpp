// Packets a second from the server to the game, against the least that any client must do: read the socket, decipher.
// Three threads take part: on a busy machine run it with `chrt -f 5`, or it measures the others.
#include "Net/BlowFish.h"
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/Feature.h"
#include "sandbox/server/PracticeServer.h"

#include <benchmark/benchmark.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace zav {
namespace {

constexpr int kPackets = 50'000;

// What a boss map is full of: monsters that move.
PacketPtr movePacket()
{
    auto packet = Request(18, 0).u16(1);
    return packet.u64(20001).u16(12).u16(5).u16(14).u16(6).packet();
}

// "prepared:1" leaves out what both sides wait for otherwise: the server's enciphering.
void flood(benchmark::State& state, sandbox::PracticeServer& server)
{
    static const std::string prepared = [] {
        const std::string frame(movePacket()->GetBuffToSend(10240));
        std::string all;
        for (int i = 0; i < kPackets; ++i) all += frame;
        return all;
    }();
    state.range(0) ? server.send(prepared) : server.push(*movePacket(), kPackets);
}

void bareSocketAndCipher(benchmark::State& state)
{
    sandbox::PracticeServer server;
    const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(server.port());
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) return state.SkipWithError("connect");

    const size_t frame = movePacket()->GetBuffToSend(10240).size();
    for (auto _ : state) {
        flood(state, server);
        char buffer[10240], plain[64];
        size_t length = 0;
        for (int left = kPackets; left > 0;) {
            length += size_t(recv(socket, buffer + length, sizeof buffer - length, 0));
            size_t at = 0;
            for (; length - at >= frame; at += frame, --left) {
                g_BlowFish().decipher({buffer + at + 4, frame - 4}, plain, sizeof plain);
                benchmark::DoNotOptimize(plain);
            }
            std::copy(buffer + at, buffer + length, buffer);
            length -= at;
        }
    }
    close(socket);
    state.SetItemsProcessed(state.iterations() * kPackets);
}

void connectionAndPump(benchmark::State& state)
{
    static const Feature bossMap{.name = "boss map", .expectsManyPackets = [] { return true; }};
    const std::vector<const Feature*> usual = features();
    std::vector<const Feature*> all = usual;
    all.push_back(&bossMap);
    useFeatures(all);

    sandbox::PracticeServer server;
    g_Socket.Connect("127.0.0.1", server.port(), 3000);
    while (!g_Socket.IsConnect()) std::this_thread::yield();
    int seen = 0;
    g_Socket.scripts = [&](NetPacket&) { ++seen; };

    for (auto _ : state) {
        flood(state, server);
        for (seen = 0; seen < kPackets;) g_Socket.getPackage();
    }
    g_Socket.Disconnect();
    g_Socket.scripts = nullptr;
    useFeatures(usual);
    state.SetItemsProcessed(state.iterations() * kPackets);
}

BENCHMARK(bareSocketAndCipher)->ArgName("prepared")->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(connectionAndPump)->ArgName("prepared")->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace zav
