#include "activity/centre/GiftCard.h"

#include "Components/pictures/UIImage2.h"
#include "Components/pictures/UIRewardIcon.h"
#include "Components/pictures/figures.h"
#include "Components/pictures/playFrames.h"
#include "activity/centre/GameActivityLayer.h"
#include "activity/centre/TipsShow.h"
#include "activity/looks.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "items/marks/UIMarkTips.h"
#include "items/shops/UIShopItemTips.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr float kMiddle = GiftCard::kClaimButton.x, kLargestStep = 36;
const Rect kPlate{kMiddle - 93, 44, 186, 50};

// On the centre, since a card clips what lies on it.
void showTip(Point world, const RewardVO& reward)
{
    GameActivityLayer* centre = GameActivityLayer::live();
    if (!centre) return;
    const auto tell = [&](const std::string& title, TipsShow::Mode mode) {
        centre->add(make<TipsShow>(ShowTipsContents{title, Util::monetarySimplification(reward.count)}, mode))->standOn(world);
    };
    switch (RewardType(reward.type)) {
        case RewardType::item:
            UIShopItemTips::ShowItemTips(centre, world, reward.value);
            return;
        case RewardType::mark:
            return centre->add(UIMarkTips::ofKind(reward.value))->hangFrom(world);
        case RewardType::gold:
        case RewardType::silver:
        case RewardType::energy:
            return tell(amountName(RewardType(reward.type)), TipsShow::amount);
        case RewardType::beastSoul:
            return tell(nameOf(reward), TipsShow::rarity);
        default:
            return;
    }
}

}  // namespace

GiftCard::GiftCard(const std::string& title, const std::string& describe) : Form(kSize)
{
    useSheet("activity");
    useSheet("act_light");
    picture({kMiddle, 228}, "titleicon");
    bitmapLabel({kMiddle, 230}, getLanguageById(title), "contentFnt_1");
    inkLabel(*this, {kMiddle, 204}, describe, {.anchor = {0.5f, 1}, .wrapsAt = 176, .highest = 52});
    pictureButton(kRechargeButton, "rechargebutton", "", [] {
        if (auto* centre = GameActivityLayer::live()) centre->goRecharge();
    });
}

void GiftCard::addHost(const std::string& sheet, float x)
{
    useSheet(sheet);
    put({x, 96}, blinkingFigure(sheet))->setScale(0.8f);
}

void GiftCard::addPartner(uint32_t partnerId)
{
    const auto look = rewardLook({.type = uint8_t(RewardType::partner), .value = partnerId});
    if (!look) return log("警告：找不到伙伴配置数据: id =%d", int(partnerId));
    put({8, 60}, make<UIImage2>("Icon/" + look->largePicture + ".jpg"))->setScale(0.5f);
    picture({58, 200}, "partnermark");
    inkLabel(*this, {58, 48}, look->name, {.fontSize = 12, .anchor = kCentred});
}

void GiftCard::addGift(const ActRewards& rewards, std::initializer_list<RewardType> shownTypes)
{
    playForever(put(kPlate.center(), make<Sprite>()), SpriteFrameManager::getFightFrames("act_light"), 1 / 16.f);
    box(kPlate, "activitytaskbg");
    bitmapLabel({kMiddle, kPlate.top() + 4}, getLanguageById("充值大礼包"), "torvik");
    const float step = std::min((kPlate.size.width - 6) / float(rewards.size()), kLargestStep);
    float x = kMiddle - step * float(rewards.size() + 1) / 2;
    for (const auto& [id, row] : rewards) {
        x += step;
        if (std::ranges::count(shownTypes, RewardType(row.rewardtype)))
            addIcon({x, kPlate.center().y - 1}, step, rewardOf(row));
    }
}

void GiftCard::addIcon(Point at, float room, const RewardVO& reward)
{
    const auto type = RewardType(reward.type);
    auto* icon = put(at, make<UIRewardIcon>(type, reward.value, [=, this] { showTip(toWorld(at), reward); }));
    icon->setScale((room - 2) / icon->size().width);
    icon->setName(nameOf(reward));
    label(at + Point{room / 2 - 3, 2 - room / 2}, Util::monetarySimplification(reward.count),
          {.fontSize = 8, .anchor = {1, 0}, .widest = room - 4})
        ->setOutline(1.25f);
}

UIButton3* GiftCard::addClaimButton(std::function<void()> onTap, uint16_t request, std::function<bool()> isReached,
                                    std::function<bool()> isClaimed)
{
    auto* claim = button(kClaimButton, "", std::move(onTap),
                         {.enabledIf = [=] { return isReached() && !isClaimed(); }, .waitsFor = request});
    keepFresh([=] { claim->setLabel(text(isClaimed() ? kClaimed : kClaim)); });
    return claim;
}

}  // namespace zav
