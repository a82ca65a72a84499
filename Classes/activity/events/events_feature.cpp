// What the sign-in, the recharge events, the seven days and the scripts' activity page plug into the game.
#include "activity/events/ActNewSignIn.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/events/FirstRechargeNewLayer.h"
#include "activity/events/NationsDayTplMgr.h"
#include "activity/events/RechargeGather.h"
#include "activity/events/Reward7Day.h"
#include "core/Feature.h"
#include "core/script/binding.h"

namespace zav {

using namespace engine;

namespace {

auto with(bool (ActivityConfig::*load)(const std::string&))
{
    return [load](const std::string& file) { return (g_ActivityConfigTpl.*load)(file); };
}

template <class Window>
void openOnce(uint32_t)
{
    Window::openOnce();
}

}  // namespace

const Feature& eventsFeature()
{
    static const Feature feature{
        .name = "events",
        .packets = {route({{439, 447}}, to(g_Activity))},
        .tables = {{LoadStep::signin, "Config/signin.dat", with(&ActivityConfig::LoadConfig_SignIn)},
                   {LoadStep::actFirst, "Config/act_first.dat", with(&ActivityConfig::LoadConfig_FirstCash)},
                   {LoadStep::actRebate, "Config/act_rebate.dat", with(&ActivityConfig::LoadConfig_AccumulateCash)},
                   {LoadStep::actSigninNew, "Config/act_signin_new.dat", with(&ActivityConfig::LoadConfig_NewSignIn)},
                   {LoadStep::onFirstUse, kSevenDaysFile, with(&ActivityConfig::LoadConfig_sevenreward)},
                   {LoadStep::nationalday, "Config/nationalday.dat", into(g_NationsDayTplMgr)}},
        .leavingWorld = {{Leaving::activity, [] { g_Activity.ClearDatas(); }}},
        .scripts = {scriptFunction("showPerdayAward", [](Widget& panel) { panel.add(make<ActNewSignIn>()); }),
                    scriptFunction("OnActEnter", [](Node* page) { g_Activity.setPage(page); }),
                    scriptFunction("OnActExit", [](Node*) { g_Activity.setPage(nullptr); })},
        .doors = {{Door::activityPage, [](uint32_t webPage) { g_Activity.openPage(int(webPage)); }},
                  {Door::firstRecharge, openOnce<FirstRechargeNewLayer>},
                  {Door::rechargeRewards, openOnce<RechargeGather>},
                  {Door::sevenDays, openOnce<Reward7Day>}},
    };
    return feature;
}

}  // namespace zav
