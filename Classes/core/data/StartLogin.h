#pragma once
// The player's "don't ask again" before gold is spent: one answer for each kind of spending, kept on the device for all roles
// of an account. Who spends gold calls spendGold(), which looks here.

namespace zav {

using PayType = int;  // 1 to 36, see the table in StartLogin.cpp; any other names nothing

struct StartLogin {
    static constexpr PayType kLastPayType = 36;
    static bool getPayWinInfo(PayType type);  // true: spend without asking
    static void setPayWinInfo(PayType type, bool dontAsk);
    static void askAgain();  // before every kind
};

}  // namespace zav
