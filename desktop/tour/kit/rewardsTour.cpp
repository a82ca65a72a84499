// Small pictures: cells, heads, figures, what there is to win, and the tips about it.
#include "Components/buttons/UIAnimationMenu.h"
#include "Components/buttons/UIHelpMark.h"
#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/UIHeadImage.h"
#include "Components/pictures/UIIcon.h"
#include "Components/pictures/UIRewardIcon.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/texts/UIEffectMoveUp.h"
#include "Components/texts/UIStatic.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/MapModelLocator.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/samplePage.h"
#include "engine/engine.h"

namespace desktop {

using namespace engine;
using namespace zav;

// Goods whose own features come later.
static const Feature& sampleGoods()
{
    const auto all = [](RewardType type, RewardLook look) {
        return RewardKind{
            {type},
            [=](const RewardVO&) { return std::optional(look); },
            [=](uint64_t uid) { return std::optional(RewardVO{.type = uint8_t(type), .value = 1, .count = uint32_t(uid)}); }};
    };
    static const Feature feature{
        .name = "sample goods",
        .rewards = {all(RewardType::holyWeapon, {.quality = 5, .name = "芭蕉扇", .description = "芭蕉扇", .icon = "weapon1"}),
                    all(RewardType::gem,
                        {.quality = 3, .name = "玄铁", .description = "镶嵌后防御+30", .frame = "xilian_ston_icon"})},
    };
    return feature;
}

static void rewards(Tour& tour)
{
    Node* page = samplePage();
    const auto row = [&](float y, std::initializer_list<RewardVO> rewards) {
        float x = 35;
        for (const RewardVO& reward : rewards) {
            auto* icon = page->add(make<UIRewardItemNode>(reward), {x, y});
            page->add(make<UIStatic>(icon->name(), 9.f), {x - 20, y - 37});
            x += 55;
        }
    };
    const auto of = [](RewardType type, uint32_t count, uint32_t value = 1) {
        return RewardVO{.type = uint8_t(type), .value = value, .count = count};
    };
    using enum RewardType;
    row(285, {of(gold, 1), of(silver, 25000), of(fame, 300), of(insight, 80), of(energy, 20), of(experience, 1234567),
              of(ninjaSoul, 15), of(beastSoul, 6)});
    row(215, {of(washStone, 9), of(shadowPill, 30), of(guildContribution, 500), of(item, 3, 1001), of(mark, 1, 501),
              of(holyWeapon, 1), of(gem, 2), RewardVO{.type = 77}});
    row(145, {of(partner, 1, 11), of(partner, 1, 13), of(partner, 1, 15)});
    float x = 200;
    for (RewardType type : {gold, silver, mark, gem}) page->add(make<UIRewardIcon>(type, 501, nullptr), {x += 50, 145});
    page->add(make<UIRewardIcon>(holyWeapon, 1, nullptr, false), {450, 145});
    tour.turn(0.4f);
    tour.picture("rewards");

    tour.tap(*tour.find<UIRewardItemNode>("回春丹"));
    tour.picture("what a reward is");
    tour.tap(Point{10, 10});
    tour.tap(*tour.find<UIRewardItemNode>("青岚"));
    tour.picture("a partner to win");

    page = samplePage();
    page->add(make<UIEffectMoveUp>(std::vector{of(gold, 20), of(experience, 1200), of(guildContribution, 30)}));
    page->add(make<UIEffectMoveUp>("获得成就点数+50"));
    tour.turn(0.5f);
    tour.picture("what was won rises");
}

static void pictures(Tour& tour)
{
    Node* page = samplePage();
    const auto slot = [] { return make<Sprite>(getUISpriteFrame("ItemSlot")); };
    page->add(make<UIIcon>(slot()), {20, 260});
    page->add(make<UIIcon>(slot()), {75, 260})->SetItemId(1001, 1);
    page->add(make<UIIcon>(slot()), {130, 260})->SetItemId(1001, 99);

    const FrameList frames = SpriteFrameManager::getSpriteFramesByModelId("UI/loading", "loading");
    page->add(make<UIAnimationMenu>(frames, 0.1f, "figure", nullptr), {390, 225})->setExclMark(true);

    for (int quality = 0; quality < 6; ++quality) {
        const auto* model = MapModelLocator::getNpcModeConfigByID(uint32_t(quality + 1));
        auto* head = page->add(make<UIHeadImage>(getIconSource(model->modelhead), quality), {20 + 60 * float(quality), 165});
        head->ShowDraggingBk(quality == 5);
    }
    const char* figures[] = {"hero1", "hero2", "partner13", "elder", "missing"};
    for (int i = 0; i < 5; ++i) page->add(make<UIAnimationImage>(figures[i], i < 4 ? i : 0), {60 + 90 * float(i), 30});
    page->add(make<UIScale9Image>(getUISpriteFrame("tipPanelBg"), Size{70, 40}), {395, 165});
    page->add(make<UIStatic>("第一回合", 12.f, kYellow), {405, 178});
    tour.turn(0.3f);
    tour.picture("cells, heads and figures");
}

static void tips(Tour& tour)
{
    Node* page = samplePage();
    const std::vector<std::string> titles{"力量", "敏捷"};
    const std::vector<std::string> texts{"力量越高，普通攻击的伤害越高，也能更好地抵抗对手的重击。", "决定出手的先后。"};
    page->add(make<UIHelpMark>(titles, texts));
    tour.picture("help");
    tour.tap(Point{10, 10});
    page->add(make<UIPropertyTips>(
        std::vector<ATTRDES>{{texts[0], titles[0]}, {texts[1], titles[1]}, {"受到治疗时恢复更多生命。", "体质"}}));
    tour.picture("what the properties mean");
    tour.tap(Point{10, 10});
    page->add(make<UISkillTips>(203));
    tour.picture("what a skill does");
}

void rewardsTour(Tour& tour)
{
    tour.reachStartPage();
    tour.tolerate("missing");  // the last of the figures
    const std::vector<const Feature*> usual = features();
    std::vector<const Feature*> withGoods = usual;
    withGoods.push_back(&sampleGoods());
    useFeatures(withGoods);
    rewards(tour);
    pictures(tour);
    tips(tour);
    PopUpManager::dispose();
    useFeatures(usual);
}

}  // namespace desktop
