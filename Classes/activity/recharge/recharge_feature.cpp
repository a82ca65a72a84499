// What recharge, VIP levels and gift cards plug into the game.
#include "activity/recharge/GiftsTipsLayer.h"
#include "activity/recharge/RechargeDataProxy.h"
#include "activity/recharge/RechargeItemTips.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "activity/recharge/RegisterActivationCode.h"
#include "core/Feature.h"
#include "core/script/binding.h"
#include "engine/base/Log.h"
#include "items/bag/ItemTemplateMgr.h"
#include "items/shops/UIShopItemTips.h"

namespace zav {

using namespace engine;

namespace {

RechargeDataProxy& data() { return *RechargeDataProxy::getInstance(); }

// `picture` is "0" when there is none. Gives back the tip, or null.
Node* showGiftsPkg(Node& parent, Point at, uint32_t itemId, const std::string& picture)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(itemId);
    if (!item) return nullptr;
    log("%d,%d", int(itemId), int(item->type));
    if (item->type == ITEM_TYPE::package) return PopUpManager::addPopUp(make<GiftsTipsLayer>(itemId));
    if (picture != "0") return PopUpManager::addPopUp(make<RechargePartnerTips>(picture));
    if (item->canHold(RewardType::holyWeapon)) return parent.add(make<RechargeItemTips>(at, item->name, itemId));
    return UIShopItemTips::ShowItemTips(&parent, parent.toWorld(at), itemId).get();
}

template <class Window>
Dialogue leadTo(uint32_t)
{
    Window::open();
    return Dialogue::closes;
}

}  // namespace

const Feature& rechargeFeature()
{
    static const Feature feature{
        .name = "recharge",
        .packets = {route({954, 955}, [](NetPacket& packet) { data().getPacketHandler(&packet); })},
        .tables = {{LoadStep::onFirstUse, "Config/pay.dat", [](const std::string&) { return data().loadPayConfig(); }},
                   {LoadStep::onFirstUse, "Config/vip.dat", [](const std::string&) { return data().loadVIPConfig(); }},
                   {LoadStep::onFirstUse, "Config/energy.dat", [](const std::string&) { return data().loadEnergyConfig(); }}},
        .leavingWorld = {{Leaving::recharge, [] { data().clearData(); }}},
        .scripts = {scriptFunction("gotoRecharge",
                                   [](Node* page) {
                                       PopUpManager::removePopUp(page);
                                       RechargeNewLayer::open();
                                   }),
                    scriptFunction("showGiftsPkg",
                                   [](Node& parent, float x, float y, int, uint32_t itemId, int, std::string picture) {
                                       return showGiftsPkg(parent, {x, y}, itemId, picture);
                                   })},
        .confirmed = {{AlertGoldType::buyVipGift,
                       [](const AlertParameters& gift) { RechargeDataProxy::cmdBuyVipRightGifts(uint8_t(gift.number(0))); }},
                      {AlertGoldType::signInNeedsVip, [](const AlertParameters&) { RechargeNewLayer::open(); }}},
        .npcFunctions = {{npcTakesGiftCards, leadTo<RegisterActivationCode>}, {npcTellsSpending, leadTo<RechargeNewLayer>}},
        .doors = {{Door::recharge, [](uint32_t) { RechargeNewLayer::open(); }}},
    };
    return feature;
}

}  // namespace zav
