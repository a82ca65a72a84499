#pragma once
// The rebirth copies: a ladder of chapters, each with groups that are fought at three difficulties for a star each. Before a
// fight the hero may buy bonuses; all stars together earn a reward. The fights are copies on maps of their own kind, and when
// he comes back from one the main window opens on its chapter again. This class asks and reads; the windows observe the
// notifications below and are known to nobody.
#include "fight/rebirth/RebirthDataProxy.h"

#include <string_view>

namespace zav {

class NetPacket;

inline constexpr std::string_view kRebirthStarsTold = "reborthview_baseinfo";         // ProtocolRebirthNumInfo
inline constexpr std::string_view kRebirthChaptersTold = "reborthview_chapter_info";  // the lists are in RebirthDataProxy
inline constexpr std::string_view kRebirthGroupsTold = "reborthview_group_info";
inline constexpr std::string_view kRebirthGroupTold = "reborthfightview_baseinfo";  // ProtocolRebirthGroupInfo
inline constexpr std::string_view kRebirthBonusBought = "reborthfightview_addbuf";  // the same, without battles
inline constexpr std::string_view kRebirthRankingTold = "reborth_rank_info";        // ProtocolRankInfos
inline constexpr std::string_view kRebirthRewardTaken = "reborth_reward_success";

struct RebirthStage {  // what is fought
    uint32_t chapterId = 0, groupId = 0;
    uint8_t difficulty = kNoDifficulty;
};

class RebornController {
public:
    enum Code : uint16_t { kChapters = 1200, kGroups, kGroup, kBuyBonus, kRanking, kStarReward };
    enum Mode { kAtChapters, kAtLastChapter };

    static void openMainView(int mode);  // nothing while it is open
    static void protocolHandler(NetPacket* packet);
    static void clearData();

    static void CmdChapters();                  // with the stars of today
    static void CmdGroups(uint32_t chapterId);  // and selects the chapter
    static void CmdGroup(const RebirthStage& stage);
    static void CmdBuyBonus(const RebirthStage& stage, std::optional<RFightBuffType> bonus);  // for gold; none: a random one
    static void CmdRanking(uint8_t difficulty);
    static void CmdStarReward();
};

}  // namespace zav
