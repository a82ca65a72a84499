#include "partner/team/PlayerPartnerSystem.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/bag/PlayerItemsManager.h"
#include "partner/training/PlayerEducate.h"

#include <tuple>

namespace zav {

using engine::post;

PlayerPartnerSystem g_PartnerSystem;

namespace {

using enum PlayerPartnerSystem::Code;
constexpr int kMainRoleStays = 2264, kTeamFull = 2265, kNoPrestige = 2266, kOwned = 2267, kNoRoomBack = 2268;
constexpr float kBriefly = 0.3f;
constexpr int kMostCandidates = 11;
constexpr ResultToast kToasts[] = {
    {invite, 1500, kLacksSilver, kRefusedIcon, kBriefly},      {invite, 1501, kOwned, kRefusedIcon, kBriefly},
    {invite, 1506, kTeamFull, kRefusedIcon, kBriefly},         {invite, 1507, kNoPrestige, kRefusedIcon, kBriefly},
    {returnToTeam, 1506, kNoRoomBack, kRefusedIcon, kBriefly},
};

using P = PlayerPartner;

// What the values of a property change are, by their type.
enum Change : uint8_t { newLevel = 0, newExp = 1, newStage = 21 };
const std::map<uint8_t, P::Property> kChanges = {{2, P::ninjitsu},    {3, P::magic},          {4, P::leixlaeg},
                                                 {5, P::hp},          {6, P::unshown},        {7, P::ninjitsuAttack},
                                                 {8, P::magicAttack}, {9, P::leixlaegAttack}, {20, P::markPower}};
// The detailed properties, in the order in which they come.
constexpr P::Property kDetails[] = {P::hp,          P::chakra,       P::ninjitsuAttack, P::ninjitsuDefence,
                                    P::magicAttack, P::magicDefence, P::leixlaegAttack, P::leixlaegDefence,
                                    P::accuracy,    P::dodge,        P::critical,       P::toughness,
                                    P::block,       P::pierce,       P::criticalDamage, P::counter,
                                    P::initiative,  P::damageDealt,  P::damageSpared};

struct Listed {  // one partner of the list
    uint32_t id;
    uint16_t level;
    int32_t hp;
    uint32_t exp;
    bool leftTeam;
    uint8_t phalanxId;
    int32_t ninjitsu, magic, leixlaeg;
    EducateValue educateValues;
    int32_t markPower;
    uint8_t tailPowerStage;
    std::array<uint64_t, 6> equipUids;

    static Listed read(PacketReader& in)
    {
        return {.id = in.u32(),
                .level = in.u16(),
                .hp = in.i32(),
                .exp = in.u32(),
                .leftTeam = in.flag(),
                .phalanxId = in.u8(),
                .ninjitsu = in.i32(),
                .magic = in.i32(),
                .leixlaeg = in.i32(),
                .educateValues = {in.u32(), in.u32(), in.u32()},
                .markPower = in.i32(),
                .tailPowerStage = in.u8(),
                .equipUids = {in.u64(), in.u64(), in.u64(), in.u64(), in.u64(), in.u64()}};
    }
    void storeIn(PlayerPartner& partner) const
    {
        partner.level = level;
        partner.exp = exp;
        partner.leftTeam = leftTeam;
        partner.phalanxId = phalanxId;
        partner.properties[P::hp] = hp;
        partner.properties[P::ninjitsu] = ninjitsu;
        partner.properties[P::magic] = magic;
        partner.properties[P::leixlaeg] = leixlaeg;
        partner.properties[P::markPower] = markPower;
        partner.educateValues = educateValues;
        partner.tailPowerStage = tailPowerStage;
        partner.equipUids = equipUids;
    }
};

void postTeamChange(std::string_view what, uint32_t id)
{
    post(what, id);
    post(kTeamChanged);
}

const ConfigPartnerVO* recruitable(uint32_t id)
{
    const ConfigPartnerVO* row = ConfigData::GetPartnerTpl(id);
    return row && row->partnertype == 0 && id != g_PartnerSystem.mainRoleId() ? row : nullptr;
}

}  // namespace

// --- the records

PlayerPartner* PlayerPartnerSystem::getPartner(uint32_t id)
{
    const auto at = partners_.find(id);
    return at == partners_.end() ? nullptr : &at->second;
}

PlayerPartner& PlayerPartnerSystem::addPartner(uint32_t id)
{
    return partners_.try_emplace(id, PlayerPartner{.id = id}).first->second;
}

int PlayerPartnerSystem::getPartnerNum() const
{
    return int(std::ranges::count_if(partners_, [](const auto& entry) { return !entry.second.leftTeam; }));
}

std::vector<PlayerPartner*> PlayerPartnerSystem::GetOrderedPartnerList()
{
    std::vector<PlayerPartner*> team;
    for (auto& [id, partner] : partners_)
        if (!partner.leftTeam && partner.config()) team.push_back(&partner);
    std::ranges::sort(team, std::greater(), [](const PlayerPartner* partner) {
        return std::tuple(partner->isMainRole(), partner->phalanxId != 0, partner->level, partner->exp, partner->id);
    });
    return team;
}

PlayerPartner* PlayerPartnerSystem::getNextPartner(uint32_t id)
{
    const std::vector<PlayerPartner*> team = GetOrderedPartnerList();
    const auto at = std::ranges::find(team, id, &PlayerPartner::id);
    return at == team.end() || at + 1 == team.end() ? nullptr : at[1];
}

PlayerPartner* PlayerPartnerSystem::getPrevPartner(uint32_t id)
{
    const std::vector<PlayerPartner*> team = GetOrderedPartnerList();
    const auto at = std::ranges::find(team, id, &PlayerPartner::id);
    return at == team.begin() ? nullptr : at[-1];
}

void PlayerPartnerSystem::clearPartnerEquip(uint64_t uid)
{
    for (auto& [id, partner] : partners_) std::ranges::replace(partner.equipUids, uid, uint64_t(0));
}

void PlayerPartnerSystem::clearPartnerMark(uint64_t uid)
{
    for (auto& [id, partner] : partners_)
        for (PlayerPartner::Slot& slot : partner.markSlots)
            if (slot.uid == uid) slot.uid = 0;
}

void PlayerPartnerSystem::ClearDatas()
{
    partners_.clear();
    early_.clear();
    needTaskStates.clear();
    canShow.clear();
    canShowBuilt_ = recruitGuide = false;
    mainRoleId_ = shownPartnerId = 0;
}

// --- recruiting

bool PlayerPartnerSystem::CanShowInvitePartnerByFame(uint32_t id) const
{
    const ConfigPartnerVO* row = recruitable(id);
    return row && row->isWithinReach();
}

bool PlayerPartnerSystem::CanInvitePartner(uint32_t id) const
{
    const ConfigPartnerVO* row = recruitable(id);
    if (!row) return false;
    const ConfigPrestigeVO* prestige = ConfigData::GetPrestigeTpl(int(row->prestige));
    if (!prestige) engine::log("找不到声望配置信息 fame level = %d", int(row->prestige));
    return prestige && hero().shengwan >= prestige->fame && hero().silver >= row->coin && !partners_.contains(id);
}

void PlayerPartnerSystem::InitCanShowInvitePartners()
{
    canShow.clear();
    for (const auto& [id, row] : ConfigData::partnerTemplates())
        if (CanShowInvitePartnerByFame(id)) canShow.insert(id);
    canShowBuilt_ = true;
}

bool PlayerPartnerSystem::IsNewCanInvitePartnerOnTashFinished(uint32_t taskId) const
{
    auto candidates = ConfigData::partnerTemplates().select([&](const ConfigPartnerVO& row) {
        return row.partnertype == 0 && row.needtask > 0 && row.needtask == taskId && !partners_.contains(row.id) &&
               !canShow.contains(row.id);
    });
    const auto asked = std::min<ptrdiff_t>(std::ssize(candidates), kMostCandidates);  // from the highest id down
    return std::any_of(candidates.end() - asked, candidates.end(),
                       [this](const ConfigPartnerVO* row) { return CanInvitePartner(row->id); });
}

// --- requests

void PlayerPartnerSystem::CmdInvitePartner(uint32_t id) { request(invite).u32(id).sendOnce(); }

void PlayerPartnerSystem::CmdLeavePartnerTeam(uint32_t id)
{
    if (id == mainRoleId_) return Alert::show(text(kMainRoleStays), kBriefly);
    request(leaveTeam).u32(id).send();
}

void PlayerPartnerSystem::CmdReturnPartnerTeam(uint32_t id) { request(returnToTeam).u32(id).send(); }

void PlayerPartnerSystem::CmdPartnerInviteNeedTaskStateReq()
{
    const auto rows = ConfigData::partnerTemplates().select(
        [this](const ConfigPartnerVO& row) { return row.needtask > 0 && CanShowInvitePartnerByFame(row.id); });
    const auto writeTask = [](Request& out, const ConfigPartnerVO* row) { out.u32(row->needtask); };
    request(needTasks).u32(uint32_t(rows.size())).list(rows, writeTask).send();
}

void PlayerPartnerSystem::CmdAskPartnerProperty(uint32_t id) { request(detailedProperties).u32(id).send(); }

void PlayerPartnerSystem::CmdEducateCancel(uint32_t id)
{
    if (const PlayerPartner* partner = getPartner(id); partner && partner->hasTmpEducate)
        request(PlayerEducate::cancel).u32(id).send();
}

// --- what the server says

void PlayerPartnerSystem::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case partnerList:
            return OnPartnerList(in);
        case propertyChange:
            return OnPropertyChange(in);
        case invite:
            return OnInvitePartnerRet(in);
        case leaveTeam:
            return OnLeaveTeamRet(in);
        case returnToTeam:
            return OnReturnToTeamRet(in);
        case needTasks:
            return OnNeedTaskStates(in);
        case detailedProperties:
            return OnDetailedProperties(in);
    }
}

void PlayerPartnerSystem::OnPartnerList(PacketReader& in)
{
    const uint8_t count = in.u8();
    if (count == 0) return;
    const uint32_t mainRole = in.u32();
    const std::vector<Listed> listed = in.list(count, [&] { return Listed::read(in); });

    mainRoleId_ = shownPartnerId = mainRole;
    for (const Listed& one : listed) one.storeIn(addPartner(one.id));
    post(kTeamChanged);
    CmdPartnerInviteNeedTaskStateReq();
}

void PlayerPartnerSystem::OnPropertyChange(PacketReader& in)
{
    const uint32_t id = in.u32();
    const auto changes = in.list(in.u32(), [&] { return std::pair{in.u8(), in.u32()}; });
    PlayerPartner* const known = getPartner(id);
    PlayerPartner* const partner = known ? known : &early_.try_emplace(id, PlayerPartner{.id = id}).first->second;

    bool hasNewLevel = false;
    for (const auto& [type, value] : changes) {
        hasNewLevel |= type == newLevel;
        if (type == newLevel) partner->level = uint16_t(value);
        if (type == newExp) partner->exp = value;
        if (type == newStage) partner->tailPowerStage = uint8_t(value);
        if (kChanges.contains(type)) partner->properties[kChanges.at(type)] = int32_t(value);
    }
    if (!known) return;
    if (hasNewLevel) partner->isMainRole() ? PlayerDataProxy::changeLevel(uint8_t(partner->level)) : post(kPartnerLevelUp, id);
    post(kPartnerChanged, id);
}

void PlayerPartnerSystem::OnInvitePartnerRet(PacketReader& in)
{
    if (toastResult(kToasts, invite, in.result())) return;
    const uint32_t id = in.u32();
    const uint64_t wornUid = in.u8() == 1 ? in.u64() : 0;

    partners_.insert(early_.extract(id));
    addPartner(id).goldPills.InitEachLvlGoldPillNum();
    if (wornUid) g_ItemsManager.putOn(wornUid, id);
    postTeamChange(kPartnerJoined, id);
}

void PlayerPartnerSystem::OnLeaveTeamRet(PacketReader& in)
{
    if (in.result() != 0) return;
    PlayerPartner* partner = getPartner(in.u32());
    if (!partner) return;
    partner->leftTeam = true;
    partner->phalanxId = 0;
    if (shownPartnerId == partner->id) shownPartnerId = mainRoleId_;
    postTeamChange(kPartnerLeft, partner->id);
}

void PlayerPartnerSystem::OnReturnToTeamRet(PacketReader& in)
{
    if (toastResult(kToasts, returnToTeam, in.result())) return;
    PlayerPartner* partner = getPartner(in.u32());
    if (!partner) return;
    partner->leftTeam = false;
    postTeamChange(kPartnerReturned, partner->id);
}

void PlayerPartnerSystem::OnNeedTaskStates(PacketReader& in)
{
    const auto states = in.list(in.u32(), [&] { return std::pair{in.u32(), in.u8()}; });
    needTaskStates = {states.begin(), states.end()};
    post(kRecruitTasksKnown);
    if (!canShowBuilt_) InitCanShowInvitePartners();
}

void PlayerPartnerSystem::OnDetailedProperties(PacketReader& in)
{
    const uint32_t id = in.u32();
    const std::vector<int32_t> values = in.list(std::size(kDetails), [&] { return in.i32(); });
    PlayerPartner* partner = getPartner(id);
    if (!partner) return;
    for (size_t i = 0; i < values.size(); ++i) partner->properties[kDetails[i]] = values[i];
    post(kPartnerChanged, id);
}

}  // namespace zav
