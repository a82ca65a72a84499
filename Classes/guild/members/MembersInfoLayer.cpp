#include "guild/members/MembersInfoLayer.h"

#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "guild/guildToast.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/looks.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIEquip.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kEquipment = 8028, kArenaRank = 11002, kPrestige = 11004, kNoMember = 12022, kClass = 12041, kOtherClass = 12045,
              kGiven = 12046, kGivenToday = 12047, kLevel = 20004;
constexpr uint8_t kOfGuildMember = 1;
}  // namespace

bool mayBefriend(const MEMBER_INFO& member)
{
    return member.roleId != heroId() && PlayerDataProxy::isModuleOpen(kFriendsModule) &&
           !g_RelationSystem.FindFriendByName(member.name);
}

MembersInfoLayer::MembersInfoLayer(MEMBER_INFO member, std::function<void()> onClose)
    : Form(FamilyLayer::kPanel), member_(std::move(member))
{
    box({{}, size()}, "bgPanel_A");
    details_ = add(make<Form>(size()));
    addFigures();
    addButtons(std::move(onClose));

    observe<Relation>(this, kMemberEquipArrived, &MembersInfoLayer::showEquipment);
    observe(this, kFriendAdded, [this](const Note& note) {
        *note.get<bool>() = true;
        details_->refresh();
    });
}

void MembersInfoLayer::addFigures()
{
    putAvatar(*details_, {32, 224}, member_.templateId);
    details_->label({62, 234}, member_.name);
    details_->label({62, 213}, text(kLevel, member_.level), {.color = kGreenText});

    const std::string job = className(member_.templateId);
    const std::pair<std::string, std::string> strips[] = {
        {text(kClass, job.empty() ? text(kOtherClass) : job), ""}, {text(kPrestige), std::to_string(member_.statA)},
        {text(kArenaRank), std::to_string(member_.statB)},         {text(kGiven), std::to_string(member_.statD)},
        {text(kGivenToday), std::to_string(member_.statC)},
    };
    float y = 172;
    for (const auto& [caption, value] : strips) {
        details_->box({30, y - 10, 150, 20}, "bgPanel_B2");
        putFigure(*details_, {40, y}, caption, value);
        y -= 25;
    }
}

void MembersInfoLayer::addButtons(std::function<void()> onClose)
{
    details_->button({171, 230}, text(kCloseCaption), std::move(onClose), {.style = ButtonStyle::quit});
    if (member_.roleId == heroId()) return;
    details_->button({38, 24}, text(kWhisperCaption), [this] { FamilyLayer::whisperTo(member_.name); });
    details_->button({105.5f, 24}, text(kEquipment), [this] { askEquipment(); });
    auto* befriend =
        details_->button({173, 24}, text(kAddFriendCaption), [this] { RelationMgr::CmdAddFriendByName(member_.name); },
                         {.waitsFor = RelationMgr::kAddCode});
    details_->showIf(befriend, [this] { return mayBefriend(member_); });
}

void MembersInfoLayer::askEquipment()
{
    if (member_.roleId != heroId()) RelationMgr::CmdAskFriendEquip(member_.roleId, kOfGuildMember);
}

void MembersInfoLayer::showEquipment(Relation player)
{
    if (!g_FamilyData.findMember(player.playerId)) return guildToast(text(kNoMember));
    if (player.playerId != member_.roleId || showsEquipment()) return;
    player.name = member_.name;
    player.partnerTplId = member_.templateId;
    details_->setVisible(false);
    equipment_ =
        put(size().center() - UIEquip::kSize.center(), make<UIEquip>(std::move(player), [this] { equipBackCallBack(); }));
}

void MembersInfoLayer::equipBackCallBack()
{
    std::exchange(equipment_, nullptr)->removeSelf();
    details_->setVisible(true);
}

}  // namespace zav
