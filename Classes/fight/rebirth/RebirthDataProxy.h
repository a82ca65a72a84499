#pragma once
// What the server tells about the rebirth copies, and the lists that their windows read. RebornController writes them.
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace zav {

enum RebirthDifficulty : uint8_t { kNoDifficulty, kCommonRebirth, kHardRebirth, kHeroRebirth };
enum RFightBuffType { kAttackBonus, kDefenceBonus, kHitPointBonus };
inline constexpr std::array kBonusKinds{kAttackBonus, kDefenceBonus, kHitPointBonus};

struct ProtocolRebirthInfo {  // a chapter or a group
    uint32_t id = 0;
    uint8_t stars = 0;  // 0 to 3
};

struct ProtocolRebirthNumInfo {
    int16_t stars = 0;  // of all groups
    bool isRewardTaken = false;
    bool hasReward() const { return !isRewardTaken && stars != 0; }
};

struct ProtocolRebirthFightMsg {          // a battle that the server remembers
    uint32_t chapterId = 0, groupId = 0;  // in the ranking only
    uint64_t reportId = 0;
    std::string name = {};
    uint8_t level = 0;
    uint32_t power = 0;
};

struct RBuffInfo {
    uint8_t purchases = 0;
    uint16_t value = 0;  // hundredths of a percent
};

struct ProtocolRebirthGroupInfo {  // one group at one difficulty
    uint8_t difficulty = kNoDifficulty;
    std::vector<ProtocolRebirthFightMsg> battles = {};  // none, or the first clear and another
    bool isCleared = false;
    std::array<RBuffInfo, kBonusKinds.size()> bonuses = {};

    bool isCapped(RFightBuffType bonus) const;
    bool areAllCapped() const;
    // Of the next purchase, in gold. Past its steps a bonus keeps its last price; none: it is not for sale.
    std::optional<uint32_t> priceOf(RFightBuffType bonus) const;
};

struct ProtocolRankInfos {
    uint8_t difficulty = kNoDifficulty;
    std::vector<ProtocolRebirthFightMsg> entries = {};  // who got furthest comes first
};

uint32_t getRebirthBuff(RFightBuffType bonus);  // its cap

class RebirthDataProxy {
public:
    using List = std::vector<ProtocolRebirthInfo>;
    static RebirthDataProxy* getInstance();

    // 0 while the chapters are shown. It stays while the hero fights, so that the window can come back to it.
    uint32_t getSelectedChapterId() const { return chapterId_; }
    void setCharpterId(uint32_t id) { chapterId_ = id; }

    // Both in the order of their ids; the groups are those that the hero has opened in the selected chapter.
    const List& getCharpterArray() const { return chapters_; }
    const List& getGroupsArray() const { return groups_; }
    void setChapters(List chapters);
    void setGroups(List groups);

private:
    uint32_t chapterId_ = 0;
    List chapters_, groups_;
};

}  // namespace zav
