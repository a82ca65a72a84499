// The practice server's record of a role: what is paid, given and kept.
#include "sandbox/server/Service.h"
#include "sandbox/server/guild/War.h"
#include "tests/TestClient.h"

using namespace zav;
using namespace zav::sandbox;
using testing::ElementsAre;

namespace {

struct Letter {
    std::string text;
    std::vector<RewardVO> goods;
    SAVED(text, goods)
};
struct Mailbox {
    static constexpr const char* key = "sample mail";
    std::map<uint64_t, Letter> letters;
    std::array<int, 2> counts = {};
    SAVED(letters, counts)
};

std::vector<int> codesSent(Visit& visit)
{
    std::vector<int> codes;
    for (const PacketPtr& packet : visit.takePackets()) codes.push_back(packet->opcode());
    return codes;
}

TEST(Realm, TheVeteransGoldIsStillLowerAfterARestart)
{
    TestClient client;
    const std::string file = client.folder() + "roles.json";
    uint64_t id = 0;
    uint32_t gold = 0;
    {
        Realm realm(file);
        Visit visit(realm);
        visit.enter(addVeteran(realm, "7", 1));
        id = visit.role().id, gold = visit.role().gold;
        EXPECT_FALSE(visit.pay(&Role::gold, gold + 1));
        EXPECT_TRUE(visit.pay(&Role::gold, 30));
        EXPECT_THAT(codesSent(visit), ElementsAre(10));
        visit.kept<Mailbox>() = {.letters = {{1ull << 40, {"你好", {{.type = 2, .value = 1001, .count = 3}}}}},
                                 .counts = {4, -5}};
        realm.save();
    }
    Realm(file).save();  // a run in which nobody asks for the part keeps it
    Realm realm(file);
    Role& role = *realm.find(id);
    EXPECT_EQ(role.gold, gold - 30);
    const Mailbox& mail = role.part<Mailbox>();
    EXPECT_EQ(mail.letters.at(1ull << 40).text, "你好");
    EXPECT_EQ(mail.letters.at(1ull << 40).goods.at(0).count, 3u);
    EXPECT_THAT(mail.counts, ElementsAre(4, -5));
}

TEST(Realm, AModuleThatOpensEarlierNowOpensForSavedRolesToo)
{
    TestClient client;
    const std::string file = client.folder() + "roles.json";
    Realm before(file);
    const uint64_t id = before.add({.level = 7}).id;
    before.save();
    EXPECT_THAT(Realm(file).find(id)->modules, testing::IsSupersetOf({1, 3, 45}));
}

TEST(Realm, KeepsADamagedFileAndSaysSo)
{
    TestClient client;
    const std::string file = client.folder() + "roles.json", half = R"({"next":10004,"ro)";
    engine::writeFile(file, half);
    Realm(file).save();
    EXPECT_EQ(engine::files().read(file + ".damaged"), half);
    EXPECT_TRUE(engine::Json::parse(engine::files().read(file).value_or("")));
    client.turn();
    EXPECT_TRUE(client.sees("Practice world"));
}

TEST(Realm, ExperienceOpensModulesAndMidnightResetsTheDay)
{
    TestClient client;
    Realm realm("");
    Visit visit(realm);
    visit.enter(addRole(realm, {.name = "小禾", .templateId = 1, .level = 4, .vigourBought = 2}));
    visit.give(RewardType::experience, uint32_t(rowWith(worldTable("exp"), "level", 4)["exp"]) + 7);
    EXPECT_EQ(visit.role().level, 5);
    EXPECT_EQ(visit.role().experience, 7u);
    EXPECT_THAT(codesSent(visit), testing::Contains(770));

    EXPECT_FALSE(visit.obey("hello"));
    EXPECT_TRUE(visit.obey("skip 1"));
    EXPECT_EQ(visit.role().vigourBought, 2u);
    EXPECT_TRUE(visit.obey("nextday"));
    EXPECT_EQ(visit.role().vigourBought, 0u);
}

TEST(Realm, TheNinjaRoadPaysAMemberEachMondayByMail)
{
    TestClient client;
    Realm realm("");
    Visit visit(realm);
    visit.enter(addVeteran(realm, "7", 1));
    std::vector<int> codes;
    for (int day = 0; day < 14; ++day) {
        visit.obey("nextday");
        std::ranges::copy(codesSent(visit), std::back_inserter(codes));
    }
    EXPECT_EQ(std::ranges::count(codes, 1040), 2);
}

TEST(Realm, SpoilsThatNobodyHandsOutComeByMailAfterADayOrWithTheNextOnes)
{
    TestClient client;
    Realm realm("");
    Visit visit(realm);
    visit.enter(addVeteran(realm, "7", 1));
    for (int phases = 0; phases < 12; ++phases) beginNextPhase(visit, warOf(visit), visit.now());
    EXPECT_EQ(std::ranges::count(codesSent(visit), 1040), 2);
    for (const int mails : {0, 1, 0}) {
        visit.obey("skip 43200");
        EXPECT_EQ(std::ranges::count(codesSent(visit), 1040), mails);
    }
}

TEST(Realm, WhoseRoleIsPlayedOrDeletedElsewhereIsToldAndOut)
{
    Realm realm("");
    Visit first(realm), second(realm);
    Role& role = addVeteran(realm, "7", 1);
    first.enter(role);
    second.enter(role);
    first.keepTime();
    EXPECT_THAT(codesSent(first), ElementsAre(6));
    EXPECT_TRUE(!first.isInWorld() && second.isInWorld());

    realm.remove(role.id);
    second.keepTime();
    EXPECT_THAT(codesSent(second), ElementsAre(6));
    second.keepTime();
    EXPECT_THAT(codesSent(second), ElementsAre());
}

TEST(Services, NoTwoFeaturesAnswerOneRequestOrCommand)
{
    std::set<const Service*> listed;
    std::set<int> codes;
    std::set<std::string> words;
    for (const Service* service : services()) {
        ASSERT_TRUE(listed.insert(service).second) << "services.cpp names one twice";
        for (const auto& [code, _] : service->handlers) EXPECT_TRUE(codes.insert(code).second) << "request " << code;
        for (const auto& [word, _] : service->commands) EXPECT_TRUE(words.insert(word).second) << word;
    }
}

}  // namespace
