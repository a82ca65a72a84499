#pragma once
// One fighter on the battle screen: his body, name and bar, and the numbers, markers and effects that play on him. His place is
// where his feet are. His hit points and mana are those that the player has been shown so far.
#include "Net/messages/BattleReport.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/draw/Sprite.h"

#include <deque>
#include <map>

namespace zav {

class FillBar;
class HightlightSprite;
struct BuffEffectVO;
struct ConfigSkillDisplayVO;

inline constexpr int kFullMana = 100;

struct FightParamVO {
    int value;
    bool facesLeft;
};

inline constexpr std::string_view kSoldierChanged = "FightChangeSoldierInfo";  // his hit points or mana; with the Soldier
inline constexpr std::string_view kSoldierFell = "FIGHT_REMOVE_SOLDIER";       // with his slot, an int
// The last of several blows has fallen; with a FightParamVO of them all.
inline constexpr std::string_view kLastSectionShown = "FIGHT_SHOW_ATTACK_COUNT_INFO";

class Soldier : public engine::Node {
public:
    Soldier(const FightMsgVO& report, const Friends& fighter);

    const Friends& fighter() const { return fighter_; }
    int slot() const { return fighter_.slot; }
    int64_t hitPoints() const { return hitPoints_; }
    int64_t mana() const { return mana_; }
    bool isAt(engine::Point world) const;

    // --- what he does
    void jumpTo(engine::Point place, int depth);
    void changeDirection();  // until his next animation is over
    void playAttackEffect(const std::string& resource, const std::string& effect);

    // --- what is done to him. A loss is negative.
    void suffer(const ConfigSkillDisplayVO& skill, int loss);  // its effects and numbers, blow by blow
    void playRedamageEffect(const std::vector<float>& sections, int loss);
    void showAttackResultEffect(int code, float seconds);  // the marker of a HitCode, after that time
    void showBooldChangeNumber(int change);
    void changeMP(int change);
    bool showBuff(const BufInfo& buff);  // true: hit points or a shield were shown
    void addRepeatEffect(const BuffEffectVO& effect);

private:
    struct Section {
        float seconds;  // after the one before
        int loss;
    };

    void addNameAndBar(const FightMsgVO& report);
    void standBy();
    void playBody(const FrameList& frames);
    engine::Sprite* showOnce(const std::string& name, int layer, bool flipped = false);
    engine::Sprite* showLooping(const std::string& name, int layer, float height = 0);
    void showMarker(int code);
    void dodge();
    void showHitBack();

    void playSectionTimeEffect(const ConfigSkillDisplayVO& skill, size_t index);
    void playSectionDamageEffect(const std::vector<float>& sections, int loss);
    void awaitSection();
    void showSection();
    void landBlows();
    bool applyBuff(const BufInfo& buff, const BuffEffectVO& effect);
    void updateMpStatus();
    void fall();
    void fadeAway();
    void removeSoldier();  // all but the soul that he may leave

    const Friends fighter_;
    const bool leavesSoul_;
    float head_ = 0;  // its height
    bool facesLeft_;
    int64_t hitPoints_, mana_;
    FrameList standing_, reeling_;
    std::deque<Section> sections_;  // of the damage that is still to be shown
    int sectionsTotal_ = 0;         // to announce after the last; 0: there is only one
    HightlightSprite* body_;
    engine::Node* nameAndBar_ = nullptr;
    FillBar* bar_ = nullptr;
    engine::Weak<engine::Node> glow_;
    std::map<uint32_t, engine::Weak<engine::Node>> lasting_;  // by effect id
};

// How full a bar of hit points is: less than a hundredth shows as nothing.
float barPercent(int64_t hitPoints, uint32_t most);

}  // namespace zav
