#include "mainui/friends/RelationDetail.h"

#include "Components/questions/UIYesNoMsg.h"
#include "core/config/PartnerTables.h"
#include "core/text/commonTexts.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/friends/playerHead.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kUnranked = 2424, kRank = 2425, kViewEquipment = 2426, kDeleteQuestion = 2427, kDeleteTitle = 2428;
constexpr float kMiddle = RelationDetail::kSize.width / 2;

void whisperTo(const std::string& name)
{
    if (UIRelation* window = UIRelation::live()) PopUpManager::removePopUp(window);
    ChatLayer::enter(name);
}

void askToDelete(uint64_t id, const std::string& name)
{
    UIRelation* window = UIRelation::live();
    if (!window) return;
    const UIYesNoMsg::Question question{.text = text(kDeleteTitle),
                                        .segments = {{text(kDeleteQuestion), kWhite}, {name, getLabelColorByType(kNameColor)}}};
    UIYesNoMsg::ask(window, question, [id](bool yes, bool) {
        if (yes) RelationMgr::CmdRemoveFriend(id);
    });
}

}  // namespace

RelationDetail::RelationDetail(RelationList list, const Relation& player, std::function<void()> onFlowers)
    : Form(kSize), list_(list), id_(player.playerId)
{
    const Ref<Node> head = playerHead(player.partnerTplId, 62);
    if (!head) return;
    put({58.5f, 203}, head);
    label({100, 214}, player.name, {.color = kNameColor, .fontSize = 12});
    label({100, 192}, about([](const Relation& one) { return formatText("Lv: %d", one.level); }));
    addRow(153, [](const Relation& one) { return text(kClassHead) + " " + PartnerTables::getJobNameById(one.job); });
    addRow(129, [](const Relation& one) { return text(kFameIs, one.prestige); });
    addRow(105, [](const Relation& one) { return one.arenaRank == 0 ? text(kUnranked) : text(kRank, one.arenaRank); });

    if (list == RelationList::friends) addIconButton("Flower", "鲜花", std::move(onFlowers));
    if (list == RelationList::nearby)
        showIf(addIconButton("AddFriend", "加好友", [this] { RelationMgr::CmdAddFriend(id_); },
                             {.waitsFor = RelationMgr::kAddCode}),
               [this] { return !g_RelationSystem.FindFriend(id_); });
    if (list != RelationList::chatTo) addTextButtons(player.name);
    refreshOn(kRelationChanged);
    refreshOn(kRelationListChanged);
}

Form::Text RelationDetail::about(std::function<std::string(const Relation&)> words) const
{
    return [this, words = std::move(words)] {
        const Relation* player = g_RelationSystem.find(list_, id_);
        return player ? words(*player) : "";
    };
}

void RelationDetail::addRow(float y, std::function<std::string(const Relation&)> words)
{
    box({kMiddle - 75, y - 10, 150, 20}, "PropertyBk");
    label({kMiddle - 66, y}, about(std::move(words)));
}

Node* RelationDetail::addIconButton(const std::string& frame, const std::string& caption, std::function<void()> onTap,
                                    const Usable& usable)
{
    MenuItem* item = pictureButton({kMiddle, 70}, frame, frame + "Selected", std::move(onTap), usable);
    item->add(createBMFontWith(caption, "Fonts/iconFnt.fnt"), {item->size().width / 2, 3}, 1);
    return item;
}

void RelationDetail::addTextButtons(const std::string& name)
{
    const bool isFriend = list_ == RelationList::friends;
    const float step = isFriend ? 64 : 80, first = kMiddle - (isFriend ? step : step / 2), y = 24;
    const ButtonLook look{.style = ButtonStyle::small};
    button(
        {first, y}, text(kViewEquipment), [this] { RelationMgr::askEquipment(list_, id_); }, look);
    button(
        {first + step, y}, text(kWhisperCaption), [name] { whisperTo(name); }, look);
    if (isFriend)
        button(
            {first + 2 * step, y}, text(kDeleteCaption), [this, name] { askToDelete(id_, name); }, look);
}

}  // namespace zav
