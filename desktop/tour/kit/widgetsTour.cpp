// The widget kit, a screen full at a time.
#include "Components/buttons/FixedMenus.h"
#include "Components/buttons/UIBtnNewMark.h"
#include "Components/buttons/UIButton2.h"
#include "Components/buttons/UIButton3.h"
#include "Components/buttons/UITabCtrl.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/LoaderSprite.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/texts/ColorLabel.h"
#include "Components/texts/UIEffectFadeOut.h"
#include "Components/texts/UIStatic.h"
#include "Components/texts/UnderlineLabel.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/kit/samplePage.h"
#include "engine/engine.h"

namespace desktop {

using namespace engine;
using namespace zav;

static void buttons(Tour& tour)
{
    Node* page = samplePage();
    const char* states[] = {"确定", "参加活动", "已选", "未开启"};
    for (int skin = 0; skin < 10; ++skin) {
        const float y = 298 - 30.5f * float(skin);
        page->add(make<ShaderLabelFX>(std::to_string(skin)), {15, y});
        for (int state = 0; state < 4; ++state) {
            auto* button = page->add(make<UIButton3>(states[state], ButtonStyle(skin)), {80 + 100 * float(state), y});
            button->setButtonSelected(state == 2);
            button->setEnabled(state != 3);
            button->setExclMark(state == 1);
        }
    }
    tour.picture("buttons");
}

static void labelsAndShapes(Tour& tour)
{
    Node* page = samplePage();
    page->add(make<NineSlice>(getUISpriteFrame("tipsBgIcon"), Size{80, 15}), {60, 285});  // black is for paper
    for (int style = 0; style < 18; ++style) {
        auto* label = page->add(make<ShaderLabelFX>("枫林忍者 Lv." + std::to_string(style), 10.f, getLabelColorByType(style)));
        label->setPosition(60 + 90 * float(style / 9), 300 - 15 * float(style % 9));
    }
    auto* wrapped =
        page->add(make<ShaderLabelFX>("枫林村的忍者们每天清晨都要在训练场集合，完成三项任务才能休息。"), {250, 300});
    wrapped->setAnchor({0, 1});
    wrapped->setStringSize({110, 0});
    page->add(make<UnderlineLabel>("查看详情", 12.f, kGreen), {400, 290});
    page->add(make<ColorLabel>("恭喜[青岚]获得[黄金宝箱]一个", ColorLabel::Colors{kYellow, {180, 0, 255}}), {250, 235});

    page->add(make<Line>(2.f, 440.f, Color{255, 203, 0}), {20, 160});
    page->add(make<GraphShapeSquare>(Size{60, 30}, kRed, 150), {60, 130});
    page->add(make<GraphShapeSquare>(Size{60, 30}, kYellow, 255, ShapeType::outline), {130, 130});
    page->add(make<DrawSquareBg>(Size{60, 30}, DrawSquareBg::Paint{kBlack, 128}, DrawSquareBg::Paint{kGreen}), {175, 115});

    const auto figure = getUISpriteFrame("UIWndClose");
    page->add(make<Sprite>(figure), {260, 130});
    page->add(make<GraySprite>(figure), {300, 130});
    page->add(make<HightlightSprite>(figure), {340, 130})->setHightlight(true);
    page->add(make<HightlightSprite>(figure), {380, 130})->setHuitu(true);
    page->add(make<BlackSprite>(figure, 0.5f), {420, 130});

    auto* picture = page->add(make<UIButton2>("tipsBtnNormal", "quitBtnBg_A"), {20, 60});
    picture->SetText("挑战");
    page->add(make<UIButton2>("tipsBtnNormal", "quitBtnBg_A"), {90, 60})->item().setEnabled(false);
    auto item = make<MenuItem>(make<Sprite>(getUISpriteFrame("tipsBtnNormal")));
    item->setAnchor({0, 0});
    auto* menu = page->add(make<CCMyNormalMenuIntrest>(item), {160, 60});
    menu->SetText("邮件");
    menu->setExclMark(true);

    auto* box = page->add(make<EditBox>(Size{130, 28}, make<NineSlice>(getUISpriteFrame("editBox_bg")), 10), {310, 74});
    box->setPlaceholder("请输入名字");
    auto* typed = page->add(make<EditBox>(Size{70, 28}, make<NineSlice>(getUISpriteFrame("editBox_bg")), 10), {425, 74});
    tour.tap(*typed);
    typeText("竹下朔与风见青岚");

    const auto bar = [](const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    page->add(make<Slider>(bar("sliderTrack"), bar("sliderProgress"), bar("UIWndClose")), {120, 30})->setValue(0.6f);
    tour.picture("labels and shapes");
}

static void tabsAndPictures(Tour& tour)
{
    Node* page = samplePage();
    for (const bool isChosen : {false, true}) {
        auto* tab =
            page->add(make<UIBtnNewMark>("btnNewMark", "tabWares", "tabWaresChosen", [] {}), {isChosen ? 120.f : 30.f, 270});
        tab->setChoise(isChosen);
        tab->setNewMark(!isChosen);
    }
    auto* tabs = page->add(make<UITabCtrl>(), {220, 270});
    for (const char* caption : {"道具", "装备"})
        tabs->AddTab(make<UIImage2>("Icon/GoldIcon_big.png"), make<UIImage2>("Icon/SilverIcon_big.png"), caption);
    tabs->SetSel(0);
    page->add(make<UIStatic>(L"枫林村", 12.f, kGreen), {380, 280});

    page->add(make<GraphShapeCircle>(25.f, Color{30, 144, 255}), {60, 220});
    page->add(make<GraphShapeCircle>(25.f, kRed, 128), {90, 220});

    auto* fetched = page->add(make<LoaderSprite>(), {160, 75});
    fetched->setSource("Icon/hero1_body.png");
    auto* masked = page->add(make<MaskSprite>("Icon/hero1_body.png"), {320, 75});
    masked->setMaskTexture(textures().load("Icon/badgeStar.png"));
    for (Node* figure : std::initializer_list<Node*>{fetched, masked}) figure->setScale(0.7f);

    PopUpManager::addPopUp(true, make<UIEffectFadeOut>(UIEffectFadeOut::achievement, "20"));
    tour.turn(0.3f);
    tour.snapshot("tabs and pictures");
    PopUpManager::dispose();
}

void widgetsTour(Tour& tour)
{
    buttons(tour);
    labelsAndShapes(tour);
    tabsAndPictures(tour);
}

}  // namespace desktop
