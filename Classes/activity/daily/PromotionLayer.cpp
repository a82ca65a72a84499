#include "activity/daily/PromotionLayer.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/questions/Alert.h"
#include "activity/activity.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "mainui/friends/UIFlower.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapScene.h"

#include <utility>

namespace zav {

using namespace engine;
using enum ePromotionType;

namespace {
constexpr int kNoVigourLeft = 2151, kNothingLeft = 12410, kCanBeClaimed = 12419, kDoneToday = 12420, kTimesLeft = 12451;

std::string timesLeft(int left) { return left > 0 ? text(kTimesLeft, left) : text(kDoneToday); }

std::string titleOf(const stHelperInfo& row, const DAILY_REWARD_INFO& entry)
{
    switch (entry.type) {
        case salary:
        case arenaReward:
            return row.name + text(entry.count != 0 ? kCanBeClaimed : kDoneToday);
        case touchGold:
            return row.name + timesLeft(g_HelperData.touchesLeft());
        case flowers:
            return row.name;
        case vigour:
            return row.name + timesLeft(int(nextVigourOffer().value_or(VigourOffer{}).purchasesLeft));
        default:
            return "";
    }
}

const DAILY_REWARD_INFO* entryOf(const stHelperInfo& row) { return g_HelperData.getPromotionInfo(ePromotionType(row.type)); }
}  // namespace

PromotionLayer::PromotionLayer()
{
    ePromotionType target = std::exchange(g_HelperData.promotionTarget, none);
    for (const auto& idAndRow : g_HelperConfig.promotion) {
        const stHelperInfo* row = &idAndRow.second;
        auto* tile = put(HelperMenu::placeOf(row->id), make<HelperMenu>(*row, [this, row] { promotionCallBack(*row); }));
        keepFresh([tile, row] {
            const DAILY_REWARD_INFO* entry = entryOf(*row);
            tile->setGray(!entry);
            tile->setTitle(entry ? titleOf(*row, *entry) : row->name);
        });
        if (target == none || row->type != int(target)) continue;
        GameGuideController::showMaskBgLayer(*tile);
        target = none;
    }
    refreshOn(kGoldTouched);
    refreshOn(kWelfareTold);
    refreshOn(kVipLevelChanged);
    refreshOn(kVigourPurchasesChanged);
}

void PromotionLayer::promotionCallBack(const stHelperInfo& row)
{
    if (isAwaited(HelperData::kWelfare)) return;  // it is about to tell what is left
    GameGuideController::removeMaskBgLayer();
    const DAILY_REWARD_INFO* entry = entryOf(row);
    if (!entry) return void(PopUpManager::addPopUp(make<UIHelpMark>(row.tips)));

    switch (entry->type) {
        case salary:
        case arenaReward:
            return openReward(entry->type, entry->count != 0);
        case touchGold:
            return openReward(touchGold, g_HelperData.touchesLeft() > 0);
        case flowers:
            return void(put({5, 5}, make<UIFlower>(UIFlower::kPage)));
        case vigour:
            if (PlayerDataProxy::isModuleOpen(kVigourModule) && !nextVigourOffer()) return Alert::show(text(kNoVigourLeft));
            return g_MapScene->buyTiliHandler();
        default:
            return;
    }
}

// For as long as it is there no tile takes a tap. The hub's tabs and its close button work on, except under touch gold.
void PromotionLayer::openReward(ePromotionType type, bool isDue)
{
    if (PromotionRewardLayer::live()) return;
    if (!isDue) return Alert::show(text(kNothingLeft));
    auto window = make<PromotionRewardLayer>(type);
    auto* veil = window->add(make<ColorLayer>(kBlack, 150), HelperLayer::frameCorner(), -1);
    veil->setSize(HelperLayer::kFrame);
    veil->setCovers(Covers::ownRect);
    add(window);
}

}  // namespace zav
