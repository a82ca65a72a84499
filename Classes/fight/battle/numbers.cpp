#include "fight/battle/numbers.h"

#include "Components/pictures/CustomActions.h"
#include "Components/pictures/ShaderSprite.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {

constexpr float kDigitsOverlap = 8;

struct Flight {
    float seconds, distance;
};
constexpr Flight kFlights[] = {{1, 50}, {1, 50}, {0.6f, 40}};

// Named as it reads: "-120".
Ref<Node> digitsOf(int64_t change, bool isGray)
{
    const auto row = make<Node>();
    row->setName((change > 0 ? "+" : "") + std::to_string(change));
    float x = 0;
    for (char c : row->name()) {
        auto* digit = row->add(make<GraySprite>(getUISpriteFrame(std::string(change > 0 ? "addblood_" : "hurt_") + c), isGray));
        digit->setAnchor({0, 0.5f});
        digit->setPosition(x, 0);
        x += digit->size().width - kDigitsOverlap;
    }
    row->setSize({x + kDigitsOverlap, 0});
    return row;
}

}  // namespace

Ref<Node> flyingNumber(int change, bool toTheLeft, std::function<void()> landed)
{
    const Flight flight = kFlights[randomBelow(int(std::size(kFlights)))];
    const Ref<Node> number = digitsOf(change, false);
    number->setAnchor({0.5f, 0});
    number->setScale(1.6f);
    number->run(easeOut(scaleTo(0.15f, 1), 2));
    number->run(
        sequence(ParabolaAction::createParabolaAction(flight.seconds, {toTheLeft ? -flight.distance : flight.distance, -20}),
                 call(std::move(landed)), vanish()));
    return number;
}

Ref<Node> totalDamage(int64_t loss, bool onTheRight)
{
    const Size screen = director().size();
    const float y = screen.height - 50;
    const auto node = make<Node>();
    node->setName("total damage");
    node->add(make<Sprite>(getUISpriteFrame("totalDamage")))->setAnchor({1, 0.5f});
    node->add(digitsOf(loss, true));
    node->setPosition(onTheRight ? screen.width : 0, y);
    node->run(sequence(moveTo(0.3f, {onTheRight ? screen.width - 130 : 135, y}), moveBy(1, {onTheRight ? -10.f : 10.f, 0}),
                       vanish()));
    return node;
}

}  // namespace zav
