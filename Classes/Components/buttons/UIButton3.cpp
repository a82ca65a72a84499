#include "Components/buttons/UIButton3.h"

#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

namespace {
constexpr float kMargin = 10, kLeastCaption = 48;  // a shorter caption gets the width of the picture
constexpr Color kPressedTint{240, 240, 240};

struct Skin {
    const char *normal, *highlighted, *selected, *disabled;
    Color pressedTint = kWhite;
};
constexpr Skin kSkins[] = {
    {"buttonHighlighted_2A", "buttonHighlighted_2B", "buttonHighlighted_2B", "buttonDisabled_2"},
    {"button_1", "buttonHighlighted_1", "buttonHighlighted_1", "buttonDisabled_1"},
    {"SmallBtn", "SmallBtn", "SmallBtn", "SmallBtn_Disable"},
    {"tipsBtnNormal", "tipsBtnNormal", "tipsBtnNormal", "tipsBtnDisable"},
    {"quitBtnBg_A", "quitBtnBg_B", "quitBtnBg_B", "quitBtnBg_B"},
    {"attendance_unselected", "attendance_selected", "attendance_selected", "attendance_selected"},
    {"TabBk", "TabBkSel", "TabBkSel", "TabBk"},
    {"KW_btn_bg", "KW_btn_bg", "KW_btn_bg", "KW_btn_bg", kPressedTint},
    {"buy_vip_icon", "buy_vip_icon2", "buy_vip_icon2", "buy_vip_icon3", kPressedTint},
    {"achieveBtn1", "achieveBtn2", "achieveBtn2", "achieveBtn3", kPressedTint},
};

Ref<NineSlice> slice(const char* frame) { return make<NineSlice>(getUISpriteFrame(frame)); }
}  // namespace

UIButton3::UIButton3(const std::string& caption, ButtonStyle style, Tap onTap, int priority)
    : Button(make<BitmapLabel>(caption, "Fonts/torvik.fnt"), slice(kSkins[size_t(style)].normal), std::move(onTap), priority)
{
    const Skin& skin = kSkins[size_t(style)];
    setZoomsOnTouch(false);
    setBackground(slice(skin.highlighted), ButtonState::highlighted);
    setBackground(slice(skin.selected), ButtonState::selected);
    setBackground(slice(skin.disabled), ButtonState::disabled);
    background(ButtonState::highlighted)->setColor(skin.pressedTint);
    normalWidth_ = background()->size().width;
    normalHeight_ = background()->size().height;
    pressedHeight_ = background(ButtonState::highlighted)->size().height;

    mark_ = add(make<Sprite>(getUISpriteFrame("intrestMark")), {-5, normalHeight_ + 5}, 1);
    mark_->setAnchor({0, 1});
    mark_->setVisible(false);
    fitCaption();
}

void UIButton3::fitCaption()
{
    const float text = this->caption()->size().width;
    const float width = (text > kLeastCaption ? text : normalWidth_) + kMargin;
    setSize({width, isSelected() ? pressedHeight_ : normalHeight_});
}

void UIButton3::setLabel(const std::string& caption)
{
    setCaptionText(caption);
    fitCaption();
}

void UIButton3::setButtonSelected(bool selected)
{
    setSelected(selected);
    setHighlighted(selected);
    fitCaption();
}

void UIButton3::setExclMark(bool show) { mark_->setVisible(show); }

void UIButton3::Hide()
{
    setEnabled(false);
    setVisible(false);
}

void UIButton3::Show()
{
    setEnabled(true);
    setVisible(true);
}

void UIButton3::setScale(float scale, bool caption)
{
    background()->setScale(scale);
    if (caption)
        this->caption()->setScale(scale);
    else
        for (auto state : {ButtonState::highlighted, ButtonState::selected, ButtonState::disabled})
            background(state)->setScale(scale);
    layOut();
}

void UIButton3::setScaleX(float scale, bool caption)
{
    for (auto state : {ButtonState::normal, ButtonState::highlighted, ButtonState::selected, ButtonState::disabled})
        background(state)->setScale(scale, background(state)->scaleY());
    if (caption) this->caption()->setScale(scale, this->caption()->scaleY());
    layOut();
}

void UIButton3::setScaleY(float scale, bool caption)
{
    for (auto state : {ButtonState::normal, ButtonState::highlighted, ButtonState::selected, ButtonState::disabled})
        background(state)->setScale(background(state)->scaleX(), scale);
    if (caption) this->caption()->setScale(this->caption()->scaleX(), scale);
    layOut();
}

}  // namespace zav
