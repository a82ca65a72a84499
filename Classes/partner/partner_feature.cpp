// What the team plugs into the game: roster, role window, formation, recruitment.
#include "core/Feature.h"
#include "partner/formation/MyPhalanxs.h"
#include "partner/formation/PhalanxTemplateMgr.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/role/PropertyDescTemplate.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/team/UIInvitePartner.h"
#include "partner/team/UIRolePartnerList.h"

namespace zav {

namespace {

Dialogue openRecruitment(uint32_t)
{
    UIInvitePartner::open();
    return Dialogue::closes;
}
}  // namespace

const Feature& partnerFeature()
{
    using Team = PlayerPartnerSystem;
    static const Feature feature{
        .name = "partner",
        .packets = {route({Team::partnerList,
                           Team::propertyChange,
                           {Team::invite, Team::returnToTeam},
                           Team::needTasks,
                           Team::detailedProperties},
                          to(g_PartnerSystem)),
                    route({MyPhalanxs::list, {MyPhalanxs::moveHero, MyPhalanxs::cellsOpened}}, to(g_MyPhalanxs))},
        .tables = {{LoadStep::phalanx, "Config/phalanx.dat", into(g_PhalanxTpl)},
                   {LoadStep::attrdes, "Config/attrdes.dat", into(g_PropertyDescTpl)}},
        .leavingWorld = {{Leaving::partners, [] { g_PartnerSystem.ClearDatas(); }},
                         {Leaving::phalanxs, [] { g_MyPhalanxs.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::dismissPartner,
                       [](const AlertParameters& p) { g_PartnerSystem.CmdLeavePartnerTeam(uint32_t(p.number(0))); }}},
        .npcFunctions = {{npcRecruits, openRecruitment}},
    };
    return feature;
}

}  // namespace zav
