// The account centre's window by touches: its forms, the list of recent accounts and the busy mask.
#include "engine/io/UserDefaults.h"
#include "engine/scene/Director.h"
#include "login/account/KWLoginView.h"
#include "tests/login/AccountWorld.h"

using namespace zav;
using engine::EditBox;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Typed = std::vector<std::pair<std::string, std::string>>;  // field, text

struct AccountViews : testing::Test, AccountWorld {
    AccountViews()
    {
        for (const char* sheet : {"commonUI", "UIAssets_2", "KWUIAssets"})
            engine::frames().addSheet("UI/" + std::string(sheet) + ".plist");
        manager.setRootLayer(&client.stage());
    }
    void open(KWViewState state)
    {
        manager.getTarnwickUIController()->setViewState(state);
        client.turn(0.4f);
    }
    void fill(const Typed& typed)
    {
        for (const auto& [field, text] : typed) {
            client.tap(field);
            client.type(text);
        }
    }
    std::string textIn(std::string_view field) const { return client.find<EditBox>(field)->text(); }
    void save(const std::string& account, const std::string& email, const std::string& type = "0")
    {
        saved.setRecetlyKWAccount({.email = email, .pwd = "secret" + account, .user_type = type, .account = account});
    }
    size_t requests() { return world.web.requests("/vokz").size(); }
};

}  // namespace

TEST_F(AccountViews, EachFormSaysWhatIsWrongAndKeepsWhatWasTyped)
{
    save("T1", "a@a.cn");
    struct Case {
        KWViewState form;
        int submit;
        Typed typed;
        int refusal;
    };
    const Typed email{{"account", "b@b.cn"}};
    const auto with = [](Typed typed, const Typed& more) {
        typed.insert(typed.end(), more.begin(), more.end());
        return typed;
    };
    std::vector<Case> cases{
        {KWViewState::login, 11048, {}, 2238},
        {KWViewState::guest, 11048, {{"password", "123456"}}, 2238},
        {KWViewState::switchAccount, 11048, email, 2240},
        {KWViewState::changePassword, 2233, {{"password", "123456"}}, 2244},
        {KWViewState::changePassword, 2233, {{"old password", "wrong"}}, 2245},
    };
    for (const auto& [form, submit, first] : {std::tuple{KWViewState::reg, 2227, email},
                                              {KWViewState::bind, 2228, email},
                                              {KWViewState::changePassword, 2233, Typed{{"old password", "secretT1"}}}}) {
        cases.push_back({form, submit, first, 2240});
        cases.push_back({form, submit, with(first, {{"password", "123456"}}), 2241});
        cases.push_back({form, submit, with(first, {{"password", "123456"}, {"confirmation", "123457"}}), 2242});
        cases.push_back({form, submit, with(first, {{"password", "12345"}, {"confirmation", "12345"}}), 2243});
    }
    for (const Case& c : cases) {
        SCOPED_TRACE(c.refusal);
        open(c.form);
        fill(c.typed);
        client.tap(text(c.submit));
        EXPECT_TRUE(shows(c.refusal));
        EXPECT_TRUE(shows(12361));
        closeMessages();
        for (const auto& [field, typed] : c.typed) EXPECT_EQ(textIn(field), typed);
    }
    EXPECT_EQ(requests(), 0);
}

TEST_F(AccountViews, APlayerRegistersChangesThePasswordAndSwitchesTheAccount)
{
    open(KWViewState::login);
    client.tap(text(2220));
    fill({{"account", "a@a.cn"}, {"password", "123456"}, {"confirmation", "123456"}, {"phone", "13a800"}});
    EXPECT_EQ(textIn("phone"), "13800");
    client.tap(text(2227));
    wait();
    EXPECT_TRUE(PlatformManager::isLogined);
    closeMessages();
    client.turn(0.4f);
    EXPECT_FALSE(client.sees("account"));

    open(KWViewState::switchAccount);
    EXPECT_TRUE(client.sees(text(2224) + "a@a.cn"));
    client.tap(text(11037));
    fill({{"old password", "123456"}, {"password", "abcdef"}, {"confirmation", "abcdef"}});
    client.tap(text(2233));
    wait();
    client.turn(0.4f);
    fill({{"account", "a@a.cn "}, {"password", "abcdef"}});  // as a keyboard completes it
    client.tap(text(11048));
    wait();
    EXPECT_TRUE(PlatformManager::isLogined);
    EXPECT_EQ(saved.getRecetlyKWAccountInfo()->pwd, "abcdef");
    client.turn(0.4f);

    open(KWViewState::switchAccount);
    client.tap(text(2226));
    EXPECT_FALSE(PlatformManager::isLogined);
    EXPECT_FALSE(saved.getRecetlyKWAccountInfo()) << "the next start would log him in again, and no guest could play";
    client.turn(0.3f);
    EXPECT_TRUE(client.sees(text(2220))) << "the login form";
}

TEST_F(AccountViews, AnotherFormOpensInTheSameWindow)
{
    open(KWViewState::login);
    fill({{"account", "a@a.cn"}});
    auto* window = client.find<KWLoginView>();
    client.tap(text(2220));
    EXPECT_EQ(client.find<KWLoginView>(), window);
    EXPECT_EQ(window->position().x, 0) << "no second slide";
    EXPECT_EQ(textIn("account"), "");

    client.tap("close");
    client.tap(text(2227));  // while it slides out
    EXPECT_FALSE(shows(2238));
    open(KWViewState::login);
    EXPECT_NE(client.find<KWLoginView>(), window);
}

TEST_F(AccountViews, NothingReactsUnderTheBusyMask)
{
    open(KWViewState::login);
    auto* ui = manager.getTarnwickUIController();
    ui->showIndicator();
    ui->showIndicator();
    client.tap(text(2220));
    client.tap("close");
    client.turn(0.4f);
    EXPECT_TRUE(shows(2220));
    ui->removeIndicator();
    client.tap(text(2220));
    EXPECT_TRUE(shows(2227));
}

TEST_F(AccountViews, ARecentAccountFillsTheForm)
{
    save("T1", "a@a.cn");
    save("T2", "", "1");
    save("T3", "c@c.cn");
    open(KWViewState::login);
    const auto openList = [this] {
        client.tap("recent accounts");
        client.turn(0.3f);
    };
    openList();
    EXPECT_TRUE(client.sees("c@c.cn"));
    client.tap(engine::Point{240, 215});  // its title
    EXPECT_TRUE(shows(2246));
    client.tap(engine::Point{60, 60});
    EXPECT_FALSE(shows(2246));

    openList();
    client.tap("a@a.cn");
    EXPECT_FALSE(shows(2246));
    EXPECT_EQ(textIn("account"), "a@a.cn");
    EXPECT_EQ(textIn("password"), "secretT1");

    // A store of an older version: the fourth one is too many, and one address stands there once.
    std::string store = "[";
    for (const char* account : {"T1", "T2", "T3", "T4"})
        store += std::string(R"({"user_account":")") + account + R"(","user_email":")" +
                 (account[1] < '3' ? "x@x.cn" : account) + R"(","user_type":"0"},)";
    store.back() = ']';
    engine::userDefaults().set("localstorage-tarnwick-user-account-info", store);
    saved.init();
    openList();
    std::vector<std::string> shown = client.texts();
    EXPECT_EQ(std::ranges::count(shown, "x@x.cn"), 1);
    EXPECT_EQ(std::ranges::count(shown, "T3"), 1);
    EXPECT_EQ(std::ranges::count(shown, "T4"), 0);
    EXPECT_TRUE(client.logged(" KWRecentlyAccountView::onEnter() 帐号存储过多！"));
}

TEST_F(AccountViews, WithoutASceneThereIsAMessage)
{
    client.stage().removeAll();
    manager.getTarnwickUIController()->setViewState(KWViewState::login);
    client.turn();
    EXPECT_TRUE(shows(2215));
    manager.getTarnwickUIController()->removeView();
}
