// Buttons and menus of the widget kit: their sizes, and who is asked first for a touch.
#include "Components/buttons/FixedMenus.h"
#include "Components/buttons/LayerMenu.h"
#include "Components/buttons/UIBtnNewMark.h"
#include "Components/buttons/UIButton3.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/SpritePlayAnimate.h"
#include "core/ui/UiHelpers.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using testing::ElementsAre;

namespace {
Ref<Node> box(Size size)
{
    auto node = make<Node>();
    node->setSize(size);
    return node;
}

struct ButtonsTest : testing::Test {
    ButtonsTest()
    {
        for (const char* sheet : {"UI/commonUI.plist", "UI/UIAssets_1.plist"}) frames().addSheet(sheet);
    }
    auto tell(std::string what)
    {
        return [this, what] { story.push_back(what); };
    }
    Ref<MenuItem> item(const std::string& name, Point at = {240, 160})
    {
        auto made = make<MenuItem>(box({40, 20}), nullptr, nullptr, tell(name));
        made->setPosition(at);
        return made;
    }
    TestClient client;
    std::vector<std::string> story;
};
}  // namespace

TEST_F(ButtonsTest, AButtonIsAsWideAsItsCaptionOrItsPicture)
{
    const float picture = getUISpriteFrame("button_1")->size().width;
    auto button = make<UIButton3>("好", ButtonStyle::plain);
    EXPECT_EQ(button->size().width, picture + 10);
    button->setLabel("参加今天的活动");
    EXPECT_GT(button->caption()->size().width, 48);
    EXPECT_EQ(button->size().width, button->caption()->size().width + 10);

    button->setScale(0.5f, true);
    EXPECT_EQ(button->background()->scaleX(), 0.5f);
    EXPECT_EQ(button->caption()->scaleX(), 0.5f);
    EXPECT_EQ(button->background(ButtonState::disabled)->scaleX(), 1);
    button->setScaleX(0.8f, false);
    EXPECT_EQ(button->background(ButtonState::disabled)->scaleX(), 0.8f);
    EXPECT_EQ(button->background(ButtonState::disabled)->scaleY(), 1);
}

TEST_F(ButtonsTest, ASelectedButtonStaysPressedAndAnswersNoTap)
{
    auto* button = client.stage().add(make<UIButton3>("世界", ButtonStyle::tab, tell("tap")), {240, 160});
    button->setButtonSelected(true);
    client.tap("世界");
    EXPECT_EQ(button->state(), ButtonState::highlighted);
    EXPECT_TRUE(story.empty());
    button->setButtonSelected(false);
    client.tap("世界");
    EXPECT_EQ(button->state(), ButtonState::normal);
    EXPECT_THAT(story, ElementsAre("tap"));
}

TEST_F(ButtonsTest, FixedPrioritiesDecideNotWhatLiesOnTop)
{
    Scene& stage = client.stage();
    stage.add(make<CCCloseMenu>(item("close")));
    stage.add(make<CCMyReturnMenu>(item("return")));
    stage.add(make<UIMyNormalButton3>("确定", ButtonStyle::strong, tell("window button")), {240, 160});
    client.tap({240, 160});
    EXPECT_THAT(story, ElementsAre("close"));
}

TEST_F(ButtonsTest, AMenusTextKeepsItsFirstPlace)
{
    auto menu = make<CCMyNormalMenu>(item("mail"));
    menu->SetText("邮件");
    const auto texts = [&] {
        std::vector<Point> places;
        for (const auto& child : menu->children())
            if (dynamic_cast<Label*>(child.get())) places.push_back(child->position());
        return places;
    };
    const auto before = texts();
    menu->SetText("好友与仇人");
    EXPECT_EQ(texts(), before);
    EXPECT_EQ(before.size(), 1u);
}

TEST_F(ButtonsTest, ARowInAListAnswersOnlyATap)
{
    auto* list = client.stage().add(make<ScrollView>(Size{200, 100}, box({200, 400}), Scroll::vertical));
    auto* menu = list->container()->add(make<LayerMenu>(item("row", {100, 50})));
    struct {
        Point to, back;
        bool answers;
    } const cases[] = {{{100, 50}, {100, 50}, true},
                       {{100, 59}, {100, 59}, true},
                       {{100, 62}, {100, 53}, false},
                       {{100, 50}, {115, 50}, false},
                       {{70, 50}, {70, 50}, false}};
    for (const auto& c : cases) {
        story.clear();
        list->setOffset({0, 0});
        touchBegan(0, {100, 50});
        touchMoved(0, c.to);
        touchEnded(0, c.back);
        EXPECT_EQ(!story.empty(), c.answers) << c.to.x << ", " << c.to.y;
    }
    client.drag({100, 50}, {100, 80});
    EXPECT_NE(list->offset().y, 0) << "the list scrolls under the row";

    list->stopMoving();
    list->setOffset({0, 0});
    story.clear();
    menu->setTouchRect({0, 60, 200, 40});
    client.tap({100, 50});
    EXPECT_TRUE(story.empty());
}

TEST_F(ButtonsTest, ACellThatIsPartlyScrolledOutRefusesItsTap)
{
    auto* list = client.stage().add(make<ScrollView>(Size{100, 50}, box({500, 50}), Scroll::horizontal));
    auto* cell = list->container()->add(box({80, 50}), {100, 0});
    auto* menu = cell->add(make<LayerMenu2>(item("cell", {60, 25})));
    menu->setScrollView(list, cell);
    list->setOffset({-110, 0});
    client.tap({50, 25});
    EXPECT_TRUE(story.empty());
    list->setOffset({-100, 0});
    client.tap({60, 25});
    EXPECT_THAT(story, ElementsAre("cell"));
}

TEST_F(ButtonsTest, ATabFromALayoutAnswersInBothLooks)
{
    frames().addSheet("UI/UIAssets_4.plist");
    auto* tab = client.stage().add(make<UIBtnNewMark>("btnNewMark", "tabWares", "tabWaresChosen", tell("tab")), {200, 100});
    for (const bool isChosen : {true, false}) {
        tab->setChoise(isChosen);
        client.tap({210, 110});
    }
    client.tap({290, 110});
    EXPECT_THAT(story, ElementsAre("tab", "tab"));
}

TEST_F(ButtonsTest, APoppingButtonDoublesFadesAndTellsOnce)
{
    SpritePlayAnimate(nullptr);
    auto* button = client.stage().add(make<UIButton3>("强化"), {240, 160});
    SpritePlayAnimate(button, tell("done"));
    client.turn(1.1f);
    EXPECT_EQ(button->scaleX(), 2);
    EXPECT_EQ(button->opacity(), 0);
    EXPECT_THAT(story, ElementsAre("done"));
}
