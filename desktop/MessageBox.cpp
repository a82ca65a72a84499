#include "desktop/MessageBox.h"

#include "engine/draw/Label.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <climits>
#include <utility>
#include <vector>

namespace desktop {

using namespace engine;

namespace {

constexpr float kWidth = 260, kEdge = 14;
constexpr Size kButton{80, 26};

struct Choice {
    std::string caption;
    std::function<void()> act = [] {};
};

class MessageBox : public Layer {
public:
    MessageBox(const std::string& text, const std::string& title, const std::vector<Choice>& choices)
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

        float x = (kWidth + kEdge - (kButton.width + kEdge) * float(choices.size())) / 2;
        for (const Choice& choice : choices) {
            Node* button = panel->add(make<ColorLayer>(Color{200, 110, 40}, 255, kButton), {x, kEdge});
            button->add(make<Label>(choice.caption, 13), kButton.center());
            buttons_.emplace_back(button, choice.act);
            x += kButton.width + kEdge;
        }
    }

    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override
    {
        for (const auto& [button, act] : buttons_) {
            if (!button->holds(touch.start) || !button->holds(touch.position)) continue;
            removeSelf();
            return act();
        }
    }

private:
    std::vector<std::pair<Node*, std::function<void()>>> buttons_;
};

}  // namespace

void showMessage(const std::string& text, const std::string& title)
{
    director().overlay().add(make<MessageBox>(text, title, std::vector<Choice>{{"OK"}}));
}

void askQuestion(const std::string& text, const std::string& title, const std::string& yes, std::function<void()> onYes)
{
    director().overlay().add(make<MessageBox>(text, title, std::vector<Choice>{{"Cancel"}, {yes, std::move(onYes)}}));
}

}  // namespace desktop
