// Lists, tabs, bars and the number drums.
#include "Components/buttons/UICheckBox.h"
#include "Components/buttons/UIRadioButton.h"
#include "Components/buttons/UITabCtrl.h"
#include "Components/lists/RowList.h"
#include "Components/lists/ScrollNumberPicker.h"
#include "Components/lists/UIListCtrl.h"
#include "Components/lists/UIScrollMarkCtrl.h"
#include "Components/pictures/UIProgressCtrl.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/samplePage.h"
#include "engine/engine.h"

namespace desktop {

using namespace engine;
using namespace zav;

static void addTabsAndRows(Node& page)
{
    auto* frame = page.add(make<NineSlice>(getUISpriteFrame("bgPanel_A"), Size{210, 230}), {125, 150});
    auto* tabs = page.add(make<UITabCtrl>(), {frame->bounds().left(), frame->bounds().top()});
    for (const char* caption : {"物品", "装备", "回购"}) tabs->AddTab("TabBk", "TabBkSel", caption);
    tabs->SetSel(1);

    auto* list = page.add(make<RowList>(Size{190, 210}, 4), frame->bounds().origin + Point{10, 10});
    for (const char* name : {"枫林护额", "苦无", "起爆符", "兵粮丸", "封印卷轴", "千本", "烟雾弹", "忍具包"}) {
        auto row = make<NineSlice>(getUISpriteFrame("PropertyBk"), Size{190, 34});
        row->add(make<ShaderLabelFX>(name), {15, 17})->setAnchor({0, 0.5f});
        list->addRow(row);
    }
    page.add(make<UIScrollMarkCtrl>(), {125, 22})->SetMarkNum(5);
}

static void addBarsAndChoices(Node& page)
{
    const auto picture = [](const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    auto* experience = page.add(make<UIProgressCtrl>(picture("ProgressBk"), picture("ProgressValue")), {350, 290});
    experience->setMaximumValue(2000);
    experience->setValue(1250);
    for (int i : {0, 1}) {
        auto* training = page.add(make<UIEducateProgressCtrl>(picture("EducateProgressBk"), picture("EducateProgressValue")),
                                  {350, 265 - 25 * float(i)});
        training->setMaximumValue(60);
        training->setValue(i ? 60 : 25);
    }
    auto payment = std::make_shared<RadioGroup>();
    page.add(make<UIRadioButton>("金币 200", payment, 0), {270, 200})->SetSel(true);
    page.add(make<UIRadioButton>("银币 50000", payment, 1), {370, 200});
    page.add(make<UICheckBox2>("自动战斗"), {280, 180})->setSelected(true, false);
    page.add(make<UICheckBox3>("使用秘药"), {380, 180});

    page.add(make<ScrollNumberPicker>(Size{60, 130}), {245, 25})->setDataprovider(5, 1, 80, 10);
    page.add(make<ScrollNumberPicker>(Size{160, 34}, Scroll::horizontal), {312, 73})->setDataprovider(5, 1, 50, 1);
}

void controlsTour(Tour& tour)
{
    Node* page = samplePage();
    addTabsAndRows(*page);
    addBarsAndChoices(*page);
    tour.picture("tabs, rows, bars and drums");

    auto* list = samplePage()->add(make<UIListCtrl>(), {15, 50});
    for (int i = 0; i < 10; ++i) list->AddItem("第" + std::to_string(i + 1) + "次培养", 12 - 3 * i, i % 3, 2 * i - 7);
    list->SetCurSel(6);
    tour.picture("results to choose from");
}

}  // namespace desktop
