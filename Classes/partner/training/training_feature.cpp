// What training, gold pills and inheritance plug into the game.
#include "Net/PacketIo.h"
#include "core/Feature.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/EducateTemplateMgr.h"
#include "partner/training/GoldPillTemplateMgr.h"
#include "partner/training/InheritTemplateMgr.h"
#include "partner/training/PlayerEducate.h"
#include "partner/training/PlayerInherit.h"
#include "partner/training/goldPills.h"

namespace zav {

const Feature& trainingFeature()
{
    static const Feature feature{
        .name = "training",
        .packets = {route({{PlayerEducate::train, PlayerEducate::saveOfBatch}, PlayerEducate::cancel, PlayerEducate::leftOver},
                          to(g_PlayerEducate)),
                    route({kTakeGoldPill}, OnPartnerGoldPillActivate), route({kGoldPillList}, OnGoldPillList),
                    route({PlayerInherit::kInherit, PlayerInherit::kAllDone}, to(g_PlayerInherit))},
        .tables = {{LoadStep::train, "Config/train.dat", into(g_EducateTemplateMgr)},
                   {LoadStep::medicine, "Config/medicine.dat", into(g_GoldPillTplMgr)},
                   {LoadStep::inherit, "Config/inherit.dat", into(g_InheritTemplateMgr)}},
        .leavingWorld = {{Leaving::inherit, [] { g_PlayerInherit.ClearDatas(); }},
                         {Leaving::partners, [] { g_PlayerEducate.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::takeGoldPill, takeGoldPillForGold}},
    };
    return feature;
}

}  // namespace zav
