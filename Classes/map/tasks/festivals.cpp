#include "map/tasks/festivals.h"

#include "Components/questions/Alert.h"
#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/scene/MapScene.h"

namespace zav {

using engine::post;

namespace {

constexpr int kGoHome = 30010, kWatchFailed = 30011, kWatchedAlready = 30012;
constexpr uint16_t kNotAtHome = 2043, kWatchedToday = 2045;

MoonWatch readMoon(PacketReader& in) { return {.wanted = in.u8(), .watchers = in.u8(), .gained = in.u8()}; }

std::string refusal(uint16_t result)
{
    if (result == kNotAtHome) return text(kGoHome, hero().familyName);
    return result == kWatchedToday ? text(kWatchedAlready) : text(kWatchFailed, result);
}

void tellOfMoon(std::string_view news, const MoonWatch& moon, uint16_t result = 0)
{
    if (MapScene::mapType() != kGuildMap) return;
    result == 0 ? post(news, moon) : Alert::show(refusal(result), 3, kWarningIcon);
}

}  // namespace

void onFestivalPacket(NetPacket& packet)
{
    PacketReader in(packet);
    switch (packet.opcode()) {
        case kWatchMoon: {
            const uint16_t result = in.result();
            return tellOfMoon(kMoonWatched, readMoon(in), result);
        }
        case kMoonWatchers:
            in.u64();
            return tellOfMoon(kMoonWatchersChanged, {.wanted = in.u8(), .watchers = in.u8()});
        case kAskMoon:
            return tellOfMoon(kMoonTold, readMoon(in));
        case kAskScore:
            return post(kScoreTold, in.i32());
        case kAskSpending:
            return post(kSpendingTold, in.i32());
    }
}

}  // namespace zav
