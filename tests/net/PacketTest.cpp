// The cipher and the packet: bytes against the published vectors and the protocol's own layout.
#include "Net/BlowFish.h"
#include "Net/PacketIo.h"

#include <gtest/gtest.h>

namespace zav {
namespace {

std::string bytes(std::string_view hex)
{
    std::string all;
    for (size_t i = 0; i < hex.size(); i += 2) {
        while (hex[i] == ' ') ++i;
        all += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    }
    return all;
}

std::string littleEndian(std::string block)
{
    std::reverse(block.begin(), block.begin() + 4);
    std::reverse(block.begin() + 4, block.end());
    return block;
}

TEST(BlowFish, GivesThePublishedVectorsWithLittleEndianHalves)
{
    const char* vectors[][3] = {
        {"0000000000000000", "0000000000000000", "4EF997456198DD78"},
        {"FFFFFFFFFFFFFFFF", "FFFFFFFFFFFFFFFF", "51866FD5B85ECB8A"},
        {"3000000000000000", "1000000000000001", "7D856F9A613063F2"},
        {"0123456789ABCDEF", "1111111111111111", "61F9C3802281B096"},
        {"1111111111111111", "0123456789ABCDEF", "7D0CC630AFDA1EC7"},
        {"FEDCBA9876543210", "0123456789ABCDEF", "0ACEAB0FC6A0A28D"},
    };
    for (auto [key, plain, secret] : vectors) {
        const utils::BlowFish cipher(bytes(key));
        EXPECT_EQ(cipher.encipher(littleEndian(bytes(plain))), littleEndian(bytes(secret))) << key;
        EXPECT_EQ(cipher.decipher(littleEndian(bytes(secret))), littleEndian(bytes(plain))) << key;
    }
    EXPECT_EQ(utils::BlowFish(bytes("0000000000000000")).encipher(bytes("0000000000000000")), bytes("45 97 F9 4E 78 DD 98 61"));
}

TEST(BlowFish, PadsTheLastBlockAndRefusesWhatDoesNotFit)
{
    const utils::BlowFish cipher("abc");
    const std::string secret = cipher.encipher("ten bytes!");
    EXPECT_EQ(secret.size(), 16u);
    EXPECT_EQ(cipher.decipher(secret), std::string("ten bytes!") + std::string(6, '\0'));

    std::string room(16, 'x');
    EXPECT_EQ(cipher.encipher("ten bytes!", room.data(), 15), 0u);
    EXPECT_EQ(cipher.decipher(secret.substr(0, 12), room.data(), 16), 0u);
    EXPECT_EQ(cipher.decipher(secret, room.data(), 15), 0u);
    EXPECT_EQ(room, std::string(16, 'x'));

    EXPECT_EQ(utils::BlowFish("abcabcabcabc").encipher("12345678"), cipher.encipher("12345678"));
    const std::string longKey(72, 'k');
    EXPECT_EQ(utils::BlowFish(longKey + "more").encipher("12345678"), utils::BlowFish(longKey).encipher("12345678"));
}

TEST(NetPacket, WritesTheProtocolsBytes)
{
    const PacketPtr packet = Request(1251, 7).u32(5).packet();
    EXPECT_EQ(packet->bytes(), bytes("0000000E 04E3 00000007 00000005"));
    const std::string frame = packet->GetBuffToSend(10240);
    EXPECT_EQ(frame.substr(0, 4), bytes("00000014"));
    EXPECT_EQ(g_BlowFish().decipher(frame.substr(4)), std::string(packet->bytes()) + std::string(2, '\0'));

    const PacketPtr all = Request(1, 0).u8(0xFF).u16(0xFFFE).u64(4294967298).text("忍").packet();
    EXPECT_EQ(all->bytes().substr(10), bytes("FF FFFE 00000002 00000001 0003 E5BF8D"));
}

TEST(NetPacket, SendsNothingThatDoesNotFitIntoAFrame)
{
    for (auto [body, frame] : {std::pair(6, 20), {7, 28}, {10232 - 10, 10236}, {10232 - 9, 0}}) {
        const PacketPtr packet = Request(1, 0).packet();
        packet->AppendData(std::string(size_t(body), 'x').data(), size_t(body));
        EXPECT_EQ(packet->GetBuffToSend(10240).size(), size_t(frame)) << body;
    }
}

TEST(NetPacket, ReadsWhatWasWrittenAndNeverPastTheEnd)
{
    const PacketPtr sent = Request(77, 3).u16(0xFFFE).u64(4294967298).text("影子").u16(9).packet();
    NetPacket packet;
    packet.CreateReadPacket(uint32_t(sent->length()), 77, 3, sent->bytes().data());
    for (int round = 0; round < 2; ++round) {
        PacketReader in(packet);
        EXPECT_EQ(in.u16(), 0xFFFE);
        EXPECT_EQ(in.idText(), "4294967298");
        EXPECT_EQ(in.text(), "影子");
        EXPECT_EQ(packet.ReadString(0), "");
        engine::takeLog();
        EXPECT_THROW(in.u32(), PacketReadError);
        EXPECT_THAT(engine::takeLog(), testing::ElementsAre("NetPacket data length is not enough to read!",
                                                            "NetPacket data length is not enough to read!!!协议码：77"));
        EXPECT_EQ(in.u16(), 9);
        EXPECT_THROW(in.u8(), PacketReadError);
        EXPECT_THAT(engine::takeLog(), testing::ElementsAre("NetPacket 读到字节流尾! 协议号77"));
        packet.MoveReadPosToStart();
    }
}

TEST(NetPacket, AnEmptyPacketReadsAsNothing)
{
    NetPacket packet;
    packet.CreateReadPacket(9, 5, 5, "123456789");
    EXPECT_EQ(packet.opcode(), 0);
    EXPECT_EQ(packet.ReadLong(), 0u);
    EXPECT_EQ(packet.ReadString(4), "");
}

}  // namespace
}  // namespace zav
