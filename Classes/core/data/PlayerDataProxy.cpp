#include "core/data/PlayerDataProxy.h"

#include "Net/PacketIo.h"
#include "core/config/ConfigData.h"
#include "core/data/modules.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <variant>

namespace zav {

namespace {
using Property = PlayerDataProxy::Property;

struct PropertyRow {
    Property property;
    std::variant<uint32_t PlayerVO::*, uint16_t PlayerVO::*, uint8_t PlayerVO::*> field;
    std::string_view notification;
};
constexpr PropertyRow kProperties[] = {
    {Property::gold, &PlayerVO::gold, kGoldChanged},
    {Property::silver, &PlayerVO::silver, kSilverChanged},
    {Property::phyPower, &PlayerVO::phyPower, kVigourChanged},
    {Property::sophisticate, &PlayerVO::sophisticate, kSophisticationChanged},
    {Property::shengwan, &PlayerVO::shengwan, kPrestigeChanged},
    {Property::firstHand, &PlayerVO::firstHand, kInitiativeChanged},
    {Property::ninjaSoul, &PlayerVO::ninjaSoul, kNinjaSoulChanged},
    {Property::power, &PlayerVO::power, kPowerChanged},
    {Property::uniqueID, &PlayerVO::uniqueID, kUniqueIdChanged},
    {Property::rankLevel, &PlayerVO::rankLevel, kRankLevelChanged},
    {Property::vipLevel, &PlayerVO::vipLevel, kVipLevelChanged},
    {Property::buyTiliNum, &PlayerVO::buyTiliNum, kVigourPurchasesChanged},
    {Property::rechargeGold, &PlayerVO::rechargeGold, kRechargedGoldChanged},
    {Property::tailMonsterPower, &PlayerVO::tailMonsterPower, kTailMonsterPowerChanged},
    {Property::accumulateRecharge, &PlayerVO::accumulateRecharge, ""},  // told to nobody
    {Property::shadowNumber, &PlayerVO::shadowNumber, kShadowPillsChanged},
};

constexpr uint8_t kLevelGuide = 7;  // the guide that a level sets off
}  // namespace

void PlayerDataProxy::change(Property property, uint32_t value)
{
    const auto row = std::ranges::find(kProperties, property, &PropertyRow::property);
    if (row == std::end(kProperties)) return;
    const int previousPower = int(getPlayer().power);
    std::visit([&](auto field) { getPlayer().*field = std::decay_t<decltype(getPlayer().*field)>(value); }, row->field);
    if (property == Property::power)
        engine::post(row->notification, previousPower);
    else if (!row->notification.empty())
        engine::post(row->notification);
}

void PlayerDataProxy::svrPropChange(const std::vector<MObect>& records)
{
    for (const MObect& record : records) change(Property(record.second), record.first);
}

void PlayerDataProxy::changeLevel(uint8_t level)
{
    getPlayer().level = level;
    const ConfigGuide* guide = ConfigData::getGuideData(kLevelGuide);
    if (guide && guide->triggerparam == level) changeModule(kLevelGuideModule);
    engine::post(kLevelChanged);
}

void PlayerDataProxy::changePosition(int x, int y)
{
    getPlayer().posX = uint16_t(x);
    getPlayer().posY = uint16_t(y);
}

void PlayerDataProxy::changeDesPosition(int x, int y)
{
    getPlayer().desX = uint16_t(x);
    getPlayer().desY = uint16_t(y);
}

bool PlayerDataProxy::isModuleOpenEffectPlay(int module)
{
    const auto& open = getPlayer().openModules;
    const auto at = open.find(uint8_t(module));
    return at != open.end() && at->second;
}

void PlayerDataProxy::changeModule(uint8_t module) { getPlayer().openModules[module] = true; }

void PlayerDataProxy::resetModuleOpenEffect(int module)
{
    auto& open = getPlayer().openModules;
    if (const auto at = open.find(uint8_t(module)); at != open.end()) at->second = false;
}

void PlayerDataProxy::openNextModule()
{
    std::deque<uint8_t>& queue = getPlayer().newModules;
    if (queue.empty()) return;
    const uint8_t module = queue.front();
    queue.pop_front();
    PopUpManager::removeAllPopUp();
    changeModule(module);
    engine::post(kModuleOpened, int(module));
}

void PlayerDataProxy::postponeModule(int module)
{
    resetModuleOpenEffect(module);
    getPlayer().newModules.push_front(uint8_t(module));
}

void PlayerDataProxy::OnModuleOpen(NetPacket& packet)
{
    engine::log("功能开启消息!");
    PacketReader in(packet);
    enum : uint8_t { oneByOne, fullList, afterActivityPage };
    const uint8_t mode = in.u8();
    std::vector<uint8_t> modules = in.list(in.u8(), [&] { return in.u8(); });
    if (mode == oneByOne && modules.size() == 2 && modules.front() == kGoldTouchModule) modules.erase(modules.begin());

    PlayerVO& hero = getPlayer();
    for (const uint8_t module : modules) hero.openModules[module] = false;
    if (mode == fullList) hero.newModules.clear();
    if (mode == fullList && modules.size() > 1) modules.erase(modules.begin(), modules.end() - 1);
    std::ranges::copy_if(modules, std::back_inserter(hero.newModules),
                         [](uint8_t module) { return module != kRecruitModule && module != kLevelGuideModule; });
    if (mode != afterActivityPage) return;
    hero.newModulesWait = true;
    engine::post(kModulesWait);
}

uint64_t heroId() { return std::strtoull(hero().id.c_str(), nullptr, 10); }

}  // namespace zav
