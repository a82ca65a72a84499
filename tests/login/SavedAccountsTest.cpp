#include "core/data/StartLogin.h"
#include "engine/io/UserDefaults.h"
#include "login/account/TarnwickUserInfoDataProxy.h"
#include "tests/TestClient.h"

using namespace zav;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* kStore = "localstorage-tarnwick-user-account-info";

struct SavedAccounts : testing::Test {
    SavedAccounts() { store.clearLocalUserInfo(); }

    std::vector<std::string> names() const
    {
        std::vector<std::string> all;
        for (const TarnwickUserInfo& info : store.getKWUserList()) all.push_back(info.account);
        return all;
    }
    void use(const std::string& account, const std::string& type = "0", const std::string& email = "")
    {
        store.setRecetlyKWAccount({.email = email, .user_type = type, .account = account});
    }

    TestClient client;
    TarnwickUserInfoDataProxy& store = *TarnwickUserInfoDataProxy::getInstance();
};

}  // namespace

TEST_F(SavedAccounts, KeepsThreeAndDropsTheFirstByName)
{
    for (const char* name : {"d", "c", "b", "e"}) use(name);
    EXPECT_THAT(names(), ElementsAre("c", "d", "e"));
    use("a");
    EXPECT_THAT(names(), ElementsAre("a", "d", "e"));
    EXPECT_EQ(store.getRecetlyKWAccountInfo()->account, "a");
}

TEST_F(SavedAccounts, KeepsOneGuestAndOneRecordForAnAddress)
{
    use("g1", "1");
    use("n1", "0", "me@a.cn");
    EXPECT_THAT(names(), ElementsAre("n1"));
    use("g2", "1");
    use("", "0", "me@a.cn");
    EXPECT_THAT(names(), ElementsAre("g2", "n1")) << "a nameless account changes nothing";
    use("n2", "0", "me@a.cn");
    EXPECT_THAT(names(), ElementsAre("n2"));
    store.setRecetlyKWAccount({.pwd = "new", .account = "n2"});
    EXPECT_EQ(store.getRecetlyKWAccountInfo()->email, "me@a.cn");
    EXPECT_EQ(store.getRecetlyKWAccountInfo()->pwd, "new");
}

TEST_F(SavedAccounts, SomebodyElseIsAskedBeforeHisGoldIsSpent)
{
    use("a");
    StartLogin::setPayWinInfo(1, true);
    use("a");
    EXPECT_TRUE(StartLogin::getPayWinInfo(1));
    use("b");
    EXPECT_FALSE(StartLogin::getPayWinInfo(1));
}

TEST_F(SavedAccounts, ChangesOneFieldOfAKnownAccount)
{
    use("n", "0", "me@a.cn");
    for (const char* account : {"n", "nobody"}) {
        store.modifyAccountEmail(account, "you@a.cn");
        store.modifyAccountUserType(account, "1");
        store.modifyAccountPwd(account, "new");
    }
    EXPECT_THAT(names(), ElementsAre("n"));
    const TarnwickUserInfo& info = *store.getKWAccountInfo("n");
    EXPECT_EQ(info.email + info.user_type + info.pwd, "you@a.cn1new");
}

TEST_F(SavedAccounts, ReadsAnOlderStoreAndProtectsItsPasswordsAtTheNextSave)
{
    engine::userDefaults().set(kStore, R"([{"user_email":"a@a.cn","user_psd":"Geheim77","user_type":"0","user_account":"n"}])");
    store.init();
    EXPECT_EQ(store.getKWAccountInfo("n")->pwd, "Geheim77");
    use("n");
    EXPECT_THAT(engine::userDefaults().text(kStore), Not(HasSubstr("Geheim77")));
    store.init();
    EXPECT_EQ(store.getKWAccountInfo("n")->pwd, "Geheim77");

    engine::userDefaults().set(kStore, R"({"broken":)");
    store.init();
    EXPECT_THAT(names(), ElementsAre());
}
