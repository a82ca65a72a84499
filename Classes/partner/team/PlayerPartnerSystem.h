#pragma once
// The roster: the partners that the player owns, as the server tells them, and who else can be recruited. It is empty until the
// list comes after entering the world. A record stays where it is until the player leaves the world; keep ids all the same.
// The roster calls no window: it changes its records and posts.
#include "engine/base/Object.h"
#include "partner/team/PlayerPartner.h"

#include <map>
#include <set>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

// The value of each of these is the partner's id, a uint32_t.
inline constexpr std::string_view kPartnerChanged = "partner changed";  // level, values, or what he wears
inline constexpr std::string_view kPartnerJoined = "partner joined";    // newly recruited
inline constexpr std::string_view kPartnerLeft = "partner left";
inline constexpr std::string_view kPartnerReturned = "partner returned";
// Who is in the team has changed: after each of joined, left and returned, and after the whole list.
inline constexpr std::string_view kTeamChanged = "partner team changed";
// The server told how the tasks stand that recruiting asks for.
inline constexpr std::string_view kRecruitTasksKnown = "partner recruit tasks known";

class PlayerPartnerSystem : public engine::Owner {
public:
    enum Code : uint16_t {
        partnerList = 23,
        propertyChange = 25,
        invite = 64,
        leaveTeam,
        returnToTeam,
        needTasks = 72,
        detailedProperties = 760,
    };

    uint32_t mainRoleId() const { return mainRoleId_; }
    uint32_t shownPartnerId = 0;  // whom the role window shows, or showed last: wearing, using and training are meant for him
    PlayerPartner* getPartner(uint32_t id);
    PlayerPartner* getMainPartner() { return getPartner(mainRoleId_); }
    PlayerPartner& addPartner(uint32_t id);  // or the one that is there
    int getPartnerNum() const;               // in the team, the main role included
    // The team as every window lists it: the main role, those on a formation, the others; each group by level, experience
    // and id, the highest first. All have a template.
    std::vector<PlayerPartner*> GetOrderedPartnerList();
    PlayerPartner* getNextPartner(uint32_t id);  // in this order; null after the last, and for one who isn't listed
    PlayerPartner* getPrevPartner(uint32_t id);  // null before the first; for one who isn't listed the last

    void clearPartnerEquip(uint64_t uid);  // whoever wears it
    void clearPartnerMark(uint64_t uid);

    // --- recruiting
    bool CanShowInvitePartnerByFame(uint32_t id) const;  // now, or with the next level of prestige
    bool CanInvitePartner(uint32_t id) const;
    bool IsNewCanInvitePartnerOnTashFinished(uint32_t taskId) const;
    std::map<uint32_t, uint8_t> needTaskStates;  // by task; 0: not done
    std::set<uint32_t> canShow;                  // of whom the player knows that they can be recruited
    bool recruitGuide = false;                   // the task that teaches it is under way

    // --- requests
    void CmdInvitePartner(uint32_t id);
    void CmdLeavePartnerTeam(uint32_t id);
    void CmdReturnPartnerTeam(uint32_t id);
    void CmdPartnerInviteNeedTaskStateReq();
    void CmdAskPartnerProperty(uint32_t id);
    void CmdEducateCancel(uint32_t id);  // only while a training of his waits to be saved

    void OnPacket(NetPacket* packet);
    void ClearDatas();

private:
    void OnPartnerList(PacketReader& in);
    void OnPropertyChange(PacketReader& in);
    void OnInvitePartnerRet(PacketReader& in);
    void OnLeaveTeamRet(PacketReader& in);
    void OnReturnToTeamRet(PacketReader& in);
    void OnNeedTaskStates(PacketReader& in);
    void OnDetailedProperties(PacketReader& in);
    void InitCanShowInvitePartners();

    uint32_t mainRoleId_ = 0;
    std::map<uint32_t, PlayerPartner> partners_;
    std::map<uint32_t, PlayerPartner> early_;  // the values of recruits who are yet to join
    bool canShowBuilt_ = false;
};

extern PlayerPartnerSystem g_PartnerSystem;

}  // namespace zav
