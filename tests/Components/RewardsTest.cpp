// Small pictures: what there is to win or to own, and the tips about it.
#include "Components/buttons/UIAnimationMenu.h"
#include "Components/buttons/UIHelpMark.h"
#include "Components/pictures/UIHeadImage.h"
#include "Components/pictures/UIIcon.h"
#include "Components/pictures/UIRewardIcon.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/pictures/playFrames.h"
#include "Components/texts/UIEffectFadeOut.h"
#include "Components/texts/UIEffectMoveUp.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/MapModelLocator.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/TipsManager.h"
#include "core/ui/UiHelpers.h"
#include "items/marks/UIMarkSlot.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using enum RewardType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Rewards : testing::Test {
    Rewards()
    {
        frames().addSheet("UI/commonUI.plist");
        Language::loadConfig();
        MapModelLocator::loadRewardConfig();
        TipsManager::initManager(client.stage().add(make<Layer>(), 10));
        useFeatures({usual[0], &goods});
    }
    ~Rewards() override { useFeatures(usual); }

    // One of each kind exists: number 1.
    static RewardKind only(RewardType type, RewardLook look)
    {
        const auto known = [=](const RewardVO& reward) { return reward.value == 1 ? std::optional(look) : std::nullopt; };
        const auto owned = [=](uint64_t uid) {
            return uid == 77 ? std::optional(RewardVO{.type = uint8_t(type), .value = 1, .count = 12}) : std::nullopt;
        };
        return {{type}, known, owned};
    }
    static RewardVO reward(RewardType type, uint32_t value = 1, uint32_t count = 1)
    {
        return {.type = uint8_t(type), .value = value, .count = count};
    }
    UIRewardItemNode* put(const RewardVO& what, Point at = {240, 160})
    {
        return client.stage().add(make<UIRewardItemNode>(what), at);
    }

    TestClient client;
    const std::vector<const Feature*> usual = features();
    int opened = 0;
    Feature goods{.name = "goods",
                  .rewards = {only(item, {.quality = 3, .name = "礼包", .icon = "gift", .open = [this] { ++opened; }}),
                              only(mark, {.quality = 4, .name = "烈火印", .description = "攻击+120", .model = "fireMark"}),
                              only(holyWeapon, {.quality = 6, .name = "扇", .description = "扇", .icon = "weapon1"}),
                              only(gem, {.quality = 2, .name = "玉", .frame = "xilian_ston_icon"})}};
};

}  // namespace

TEST_F(Rewards, ARowIsNoLongerThanItsRoom)
{
    struct Case {
        size_t count;
        float width, scale;
    };
    for (const Case& c : {Case{3, 180, 1}, {5, 240, 1}, {6, 240, 240 / 276.f}}) {
        const auto row = rewardIcons(std::vector(c.count, reward(gold)), 60, 240);
        EXPECT_FLOAT_EQ(row->bounds().size.width, c.width) << c.count;
        EXPECT_FLOAT_EQ(row->scaleX(), c.scale) << c.count;
    }
}

TEST_F(Rewards, EveryKindHasItsLook)
{
    struct Case {
        RewardVO reward;
        const char *name, *plate, *count, *log = "";
    };
    for (const Case& c : {Case{reward(gold, 0, 1), "金币", "org_vip_bg", ""},
                          {reward(silver, 0, 25000), "银币", "normal_vip_bg", "2万"},
                          {reward(partner, 13, 2), "青岚", "normal_vip_bg", "2"},
                          {reward(mark), "烈火印", "purple_vip_bg", ""},
                          {reward(gem, 1, 99), "玉", "green_vip_bg", "99"},
                          {reward(holyWeapon), "扇", "org_vip_bg", ""},
                          {reward(item, 2, 3), "", "normal_vip_bg", "3", "UIRewardItemNode::createIcon() rItem error"},
                          {reward(RewardType(55), 1, 4), "", "normal_vip_bg", "4"}}) {
        SCOPED_TRACE(int(c.reward.type));
        takeLog();
        auto* icon = put(c.reward);
        EXPECT_EQ(icon->name(), c.name);
        EXPECT_THAT(takeLog(), c.log[0] ? testing::Matcher<std::vector<std::string>>(ElementsAre(c.log)) : IsEmpty());
        const auto shows = [&](const Ref<SpriteFrame>& frame) {
            return findNode(icon, [&](Node& node) {
                auto* sprite = dynamic_cast<Sprite*>(&node);
                return sprite && sprite->frame() == frame;
            });
        };
        EXPECT_TRUE(shows(getUISpriteFrame(c.plate)));
        EXPECT_EQ(shows(nullptr) != nullptr, c.name[0] == 0) << "only the unknown has no picture";
        EXPECT_EQ(icon->bounds().center(), (Point{240, 160}));
        EXPECT_EQ(client.texts(), c.count[0] ? std::vector<std::string>{c.count} : std::vector<std::string>{});
        icon->removeSelf();
    }
}

TEST_F(Rewards, ATapTellsWhatItIs)
{
    auto* icon = put(reward(mark));
    icon->setTouchArea({{200, 100}, {30, 100}});
    client.tap({250, 160});
    EXPECT_FALSE(client.sees("攻击+120"));
    icon->setTouchArea({});
    icon->showBorder(false);
    client.tap({250, 160});
    EXPECT_TRUE(client.sees("烈火印") && client.sees("攻击+120"));
    EXPECT_EQ(TipsManager::getCurrentShowNode()->parent()->size().width, 100);

    icon->setRewardInfo(reward(partner, 13));
    client.tap({10, 10});  // closes the tip
    client.tap({250, 160});
    EXPECT_EQ(TipsManager::getCurrentShowNode()->size(), (Size{200, 280})) << "a large picture";
    EXPECT_TRUE(textures().find("Icon/partner13.jpg"));
    client.tap({10, 10});
    client.turn();
    EXPECT_FALSE(textures().find("Icon/partner13.jpg"));

    icon->setRewardInfo(reward(item));
    client.tap({250, 160});
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(TipsManager::getCurrentShowNode());
}

TEST_F(Rewards, ARowOfATableSaysWhatNobodyElseKnows)
{
    ActRewardTpl row{.rewardtype = uint32_t(picture), .mincount = 9, .description = "限时", .name = "称号", .icon = "fame_big"};
    auto* icon = client.stage().add(make<UIRewardItemNode>(row), {240, 160});
    EXPECT_TRUE(textures().find("Icon/fame_big.png"));
    EXPECT_FALSE(client.sees("9")) << "a picture has no count";
    client.tap({240, 160});
    EXPECT_TRUE(client.sees("称号") && client.sees("限时"));

    TipsManager::removeAllTips();
    goods.rewards[0] = only(item, {.name = "招募礼包", .holdsPartner = true});
    row = {.rewardtype = uint32_t(item), .itemid = 1, .picture = "partner11"};
    icon->setRewardConfigInfo(row);
    client.tap({240, 160});
    EXPECT_EQ(TipsManager::getCurrentShowNode()->size(), (Size{200, 280}));

    icon->setCountLabelVersible(false);
    icon->setRewardInfo(reward(gold, 0, 77));
    EXPECT_FALSE(client.sees("77"));
}

TEST_F(Rewards, APictureLeavesMemoryWithItsLastHolder)
{
    const auto isLoaded = [] { return bool(textures().find("Icon/fame_big.png")); };
    auto* icon = put(reward(fame));
    auto* image = client.stage().add(make<UIImage2>("Icon/fame_big.png"));
    auto* head = client.stage().add(make<UIHeadImage>("Icon/fame_big.png", 9));
    for (Node* holder : {static_cast<Node*>(icon), static_cast<Node*>(image), static_cast<Node*>(head)}) {
        EXPECT_TRUE(isLoaded());
        holder->removeSelf();
        client.turn();
    }
    EXPECT_FALSE(isLoaded());

    image = client.stage().add(make<UIImage2>("Icon/fame_big.png"));
    image->setFile("Icon/fame_big.png");
    EXPECT_TRUE(isLoaded());
    image->setFile("Icon/exp_big.png");
    EXPECT_FALSE(isLoaded());
    image->setFile("");
    EXPECT_EQ(image->size(), Size());
    EXPECT_EQ(GetTextureHeight("Icon/none.png"), 0);
    EXPECT_EQ(GetTextureWidth(getUISpriteFrame("ItemSlot")), 41);
}

TEST_F(Rewards, TheSimpleIconOnlyCallsItsOwner)
{
    int taps = 0;
    client.stage().add(make<UIRewardIcon>(
                           gem, 1, [&] { ++taps; }, false),
                       {100, 100});
    client.stage().add(make<UIRewardIcon>(partner, 13, [&] { ++taps; }), {200, 100});
    client.tap({110, 100});
    client.tap({200, 100});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(TipsManager::getCurrentShowNode(), nullptr);
    make<UIRewardIcon>(holyWeapon, 5, nullptr);
    EXPECT_TRUE(client.logged("神器12 异常"));
}

TEST_F(Rewards, CellsShowHowManyThereAre)
{
    auto* cell = client.stage().add(make<UIIcon>(make<Sprite>(getUISpriteFrame("ItemSlot"))), {100, 100});
    cell->SetItem(77);
    EXPECT_TRUE(client.sees("12"));
    EXPECT_EQ(cell->uid(), 77);
    cell->SetItemId(1, 1);
    EXPECT_THAT(client.texts(), IsEmpty());
    EXPECT_EQ(cell->uid(), 0);
    cell->AddStack(0);
    EXPECT_TRUE(client.sees("1"));
    cell->SetStack(-2);
    EXPECT_EQ(cell->stack(), 1);
    for (uint64_t unknown : {0, 78}) {
        cell->SetItemId(1, 5);
        cell->SetItem(unknown);
        EXPECT_THAT(client.texts(), IsEmpty());
        EXPECT_EQ(cell->itemId(), 0);
    }

    UIMarkSlot slot;
    EXPECT_FALSE(slot.CreateMarkCtrl(&client.stage(), 77)) << "without a place";
    slot.slot = client.stage().add(make<Sprite>(getUISpriteFrame("MarkBk")), {300, 200});
    EXPECT_TRUE(slot.CreateMarkCtrl(&client.stage(), 77));
    EXPECT_FALSE(slot.CreateMarkCtrl(&client.stage(), 78));
    EXPECT_EQ(slot.uid, 77);
    EXPECT_EQ(slot.mark->position(), (Point{300, 200}));
    EXPECT_TRUE(client.sees("烈火印") && client.sees("Lv.12"));
    slot.ClearMarkCtrl();
    EXPECT_FALSE(client.sees("烈火印"));
}

TEST_F(Rewards, GainsRiseSideBySideAndGo)
{
    PopUpManager::initManager(client.stage().add(make<ColorLayer>(kBlack, 0)));
    PopUpManager::addPopUp(true,
                           make<UIEffectMoveUp>(std::vector{reward(gold, 0, 5), reward(item), reward(experience, 0, 40)}));
    const Rect first = client.find("金币+5")->bounds(), last = client.find("经验+40")->bounds();
    EXPECT_EQ(last.left(), first.right() + 20) << "the goods between them have no text";
    EXPECT_FLOAT_EQ(client.find("金币+5")->toWorld(Point{}).y, 80);
    client.turn(0.6f);
    EXPECT_FLOAT_EQ(client.find("金币+5")->toWorld(Point{}).y, 140);
    client.turn(1);
    EXPECT_TRUE(PopUpManager::isPopUpClear());

    PopUpManager::addPopUp(true, make<UIEffectFadeOut>(UIEffectFadeOut::achievement, "20"));
    client.turn(1.5f);
    EXPECT_TRUE(client.sees("成就点数+20"));
    client.turn(0.5f);
    EXPECT_TRUE(PopUpManager::isPopUpClear());
    PopUpManager::dispose();
}

TEST_F(Rewards, FramesPlayOnceThenCallAlsoWithoutAny)
{
    int ends = 0;
    const FrameList frames = SpriteFrameManager::getSpriteFramesByModelId("UI/fireMark", "fireMark");
    auto* sprite = client.stage().add(make<Sprite>());
    playOnce(sprite, frames, 0.1f, [&] { ++ends; });
    EXPECT_EQ(sprite->frame(), frames[0]);
    client.turn(0.75f);
    EXPECT_EQ(ends, 0);
    client.turn(0.1f);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(sprite->frame(), frames[7]);
    playOnce(sprite, {}, 0.1f, [&] { ++ends; });
    client.turn();
    EXPECT_EQ(ends, 2);
}

TEST_F(Rewards, AMovingButtonStandsStillWhileItIsPressed)
{
    int taps = 0;
    const FrameList frames = SpriteFrameManager::getSpriteFramesByModelId("UI/fireMark", "fireMark");
    auto* button = client.stage().add(make<UIAnimationMenu>(frames, 0.1f, "MarkBk", [&] { ++taps; }), {100, 100});
    EXPECT_EQ(button->getMenuSize(), (Size{34, 34}));
    const auto still = [&] {
        return findNode(button, [](Node& node) {
            auto* sprite = dynamic_cast<Sprite*>(&node);
            return sprite && sprite->isShown() && sprite->frame() == getUISpriteFrame("MarkBk");
        });
    };
    touchBegan(0, {120, 120});
    EXPECT_TRUE(still());
    touchMoved(0, {200, 120});
    EXPECT_FALSE(still());
    touchEnded(0, {200, 120});
    EXPECT_EQ(taps, 0);
    client.tap({120, 120});
    EXPECT_EQ(taps, 1);
}

TEST_F(Rewards, TipsLieOverTheWindowUntilTheNextTouch)
{
    int taps = 0;
    client.stage().add(make<UIRewardIcon>(gem, 1, [&] { ++taps; }), {100, 20});
    auto* properties = client.stage().add(make<UIPropertyTips>(std::vector<ATTRDES>{{"普通攻击的伤害", "力量"}}));
    client.tap(director().center());
    EXPECT_TRUE(client.sees("力量"));
    client.tap({100, 20});
    EXPECT_FALSE(client.sees("力量"));
    EXPECT_EQ(taps, 1);
    properties->setVisible(true);
    EXPECT_TRUE(client.sees("普通攻击的伤害"));
    properties->removeSelf();
    EXPECT_EQ(client.stage().add(make<UISkillTips>(999999))->size(), (Size{200, 64}));

    client.stage().add(make<UIHelpMark>(std::vector<std::string>{"敏捷"}, std::vector<std::string>{"决定出手的先后"}));
    client.turn(0.4f);
    EXPECT_TRUE(client.sees("敏捷: ") && client.sees("决定出手的先后"));
    client.tap({100, 20});
    EXPECT_FALSE(client.sees("敏捷: "));
    EXPECT_EQ(taps, 1) << "help keeps its touch";
}
