#include "items/bag/UIGiftOpenResult.h"

#include "Components/texts/floatText.h"
#include "core/Feature.h"
#include "core/config/PartnerTables.h"
#include "core/resources/ResourceManager.h"
#include "core/text/commonTexts.h"
#include "core/ui/HeldSheet.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/base/Scheduler.h"
#include "items/bag/UIBag.h"
#include "items/marks/MarkTemplateMgr.h"
#include "map/guide/GameGuideController.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kGiftOk = 8012, kActivityTitle = 12515, kNamedGift = 12505, kPartnerGift = 12511;
constexpr size_t kPlates = 12;
constexpr Size kPlate{90, 20};
constexpr Color kTitleColor{255, 0, 255};

const std::map<RewardType, int> kAmountTexts = {
    {RewardType::gold, 12503},       {RewardType::secondGold, 12503}, {RewardType::silver, 12504},
    {RewardType::fame, 12506},       {RewardType::insight, 12507},    {RewardType::energy, 12508},
    {RewardType::experience, 12509}, {RewardType::ninjaSoul, 12510},  {RewardType::beastSoul, 12512},
    {RewardType::washStone, 12513},  {RewardType::shadowPill, 12514},
};

// One for each kind of thing, by reward type and id.
std::vector<std::string> rowsOf(const std::vector<GiftItem>& gifts)
{
    GiftItemGroup merged;
    for (const GiftItem& gift : gifts) merged[gift.type][gift.id] += gift.count;
    std::vector<std::string> rows;
    for (const auto& [type, counts] : merged)
        for (const auto& [id, count] : counts) rows.push_back(UIGiftOpenResult::GetOneGiftText({count, uint8_t(type), id}));
    return rows;
}

}  // namespace

UIGiftOpenResult::UIGiftOpenResult(const ItemUse& use)
    : UIGiftOpenResult(g_ItemTemplateMgr.nameOf(use.itemId), rowsOf(use.gifts), kGiftOk)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(use.itemId);
    if (item && item->type == ITEM_TYPE::fireworks) StartPlayGiftAnimate(item->effect);
}

UIGiftOpenResult::UIGiftOpenResult(const std::vector<std::string>& rewards)
    : UIGiftOpenResult(text(kActivityTitle), rewards, kOkCaption)
{
}

UIGiftOpenResult::UIGiftOpenResult(const std::string& title, const std::vector<std::string>& rows, int okCaption)
    : WindowFrame({300, 190}, "", {.panel = "tipPanelBg"}), toRise_(rows.begin(), rows.end())
{
    label({150, 166}, title, {.fontSize = 14, .anchor = kCentred})->setColor(kTitleColor);
    for (size_t i = 0; i < kPlates; ++i) {
        const Point middle{57 + float(i % 3) * 93, 134 - float(i / 3) * 25};
        box({middle - kPlate.center(), kPlate}, "PropertyBk");
        if (i >= rows.size()) continue;
        auto* row = label(middle, rows[i], kCentredText);
        shrinkToWidth(*row, kPlate.width - 6);
    }
    button({150, 25}, text(okCaption), [this] { close(); }, {.style = ButtonStyle::tip});
}

std::string UIGiftOpenResult::GetOneGiftText(const GiftItem& gift)
{
    using enum RewardType;
    const auto type = RewardType(gift.type);
    if (kAmountTexts.contains(type)) return text(kAmountTexts.at(type), gift.count);
    if (type == partner) {
        const ConfigPartnerVO* joined = PartnerTables::GetPartnerTpl(gift.id);
        return joined ? text(kPartnerGift, joined->name) : "";
    }
    if (type != item && type != mark && type != holyWeapon && type != gem) return "";
    const auto look = rewardLook({.type = gift.type, .value = gift.id, .count = gift.count});
    if (!look) return "";
    return type == mark && g_MarkTemplateMgr.isFragment(gift.id) ? formatText("%s%d", look->name, gift.count)
                                                                 : text(kNamedGift, look->name, gift.count);
}

void UIGiftOpenResult::StartPlayGiftAnimate(const std::string& effect)
{
    if (!ResourceManager::isFileExist(getUIByFileName(effect + ".plist"))) return;
    holdLater(this, getUIByFileName(effect), [=, this](const HeldSheet&) {
        const FrameList frames = SpriteFrameManager::getFightFrames(effect);
        if (frames.empty()) return;
        put(panel_.center(), make<Sprite>(frames[0]))->run(sequence(repeat(animate(frames, 1 / 16.f), 3), vanish()));
    });
}

void UIGiftOpenResult::PlayOneGiftAni(Point from)
{
    if (toRise_.empty()) return;
    constexpr FloatLook kLook{.color = kGreen, .fontSize = 12, .rises = 80};
    floatText(*this, fromWorld(from) - Point{0, 20}, toRise_.front(), kLook);
    toRise_.pop_front();
    after(this, kLook.seconds, "next gift", [=, this] { PlayOneGiftAni(from); });
}

void UIGiftOpenResult::close()
{
    removeSelf();
    constexpr int kAboutWearing = 26;  // of the guide's texts
    if (std::exchange(UIBag::isNeedGuide, false))
        GameGuideController::showHalfRoleView(getGuideDes(kAboutWearing), true).showBlackBg();
}

}  // namespace zav
