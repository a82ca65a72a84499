#include "activity/centre/TipsShow.h"

#include "Components/pictures/RewardPicture.h"
#include "core/config/MapTables.h"
#include "core/text/Util.h"

#include <map>

namespace zav {

using namespace engine;

namespace {
constexpr int kRarityLines[] = {12355, 12356, 12357, 12358, 12359, 12360};
const std::map<uint32_t, const char*> kIcons = {{0, "GoldIcon_big"}, {1, "SilverIcon_big"}, {3, "equip_406"},
                                                {4, "EsoIcon_big"},  {5, "energy_big"},     {6, "GoldIcon_big"},
                                                {7, "NinjaSoul_big"}};
}  // namespace

TipsShow::TipsShow(const ShowTipsContents& contents, Mode mode)
{
    if (mode == amount) {
        setSize({100, 58});
        label({7, 45}, contents.title, {.color = kYellowText});
        addRule(35);
        label({7, 24}, contents.body);
    } else {
        setSize({85, 100});
        float y = 87;
        label({7, y}, contents.title, {.color = kPurpleText, .fontSize = 8});
        for (const int line : kRarityLines)
            label({7, y -= 12.5f}, text(line), {.color = line == kRarityLines[1] ? kCreamText : kWhiteText, .fontSize = 8});
    }
    addBackground();
}

void TipsShow::standOn(Point world) { setPosition(parent()->fromWorld(world) + Point{-size().width / 2, 20}); }

SignRewardNode::SignRewardNode(const ActRewardTpl& reward)
{
    takeTouches(0);
    const auto icon = kIcons.find(reward.rewardtype);
    icon_ = add(make<RewardPicture>(RewardLook{.icon = icon == kIcons.end() ? "" : icon->second}));
    auto* count = add(make<ShaderLabelFX>(Util::monetarySimplification(reward.mincount), 8.f), {5, -5});
    count->setAnchor({0, 1});
    count->setOutline(1.25f);
}

bool SignRewardNode::touchBegan(const Touch& touch) { return icon_->holds(touch.position); }

}  // namespace zav
