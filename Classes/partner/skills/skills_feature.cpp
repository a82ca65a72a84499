// What the hero's esoteric arts and unique skills plug into the game.
#include "core/Feature.h"
#include "core/data/modules.h"
#include "engine/base/Notifications.h"
#include "map/scene/MapScene.h"
#include "partner/skills/PlayerEsoteric.h"
#include "partner/skills/PlayerUniSkill.h"
#include "partner/skills/UIEsoOpenTip.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/skills/UIUniSkill.h"
#include "partner/skills/UniSkillTemplateMgr.h"

namespace zav {

const Feature& skillsFeature()
{
    static const Feature feature{
        .name = "skills",
        .packets = {route({{105, 107}}, to(g_PlayerEsoteric)), route({180, 181}, to(g_PlayerUniSkill))},
        .tables = {{LoadStep::esoteric, "Config/esoteric.dat", into(g_EsotitleTemplateMgr)},
                   {LoadStep::uniqueskill, "Config/uniqueskill.dat", into(g_UniSkillTemplateMgr)}},
        .leavingWorld = {{Leaving::esoteric,
                          [] {
                              g_PlayerEsoteric.ClearDatas();
                              UIEsoteric::forgetPage();
                          }},
                         {Leaving::uniqueSkill,
                          [] {
                              g_PlayerUniSkill.ClearDatas();
                              UIUniSkill::forgetRole();
                          }}},
        .newModules = {{kUniqueSkillModule, [] { UIUniSkill::isShowGuide = true; }}},
    };
    static engine::Owner listener;
    engine::observe(&listener, kCopyLeft, UIEsoOpenTip::announceNewArt);
    return feature;
}

}  // namespace zav
