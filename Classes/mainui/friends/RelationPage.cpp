#include "mainui/friends/RelationPage.h"

#include "Components/texts/TimeAndMoney.h"
#include "Net/messages/wishes.h"
#include "engine/base/Notifications.h"
#include "engine/ui/TableView.h"
#include "mainui/friends/RelationDetail.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIEquip.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/playerHead.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr size_t kRowsInView = 4;
constexpr Size kRow{220, 50};
constexpr Point kCorner{5, 5};  // of what lies on the left

void takeAway(Weak<Node>& part)
{
    if (part) part->removeSelf();
    part = nullptr;
}
}  // namespace

RelationPage::RelationPage(RelationList list) : Form(kSize), list_(list)
{
    box({kCorner, RelationDetail::kSize}, "Lvl3Bk");
    box({215, 5, 240, 250}, "Lvl3Bk");
    const TableView::Source rows{.cell = kRow,
                                 .make = [this](size_t index, Node*) { return makeRow(index); },
                                 .tapped =
                                     [this](size_t index, Node&) {
                                         if (index < rows_.size()) choose(rows_[index]);
                                     }};
    table_ = put({225, 45}, make<TableView>(Size{kRow.width, kRow.height * kRowsInView}, rows));
    showRows();

    observe<RelationList>(this, kRelationListChanged, [this](auto list) {
        if (list == list_) onListChanged();
    });
    observe<RelationNews>(this, kRelationDetailArrived, [this](const auto& news) {
        if (news.list == list_ && news.playerId == marked_) showDetail(news.playerId);
    });
    observe<RelationNews>(this, kRelationEquipArrived, [this](const auto& news) {
        if (news.list == list_ && isVisible()) showEquipment(news.playerId);
    });
}

// --- the list

void RelationPage::showRows()
{
    const std::vector<uint64_t> rows = g_RelationSystem.ordered(list_);
    if (std::exchange(rows_, rows) == rows) return table_->reload();  // nobody has moved: his next tap counts
    table_->setCount(rows_.empty() ? 0 : std::max(rows_.size(), kRowsInView));
}

Ref<Node> RelationPage::makeRow(size_t index) const
{
    auto row = make<Form>(kRow);
    const Rect plate{0, 1, kRow.width, kRow.height - 2};
    row->box(plate, "FriendItemBk");
    const Relation* player = index < rows_.size() ? g_RelationSystem.find(list_, rows_[index]) : nullptr;
    if (!player) return row;
    row->setName("row of " + player->name);
    if (player->playerId == marked_) row->box(plate, "taskItembg_touched");

    const Ref<Node> head = playerHead(player->partnerTplId, 40, list_ == RelationList::friends && !player->online);
    if (!head) return row;
    row->put({26, 25}, head);
    row->label({54, 33}, player->name, {.color = kNameColor});
    row->label({54, 16}, GetTimeShow(player->offlineSeconds, true));
    return row;
}

void RelationPage::onListChanged()
{
    showRows();
    if (!g_RelationSystem.find(list_, detailed_)) takeAway(detail_);
    if (g_RelationSystem.find(list_, marked_)) return;
    takeAway(viewer_);
    rest();  // a finger on its way was meant for the one who has left
    chooseFirst();
}

void RelationPage::chooseFirst()
{
    if (rows_.empty()) return;
    table_->scrollToTop();
    choose(rows_.front());
}

void RelationPage::choose(uint64_t id)
{
    endWishByTap();
    if (id != detailed_) takeAway(detail_);  // its buttons would act on the one before him
    mark(id);
    if (viewer_) return RelationMgr::askEquipment(list_, id);
    RelationMgr::askDetail(list_, id);
}

void RelationPage::mark(uint64_t id)
{
    if (std::exchange(marked_, id) != id) table_->reload();
}

// --- the chosen player

void RelationPage::showDetail(uint64_t id)
{
    const Relation* player = g_RelationSystem.find(list_, id);
    if (!player) return chooseFirst();
    detailed_ = id;
    if (viewer_) return;
    mark(id);
    takeAway(detail_);
    const auto openFlowers = [this, id] { flowers_ = add(make<UIFlower>(UIFlower::kPage, id), kCorner, 200); };
    detail_ = put(kCorner, make<RelationDetail>(list_, *player, openFlowers));
}

void RelationPage::showEquipment(uint64_t id)
{
    takeAway(detail_);
    takeAway(viewer_);
    viewer_ = put(kCorner, make<UIEquip>(*g_RelationSystem.find(list_, id), [this] { closeEquipment(); }));
}

void RelationPage::closeEquipment()
{
    endWishByTap();
    takeAway(viewer_);
    showDetail(detailed_);
}

void RelationPage::closeFlowers() { takeAway(flowers_); }

}  // namespace zav
