#include "engine/ui/EditBox.h"

#include <algorithm>
#include <climits>

namespace engine {

namespace {
constexpr float kMargin = 5;

// Asked before everyone else while the field is open; never claims.
class Elsewhere : public TouchNode {
public:
    explicit Elsewhere(EditBox& box) : box_(box) {}
    bool touchBegan(const Touch& touch) override
    {
        if (!isHit(box_, touch.position)) box_.field().detach();
        return false;
    }

private:
    EditBox& box_;
};

bool isOn(Keyboard keyboard, char c)
{
    const auto among = [c](std::string_view more) { return (c >= '0' && c <= '9') || more.find(c) != more.npos; };
    switch (keyboard) {
        case Keyboard::number:
            return among("-");
        case Keyboard::decimal:
            return among("-.");
        case Keyboard::phone:
            return among("+-*#() ");
        default:
            return true;
    }
}
}  // namespace

class EditBox::Field : public TextField {
public:
    Field(EditBox& box, float fontSize) : TextField("", fontSize), box_(box) {}
    void insertText(std::string_view text) override { box_.type(text); }
    void eraseLast() override
    {
        if (text().empty()) return;
        TextField::eraseLast();
        box_.showEnd();
        box_.events_.changed(box_);
    }
    void onReturn() override
    {
        box_.events_.returned(box_);
        detach();
    }

protected:
    void onAttached() override
    {
        box_.elsewhere_->takeTouches(INT_MIN, false);
        box_.cursor_->run(repeatForever(sequence(delay(0.5f), hide(), delay(0.5f), show())));
        box_.showEnd();
        box_.events_.began(box_);
    }
    void onDetached() override
    {
        box_.elsewhere_->ignoreTouches();
        box_.cursor_->stopActions();
        box_.showEnd();
        box_.events_.ended(box_);
    }

private:
    EditBox& box_;
};

EditBox::EditBox(Size size, Ref<NineSlice> background, float fontSize, int priority)
{
    setAnchor({0.5f, 0.5f});
    setSize(size);
    takeTouches(priority);
    if (background) {
        background->setSize(size);
        add(background, size.center());
    }
    inside_ = add(make<Node>(), {kMargin, 0});
    inside_->setSize({size.width - 2 * kMargin, size.height});
    inside_->setClip(Rect({0, 0}, inside_->size()));
    field_ = inside_->add(make<Field>(*this, fontSize), {0, size.height / 2});
    field_->setAnchor({0, 0.5f});
    cursor_ = inside_->add(make<Shapes>(), {0, size.height / 2});
    elsewhere_ = add(make<Elsewhere>(*this));
    setFontSize(fontSize);
}

void EditBox::setText(std::string text)
{
    field_->setText(std::move(text));
    showEnd();
}

void EditBox::setPlaceholder(std::string text, Color color) { field_->setPlaceholder(std::move(text), color); }

void EditBox::setHidden(bool hidden)
{
    field_->setHidden(hidden);
    showEnd();
}

void EditBox::setFontColor(Color color)
{
    field_->setColor(color);
    cursor_->clear();
    const float height = field_->label().size().height;
    cursor_->fill({0, -height / 2, 1, height}, color);
}

void EditBox::setFontSize(float size)
{
    field_->label().setFontSize(size);
    setFontColor(field_->color());
    showEnd();
}

void EditBox::showEnd()
{
    const bool open = field_->isAttached();
    const float width = text().empty() ? 0 : field_->size().width, room = inside_->size().width - 1;
    field_->setPosition(open ? std::min(0.f, room - width) : 0, field_->position().y);
    cursor_->setPosition(std::min(width, room), field_->position().y);
    cursor_->setVisible(open);
}

void EditBox::type(std::string_view text)
{
    std::string added;
    std::ranges::copy_if(text, std::back_inserter(added), [this](char c) { return isOn(field_->keyboard(), c); });
    if (longest_ > 0) added = firstCharacters(added, longest_ - std::min(longest_, field_->length()));
    if (added.empty()) return;
    setText(this->text() + added);
    events_.changed(*this);
}

bool EditBox::touchBegan(const Touch& touch) { return enabled_ && isHit(*this, touch.position); }

void EditBox::touchEnded(const Touch& touch)
{
    if (enabled_ && isHit(*this, touch.position)) field_->attach();
}

}  // namespace engine
