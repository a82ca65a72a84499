#pragma once
// A boss whom many players fight at once, on a map of his own: the world's and the guild's. The hero attacks by walking into
// him, which is the map scene's business; the server keeps his hit points, the ranking and the hero's waits, and tells every
// change. This keeps what it tells, counts the two waits down, and owns the display over the map with its small windows.
// Other features need start(), and clearRebornCD() when gold has ended a wait.
#include "core/config/BossTables.h"
#include "core/data/TimerManager.h"
#include "engine/base/Object.h"
#include "fight/boss/BossMessages.h"
#include "map/MapMode.h"

#include <string_view>

namespace zav {

class BossView;

// Something in getBossInfo() is new, be it a second of a wait.
inline constexpr std::string_view kBossChanged = "boss changed";
inline constexpr int kBossRevivalCooldown = 3;  // among those that gold clears

class BossFightController : public MapMode, private TimerDelegate {
public:
    static constexpr int kTopBuffLevel = 5;

    void start(uint32_t bossSettingId);  // asks for his map; nothing when the tables lack him
    void exit();                         // asks to leave it
    void reset();                        // forgets the fight
    void clearRebornCD(int kind);        // ends the revival wait, if that is the kind
    void protocolHandler(NetPacket* packet);

    bool isActive = false;            // from the first message until he dies or the hero leaves
    BossConfigInfo bossConfigInfo{};  // the prices of this kind of boss
    const BossWorldInfo& getBossInfo() const { return info_; }
    const BossVO* getBossVO() const;
    const BossConfigVO* getBossConfigVO() const;
    const RankInfo& heroLine() const { return heroLine_; }  // the last one that a ranking had

    // --- over the display; without one they do nothing
    void createBossInspireView();
    void createUpBuffCostGoldView();

    // --- for the map scene
    void reset(const MapVO& next) override;
    void start() override { showBossView(); }
    void leave() override { exit(); }
    void afterBattle() override;
    void afterAttack() override;
    void revived() override;
    BossState boss() const override;
    void autoFightBegins() override;

private:
    void setBossInfoHandler(const BossWorldInfo& info);
    void bossHPChangeHandler(const PSVRBossHPChange& message);
    void rankChangeHandler(const std::vector<RankInfo>& ranks);
    void autoFightChangeHandler(const PBossAutoFight& reply);
    void circleHandler(const PBossCircleBorn& reply);
    void inspireHandler(const PBossInspire& reply);
    void fightTipHandler(const PSVRBossFightTip& message);
    void exitHandler();

    bool isWatching() const;
    void showBossView();
    void setRebornTime(Deadline end);
    void showRevivalWindow();
    void tickCallBackHandler(std::string key, float) override;

    engine::Weak<BossView> view_;
    BossWorldInfo info_;
    RankInfo heroLine_;
    uint32_t damageGain_ = 0;   // of his last attack, until he was told
    bool exitPending_ = false;  // the fight ended during an attack
};

extern BossFightController g_bossFightController;

}  // namespace zav
