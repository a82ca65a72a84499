#include "map/scene/FlyingSouls.h"

#include "Components/pictures/playFrames.h"
#include "core/config/MapTables.h"
#include "engine/base/Notifications.h"
#include "map/figures/RoleView.h"
#include "map/figures/effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kFlight = 1;          // tag of the action
constexpr float kChaseSpeed = 400;  // points a second, of the one that is furthest behind
}  // namespace

FlyingSouls::FlyingSouls(Node& hero, int count) : hero_(&hero)
{
    const FrameList flicker = effectFrames("ninjiasoul", "ninjiasoul");
    const auto point = [](int x, int y) { return Point{float(x), float(y)}; };
    for (const pos4& curve : MapTables::getPosArray(count)) {
        auto* soul = add(make<Sprite>());
        soul->setName("ninja soul");
        playForever(soul, flicker, kEffectFrameSeconds);
        fly(*soul, sequence(delay(0.3f), bezierTo(1.5f, point(curve.startxpos, curve.startypos),
                                                  point(curve.anchorxpos, curve.anchorypos), hero.toWorld({}))));
    }
    if (children().empty()) run(vanish());
    observe(this, kHeroMoves, [this] { chase(); });
}

// They all arrive together.
void FlyingSouls::fly(Node& soul, Ref<Action> way)
{
    soul.stopAction(kFlight);
    soul.run(sequence(std::move(way), call([this] { removeSelf(); })))->setTag(kFlight);
}

void FlyingSouls::chase()
{
    if (!hero_) return;
    const Point target = hero_->toWorld({0, 30});
    float furthest = 0;
    for (const Ref<Node>& soul : children()) furthest = std::max(furthest, distance(soul->position(), target));
    for (const Ref<Node>& soul : children()) {
        const Point way = target - soul->position();
        soul->setRotation(270 - std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);  // the flame trails behind
        fly(*soul, moveTo(furthest / kChaseSpeed, target));
    }
}

}  // namespace zav
