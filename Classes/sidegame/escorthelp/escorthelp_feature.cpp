// Everything the guild's help with escorts plugs into the game.
#include "core/Feature.h"
#include "sidegame/escorthelp/helpConvoy.h"

namespace zav {

static void askForHelpList(uint32_t)
{
    helpConvoy::CmdHelpConvoyAskReqList();
    helpConvoy::CmdHelpConvoyAskData();
}

const Feature& escortHelpFeature()
{
    static const Feature feature{
        .name = "escort help",
        .packets = {route({{helpConvoy::kRequests, helpConvoy::kHelped}, helpConvoy::kRobberCame, helpConvoy::kTimeChanged},
                          to(g_helpConvoy))},
        .leavingWorld = {{Leaving::helpConvoy, [] { g_helpConvoy.ClearDatas(); }}},
        .doors = {{Door::escortHelp, askForHelpList}},
    };
    return feature;
}

}  // namespace zav
