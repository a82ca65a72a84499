// What the connection itself plugs into the game. All other packets belong to the features that read them.
#include "Net/Socket.h"
#include "core/Feature.h"
#include "core/text/Language.h"
#include "core/text/showHint.h"

namespace zav {

static void onLoggedInElsewhere(NetPacket&)
{
    showHint(text(2196));
    if (g_Socket.logOut) g_Socket.logOut();
}

const Feature& netFeature()
{
    static const Feature feature{.name = "net", .packets = {route({6}, onLoggedInElsewhere)}};
    return feature;
}

}  // namespace zav
