#pragma once
// The stronghold war as the server last told it. Guilds bid for the right to attack one of seven strongholds ("holds"), the
// defenders line up while others bet, the attackers fight through four arenas, and the leaders hand out the spoils.
//
// It knows no window. A reader changes nothing when its message is cut or refused; it then gives false, and the player is
// told nothing. The list of holds is replaced whenever the map is asked for, also under open windows: keep ids, never places in
// it. All is forgotten when the player leaves the world.
#include "core/data/Deadline.h"
#include "guild/FamilyData.h"
#include "guild/war/FamilyBattleConfig.h"

#include <map>
#include <string>
#include <vector>

namespace zav {

class PacketReader;

enum class WarView { onlooker, attackLeader, attackElder, attackMember, defenceLeader, defenceElder, defenceMember };
inline bool attacks(WarView view) { return view >= WarView::attackLeader && view <= WarView::attackMember; }
inline bool defends(WarView view) { return view >= WarView::defenceLeader; }

struct WarFamily {
    uint64_t id = 0;
    std::string name = {};

    explicit operator bool() const { return id != 0; }
    bool isMine() const;  // never for a hero without a guild
};

struct FightRoleInfo {
    enum State : uint8_t { waiting, fighting, held, dead };
    uint64_t roleId = 0;
    std::string roleName = {};
    uint8_t level = 0;
    uint32_t partnerTplId = 0;
    State state = waiting;
    uint32_t power = 0;

    bool isOut() const { return state >= held; }
};

struct FightReportInfo {
    uint8_t arena = 0;
    uint64_t reportId = 0;
    bool attackerWon = false;
    uint64_t attackerRoleId = 0;
    std::string attackerRoleName = {}, defenderRoleName = {};
};

struct HoldBid {  // the highest
    WarFamily family = {};
    uint32_t price = 0;
    uint8_t state = 0;  // 0: open; 1: decided
    Deadline ends = {};

    bool isOpen() const { return state == 0; }
};

struct StrongHoldInfo {
    enum Result : uint8_t { undecided, attackersWon, defendersWon };
    static constexpr uint8_t kArenas = 4;

    uint32_t holdId = 0;
    WarFamily owner = {}, defender = {}, attacker = {};
    uint64_t winnerFamilyId = 0;  // of its last battle
    HoldBid bid = {};

    // Its battle, once the battlefield was entered
    Result fightResult = undecided;
    uint8_t fightArena = kArenas - 1;
    uint8_t lastAttackResult = 0;  // 1: won; 0: lost
    uint32_t attackerBuffId = 0;
    uint64_t readyAttackerId = 0;  // who fights next
    uint8_t attackerCount = 0, defenderCount = 0;
    std::vector<FightRoleInfo> attackers = {}, defenders = {};
    std::vector<FightReportInfo> reports = {};  // the oldest first

    bool hasBothSides() const { return attacker && defender; }
    bool isDecided() const { return fightResult != undecided; }
    bool wasWonBy(const WarFamily& side) const { return side && side.id == winnerFamilyId; }
    const FightRoleInfo* readyAttacker() const;  // null when there is none, or he is out
};

struct HOLDBETINFO {
    struct Side {
        WarFamily family;
        uint64_t money1;
        uint8_t count1;
        uint64_t money2;
        uint32_t myStake;
    };
    uint32_t holdId;
    Side attackSide, defendSide;

    bool isStaked() const { return attackSide.myStake != 0 || defendSide.myStake != 0; }
};
enum class BetSide : uint8_t { attack, defence };

struct FAMILYHOLDDEFENCEINFODEL {  // a member who may defend
    uint64_t roleId;
    std::string roleName;
    uint32_t partnerTplId;
    uint8_t level;
    uint32_t power;
};

struct HOLDDEFENCEINFO {  // a slot of the line-up
    uint8_t gate, place;
    bool operator==(const HOLDDEFENCEINFO&) const = default;
};

struct FAMILYHOLDDEFENCEINFO {  // both by role id
    std::map<uint64_t, FAMILYHOLDDEFENCEINFODEL> members;
    std::map<uint64_t, HOLDDEFENCEINFO> slots;
};

struct SpoilsInfo {
    struct Battle {
        uint32_t holdId = 0;  // 0: there was none
        uint8_t lost = 0;
    };
    uint32_t ownHoldId = 0;
    Deadline nextFight = {};
    Battle defended = {}, attacked = {};
    Deadline autoReward = {};  // then the server hands them out
};

struct HOLDWINNERREWARDINFO {
    uint64_t roleId;
    std::string roleName;
    GuildPost post;
    uint32_t partnerTplId;
    uint8_t givenCount, spare;
    uint32_t shownValue;
    uint8_t shownCount;
    uint32_t leftTime;  // seconds
};

struct WinnerReward {  // the spoils of one battle
    uint32_t holdId = 0;
    uint32_t itemId = 0;  // 0: it brought none
    uint8_t count = 0;    // 0: handed out already
    std::map<uint64_t, HOLDWINNERREWARDINFO> members = {};
};

class FamilyBattleData {
public:
    // clang-format off
    enum Code : uint16_t {
        kBaseInfo = 930, kBiddingInfo, kBid, kBidNotice, kBetInfo, kBet,
        kDefenceInfo, kGotoBattle, kGoDownBattle, kSwap,
        kEnterField, kLeaveField, kSetAttacker, kAttack, kAttackNotice,
        kRewardInfo, kAward, kWinnerRewardInfo, kWinReward, kOneKey, kMyBattles,
    };
    // clang-format on
    static constexpr uint32_t kHolds = 7;

    eStringHoldType holdState = eStringHoldType::free;
    Deadline phaseEnds, nextResource;
    std::vector<StrongHoldInfo> holdList;
    GuildPost myPost = GuildPost::member;
    uint32_t familyFund = 0;
    uint8_t familyLevel = 0;
    uint32_t biddingTag = 0;  // the hold whose touch asked for the bids
    std::map<uint32_t, HOLDBETINFO> betInfoMap;
    FAMILYHOLDDEFENCEINFO defenceInfo;
    uint32_t fightHoldId = 1;  // whose battlefield was entered last
    std::vector<FightReportInfo> attackReports, defenceReports;
    SpoilsInfo spoils;
    WinnerReward winnerReward;

    const StrongHoldInfo* hold(uint32_t id) const;  // null when there is none
    const StrongHoldInfo& battle() const;           // the hold of the battlefield; an empty one when there is none
    WarView getMyView(uint32_t holdId) const;
    WarView getMyView() const { return getMyView(fightHoldId); }
    bool mayBid(const StrongHoldInfo& hold) const;

    void beginPhase(eStringHoldType phase, uint32_t seconds, Deadline start = Deadline::in(0));
    bool hasPhaseRunOut() const { return isPhaseTimed_ && phaseEnds.isOver(); }  // one that began with 0 seconds never does
    void clearData() { *this = {}; }

    // --- requests. Those that pay or consume are dropped while the last one waits for its reply.
    static void enterWar();  // the reply opens the map
    void askAtPhaseEnd();    // for the same
    static void sendBiddingBaseInfo();
    static void sendBidding(uint8_t option, uint32_t holdId);
    static void cmdFamilyHoldBetinfo();
    static void cmdFamilyHoldBet(uint32_t holdId, BetSide side, uint8_t tier);  // tiers count from 1
    static void cmdHoldDefenceInfo(uint32_t holdId);
    static void cmdHoldGotoBattle(uint32_t holdId, uint64_t roleId, HOLDDEFENCEINFO slot);
    static void cmdHoldGoDownBattle(uint32_t holdId, HOLDDEFENCEINFO slot);
    static void cmdHoldSwap(uint32_t holdId, uint64_t roleId, HOLDDEFENCEINFO slot);
    static void sendHoldGoToBattleOneKey(uint32_t holdId);
    void sendEnterHoldField(uint32_t holdId);  // one at a time too: the reply names no hold
    void sendLeaveHoldField() const;
    void sendSetAttacker(uint64_t roleId) const;
    void sendAttack() const;
    static void cmdFamilyRewardInfo();
    static void cmdAward(uint32_t holdId);
    static void cmdWinnerRewardInfo(uint32_t holdId);
    static void cmdHoldWinReward(uint32_t holdId, const std::map<uint64_t, uint8_t>& bagsByRole);
    static void sendMyFamilyBattle();

    // --- replies and pushes
    bool getStrongHoldBaseInfo(PacketReader& in);
    bool getBiddingBaseInfo(PacketReader& in);
    bool getBiddingNotify(PacketReader& in);
    bool getFamilyHoldBetinfo(PacketReader& in);
    bool getFamilyHoldBet(PacketReader& in);
    bool getFamilyHoldDefencePlayerInfo(PacketReader& in);
    bool getHoldGotoBattleInfo(PacketReader& in);
    bool getHoldGoDownBattleInfo(PacketReader& in);
    bool getHoldSwapInfo(PacketReader& in);
    bool getHoldGoToBattleOneKey(PacketReader& in);
    bool getEnterHoldField(PacketReader& in);
    bool getSetAttacker(PacketReader& in);
    bool getAttackNotify(PacketReader& in);
    bool reqFamilyRewardInfo(PacketReader& in);
    bool reqAward(PacketReader& in);  // the allotment is answered alike
    bool reqWinnerRewardInfo(PacketReader& in);
    bool getMyFamilyBattle(PacketReader& in);

private:
    StrongHoldInfo* holdToChange(uint32_t id);

    bool isPhaseTimed_ = false;
    AskingAtEnd atPhaseEnd_;
};

extern FamilyBattleData g_FamilyBattleData;

}  // namespace zav
