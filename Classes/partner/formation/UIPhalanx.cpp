#include "partner/formation/UIPhalanx.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/UIHeadImage.h"
#include "Components/pictures/figures.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "mainui/mainui.h"
#include "partner/WordTip.h"
#include "partner/formation/PhalanxTemplateMgr.h"
#include "partner/skills/PlayerEsoteric.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kInitiative = 2316, kHowTo = 2317, kBeforeHerosName = 2318, kRaiseInitiative = 4068, kOpensAt = 5069;
constexpr uint8_t kInitiativeArt = 21;
constexpr size_t kListSlots = 8;
constexpr Size kCell{67.1f, 68.2f};

Rect slotPlace(size_t slot) { return {{slot % 2 ? 110.f : 30.f, 192 - 57 * float(slot / 2)}, HeadWithLevel::kBox}; }

// The enemy stands to the right, so that is where the front column is.
Rect cellPlace(int cell) { return {{394 - 80 * float(cell / 3), 190 - 80 * float(cell % 3)}, kCell}; }

Ref<Node> headOf(const PlayerPartner& partner, Size box)
{
    const ConfigPartnerVO* row = partner.config();
    auto head = make<HeadWithLevel>(row ? row->modelid : 0, row ? int(row->class_) : 0, partner.level, box);
    head->setTag(int(partner.id));
    head->setName("partner " + std::to_string(partner.id));
    return head;
}

bool isInTeam(const Press& press)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(uint32_t(press.thing));
    return partner && !partner->leftTeam;
}

Ref<Node> ghostOf(const Press& press)
{
    const ConfigPartnerVO* row = ConfigData::GetPartnerTpl(uint32_t(press.thing));
    const ConfigNpcModelVO* model = row ? ConfigData::getNpcModeConfigByID(row->modelid) : nullptr;
    if (!model) return nullptr;
    auto head = make<UIHeadImage>(getIconSource(model->modelhead), int(row->class_));
    head->ShowDraggingBk(true);
    return head;
}

}  // namespace

// --- how it looks

UIPhalanx::UIPhalanx()
{
    setTitle("布阵");
    const auto initiative = [] { return text(kInitiative, hero().firstHand); };
    moneyBar({{"", initiative, kInitiativeChanged}}, 220);
    if (g_PlayerEsoteric.GetEsoData(kInitiativeArt))
        button({titleBar().left() + 370, titleBar().center().y}, text(kRaiseInitiative), [this] {
            close();
            UIEsoteric::open();
        });
    listPanel_ = box({10, 14, 175, 260}, "UIAreaBk");
    label({97, 261}, text(kHowTo), kCentredText);
    board_ = put({0, 0}, make<Form>());
    presses_ = add(make<PressRecogniser>(PressRules{.tapWithin = 6, .liftsBeyond = 5, .ghostScale = 2},
                                         PressHandlers{.thingAt = [this](Point at) { return partnerAt(at); },
                                                       .isThere = isInTeam,
                                                       .onTap = [this](const Press& press) { ShowPartnerTips(press.at); },
                                                       .ghost = ghostOf,
                                                       .onDrop = [this](const Press& press) { onDrop(press); }}));
    RefreshUI();
    for (std::string_view change : {kPhalanxChanged, kTeamChanged}) observe(this, change, [this] { RefreshUI(); });
    if (PlayerDataProxy::isModuleOpenEffectPlay(kFormationModule)) PlayModuleOpenEffect();
}

UIPhalanx* UIPhalanx::open() { return PopUpManager::addPopUp(make<UIPhalanx>()); }

void UIPhalanx::RefreshUI()
{
    presses_->recheck();
    board_->removeAll();
    heads_.clear();
    cells_.clear();
    const Phalanx* phalanx = g_MyPhalanxs.getDefaultPhalanx();
    if (!phalanx) return addList({});

    std::vector<const PlayerPartner*> waiting;
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList())
        if (partner->phalanxId == 0) waiting.push_back(partner);
    addList(waiting);
    addGrid(*phalanx);
}

void UIPhalanx::addList(const std::vector<const PlayerPartner*>& waiting)
{
    for (size_t slot = 0; slot < kListSlots; ++slot) {
        const Rect place = slotPlace(slot);
        if (slot < waiting.size())
            heads_.push_back(board_->put(place.center(), headOf(*waiting[slot], place.size)));
        else
            board_->box(place, "HeadImgBk");
    }
}

void UIPhalanx::addGrid(const Phalanx& phalanx)
{
    board_->box({225, 14, 245, 260}, "UIAreaBk");
    int turn = 0;  // in battle
    for (int index = 0; index < Phalanx::kCells; ++index) {
        const Phalanx::Cell& cell = phalanx.cells[size_t(index)];
        const Rect place = cellPlace(index);
        cells_.push_back(board_->box(place, "HeadImgBk"));
        cells_.back()->setName("cell " + toString(index));
        if (!cell.open) {
            board_->picture(place.center() + Point{0, 6}, "PhalanxGridClose");
            board_->label({place.center().x, place.bottom() + 12}, text(kOpensAt, g_PhalanxTpl.openingLevel(index)),
                          {.color = kRedText, .anchor = kCentred});
            continue;
        }
        if (const PlayerPartner* partner = cell.partner())
            heads_.push_back(board_->put(place.center(), headOf(*partner, kCell)));
        board_->box(place, "PhalanxGridFore");
        const Point corner{place.right() - 10, place.top() - 10};
        board_->picture(corner, "AttackOrder");
        board_->label(corner, toString(++turn), kCentredText);
    }
}

// A finger shows the way from the list to the first free cell.
void UIPhalanx::PlayModuleOpenEffect()
{
    const Phalanx* phalanx = g_MyPhalanxs.getDefaultPhalanx();
    if (!phalanx) return;
    const auto free =
        std::ranges::find_if(phalanx->cells, [](const Phalanx::Cell& cell) { return cell.open && !cell.partner(); });
    const auto isWaiting = [](const PlayerPartner* partner) { return partner->phalanxId == 0; };
    if (free == phalanx->cells.end() || std::ranges::none_of(g_PartnerSystem.GetOrderedPartnerList(), isWaiting)) return;
    const Point start = slotPlace(0).center(), goal = cellPlace(int(free - phalanx->cells.begin())).center();
    finger_ = put(start, make<UIImage2>(getUISource("Finger")));
    finger_->setAnchor({0, 1});
    finger_->setName("finger");
    finger_->run(repeatForever(sequence(moveTo(1.5f, goal), moveTo(0, start))));
}

// --- under the finger

std::optional<uint64_t> UIPhalanx::partnerAt(Point at) const
{
    const auto head = std::ranges::find_if(heads_, [=](const Node* one) { return one->holds(at); });
    return head == heads_.end() ? std::nullopt : std::optional<uint64_t>(uint32_t((*head)->tag()));
}

std::optional<int> UIPhalanx::cellAt(Point at) const
{
    const auto cell = std::ranges::find_if(cells_, [=](const Node* one) { return one->holds(at); });
    return cell == cells_.end() ? std::nullopt : std::optional(int(cell - cells_.begin()));
}

void UIPhalanx::onDrop(const Press& press)
{
    const auto partnerId = uint32_t(press.thing);
    const std::optional<int> cell = cellAt(press.at);
    if (cellAt(press.start)) {
        if (cell) g_MyPhalanxs.CmdMoveHero(partnerId, *cell);
        if (listPanel_->holds(press.at)) g_MyPhalanxs.CmdRemoveHero(partnerId);
        return;
    }
    if (!cell) return ShowPartnerTips(press.at);
    g_MyPhalanxs.CmdPutHero(partnerId, *cell);
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kFormationModule)) return;
    if (finger_) finger_->removeSelf();
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kFormationModule);  // last: the next module closes this window
}

void UIPhalanx::ShowPartnerTips(Point at)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(uint32_t(partnerAt(at).value_or(0)));
    const ConfigPartnerVO* row = partner ? partner->config() : nullptr;
    if (!row) return;
    WordTip::show(*this, partner->isMainRole() ? row->name + text(kBeforeHerosName) + partner->name() : row->name, at);
}

}  // namespace zav
