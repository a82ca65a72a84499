#include "guild/spoils/FBRewardLayer.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/UIIcon.h"
#include "Components/pictures/roleHead.h"
#include "core/config/FigureTables.h"
#include "core/config/PartnerTables.h"
#include "core/text/Util.h"
#include "guild/members/looks.h"
#include "guild/war/pieces.h"
#include "items/items.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPower = 8147, kAwayFor = 12226, kFights = 12227, kAllHandedOut = 12228, kBagsLeft = 12229, kSend = 12230;
constexpr uint32_t kLongAway = 2 * 24 * 3600;
constexpr float kRowHeight = 50, kMiddle = kRowHeight / 2, kBarHeight = 45, kBagX = 228;

bool hasPortrait(uint32_t partnerTplId)
{
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(partnerTplId);
    return partner && FigureTables::getNpcModeConfigByID(partner->modelid);
}

void describe(Form& row, const HOLDWINNERREWARDINFO& member)
{
    putOffice(row, {30, 9}, member.post, 0.8f);
    const Node* name = row.label({58, 38}, member.roleName, {kOrangeText});
    if (member.leftTime > kLongAway)
        row.label({name->bounds().right() + 3, 38}, text(kAwayFor, Util::getTimeOfDay(member.leftTime)), {kOrangeText});
    row.label({58, 25}, text(kPower, member.shownValue));
    row.label({58, 12}, text(kFights, member.shownCount));
}

Ref<UIIcon> bagOf(GuildPost post, uint32_t holdId, eFBRewardKind kind)
{
    const char* picture = post == GuildPost::leader ? "gift_004" : post == GuildPost::elder ? "gift_003" : "gift_001";
    auto icon = make<UIIcon>(getIconSource(picture));
    if (const FamilyBattle_Forts* fort = fortOf(holdId); fort && post <= GuildPost::leader)
        icon->SetItemId(fort->bags[size_t(kind)][size_t(post)], 1);
    return icon;
}

}  // namespace

FBRewardLayer::FBRewardLayer(Size size, const WinnerReward& reward, eFBRewardKind kind)
    : Form(size),
      isLeader_(g_FamilyData.heroPost() == GuildPost::leader),
      allotment_(reward.count, g_FamilyBattleConfig.lootMinByPerson, g_FamilyBattleConfig.lootMaxByPerson)
{
    auto* list = put({0, kBarHeight + 4}, make<RowList>(Size{size.width, size.height - kBarHeight - 4}, 3));
    list->setName("receivers");
    for (const auto& [roleId, member] : reward.members) list->addRow(memberRow(member, reward, kind));
    addBottomBar(reward);
    allotment_.UpdateMemberArrowState();
    refresh();
}

// One whom the tables cannot show gets nothing.
Ref<Form> FBRewardLayer::memberRow(const HOLDWINNERREWARDINFO& member, const WinnerReward& reward, eFBRewardKind kind)
{
    auto row = make<Form>(Size{size().width, kRowHeight});
    row->box({{}, row->size()}, "FriendItemBk");
    row->put({30, kMiddle}, roleHead(member.partnerTplId))->setScale(0.84f);
    if (!hasPortrait(member.partnerTplId)) {
        allotment_.addMember(member.roleId, 0);
        return row;
    }

    allotment_.addMember(member.roleId, reward.count > 0 ? 1 : member.givenCount);
    describe(*row, member);
    const Ref<UIIcon> bag = bagOf(member.post, reward.holdId, kind);
    addBag(*row, {kBagX, kMiddle}, bag);
    keepFresh([this, bag = bag.get(), id = member.roleId] { bag->SetStack(allotment_.shares().at(id)); });
    if (isLeader_ || reward.count == 0) {
        addArrow(*row, kBagX - 35, member.roleId, -1);
        addArrow(*row, kBagX + 35, member.roleId, 1);
    }
    return row;
}

void FBRewardLayer::addArrow(Form& row, float x, uint64_t roleId, int more)
{
    MenuItem* arrow = row.pictureButton({x, kMiddle}, "InheritArrow", "", [=, this] {
        allotment_.give(roleId, more);
        refresh();
    });
    arrow->setName(formatText(more > 0 ? "more for %u" : "fewer for %u", roleId));
    arrow->setSize({36, 28});
    arrow->setRotation(more > 0 ? 270 : 90);
    keepFresh([=, this] {
        const Allotment::Arrows arrows = allotment_.arrowsOf(roleId);
        arrow->setEnabled(more > 0 ? arrows.more : arrows.fewer);
    });
}

void FBRewardLayer::addBag(Form& form, Point at, Ref<UIIcon> icon)
{
    form.touchable(at, icon,
                   [this, icon = icon.get()] { showItemTip(*this, icon->toWorld(icon->size().center()), icon->itemId()); })
        ->setName("bag");
}

void FBRewardLayer::addBottomBar(const WinnerReward& reward)
{
    constexpr float kY = kBarHeight / 2;
    box({0, 0, size().width, kBarHeight}, "bgPanel_C");
    auto bag = make<UIIcon>(make<Sprite>(getUISpriteFrame("ItemSlot")));
    bag->SetItemId(reward.itemId, 1);
    addBag(*this, {25, kY}, bag);

    label({50, kY}, [this, isOpen = reward.count > 0] {
        return isOpen ? text(kBagsLeft, allotment_.bagsLeft(), allotment_.shares().size()) : text(kAllHandedOut);
    });
    helpMark({size().width - 86, kY}, Util::getSubstrString(g_FamilyBattleConfig.help(&FamilyBattle_QuestionMark::des6), "/n"));
    if (!isLeader_) return;
    button({size().width - 37, kY}, text(kSend),
           [this, holdId = reward.holdId] { FamilyBattleData::cmdHoldWinReward(holdId, allotment_.shares()); },
           {.style = ButtonStyle::tip,
            .enabledIf = [this] { return allotment_.isComplete(); },
            .waitsFor = FamilyBattleData::kWinReward});
}

}  // namespace zav
