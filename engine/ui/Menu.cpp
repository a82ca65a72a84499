#include "engine/ui/Menu.h"

#include "engine/ui/ScrollView.h"

namespace engine {

MenuItem::MenuItem(Ref<Node> normal, Ref<Node> selected, Ref<Node> disabled, Tap onTap) : onTap_(std::move(onTap))
{
    setAnchor({0.5f, 0.5f});
    setPictures(std::move(normal), std::move(selected), std::move(disabled));
}

MenuItem::MenuItem(std::string text, float fontSize, Tap onTap)
    : MenuItem(make<Label>(std::move(text), fontSize), {}, {}, std::move(onTap))
{
}

template <class F>
void MenuItem::eachPicture(const F& f) const
{
    for (const Ref<Node>& picture : {normal_, pressed_, disabled_})
        if (picture) f(*picture);
}

void MenuItem::setPictures(Ref<Node> normal, Ref<Node> selected, Ref<Node> disabled)
{
    eachPicture([this](Node& picture) { remove(&picture); });
    normal_ = std::move(normal);
    pressed_ = std::move(selected);
    disabled_ = std::move(disabled);
    eachPicture([this](Node& picture) {
        picture.setIgnoresAnchor(false);
        picture.setAnchor({0.5f, 0.5f});
        if (opacity() != 255) picture.setOpacity(opacity());
        if (picture.parent() != this) addChild(&picture);
    });
    if (normal_) setSize(normal_->size());
    showState();
}

void MenuItem::setSize(Size size)
{
    Node::setSize(size);
    eachPicture([&](Node& picture) { picture.setPosition(size.center()); });
}

Node* MenuItem::picture() const
{
    if (!enabled_ && disabled_) return disabled_.get();
    return selected_ && pressed_ ? pressed_.get() : normal_.get();
}

void MenuItem::showState()
{
    eachPicture([this](Node& picture) { picture.setVisible(&picture == this->picture()); });
}

void MenuItem::setEnabled(bool enabled)
{
    enabled_ = enabled;
    showState();
}

void MenuItem::setSelected(bool selected)
{
    selected_ = selected;
    showState();
}

void MenuItem::activate()
{
    if (enabled_) onTap_(*this);
}

void MenuItem::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    eachPicture([=](Node& picture) { picture.setOpacity(opacity); });
}

void MenuItem::setColor(Color color)
{
    Node::setColor(color);
    eachPicture([=](Node& picture) { picture.setColor(color); });
}

// --- Menu

Menu::Menu(const Items& items, int priority)
{
    takeTouches(priority);
    for (const Ref<MenuItem>& item : items) add(item);
}

Menu::Items Menu::items() const
{
    Items items;
    for (const Ref<Node>& child : children())
        if (auto* item = dynamic_cast<MenuItem*>(child.get())) items.emplace_back(item);
    return items;
}

void Menu::alignInRow(float gap)
{
    float width = -gap;
    for (const auto& item : items()) width += item->bounds().size.width + gap;
    float x = -width / 2;
    for (const auto& item : items()) {
        float own = item->bounds().size.width;
        item->setPosition(x + own / 2, 0);
        x += own + gap;
    }
}

void Menu::alignInColumn(float gap)
{
    float height = -gap;
    for (const auto& item : items()) height += item->bounds().size.height + gap;
    float y = height / 2;
    for (const auto& item : items()) {
        float own = item->bounds().size.height;
        item->setPosition(0, y - own / 2);
        y -= own + gap;
    }
}

void Menu::setOpacity(int opacity)
{
    Layer::setOpacity(opacity);
    for (const auto& item : items()) item->setOpacity(opacity);
}

void Menu::setColor(Color color)
{
    Layer::setColor(color);
    for (const auto& item : items()) item->setColor(color);
}

MenuItem* Menu::itemAt(Point world) const
{
    const Items all = items();
    for (auto item = all.rbegin(); item != all.rend(); ++item)
        if ((*item)->isEnabled() && isHit(**item, world)) return item->get();
    return nullptr;
}

void Menu::press(MenuItem* item)
{
    if (pressed_ == item) return;
    if (pressed_) pressed_->setSelected(false);
    pressed_ = item;
    if (item) item->setSelected(true);
}

bool Menu::touchBegan(const Touch& touch)
{
    if (!enabled_ || (finger_ && finger_ != touch.id)) return false;
    MenuItem* item = itemAt(touch.position);
    if (!item) return false;
    finger_ = touch.id;
    press(item);
    return true;
}

void Menu::touchMoved(const Touch& touch)
{
    if (finger_ == touch.id && !becameDrag(*this, touch)) press(itemAt(touch.position));
}

void Menu::touchEnded(const Touch& touch)
{
    if (finger_ != touch.id) return;
    MenuItem* item = pressed_.get();
    letGo();
    if (item && enabled_) item->activate();
}

void Menu::touchCancelled(const Touch& touch)
{
    if (finger_ == touch.id) letGo();
}

void Menu::letGo()
{
    press(nullptr);
    finger_.reset();
}

void Menu::onExit()
{
    Layer::onExit();
    letGo();
}

}  // namespace engine
