#include "guild/members/FamilyTipsLayer.h"

#include "core/text/commonTexts.h"
#include "guild/FamilyConfigData.h"
#include "guild/guildToast.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/MembersInfoLayer.h"
#include "mainui/friends/RelationMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kDetails = 12091, kDismiss = 12092, kRemoveOffice = 12093, kMakeElder = 12094, kNoElderPlace = 12095;
constexpr int kBeforeButtons = UIButton3::kPriority - 1;
constexpr float kWidth = 95, kStep = 28, kMargin = 5;

struct Choice {
    bool isOffered;
    int caption;
    std::function<void()> act;
    ButtonLook look = {};
};

void promote(uint64_t roleId)
{
    const FamilyLevelInfo* level = FamilyConfigData::getInstance().getFamilyLevelInfo(g_FamilyData.info.level);
    if (!level || g_FamilyData.elders().size() >= level->elderNumbers) return guildToast(text(kNoElderPlace));
    FamilyData::SendFamilyAppointment(roleId, GuildPost::elder);
}

std::vector<Choice> choicesFor(const MEMBER_INFO& member, std::function<void()> showDetails)
{
    constexpr GuildPost plain = GuildPost::member, elder = GuildPost::elder, leader = GuildPost::leader;
    const GuildPost hero = g_FamilyData.heroPost(), his = member.post;
    const uint64_t id = member.roleId;
    const std::string name = member.name;
    std::vector<Choice> all{
        {true, kDetails, std::move(showDetails)},
        {id != heroId() && (hero != plain || his == leader), kWhisperCaption, [name] { FamilyLayer::whisperTo(name); }},
        {mayBefriend(member) && !(hero == elder && his == elder),
         kAddFriendCaption,
         [name] { RelationMgr::CmdAddFriendByName(name); },
         {.waitsFor = RelationMgr::kAddCode}},
        {hero != plain && his == plain,
         kDismiss,
         [id, name] {
             Alert::show3(AlertGoldType::dismissMember, {id, name});
         },
         {.style = ButtonStyle::quit}},
        {hero == leader && his == elder, kRemoveOffice, [id] { FamilyData::SendFamilyAppointment(id, GuildPost::member); }},
        {hero == leader && his == plain, kMakeElder, [id] { promote(id); }},
    };
    std::erase_if(all, [](const Choice& choice) { return !choice.isOffered; });
    return all;
}

}  // namespace

FamilyTipsLayer::FamilyTipsLayer(const MEMBER_INFO& member, std::function<void()> showDetails)
    : TouchPanel(kBeforeButtons, Claims::ownRect)
{
    const std::vector<Choice> choices = choicesFor(member, [this, showDetails] {
        removeSelf();
        showDetails();
    });
    setSize({kWidth, kStep * float(choices.size()) + 2 * kMargin});
    box({{}, size()}, "bgPanel_B2");
    float y = size().height - kMargin + kStep / 2;
    for (const Choice& choice : choices) button({kWidth / 2, y -= kStep}, text(choice.caption), choice.act, choice.look);

    observe(this, kGuildMemberChanged, [this] { removeSelf(); });
    observe(this, kFriendAdded, [this](const Note& note) {
        *note.get<bool>() = true;
        removeSelf();
    });
}

bool FamilyTipsLayer::touchBegan(const Touch& touch)
{
    if (holds(touch.position)) return true;
    removeSelf();
    return false;
}

}  // namespace zav
