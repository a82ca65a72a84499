#include "login/account/KWBaselayer.h"

#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {

constexpr uint8_t kDarkness = 127;  // of what lies around the window
// By the window's state
constexpr const char* kTitles[] = {"帐号登录", "帐号登录", "切换帐号", "帐号注册", "帐号绑定", "修改密码", "区服列表"};

}  // namespace

KWBaselayer::KWBaselayer()
{
    takeTouches(kPriority);

    const Point centre = director().center(), corner = centre - kWindow.center();
    add(make<ColorLayer>(kBlack, kDarkness));
    add(make<NineSlice>(getUISpriteFrame("KW_window_bg"), kWindow), centre);
    add(make<Sprite>(getUISpriteFrame("KW_title_barbg")), {centre.x, corner.y + 260});
    title_ = add(createBMFontWith("", "Fonts/btnFnt.fnt"), {centre.x, corner.y + 262});

    auto close = tintedItem("KW_title_close", {255, 200, 100}, [this] { closeHandler(); });
    close->setName("close");
    close->setPosition(corner + Point{405, 255});
    add(make<Menu>(Menu::Items{close}, kPriority));

    elements_ = add(make<Node>(), corner + Point{33, 33});
}

void KWBaselayer::addSelfToParent(Node* parent) { PopUpManager::addPopUp(Ref(this), false, parent); }

void KWBaselayer::setViewState(KWViewState state)
{
    state_ = state;
    title_->setText(state == KWViewState::none ? "" : Language::layoutText(kTitles[int(state)]));
}

void KWBaselayer::closeHandler() { PopUpManager::removePopUp(this); }

Ref<MenuItem> tintedItem(const char* frame, Color pressed, MenuItem::Tap onTap, Size size, std::optional<Rect> middle)
{
    const auto picture = [&] { return make<NineSlice>(getUISpriteFrame(frame), size, middle); };
    auto tinted = picture();
    tinted->setColor(pressed);
    return make<MenuItem>(picture(), tinted, nullptr, std::move(onTap));
}

}  // namespace zav
