// Everything achievements and level-up awards plug into the game.
#include "activity/awards/AchievementData.h"
#include "activity/awards/StageReward.h"
#include "activity/awards/StageRewardMainLayer.h"
#include "activity/awards/StageRewardTemplateMgr.h"
#include "core/Feature.h"

namespace zav {

const Feature& awardsFeature()
{
    static const Feature feature{
        .name = "awards",
        .packets = {route({1250}, [](NetPacket& packet) { g_AchievementData.GetAchieveAskData(&packet); }),
                    route({1251}, [](NetPacket& packet) { g_AchievementData.GetAchieveFetchReward(&packet); }),
                    route({1252}, [](NetPacket& packet) { g_AchievementData.GetAchieveStatusChangeNotify(&packet); }),
                    route({{780, 782}}, to(g_StageReward))},
        .tables = {{LoadStep::achievement, "Config/achievement.dat", into(g_AchievementConfig)},
                   {LoadStep::levelupreward, "Config/levelupreward.dat", into(g_StageRewardTplMgr)}},
        .leavingWorld = {{Leaving::achievement, [] { g_AchievementData.ClearData(); }},
                         {Leaving::stageReward, [] { g_StageReward.ClearDatas(); }}},
        .doors = {{Door::achievements, [](uint32_t) { AchievementData::SendAchieveAskData(); }},
                  {Door::levelUpAwards, [](uint32_t) { StageRewardMainLayer::openOnce(); }}},
    };
    return feature;
}

}  // namespace zav
