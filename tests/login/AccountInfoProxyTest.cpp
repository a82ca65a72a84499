#include "login/account/AccountInfoProxy.h"

#include "core/text/Language.h"

using namespace zav;

TEST(AccountInfoProxy, ShowsGuestsAndNobodyUnderNamesOfTheirOwn)
{
    Language::loadConfig();
    AccountInfoProxy::setAccountOrUIN("");
    AccountInfoProxy::setAccountType("1");
    EXPECT_EQ(AccountInfoProxy::getNickName(), text(2250));
    AccountInfoProxy::setNickName("小明");
    AccountInfoProxy::setAccountOrUIN("A1");
    EXPECT_EQ(AccountInfoProxy::getNickName(), text(2249));
    AccountInfoProxy::setAccountType("0");
    EXPECT_EQ(AccountInfoProxy::getNickName(), "小明");
}

TEST(AccountInfoProxy, KeepsTheRolesInTheOrderOfTheServer)
{
    AccountInfoProxy::setRolesList({{.id = 7, .name = "a"}, {.id = 8}, {.id = 7, .name = "b"}});
    AccountInfoProxy::addRole({.id = 9});
    AccountInfoProxy::removeRole(7);
    AccountInfoProxy::removeRole(1);
    EXPECT_EQ(AccountInfoProxy::getRolesList().size(), 3u);
    EXPECT_EQ(AccountInfoProxy::getRoleById(7)->name, "b");
    AccountInfoProxy::clearRolesInfo();
    EXPECT_EQ(AccountInfoProxy::getRoleById(9), nullptr);
}
