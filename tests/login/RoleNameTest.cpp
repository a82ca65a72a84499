// What a role may be called.
#include "core/config/TableFiles.h"
#include "core/text/Language.h"
#include "login/roles/roleName.h"
#include "tests/TestClient.h"

using namespace zav;

TEST(RoleName, SaysWhatIsWrong)
{
    TestClient client;
    Language::loadConfig();
    struct Case {
        std::string name;
        int fault;
    };
    for (const auto& [name, fault] : std::vector<Case>{{"风间疾风", 0},
                                                       {"一二三四五六", 0},
                                                       {"一二三四五六七", 1127},
                                                       {"abcdefg", 1127},
                                                       {"", 1126},
                                                       {text(2190), 1126},
                                                       {"   ", 1129},
                                                       {"我是客服", 1129},
                                                       {"客 服", 1129},
                                                       {text(12350), 1129},
                                                       {"风，林", 1129},
                                                       {"风 林", 1130}})
        EXPECT_EQ(faultOfRoleName(name), fault) << name;
}

TEST(RoleName, ARandomOneIsFine)
{
    TestClient client;
    Language::loadConfig();
    reloadTables({"Config/login.dat"});  // an update that brought only the roles
    for (int i = 0; i < 200; ++i) {
        const std::string name = randomRoleName(i % 2);
        EXPECT_EQ(faultOfRoleName(name), 0) << name;
    }
}
