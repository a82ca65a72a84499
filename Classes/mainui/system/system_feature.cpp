// Everything that the system window, with its mail and support, plugs into the game.
#include "core/Feature.h"
#include "mainui/system/SysData.h"

namespace zav {

const Feature& systemFeature()
{
    static const Feature feature{
        .name = "system",
        .packets = {route({1040, {1042, 1045}}, to(g_SysData))},
        .leavingWorld = {{Leaving::mail, [] { g_SysData.ClearDatas(); }}},
    };
    return feature;
}

}  // namespace zav
