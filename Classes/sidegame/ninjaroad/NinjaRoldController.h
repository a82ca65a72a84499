#pragma once
// The guild's ninja road: the hero casts a die and walks so many squares; the server may send him on or back from there, and
// again. From the cast until that chain has ended the die, the menu and the chat wait. However it ends, all three are free
// again.
#include "engine/scene/Node.h"
#include "map/MapMode.h"

namespace zav {

class NetPacket;
class NinRoadView;
struct PCastdice;
struct PFamilyScoreInfo;
struct PFamilyTriggerEvent;

class NinjaRoldController : public MapMode, public engine::Owner {
public:
    static NinjaRoldController& getInstance();

    void enter(int gameId);
    void start() override;
    void reset(const MapVO&) override;
    bool mayWalk() const override;
    void dispose();
    bool isActive() const { return bool(view_); }
    bool mayCast() const;
    void ninjaRoldProtocolHandler(NetPacket& packet);

private:
    void createBoxes();
    void diceHandler(const PCastdice& reply);
    void gotoChequer();
    void pathWalkOver();
    void changePos();
    void triggerHandler(const PFamilyTriggerEvent& reply);
    void sendOnTo(int square);
    void endChain();
    void ninjiafamily(const PFamilyScoreInfo& reply);

    engine::Weak<NinRoadView> view_;
    engine::Weak<engine::Node> squares_;
    int walkStart_ = 0;       // the square of the last trigger
    bool isWalking_ = false;  // along the squares
    bool isInChain_ = false;
};

}  // namespace zav
