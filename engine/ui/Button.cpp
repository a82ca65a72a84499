#include "engine/ui/Button.h"

#include "engine/draw/Label.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace engine {

namespace {
constexpr int kZoomTag = 0x5a00;
constexpr float kZoom = 1.1f, kZoomSeconds = 0.05f;
}  // namespace

Button::Button(Ref<Node> caption, Ref<NineSlice> background, Tap onTap, int priority)
{
    setAnchor({0.5f, 0.5f});
    takeTouches(priority);
    setTap(std::move(onTap));
    setBackground(std::move(background));
    setCaption(std::move(caption));
}

template <class F>
void Button::eachPart(const F& f) const
{
    for (const Ref<NineSlice>& background : backgrounds_)
        if (background) f(*background);
    if (caption_) f(*caption_);
}

void Button::setBackground(Ref<NineSlice> background, ButtonState state)
{
    Ref<NineSlice>& place = backgrounds_[size_t(state)];
    if (place) remove(place.get());
    place = std::move(background);
    if (place) add(place, -1);
    layOut();
}

void Button::setCaption(Ref<Node> caption)
{
    if (caption_) remove(caption_.get());
    caption_ = std::move(caption);
    if (caption_) add(caption_);
    layOut();
}

void Button::setCaptionText(const std::string& text)
{
    if (auto* label = dynamic_cast<Label*>(caption_.get())) label->setText(text);
    if (auto* label = dynamic_cast<BitmapLabel*>(caption_.get())) label->setText(text);
    layOut();
}

void Button::setSize(Size size)
{
    asked_ = size;
    layOut();
}

void Button::layOut()
{
    NineSlice* shown = background(state()) ? background(state()) : background();
    Size total;
    auto include = [&](Node& part) {
        Size size = part.bounds().size;
        total = {std::max(total.width, size.width), std::max(total.height, size.height)};
    };
    for (const Ref<NineSlice>& background : backgrounds_)
        if (background) background->setVisible(background == shown);
    if (shown && asked_) shown->setSize(*asked_);
    if (shown) include(*shown);
    if (caption_) include(*caption_);
    Node::setSize(total);
    if (shown) shown->setPosition(total.center());
    if (caption_) caption_->setPosition(total.center());
}

ButtonState Button::state() const
{
    if (!enabled_) return ButtonState::disabled;
    if (highlighted_) return ButtonState::highlighted;
    return selected_ ? ButtonState::selected : ButtonState::normal;
}

void Button::setEnabled(bool enabled)
{
    enabled_ = enabled;
    layOut();
}

void Button::setSelected(bool selected)
{
    selected_ = selected;
    layOut();
}

void Button::setHighlighted(bool highlighted)
{
    highlighted_ = highlighted;
    layOut();
    if (zooms_) zoom(highlighted);
}

void Button::zoom(bool in)
{
    if (in == zoomed_) return;
    if (in && !action(kZoomTag)) rest_ = {scaleX(), scaleY()};
    zoomed_ = in;
    stopAction(kZoomTag);
    const float factor = in ? kZoom : 1;
    run(scaleTo(kZoomSeconds, rest_.x * factor, rest_.y * factor))->setTag(kZoomTag);
}

void Button::setOpacity(int opacity)
{
    TouchNode::setOpacity(opacity);
    eachPart([=](Node& part) { part.setOpacity(opacity); });
}

void Button::setColor(Color color)
{
    TouchNode::setColor(color);
    eachPart([=](Node& part) { part.setColor(color); });
}

bool Button::touchBegan(const Touch& touch)
{
    if (!enabled_ || (finger_ && finger_ != touch.id) || !isHit(*this, touch.position)) return false;
    finger_ = touch.id;
    setHighlighted(true);
    fire(ButtonEvent::down);
    return true;
}

void Button::touchMoved(const Touch& touch)
{
    if (finger_ != touch.id || !enabled_ || becameDrag(*this, touch)) return;
    const bool was = highlighted_, inside = isHit(*this, touch.position);
    if (was != inside) setHighlighted(inside);
    if (inside)
        fire(was ? ButtonEvent::dragInside : ButtonEvent::dragEnter);
    else
        fire(was ? ButtonEvent::dragExit : ButtonEvent::dragOutside);
}

void Button::touchEnded(const Touch& touch)
{
    if (finger_ != touch.id) return;
    const bool inside = isHit(*this, touch.position);
    letGo();
    setHighlighted(false);
    if (enabled_) fire(!inside ? ButtonEvent::upOutside : selected_ ? ButtonEvent::upSelected : ButtonEvent::upInside);
}

void Button::touchCancelled(const Touch& touch)
{
    if (finger_ != touch.id) return;
    letGo();
    setHighlighted(false);
    fire(ButtonEvent::cancel);
}

void Button::onExit()
{
    TouchNode::onExit();
    if (!finger_) return;
    letGo();
    setHighlighted(false);
}

}  // namespace engine
