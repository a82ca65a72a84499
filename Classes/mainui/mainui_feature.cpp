// What the main screen plugs into the game: its marks, bulletins and buffs, and the chat.
#include "core/Feature.h"
#include "core/script/binding.h"
#include "mainui/chat/MainUiData.h"
#include "mainui/screen/IntrestData.h"

namespace zav {

const Feature& mainuiFeature()
{
    static const Feature feature{
        .name = "mainui",
        .packets = {route({45}, [](NetPacket& p) { g_IntrestData.GetIntrestActivetyNotify(&p); }),
                    route({46}, [](NetPacket&) {}),  // what has changed comes as a new 45
                    route({162, {1001, 1005}}, to(g_MainUiData))},
        .leavingWorld = {{Leaving::mainUi, [] { g_MainUiData.ClearDatas(); }},
                         {Leaving::interest, [] { g_IntrestData.ClearData(); }}},
        .scripts = {scriptFunction(
                        "getActHotTipByIndex",
                        [](uint8_t index) { return g_IntrestData.getIntrestStateByIndex(eInterstType::activity, index); }),
                    scriptFunction("knownHotTip",
                                   [](uint8_t index) { IntrestData::SendIntrestActivety(eInterstType::activity, index); })},
    };
    return feature;
}

}  // namespace zav
