#pragma once
// What the server says about the map and the hero on it. Each message changes the records first; what there is to show is
// shown if it has a view.
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "engine/base/Object.h"

namespace zav {

class MapScene;

class SceneMessages : public engine::Owner {
public:
    explicit SceneMessages(MapScene& scene);

private:
    template <class... Messages>
    void listen();

    void on(const PSVRPropChange& message);
    void on(const PSwitchMap& reply);
    void on(const PQuitMapCopy& reply);
    void on(const PSVRPlayerAppear& message);
    void on(const PSVRMove& message);
    void on(const PSVRPlayerDisappear& message);
    void on(const PSVRMonsterAppear& message);
    void on(const PSVRMonsterMove& message);
    void on(const PSVRMonsterDisappear& message);
    void on(const PPlayerReborn& message);
    void on(const PSVRPoseChange& message);
    void on(const PAttackNPC& reply);
    void on(const PSVRCopyScore& message);
    void on(const PSVRBoxAppear& message);
    void on(const PSVRBoxDisappear& message);
    void on(const PPickBoxItem& reply);
    void on(const PBuyTili& reply);
    void on(const PSVRSevenReward& message);
    void on(const PRewardSeven& reply);

    void goTo(uint32_t mapId, uint16_t x, uint16_t y);
    bool isOnHisWay() const;
    void onHeroPractises(const PSVRPoseChange& message);
    void dropChestAgain();

    MapScene& scene_;
};

}  // namespace zav
