#include "Components/pictures/UIRewardItemNode.h"

#include "Components/pictures/DrawnShapes.h"
#include "core/config/MapTables.h"
#include "core/text/Util.h"
#include "core/ui/TipsManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

using namespace engine;

namespace {
void logUnknown(RewardType type)
{
    static constexpr std::pair<RewardType, const char*> kNames[] = {{RewardType::item, "rItem"},
                                                                    {RewardType::mark, "rMark"},
                                                                    {RewardType::holyWeapon, "rHollyWeapon"},
                                                                    {RewardType::gem, "rGem"}};
    for (auto [known, name] : kNames)
        if (type == known) log("UIRewardItemNode::createIcon() %s error", name);
}
}  // namespace

UIRewardItemNode::UIRewardItemNode()
{
    auto item = make<MenuItem>(nullptr, nullptr, nullptr, [this] { tipsClickHandler(); });
    frame_ = item.get();
    menu_ = add(make<LayerMenu>(item), 0);
    menu_->setPriority(0);
    picture_ = add(make<RewardPicture>(), 2);
    count_ = add(make<ShaderLabelFX>("", 9.f, getLabelColorByType(kGreenText)), 3);
    count_->setAnchor({1, 0});
    count_->setOutline(1.25f);  // it lies on the picture
    setAnchor(kCentred);
}

UIRewardItemNode::UIRewardItemNode(const RewardVO& reward) : UIRewardItemNode() { setRewardInfo(reward); }
UIRewardItemNode::UIRewardItemNode(const ActRewardTpl& reward) : UIRewardItemNode() { setRewardConfigInfo(reward); }

void UIRewardItemNode::setRewardInfo(const RewardVO& reward) { show(reward, {}, ""); }

void UIRewardItemNode::setRewardConfigInfo(const ActRewardTpl& row)
{
    show({.id = row.groupno, .type = uint8_t(row.rewardtype), .value = row.itemid, .count = row.mincount},
         {.name = row.name, .description = row.description, .icon = row.icon}, row.picture);
}

// What the row says itself counts where nobody knows the reward.
void UIRewardItemNode::show(const RewardVO& reward, RewardLook row, const std::string& largePicture)
{
    const auto type = RewardType(reward.type);
    look_ = std::move(row);
    if (type != RewardType::picture) {
        look_.icon.clear();
        if (auto known = rewardLook(reward))
            look_ = std::move(*known);
        else
            logUnknown(type);
    }
    if (look_.holdsPartner) look_.largePicture = largePicture;
    setName(look_.name);

    frame_->setPictures(make<Sprite>(getUISpriteFrame(plateOf(look_.quality))));
    setSize(frame_->size());
    menu_->setPosition(size().center());
    picture_->show(look_);
    picture_->setScale(type == RewardType::holyWeapon ? 0.7f : 1);
    picture_->setPosition(size().center());

    amount_ = reward.count;
    count_->setPosition(size().width - 10, 7);
    count_->setString(showsCount_ && type != RewardType::picture && amount_ > 1 ? Util::monetarySimplification(amount_) : "");
}

void UIRewardItemNode::setCountLabelVersible(bool visible)
{
    showsCount_ = visible;
    count_->setString(visible ? Util::monetarySimplification(amount_) : "");
}

void UIRewardItemNode::showBorder(bool visible) { menu_->setOpacity(visible ? 255 : 0); }

void UIRewardItemNode::tipsClickHandler()
{
    if (!isVisible()) return;
    const Point at = toWorld(size().center());
    if (look_.open) return look_.open();
    if (look_.largePicture.empty()) return showText(at);
    auto picture = make<UIImage2>("Icon/" + look_.largePicture + ".jpg");
    picture->setAnchor({0, 1});
    TipsManager::addTip(picture, at, picture->size(), true);
}

void UIRewardItemNode::showText(Point at) const
{
    if (look_.name.empty() && look_.description.empty()) return;
    auto tip = make<Node>();
    tip->setPosition(3, -3);
    auto* title = tip->add(make<ShaderLabelFX>(look_.name, 10.f, getColorByQuality(look_.quality)));
    title->setAnchor({0, 1});
    const float width = title->size().width + 5 < 100 ? 100 : title->size().width + 10;
    tip->add(make<Line>(1.f, width - 5, kYellow), {0, -18});
    auto* description = tip->add(make<ShaderLabelFX>(look_.description, 8.f), {0, -20});
    description->setAnchor({0, 1});
    description->setStringSize({width - 5, 0});
    TipsManager::addTip(tip, at, {width, 30 + description->size().height});
}

}  // namespace zav
