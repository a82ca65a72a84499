#include "engine/ui/Widget.h"

#include "engine/base/Log.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/io/Json.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Menu.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {
constexpr std::array<std::string_view, 9> kKinds{"panel",    "image",     "label",  "bitmapLabel", "button",
                                                 "checkBox", "textField", "slider", "scrollPanel"};
constexpr float kFontSize = 10, kDragged = 10;  // points; a finger that went further did not tap

Widget::Kind kindOf(const std::string& name)
{
    const auto at = std::ranges::find(kKinds, name);
    if (at == kKinds.end()) logFault("A layout has a widget of the unknown kind '%s'", name.c_str());
    return at == kKinds.end() ? Widget::Kind::panel : Widget::Kind(at - kKinds.begin());
}

Point pointOf(const Json& pair, Point absent = {})
{
    return {float(pair.at(0).number(absent.x)), float(pair.at(1).number(absent.y))};
}
Size sizeOf(const Json& pair) { return {float(pair.at(0).number()), float(pair.at(1).number())}; }

// A frame of a sheet, or all of a file.
Ref<SpriteFrame> frameOf(std::string_view name, std::string_view folder = "")
{
    if (name.empty()) return {};
    if (auto frame = frames().find(name)) return frame;
    auto texture = textures().load(std::string(folder) + std::string(name));
    return texture ? make<SpriteFrame>(texture) : nullptr;
}
Ref<Sprite> spriteOf(const Json& name) { return make<Sprite>(frameOf(name.text(), "UI/")); }
Ref<Node> lookOf(const Json& name) { return name.text().empty() ? nullptr : Ref<Node>(spriteOf(name)); }

Ref<NineSlice> sliceOf(const Json& d)
{
    const Json& middle = d["middle"];
    std::optional<Rect> part;
    if (middle.size() == 4) part = Rect(pointOf(middle), {float(middle.at(2).number()), float(middle.at(3).number())});
    return make<NineSlice>(frameOf(d["picture"].text(), "UI/"), Size{}, part);
}
Ref<Node> pictureOf(const Json& d) { return d.has("middle") ? Ref<Node>(sliceOf(d)) : Ref<Node>(spriteOf(d["picture"])); }

Ref<Node> textOf(const Json& d)
{
    const std::string text = layoutText(d["name"].text(), d["text"].text()), align = d["align"].text();
    const Align side = align == "right" ? Align::right : align == "center" ? Align::center : Align::left;
    const Size box = sizeOf(d["size"]);
    if (d.has("font")) return make<BitmapLabel>(text, "Fonts/" + d["font"].text(), box.width, side);
    auto label = make<Label>(text, float(d["fontSize"].number(kFontSize)));
    label->setAlign(side);
    return label;
}

void setTextOf(Node* node, const std::string& text)
{
    if (auto* label = dynamic_cast<Label*>(node)) label->setText(text);
    if (auto* label = dynamic_cast<BitmapLabel*>(node)) label->setText(text);
    if (auto* box = dynamic_cast<EditBox*>(node)) box->setText(text);
}

Ref<EditBox> editBoxOf(const Json& d)
{
    auto box =
        make<EditBox>(sizeOf(d["size"]), d.has("picture") ? sliceOf(d) : nullptr, float(d["fontSize"].number(kFontSize)), 0);
    box->setPlaceholder(d["placeholder"].text());
    box->setLongest(size_t(std::max<int64_t>(0, d["longest"].integer())));
    box->setHidden(d["hidden"].flag());
    box->setText(d["text"].text());
    return box;
}

Ref<ScrollView> scrollOf(const Json& d)
{
    const std::string direction = d["direction"].text("vertical");
    auto scroll = make<ScrollView>(sizeOf(d["size"]), nullptr,
                                   direction == "both"         ? Scroll::both
                                   : direction == "horizontal" ? Scroll::horizontal
                                                               : Scroll::vertical);
    if (d.has("content")) scroll->setContentSize(sizeOf(d["content"]));
    scroll->scrollToTop();
    return scroll;
}
}  // namespace

Widget::Widget(const Json& d) : kind_(kindOf(d["kind"].text()))
{
    const bool isPanel = kind_ == Kind::panel || kind_ == Kind::scrollPanel;
    setName(d["name"].text());
    if (d.has("size")) asked_ = sizeOf(d["size"]);
    makePart(d);
    fit();

    setPosition(pointOf(d["at"]));
    setAnchor(pointOf(d["anchor"], isPanel ? Point{0, 0} : Point{0.5f, 0.5f}));
    setScale(float(d["scale"].number(1)));
    setRotation(float(d["rotation"].number()));
    setTag(int(d["tag"].integer(kNoTag)));
    setVisible(d["visible"].flag(true));
    if (const Json& c = d["color"]; c.size() == 3)
        setColor({uint8_t(c.at(0).integer()), uint8_t(c.at(1).integer()), uint8_t(c.at(2).integer())});
    if (d.has("opacity")) setOpacity(int(d["opacity"].integer()));
    setTouchable(d["touchable"].flag(kind_ >= Kind::button));

    for (const auto& [name, child] : d["children"].members()) inside().add(make<Widget>(child), int(child["z"].integer()));
}

void Widget::makePart(const Json& d)
{
    auto put = [this](auto part) { part_ = add(std::move(part), -1); };
    switch (kind_) {
        case Kind::panel:
            if (d.has("picture")) put(pictureOf(d));
            break;
        case Kind::image:
            put(pictureOf(d));
            break;
        case Kind::label:
        case Kind::bitmapLabel:
            put(textOf(d));
            break;
        case Kind::button:
            put(make<MenuItem>(pictureOf(d), lookOf(d["pressed"]), lookOf(d["disabled"])));
            if (d.has("text")) caption_ = add(textOf(d));
            break;
        case Kind::checkBox:
            put(make<MenuItem>(pictureOf(d), lookOf(d["pressed"]), lookOf(d["disabled"])));
            tick_ = add(spriteOf(d["tick"]));
            setChecked(d["checked"].flag());
            break;
        case Kind::textField:
            put(editBoxOf(d));
            break;
        case Kind::slider:
            put(make<Slider>(spriteOf(d["picture"]), spriteOf(d["fill"]), d.has("thumb") ? spriteOf(d["thumb"]) : nullptr));
            part<Slider>()->setRange(0, 100);
            setPercent(float(d["percent"].number()));
            break;
        case Kind::scrollPanel:
            put(scrollOf(d));
            break;
    }
}

void Widget::fit()
{
    if (!part_) return Node::setSize(asked_.value_or(Size{}));
    if (asked_) {
        const Size natural = part_->size();
        if (auto* label = part<Label>())
            label->setBox(*asked_);
        else if (part<Sprite>() && natural.width > 0 && natural.height > 0)
            part_->setScale(asked_->width / natural.width, asked_->height / natural.height);
        else if (auto* item = part<MenuItem>()) {
            if (auto* slice = dynamic_cast<NineSlice*>(item->picture())) slice->setSize(*asked_);
            item->setSize(*asked_);
        } else if (!part<BitmapLabel>())
            part_->setSize(*asked_);
    }
    Node::setSize(asked_.value_or(part_->size()));
    for (Node* node : {part_, caption_, tick_}) {
        if (!node) continue;
        if (node->ignoresAnchor()) continue;  // a scroll view lies at the corner
        node->setAnchor({0.5f, 0.5f});
        node->setPosition(size().center());
    }
}

Widget* Widget::find(std::string_view name)
{
    return dynamic_cast<Widget*>(
        findNode(this, [&](Node& node) { return node.name() == name && dynamic_cast<Widget*>(&node); }));
}

Node& Widget::inside()
{
    auto* scroll = part<ScrollView>();
    return scroll ? *scroll->container() : *this;
}

void Widget::setText(std::string text)
{
    setTextOf(caption_ ? caption_ : part_, text);
    fit();
}

std::string Widget::text() const
{
    const Node* node = caption_ ? caption_ : part_;
    if (auto* label = dynamic_cast<const Label*>(node)) return label->text();
    if (auto* label = dynamic_cast<const BitmapLabel*>(node)) return label->text();
    if (auto* box = dynamic_cast<const EditBox*>(node)) return box->text();
    return "";
}

void Widget::setPicture(std::string_view frameOrFile)
{
    Node* node = part<MenuItem>() ? part<MenuItem>()->picture() : part_;
    const auto frame = frameOf(frameOrFile);
    if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->setFrame(frame);
    if (auto* slice = dynamic_cast<NineSlice*>(node)) slice->setFrame(frame);
    if (!node && kind_ == Kind::panel) part_ = add(make<Sprite>(frame), -1);
    fit();
}

void Widget::setTouchable(bool touchable)
{
    touchable_ = touchable;
    if (auto* box = part<EditBox>())
        box->setEnabled(touchable);
    else if (auto* slider = part<Slider>())
        slider->setEnabled(touchable);
    else if (touchable && !takesTouches())
        takeTouches(0, !scrollAround(*this));
}

void Widget::onTap(Callback<Widget> f)
{
    onTap_ = std::move(f);
    setTouchable(true);
}

void Widget::setEnabled(bool enabled)
{
    enabled_ = enabled;
    if (auto* item = part<MenuItem>()) item->setEnabled(enabled);
}

void Widget::setChecked(bool checked)
{
    checked_ = checked;
    if (tick_) tick_->setVisible(checked);
}

void Widget::setPercent(float percent)
{
    if (auto* slider = part<Slider>()) slider->setValue(percent);
}

float Widget::percent() const { return part<Slider>() ? part<Slider>()->value() : 0; }

void Widget::setSize(Size size)
{
    asked_ = size;
    fit();
}

void Widget::setColor(Color color)
{
    TouchNode::setColor(color);
    for (Node* node : {part_, caption_})
        if (node) node->setColor(color);
}

void Widget::setOpacity(int opacity)
{
    TouchNode::setOpacity(opacity);
    for (Node* node : {part_, caption_, tick_})
        if (node) node->setOpacity(opacity);
}

// Inside a scroll view the finger may mean to drag: it sees the touch too, and a drag is no tap.
void Widget::onEnter()
{
    if (takesTouches()) takeTouches(touchPriority(), !scrollAround(*this));
    TouchNode::onEnter();
}

bool Widget::isTap(const Touch& touch) const
{
    const ScrollView* scroll = scrollAround(*this);
    return isHit(*this, touch.position) && !(scroll && distance(touch.start, touch.position) > kDragged);
}

void Widget::press(bool pressed)
{
    if (auto* item = part<MenuItem>()) item->setSelected(pressed);
}

bool Widget::touchBegan(const Touch& touch)
{
    if (!touchable_ || !enabled_ || !isHit(*this, touch.position)) return false;
    press(true);
    return true;
}

void Widget::touchMoved(const Touch& touch) { press(isTap(touch)); }

void Widget::touchEnded(const Touch& touch)
{
    press(false);
    const ScrollView* scroll = scrollAround(*this);
    if (!isTap(touch) || !enabled_ || (scroll && scroll->wasDragged())) return;
    if (kind_ == Kind::checkBox) setChecked(!checked_);
    onTap_(*this);
}

void Widget::touchCancelled(const Touch&) { press(false); }

}  // namespace engine
