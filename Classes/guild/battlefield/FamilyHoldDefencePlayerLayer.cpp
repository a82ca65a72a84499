#include "guild/battlefield/FamilyHoldDefencePlayerLayer.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/roleHead.h"
#include "Components/windows/PartnerTips.h"
#include "core/text/Util.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

#include <algorithm>

namespace zav {

using namespace engine;
using Slot = HOLDDEFENCEINFO;

namespace {

constexpr int kTitle = 12147, kOneKey = 12148, kEmptyLine = 12149, kLinePower = 12150, kLevel = 8121;
constexpr uint8_t kGates = 4, kPlaces = 3;
constexpr size_t kMembersAPage = 6;
constexpr const char* kLineSigns[kGates] = {"firstpostion_icon", "secondpostion_icon", "thirdpostion_icon", "fourpostion_icon"};
constexpr const char* kLineBadges[kGates] = {"familypos_first", "familypos_second", "familypos_third", "familypos_four"};
constexpr Size kLineUp{280, 233}, kList{126, 208}, kCell{44, 44};

const FAMILYHOLDDEFENCEINFO& roster = g_FamilyBattleData.defenceInfo;

Rect cellAround(Point middle) { return {middle - kCell.center(), kCell}; }
Rect cellOf(Slot slot) { return cellAround({121 + 62.f * slot.place, 37 + 56.f * slot.gate}); }
Rect listCell(size_t onPage) { return cellAround({34 + 60 * float(onPage % 2), 182 - 68 * float(onPage / 2)}); }

std::optional<Slot> slotAt(Point inLineUp)
{
    for (uint8_t gate = 0; gate < kGates; ++gate)
        for (uint8_t place = 0; place < kPlaces; ++place)
            if (cellOf({gate, place}).contains(inLineUp)) return Slot{gate, place};
    return std::nullopt;
}

const FAMILYHOLDDEFENCEINFODEL* memberOf(uint64_t roleId)
{
    const auto found = roster.members.find(roleId);
    return found == roster.members.end() ? nullptr : &found->second;
}

const FAMILYHOLDDEFENCEINFODEL* memberIn(Slot slot)
{
    for (const auto& [roleId, taken] : roster.slots)
        if (taken == slot) return memberOf(roleId);
    return nullptr;
}

std::optional<Slot> slotOf(uint64_t roleId)
{
    const auto found = roster.slots.find(roleId);
    return found == roster.slots.end() ? std::nullopt : std::optional(found->second);
}

void drawMember(Form& form, const Rect& cell, const FAMILYHOLDDEFENCEINFODEL& member)
{
    form.put(cell.center(), memberHead(member.partnerTplId, text(kLevel, member.level)))->setScale(0.8f);
    form.label(cell.center() - Point{0, 27}, member.roleName, {.fontSize = 8, .anchor = kCentred});
}

void drawLine(Form& form, uint8_t gate, bool hasRoster)
{
    uint64_t power = 0;
    for (uint8_t place = 0; place < kPlaces; ++place) {
        const Rect cell = cellOf({gate, place});
        const int order = gate * kPlaces + place + 1;
        form.box(cell, "HWIconBg")->setName(formatText("slot%d", order));
        if (const auto* member = hasRoster ? memberIn({gate, place}) : nullptr) {
            drawMember(form, cell, *member);
            power += member->power;
        }
        const Point corner{cell.right() - 2, cell.top() - 4};
        form.picture(corner, "AttackOrder")->setScale(0.85f);
        form.label(corner, toString(order), {.fontSize = 8, .anchor = kCentred});
    }
    const float y = cellOf({gate, 0}).center().y;
    form.picture({2, y + 7}, kLineSigns[gate])->setAnchor({0, 0.5f});
    form.label({20, y - 14}, hasRoster ? Util::numberSimplification(text(kLinePower), power) : text(kEmptyLine), {kYellowText});
}

Ref<Node> ghostOf(const Press& press)
{
    const auto* member = memberOf(press.thing);
    return member ? roleHead(member->partnerTplId) : nullptr;
}

}  // namespace

FamilyHoldDefencePlayerLayer::FamilyHoldDefencePlayerLayer(uint32_t holdId, bool isLeader)
    : LiveWindow({460, 310}, text(kTitle)), holdId_(holdId)
{
    helpButton({292, 286}, [this] { UIMountainTips::show(this, g_FamilyBattleConfig.help(&FamilyBattle_QuestionMark::des2)); });
    addLineUp();
    addMemberList();
    closeButton(isLeader ? 115 : 230);
    if (isLeader) {
        button({345, 20}, text(kOneKey), [holdId] { FamilyBattleData::sendHoldGoToBattleOneKey(holdId); },
               {.enabledIf = [this] { return !members_.empty(); }, .waitsFor = FamilyBattleData::kOneKey});
        letDrag();
    }
    closeAfter(eStringHoldType::prepare);
    observe(this, kRosterArrived, [this] { setDisplay(); });
    observe(this, kLineUpChanged, [this] {
        refresh();
        list_->rebuild();
    });
}

void FamilyHoldDefencePlayerLayer::addLineUp()
{
    constexpr Point kOrigin{10, 38};
    lineUp_ = box({kOrigin, kLineUp}, "bgPanel_A");
    redrawn(kOrigin, [this](Form& part) {
        for (uint8_t gate = 0; gate < kGates; ++gate) drawLine(part, gate, !members_.empty());
    });
}

void FamilyHoldDefencePlayerLayer::addMemberList()
{
    box({298, 38, 152, 233}, "bgPanel_A");
    box({302, 248, 144, 20}, "npcDialogItemBg");
    bitmapLabel({374, 258}, getLanguageById("家族成员"), "contentFnt");
    const PageRules upright{.slide = 0.16f, .direction = Scroll::vertical};
    list_ = put({300, 40}, make<PagedStrip>(
                               kList, 0, [this](int page) { return memberPage(page); }, upright));
    list_->setName("members");
    put({436, 144}, list_->dots());
}

void FamilyHoldDefencePlayerLayer::setDisplay()
{
    members_.clear();
    for (const auto& [roleId, member] : roster.members) members_.push_back(roleId);
    std::ranges::stable_sort(members_, std::greater(), [](uint64_t roleId) { return memberOf(roleId)->power; });
    list_->setPages(PagedStrip::pagesFor(members_.size(), kMembersAPage));
    list_->showPage(0);
    refresh();
}

Ref<Node> FamilyHoldDefencePlayerLayer::memberPage(int page) const
{
    auto cells = make<Form>(kList);
    const size_t first = size_t(page) * kMembersAPage;
    for (size_t i = first; i < std::min(first + kMembersAPage, members_.size()); ++i) {
        const FAMILYHOLDDEFENCEINFODEL& member = roster.members.at(members_[i]);
        const Rect cell = listCell(i - first);
        cells->box(cell, "HWIconBg")->setName(formatText("member%u", i + 1));
        drawMember(*cells, cell, member);
        cells->label(cell.center() - Point{0, 37}, text(kFighterPower, member.power),
                     {.color = kCreamText, .fontSize = 8, .anchor = kCentred, .widest = 56});
        if (const auto slot = slotOf(member.roleId); slot && slot->gate < kGates)
            cells->picture({cell.left() + 4, cell.top() - 5}, kLineBadges[slot->gate])->setScale(0.8f);
    }
    return cells;
}

// --- dragging

void FamilyHoldDefencePlayerLayer::letDrag()
{
    add(make<PressRecogniser>(PressRules{.liftsBeyond = 5, .ghostScale = 1.2f},
                              PressHandlers{.thingAt = [this](Point at) { return memberAt(at); },
                                            .ghost = ghostOf,
                                            .onDrop = [this](const Press& press) { drop(press); }}));
}

std::optional<uint64_t> FamilyHoldDefencePlayerLayer::memberAt(Point world) const
{
    if (members_.empty()) return std::nullopt;
    if (const auto slot = slotAt(lineUp_->fromWorld(world))) {
        const auto* member = memberIn(*slot);
        return member ? std::optional(member->roleId) : std::nullopt;
    }
    const size_t first = size_t(list_->page()) * kMembersAPage;
    for (size_t i = first; i < std::min(first + kMembersAPage, members_.size()); ++i)
        if (listCell(i - first).contains(list_->fromWorld(world))) return members_[i];
    return std::nullopt;
}

void FamilyHoldDefencePlayerLayer::drop(const Press& press) const
{
    const Point at = lineUp_->fromWorld(press.at);
    const std::optional<Slot> from = slotOf(press.thing), to = slotAt(at);
    if (to && !from)
        FamilyBattleData::cmdHoldGotoBattle(holdId_, press.thing, *to);
    else if (to && to != from)
        FamilyBattleData::cmdHoldSwap(holdId_, press.thing, *to);
    else if (from && lineUp_->holds(press.start) && at.x > kLineUp.width)
        FamilyBattleData::cmdHoldGoDownBattle(holdId_, *from);
}

}  // namespace zav
