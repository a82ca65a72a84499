#include "map/dungeons/SweepShowLayer.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/UIImage2.h"
#include "core/Feature.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "items/items.h"
#include "mainui/mainui.h"
#include "map/scene/TouchScrollLayer.h"
#include "partner/partner.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kNoItemsYet = 2015, kBuffs = 2049, kNoExperience = 2050, kExperience = 2051;
constexpr int kShownBuffTypes[] = {2, 3};
constexpr Size kStrip{212, 43};
constexpr float kMiddle = 126, kItemWidth = 46;
}  // namespace

class SweepShowLayer::ItemRenderer : public GraySprite {
public:
    ItemRenderer(uint32_t itemId, const std::string& file, bool gray)
        : GraySprite(file, gray), itemId(itemId), held_(holdPicture(file))
    {
        bubble_ = add(make<Sprite>(getUISpriteFrame("bubbleInfo")), {size().width - 4, size().height - 5});
        bubble_->setScale(0.7f);
        number_ = add(make<ShaderLabelFX>("", 8.f), bubble_->position());
    }
    void changeNum(uint32_t more)
    {
        count_ += more;
        bubble_->setVisible(count_ > 1);
        number_->setString(count_ > 1 ? toString64(count_) : "");
    }

    const uint32_t itemId;

private:
    HeldPicture held_;
    uint32_t count_ = 0;
    Sprite* bubble_;
    ShaderLabelFX* number_;
};

SweepShowLayer::SweepShowLayer(Node& window)
{
    put({kMiddle, 230}, createBMFontWith("扫荡总收获", "Fonts/contentFnt.fnt"));
    for (float y : {217.f, 185.f, 83.f}) picture({kMiddle, y}, "dividingLine2")->setScale(1.2f);
    addTotals();
    addFighters();
    showSceneBuffs();

    const Rect shelf(19, 6, 213, 43);
    box(shelf, "bgPanel_B2");
    label(shelf.center(), [this] { return items_.empty() ? text(kNoItemsYet) : ""; },
          {.color = kBrownText, .anchor = kCentred});
    strip_ = put({20, 6}, make<TouchScrollLayer>(kStrip, nullptr, Scroll::horizontal));
    strip_->onTap = [this, &window](Point, Point world) {
        for (const ItemRenderer* item : items_)
            if (item->holds(world)) showItemTip(window, world, item->itemId);
    };
    refreshOn(kLevelChanged);
    refreshOn(kPartnerLevelUp);
}

void SweepShowLayer::addTotals()
{
    struct Total {
        RewardType type;
        const char* icon;
        float x;
    };
    for (Total total : {Total{RewardType::gold, "gold", 33},
                        {RewardType::silver, "copper", 117},
                        {RewardType::insight, "EsoIcon_touming", 198}}) {
        picture({total.x - 13, 201}, total.icon);
        label({total.x, 201}, [this, type = total.type] { return toString64(totals_[type]); });
    }
}

void SweepShowLayer::addFighters()
{
    const std::vector<const PlayerPartner*> fighters = defaultLineUp();
    const float step = std::min(18.f, 94 / float(fighters.size())), letters = std::min(10.f, 0.85f * step);
    float y = 179 - step / 2;
    for (const PlayerPartner* fighter : fighters) {
        label({20, y}, fighter->name(), {.color = kYellowText, .fontSize = letters});
        label({92, y}, [fighter] { return formatText("Lv.%d", fighter->isMainRole() ? hero().level : fighter->level); },
              {.fontSize = letters});
        picture({145, y}, "expIcon")->setScale(0.08f * letters);
        const auto gain = [this] {
            const uint64_t gained = totals_[RewardType::experience];
            return gained > 0 ? text(kExperience, gained) : text(kNoExperience);
        };
        label({157, y}, gain, {.fontSize = letters});
        y -= step;
    }
}

void SweepShowLayer::showSceneBuffs()
{
    int shown = 0;
    for (const BUF_INFO& active : activeSceneBuffs()) {
        const ConfigSceneBufs* buff = RuleTables::getSceneBuf(active.id);
        if (!buff || !std::ranges::count(kShownBuffTypes, buff->type)) continue;
        put({78 + 30 * float(shown++), 65}, make<UIImage2>(getIconSource(buff->effecticon)))->setAnchor(kCentred);
    }
    if (shown > 0) label({25, 65}, text(kBuffs), {.color = kYellowText});
}

// --- what comes in

void SweepShowLayer::resetAll(bool itemsAreSold)
{
    itemsAreSold_ = itemsAreSold;
    totals_.clear();
    prepareForSweep();
}

void SweepShowLayer::prepareForSweep()
{
    std::erase_if(totals_, [](const auto& total) { return total.first != RewardType::experience; });
    items_.clear();
    strip_->container()->removeAll();
    strip_->setContentSize(kStrip);
    strip_->setOffset({0, 0});
    refresh();
}

void SweepShowLayer::setRewardValue(const std::vector<RewardVO>& rewards)
{
    std::map<uint32_t, uint32_t> items;
    for (const RewardVO& reward : rewards) {
        totals_[RewardType(reward.type)] += reward.count;
        if (RewardType(reward.type) == RewardType::item) items[reward.value] += reward.count;
    }
    for (const auto& [id, count] : items) addItem(id, count);

    strip_->setContentSize({std::max(kStrip.width, kItemWidth * float(items_.size())), kStrip.height});
    for (size_t i = 0; i < items_.size(); ++i) {
        items_[i]->stopActions();
        items_[i]->run(moveTo(0.3f, {kItemWidth * (float(i) + 0.5f), kStrip.height / 2}));
    }
    refresh();
}

void SweepShowLayer::addItem(uint32_t itemId, uint32_t count)
{
    if (const auto known = std::ranges::find(items_, itemId, &ItemRenderer::itemId); known != items_.end()) {
        std::rotate(items_.begin(), known, known + 1);
    } else if (const auto look = rewardLook({.type = uint8_t(RewardType::item), .value = itemId})) {
        auto item = make<ItemRenderer>(itemId, getIconSource(look->icon), itemsAreSold_);
        item->setName(look->name);
        items_.insert(items_.begin(), strip_->container()->add(item, {-kItemWidth / 2, kStrip.height / 2}));
    } else {
        return;
    }
    items_.front()->changeNum(count);
}

}  // namespace zav
