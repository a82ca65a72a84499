#include "activity/recharge/GiftsTipsLayer.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "activity/activity.h"
#include "activity/looks.h"
#include "core/text/commonTexts.h"
#include "core/ui/PopUpManager.h"
#include "items/bag/ItemTemplateMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kCount = 2349, kMayDrop = 12596;
constexpr Size kPanel{332, 225}, kList{305, 150}, kCell{145, 53};

std::vector<RewardVO> contentsOf(uint32_t itemId)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(itemId);
    if (!item) return {};
    std::vector<SvrDropItem> drops = item->contents;
    for (const auto& [number, group] : item->groups) drops.insert(drops.end(), group.begin(), group.end());

    std::vector<RewardVO> rewards;
    for (const SvrDropItem& drop : drops)
        if (drop.rewardtype >= 0)
            rewards.push_back({.type = uint8_t(drop.rewardtype), .value = drop.itemid, .count = uint32_t(drop.mincount)});
    return rewards;
}

std::vector<RewardVO> oneOfEach(const std::vector<uint32_t>& itemIds)
{
    std::vector<RewardVO> rewards;
    for (const uint32_t id : itemIds) rewards.push_back({.type = uint8_t(RewardType::item), .value = id, .count = 1});
    return rewards;
}

class GiftsItemLayer : public Form {
public:
    explicit GiftsItemLayer(const RewardVO& reward) : Form(kCell)
    {
        box({{}, kCell}, "vip_bg2");
        auto* icon = put({28, kCell.height / 2}, make<UIRewardItemNode>(reward));
        icon->setCountLabelVersible(false);
        inkLabel(*this, {58, 35}, icon->name());
        inkLabel(*this, {58, 17}, text(kCount, reward.count));
    }
};

}  // namespace

GiftsTipsLayer::GiftsTipsLayer(uint32_t packageItemId) : GiftsTipsLayer(contentsOf(packageItemId)) {}

GiftsTipsLayer::GiftsTipsLayer(const std::vector<uint32_t>& itemIds) : GiftsTipsLayer(oneOfEach(itemIds))
{
    if (!itemIds.empty()) label({14, 21}, text(kMayDrop), {.color = kRedText});
}

GiftsTipsLayer::GiftsTipsLayer(const std::vector<RewardVO>& rewards)
    : LiveWindow(kPanel, "", {.panel = "second_vip_bg", .sheet = "VipRights"})
{
    useSheet("gamstone");  // for gems among the rewards
    bitmapLabel({kPanel.width / 2, kPanel.height - 16}, getLanguageById("礼包预览"), "btnFnt_2");
    auto* list = put({(kPanel.width - kList.width) / 2, 40}, make<RowList>(kList, 5));
    for (size_t i = 0; i < rewards.size(); i += 2) {
        Node* row = list->addRow(make<Form>(Size{kList.width, kCell.height}));
        row->add(make<GiftsItemLayer>(rewards[i]));
        if (i + 1 < rewards.size()) row->add(make<GiftsItemLayer>(rewards[i + 1]), {kList.width - kCell.width, 0});
    }
    button({kPanel.width / 2, 21}, text(kConfirmCaption), [this] { close(); }, {.style = ButtonStyle::vip});
}

// Two quick taps open one. Once it stands there, a package in it opens over it.
static void show(const auto& gifts)
{
    const GiftsTipsLayer* open = GiftsTipsLayer::live();
    if (!open || !PopUpManager::isSliding(open)) PopUpManager::addPopUp(make<GiftsTipsLayer>(gifts));
}

void showGiftContents(uint32_t packageItemId) { show(packageItemId); }
void showGiftContents(const std::vector<uint32_t>& possibleItemIds) { show(possibleItemIds); }

}  // namespace zav
