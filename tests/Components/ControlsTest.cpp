// Lists, tabs, radio buttons, bars and the number drum, as a finger finds them.
#include "Components/buttons/UIRadioButton.h"
#include "Components/buttons/UITabCtrl.h"
#include "Components/lists/RowList.h"
#include "Components/lists/ScrollNumberPicker.h"
#include "Components/lists/UIScrollMarkCtrl.h"
#include "Components/pictures/UIProgressCtrl.h"
#include "core/ui/UiHelpers.h"
#include "partner/training/UIListCtrl.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using testing::ElementsAre;

namespace {
struct Controls : testing::Test {
    Controls()
    {
        for (const char* sheet : {"UI/commonUI.plist", "UI/UIAssets_1.plist", "UI/UIAssets_2.plist"}) frames().addSheet(sheet);
    }
    static Ref<Node> box(Size size)
    {
        auto node = make<Node>();
        node->setSize(size);
        return node;
    }
    TestClient client;
    std::vector<int> chosen;
};
}  // namespace

TEST_F(Controls, AListOfRowsStartsAtTheTopAndAnswersOnlyWhereItShows)
{
    auto* list = client.stage().add(make<RowList>(Size{100, 60}, 10), {50, 50});
    for (int i = 0; i < 4; ++i) list->addRow(box({100, 30}), [&, i] { chosen.push_back(i); });
    client.tap({100, 105});
    client.tap({100, 60});  // the lower half of the second row is cut off, here it shows
    client.tap({100, 45});  // and here it does not
    client.drag({100, 60}, {100, 100});
    list->stopMoving();
    list->scrollToTop();
    EXPECT_THAT(chosen, ElementsAre(0, 1));

    list->setOffset({0, 0});
    client.tap({100, 60});
    list->addRow(box({100, 30}), [&] { list->clear(); });
    client.tap({100, 60});  // a new row moves nothing
    EXPECT_THAT(chosen, ElementsAre(0, 1, 3, 3));
    list->setOffset({0, 0});
    client.tap({100, 60});
    EXPECT_EQ(list->count(), 0u);
}

TEST_F(Controls, TabsTellEveryChoice)
{
    auto* tabs = client.stage().add(make<UITabCtrl>([&](int tab) { chosen.push_back(tab); }), {20, 200});
    for (const char* caption : {"物品", "回购"}) tabs->AddTab("TabBk", "TabBkSel", caption);
    tabs->SetSel(0);
    tabs->SetSel(2);  // there is none
    client.tap("回购");
    client.tap("回购");
    tabs->setVisible(false);
    client.tap({40, 210});
    EXPECT_THAT(chosen, ElementsAre(0, 1, 1));
}

TEST_F(Controls, OneRadioButtonOfAGroupIsChosen)
{
    auto group = std::make_shared<RadioGroup>([&](int value) { chosen.push_back(value); });
    auto* gold = client.stage().add(make<UIRadioButton>("金币", group, 7), {50, 60});
    auto* silver = client.stage().add(make<UIRadioButton>("银币", group, 8), {150, 60});
    silver->SetSel(true);
    client.tap("金币");
    EXPECT_TRUE(gold->GetSel());
    EXPECT_FALSE(silver->GetSel());
    gold->removeSelf();
    client.turn();
    client.tap("银币");
    EXPECT_THAT(chosen, ElementsAre(7, 8));
}

TEST_F(Controls, TheTwoColumnListHoldsTenRowsAndOneChoice)
{
    auto* list = client.stage().add(make<UIListCtrl>());
    for (int i = 0; i < 11; ++i) list->AddItem("第" + std::to_string(i) + "次", 5, 0, -3);
    EXPECT_FALSE(client.sees("第10次"));
    EXPECT_TRUE(client.sees("+5") && client.sees("0") && client.sees("-3"));
    EXPECT_EQ(client.find("-3")->color(), kRed);
    // The second column starts beside the second row
    EXPECT_EQ(client.find("第5次")->position().y, client.find("第1次")->position().y);

    client.tap("第5次");
    list->SetCurSel(10);
    list->SetCurSel(-1);
    EXPECT_EQ(list->GetCurSel(), 5);
    list->ClearAllItems();
    EXPECT_EQ(list->GetCurSel(), -1);
}

TEST_F(Controls, PageDotsStandInTheMiddle)
{
    auto* dots = client.stage().add(make<UIScrollMarkCtrl>(), {240, 20});
    dots->SetMarkNum(4);
    EXPECT_EQ(dots->children()[0]->bounds().center().x, -28.5f);
    EXPECT_EQ(dots->children()[3]->bounds().center().x, 28.5f);
    dots->SetSel(3);
    dots->SetSel(4);
    EXPECT_EQ(dots->selected(), 3);
    EXPECT_EQ(dots->children()[3]->opacity(), 255);
    EXPECT_EQ(dots->children()[0]->opacity(), 128);
}

TEST_F(Controls, BarsShowAPartOfTheirRange)
{
    const auto picture = [](const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    const auto fill = picture("sliderProgress");
    auto* bar = client.stage().add(make<UIEducateProgressCtrl>(picture("sliderTrack"), fill), {240, 100});
    bar->setMaximumValue(200);
    bar->setValue(49.9f);
    EXPECT_TRUE(client.sees("49/200"));
    bar->setValue(50);
    EXPECT_EQ(fill->clip()->size.width, fill->size().width / 4);
    bar->setValue(250);
    EXPECT_TRUE(client.sees("200/200"));
    EXPECT_FALSE(fill->isVisible());
    for (const auto& [x, value] : {std::pair{0.f, 0.}, {0.25f, 50.}, {2.f, 200.}}) {
        const Point finger = fill->toWorld({x * fill->size().width, 0});
        EXPECT_NEAR(bar->valueForLocation(bar->getTouchLocationInControl({.position = finger})), value, 0.01);
    }
    bar->setMaximumValue(0);  // the least becomes -1
    EXPECT_TRUE(client.sees("0/0"));
    bar->setMinimumValue(10);
    EXPECT_TRUE(client.sees("10/11"));
}

TEST_F(Controls, TheDrumTurnsToWhatTheFingerMeans)
{
    auto* drum = client.stage().add(make<ScrollNumberPicker>(Size{60, 100}), {200, 100});
    Owner listener;
    observe(&listener, " NOTE_PICKER_CHANGE", [&] { chosen.push_back(drum->getvalue()); });
    drum->setDataprovider(5, 1, 50, 99);
    EXPECT_EQ(drum->getvalue(), 1);
    client.turn();
    EXPECT_TRUE(client.sees("03") && client.sees("49"));

    const Point middle{230, 150};
    const auto rest = [&] { client.turn(3); };
    client.tap(middle + Point{0, 20});  // the smaller numbers lie above; it goes round
    rest();
    client.drag(middle - Point{0, 40}, middle - Point{0, 36}, 0.1f);  // an ordinary tap
    rest();
    client.drag(middle, middle + Point{0, 20}, 2);
    rest();
    EXPECT_THAT(chosen, ElementsAre(1, 50, 2, 3));

    client.drag(middle, middle + Point{0, 45}, 0.1f);  // thrown
    rest();
    EXPECT_GT(drum->getvalue(), 6);
    chosen.clear();

    const int next = drum->getvalue() + 1;
    drum->setvalue(next);
    EXPECT_EQ(drum->getvalue(), next) << "before it has turned there";
    drum->setvalue(40);
    client.turn();
    touchBegan(0, middle);
    touchBegan(1, middle);  // with two fingers on it, it follows none
    touchMoved(0, middle + Point{0, 40});
    touchEnded(1, middle);
    touchEnded(0, middle + Point{0, 40});
    rest();
    EXPECT_EQ(drum->getvalue(), 40);
}
