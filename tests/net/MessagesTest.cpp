// The messages of the game server: each sample of the practice server read whole, and cut at every byte without effect.
#include "Net/ProtocolNames.h"
#include "Net/messages/BattleReport.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "core/Feature.h"
#include "sandbox/server/Answers.h"
#include "sidegame/BoardMessages.h"

namespace zav {
namespace {

using Reader = std::function<void(NetPacket&)>;

NetPacket received(std::string_view bytes, uint16_t code)
{
    NetPacket packet;
    packet.CreateReadPacket(uint32_t(bytes.size()), code, 0, bytes.data());
    return packet;
}

template <class Message>
Message readFrom(Request&& sample)
{
    const PacketPtr packet = std::move(sample).packet();
    PacketReader in(*packet);
    return Message::read(in);
}

std::vector<PacketPtr> samples()
{
    const sandbox::Answers answers;
    std::vector<PacketPtr> all;
    for (const auto& [code, answer] : answers.requests)
        for (const sandbox::Line& reply : answer.replies) all.push_back(reply.packet(std::vector<std::string>(9, "1")));
    for (const sandbox::Line& push : answers.pushes) all.push_back(push.packet());
    return all;
}

TEST(Messages, AreReadWholeAndCutAnywhereChangeNothing)
{
    std::set<int> seen;
    for (const PacketPtr& sample : samples()) {
        const uint16_t code = sample->opcode();
        if (code == 200) continue;  // for the scripts alone
        ASSERT_TRUE(packetRoute(code)) << "nobody reads code " << code;
        const Reader& read = packetRoute(code)->handle;
        seen.insert(code);

        engine::Owner listener;
        int posted = 0;
        if (!GetProtocolNameByCMD(code).empty()) engine::observe(&listener, GetProtocolNameByCMD(code), [&] { ++posted; });
        for (size_t length = NetPacket::kHeader; length < sample->length(); ++length) {
            NetPacket cut = received(sample->bytes().substr(0, length), code);
            EXPECT_THROW(read(cut), PacketReadError) << "code " << code << " cut at " << length;
        }
        EXPECT_EQ(posted, 0) << code;

        NetPacket whole = received(sample->bytes(), code);
        EXPECT_NO_THROW(read(whole)) << code;
        EXPECT_EQ(whole.position(), whole.length()) << "code " << code << " was not read to its end";
    }
    EXPECT_GE(seen.size(), 40u);
}

TEST(Messages, ReadNothingAfterAResultThatIsNotZero)
{
    const auto move = readFrom<PSwitchMap>(Request(11, 0).u16(3));
    EXPECT_EQ(move.result, 3);
    EXPECT_EQ(move.mapId, 0u);
    EXPECT_EQ(readFrom<PRewardSeven>(Request(1014, 0).u16(7)).day, -1);
    EXPECT_TRUE(readFrom<PGemTrigger>(Request(923, 0).u16(2)).rewards.empty());
    EXPECT_TRUE(readFrom<PAttackNPC>(Request(19, 0).u16(2)).report.fighters.empty());
    EXPECT_TRUE(readFrom<PSVRRaidCopy>(Request(27, 0).u16(0).u8(1).u32(0)).rewards.empty());  // the sweeping is over
}

TEST(Messages, CountOnlyTheLowByteOfSomeLists)
{
    auto moves = Request(13, 0).u16(0x0102);
    for (int i = 0; i < 3; ++i) std::move(moves).u64(7).u16(1).u16(2).u16(3).u16(4);
    const auto moved = readFrom<PSVRMove>(std::move(moves)).roles;
    ASSERT_EQ(moved.size(), 2u);
    EXPECT_EQ(moved[1].id, "7");
    EXPECT_EQ(moved[1].desY, 4);

    auto gone = Request(15, 0).u16(300);
    for (int i = 0; i < 300; ++i) std::move(gone).u64(uint64_t(i) << 32);
    const auto ids = readFrom<PSVRPlayerDisappear>(std::move(gone)).ids;
    ASSERT_EQ(ids.size(), 300u);
    EXPECT_EQ(ids[2], "8589934592");
}

TEST(Messages, GiveFiguresTheirPose)
{
    for (auto [action, state] : {std::pair(0, 0), {1, 2}, {5, 0}}) {
        const auto appear = readFrom<PSVRPlayerAppear>(
            Request(14, 0).u16(1).u64(9).text("静水").u32(3).u16(5).u16(6).u8(unsigned(action)).text("青溪"));
        ASSERT_EQ(appear.roles.size(), 1u);
        EXPECT_EQ(appear.roles[0].actionState, state);
        EXPECT_EQ(appear.roles[0].familyName, "青溪");
        EXPECT_EQ(appear.roles[0].templateId, 3u);
    }
}

TEST(BattleReport, IsReadFieldByField)
{
    const sandbox::Answers answers;
    const PacketPtr reply = std::ranges::find(answers.pushes, 19, &sandbox::Line::code)->packet();
    PacketReader in(*reply);
    const FightMsgVO report = PAttackNPC::read(in).report;

    EXPECT_EQ(report.reportId, 700001u);
    EXPECT_EQ(report.rewards.at(1).value, 1001u);
    EXPECT_EQ(report.header.attacker.name, "小禾");
    EXPECT_EQ(report.header.defender.id, 20001u);
    EXPECT_EQ(report.attackerAids.at(10002).templateId, 2u);
    EXPECT_EQ(report.attackerAids.at(10002).name, "阿风");
    ASSERT_EQ(report.fighters.size(), 4u);
    EXPECT_EQ(report.fighters[1].side, 1);
    EXPECT_EQ(report.fighters[2].side, 0);
    EXPECT_EQ(report.fighters[2].slot, 14);
    ASSERT_EQ(report.rounds.size(), 2u);
    const FightRound& first = report.rounds[0];
    EXPECT_EQ(first.buffsBefore.at(0).property1, 18);
    EXPECT_EQ(first.manaChange, -20);
    EXPECT_EQ(first.results.at(1).hitPointChange, -150);  // sent as 150 of damage
    EXPECT_EQ(first.buffsAfter.at(0).critical, 1);
    EXPECT_EQ(first.buffsAfter.at(0).slot, 11);
    EXPECT_EQ(report.rounds[1].attackerSlot, 0);
    EXPECT_EQ(report.rounds[1].buffsAfter.at(0).value1, -150);
}

TEST(BattleReport, OfAnotherBattleReplacesTheEarlierOne)
{
    const sandbox::Answers answers;
    FightMsgVO report;
    for (int type : {8, 9, 10}) {
        sandbox::Line sample = *std::ranges::find(answers.pushes, 19, &sandbox::Line::code);
        sample.fields.erase(sample.fields.begin());  // the result
        sample.fields.at(11).value = std::to_string(type);
        const PacketPtr packet = sample.packet();
        PacketReader in(*packet);
        Util::parseFightMsgVO(in, report);
        EXPECT_EQ(report.header.type, type == 9 ? 9 : 3);
        EXPECT_EQ(report.fighters.size(), 4u);
        EXPECT_EQ(report.rewards.size(), 2u);
        EXPECT_EQ(report.rounds.size(), 2u);
    }
}

}  // namespace
}  // namespace zav
