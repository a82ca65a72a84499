// What the team plugs into the game: roster, role window, formation, recruitment.
#include "core/Feature.h"
#include "partner/formation/MyPhalanxs.h"
#include "partner/formation/PhalanxTemplateMgr.h"
#include "partner/role/PropertyDescTemplate.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

const Feature& partnerFeature()
{
    static const Feature feature{
        .name = "partner",
        .packets = {route({23, 25, {64, 66}, 72, 760}, [](NetPacket& p) { g_PartnerSystem.OnPacket(&p); }),
                    route({{84, 88}}, [](NetPacket& p) { g_MyPhalanxs.OnPacket(&p); })},
        .tables = {{LoadStep::phalanx, "Config/phalanx.dat", [](auto& file) { return g_PhalanxTpl.LoadConfig(file); }},
                   {LoadStep::attrdes, "Config/attrdes.dat", [](auto& file) { return g_PropertyDescTpl.LoadConfig(file); }}},
        .leavingWorld = {{Leaving::partners, [] { g_PartnerSystem.ClearDatas(); }},
                         {Leaving::phalanxs, [] { g_MyPhalanxs.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::dismissPartner,
                       [](const AlertParameters& p) { g_PartnerSystem.CmdLeavePartnerTeam(uint32_t(p.number(0))); }}},
    };
    return feature;
}

}  // namespace zav
