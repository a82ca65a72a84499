#include "holyweapon/weapons/ArticaftRoles.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/lists/RowList.h"
#include "Components/pictures/figures.h"
#include "core/config/PartnerTables.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weapons/ArticaftBagDetailInfo.h"
#include "holyweapon/weapons/ArticaftTipsShow.h"
#include "holyweapon/weapons/weaponPictures.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kOpensAt = 5069;
constexpr Size kHead{50, 50}, kRow{58, 52};

uint32_t isShowFreeze(uint8_t index)  // the level that opens this slot
{
    const hwRoleSlotOpenTemplate* row = g_HolyTemplateMgr.GetHwRoleSlotOpenTpl(index + 1);
    return row ? row->level : 0;
}
}  // namespace

ArticaftRoles::ArticaftRoles() : Form({206, 237}), selectedPartnerId_(g_PartnerSystem.mainRoleId())
{
    useSheet("gamstone");
    box({58, 5, 144, 227}, "bgPanel_B2");
    auto* list = put({4, 4}, make<RowList>(Size{kRow.width, 229}));
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList())
        list->addRow(rowOf(*partner), [this, id = partner->id] { setSelectedInfo(id); });
    for (uint8_t index = 0; index < slots_.size(); ++index) addSlot(index);
    watchPresses();
    keepFresh([this] { presses_->recheck(); });
    refreshOn(kPartnerChanged);
    refreshOn(kWeaponsChanged);
}

Ref<Node> ArticaftRoles::rowOf(const PlayerPartner& partner)
{
    auto row = make<Form>(kRow);
    row->setName(formatText("wearer%d", partner.id));
    auto* head = row->put({kHead.width / 2, kRow.height / 2},
                          make<HeadWithLevel>(partner.config()->modelid, partner.config()->class_, partner.level, kHead));
    head->setPassesOpacity(true);
    auto* arrow = addArrow(*row, {kHead.width + 4, kRow.height / 2}, 0.5f);
    keepFresh([=, this, id = partner.id] {
        const bool isChosen = id == selectedPartnerId_;
        if (const PlayerPartner* shown = g_PartnerSystem.getPartner(id)) head->setLevel(shown->level);
        head->setScale(isChosen ? 1 : 0.8f);
        head->setOpacity(isChosen ? 255 : 204);
        arrow->setVisible(isChosen);
    });
    return row;
}

void ArticaftRoles::addSlot(uint8_t index)
{
    const Point corner{63, 177 - 55 * float(index)}, middle = corner + kWeaponCell.center();
    auto* slot = slots_[index] = put(corner, make<ArticaftBagDetailInfo>(ArticaftBagDetailInfo::Kind::inSlot));
    slot->setName(formatText("weaponSlot%d", index));
    auto* lock = picture(middle - Point{0, 5}, "PhalanxGridClose");
    lock->setScale(0.8f);
    auto* opensAt = label(middle + Point{0, 15}, text(kOpensAt, isShowFreeze(index)),
                          {.color = kRedText, .fontSize = 8, .anchor = kCentred});
    keepFresh([=, this] {
        const PlayerPartner* partner = g_PartnerSystem.getPartner(selectedPartnerId_);
        const bool isShut = partner && partner->level < isShowFreeze(index);
        slot->SetItem(partner ? partner->holyWeaponSlots[index].uid : 0);
        lock->setVisible(isShut);
        opensAt->setVisible(isShut);
    });
}

void ArticaftRoles::setSelectedInfo(uint32_t partnerId)
{
    selectedPartnerId_ = partnerId;
    refresh();
}

Node& ArticaftRoles::firstSlot() const { return *slots_[0]; }

// --- under the finger

std::optional<uint64_t> ArticaftRoles::slotAt(Point at) const
{
    for (size_t index = 0; index < slots_.size(); ++index)
        if (slots_[index]->holds(at)) return index;
    return std::nullopt;
}

void ArticaftRoles::watchPresses()
{
    const auto weaponAt = [this](Point at) {
        const auto index = slotAt(at);
        return index && slots_[*index]->uid() ? std::optional(slots_[*index]->uid()) : std::nullopt;
    };
    const auto takeOff = [this](const Press& press) {
        if (press.at.x > director().center().x) g_ArticaftData.CmdEquipOffHW(selectedPartnerId_, uint8_t(*slotAt(press.start)));
    };
    presses_ = add(make<PressRecogniser>(PressRules{.liftsAfter = 0.2f},
                                         PressHandlers{.thingAt = weaponAt,
                                                       .onTap = [](const Press& press) { ArticaftTipsShow::open(press.thing); },
                                                       .ghost = [](const Press& press) { return weaponIcon(press.thing); },
                                                       .onDrop = takeOff}));
}

void ArticaftRoles::OnDragEquipToRole(uint64_t uid, Point inWorld) const
{
    if (!g_ArticaftData.GetHW(uid)) return log("找不到物品指针, uid=%lld", static_cast<long long>(uid));
    const auto slot = slotAt(inWorld);
    if (!slot || (isGuided() && slot != 0u)) return;
    g_ArticaftData.CmdEquipOnHW(uid, selectedPartnerId_, uint8_t(*slot));
    finishTutorial();
}

}  // namespace zav
