#pragma once
// The gem road: a loop of squares that the hero's shadow walks, by a step card or by so many steps as he pays for. Where a walk
// ends the server gives gems and perhaps further steps; until that chain has ended no other move begins.
#include "engine/scene/Node.h"
#include "map/MapMode.h"

namespace zav {

class GemRoldView;
class NetPacket;
class RoleView;
struct PGemTrigger;
struct PGemUseCard;

class GemRoldController : public MapMode, public engine::Owner {
public:
    enum class Move : uint8_t { card, paid };
    static GemRoldController& getInstance();

    void enter();
    void start() override;
    void reset(const MapVO&) override { dispose(); }
    void dispose();
    bool isActive() const { return bool(view_); }
    void protocolHandler(NetPacket& packet);

    bool isMoving() const;
    void selectStep(Move move, int steps);
    void tipsCloseHandler(int steps) { selectStep(Move::paid, steps); }  // the player has said yes to the price

    // --- the squares ahead that a paid move can reach
    bool isGlowing() const { return bool(glows_); }
    void showGlowStepItem();
    void clearGlowItems();
    void followShadow();  // the hero walks up, and the camera with him

private:
    void createBoxs();
    void addShadow();
    void useCardHandler(const PGemUseCard& reply);
    void triggerHandler(const PGemTrigger& reply);
    void gotoChequer(int steps);
    void pathWalkOver();

    engine::Weak<GemRoldView> view_;
    engine::Weak<RoleView> shadow_;
    engine::Weak<engine::Node> glows_;
    int playedCard_ = 0;     // leaves the hand when the server has taken it
    bool isMoving_ = false;  // the shadow walks, or will walk on
};

}  // namespace zav
