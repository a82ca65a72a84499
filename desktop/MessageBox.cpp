#include "desktop/MessageBox.h"

#include "engine/draw/Label.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <climits>

namespace desktop {

using namespace engine;

namespace {

constexpr float kWidth = 260, kEdge = 14;
constexpr Size kButton{80, 26};

class MessageBox : public Layer {
public:
    MessageBox(const std::string& text, const std::string& title)
    {
        takeTouches(INT_MIN);
        add(make<ColorLayer>(kBlack, 120));

        auto caption = make<Label>(title, 15);
        auto body = make<Label>(text, 12);
        body->setBox({kWidth - 2 * kEdge, 0});
        const float height =
            std::min(caption->size().height + body->size().height + kButton.height + 4 * kEdge, size().height - 2 * kEdge);

        auto* panel = add(make<ColorLayer>(Color{250, 246, 236}, 255, Size{kWidth, height}),
                          size().center() - Size{kWidth, height}.center());
        panel->setClip(Rect({}, panel->size()));
        caption->setColor({120, 60, 20});
        panel->add(caption, {kWidth / 2, height - kEdge - caption->size().height / 2});
        body->setColor({60, 50, 40});
        body->setAnchor({0.5f, 1});
        panel->add(body, {kWidth / 2, height - 2 * kEdge - caption->size().height});

        button_ = panel->add(make<ColorLayer>(Color{200, 110, 40}, 255, kButton), {(kWidth - kButton.width) / 2, kEdge});
        button_->add(make<Label>("OK", 13), kButton.center());
    }

    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override
    {
        if (button_->holds(touch.start) && button_->holds(touch.position)) removeSelf();
    }

private:
    Node* button_;
};

}  // namespace

void showMessage(const std::string& text, const std::string& title) { director().overlay().add(make<MessageBox>(text, title)); }

}  // namespace desktop
