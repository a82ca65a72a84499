#include "Components/questions/SubmitTipWindow.h"

#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

static constexpr float kMargin = 10;

TipWindow::TipWindow(Size panel) : WindowFrame(panel, "", {.panel = "tipPanelBg", .darkness = 0}), centre_(director().center())
{
}

UIButton3* TipWindow::addButton(int captionId, ButtonStyle style, Point at, UIButton3::Tap onTap)
{
    auto* button = add(make<UIButton3>(text(captionId), style, std::move(onTap)), centre_ + at);
    AddTouchControl(button);
    return button;
}

// In the room between the buttons and the upper edge.
void TipWindow::addMessage(const std::string& message, const UIButton3* above)
{
    const float widest = panel_.width - 2 * kMargin;
    auto* label = add(make<ShaderLabelFX>(message));
    if (label->size().width > widest) label->setStringSize({widest, 0});
    label->setPosition(centre_.x, (above->bounds().top() + centre_.y + panel_.height / 2) / 2);
}

void TipWindow::touchCancelled(const Touch& touch)
{
    TouchPanel::touchCancelled(touch);
    close();
}

SubmitTipWindow::SubmitTipWindow(Size panel, const std::string& message) : TipWindow(panel)
{
    auto* ok = addButton(kOkCaption, ButtonStyle::strong, {0, 20 - panel.height / 2}, [this] {
        close();
        post(kTipSubmitted, *this);
    });
    addMessage(message, ok);
}

SubmitTipWindow2::SubmitTipWindow2(Size panel, const std::string& message, std::string key)
    : TipWindow(panel), key(std::move(key))
{
    auto* ok = addButton(kOkCaption, ButtonStyle::strong, {}, [this] {
        post(kQuestionAnswered, *this);
        close();
    });
    auto* cancel = addButton(kCancelCaption, ButtonStyle::quit, {}, [this] { close(); });
    ok->setPosition(centre_ + Point{ok->size().width / 2 + kMargin, -20});
    cancel->setPosition(centre_ - Point{cancel->size().width / 2 + kMargin, 20});
    addMessage(message, ok);
}

CostGoldWindow::CostGoldWindow(const std::string& question, std::function<void()> onOk) : TipWindow({200, 80})
{
    label({100, 65}, question, {.fontSize = 8, .anchor = kCentred, .widest = 180});
    addButton(kOkCaption, ButtonStyle::strong, {40, -20}, [this, onOk = std::move(onOk)] {
        onOk();
        close();
    });
    addButton(kCancelCaption, ButtonStyle::strong, {-40, -20}, [this] { close(); });
}

}  // namespace zav
