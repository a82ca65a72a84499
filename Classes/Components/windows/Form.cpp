#include "Components/windows/Form.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/windows/UIWindow2.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/ui/HeldSheet.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/io/Json.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr float kCountdownLooks = 0.1f;  // seconds between two looks at the clock
constexpr Color kPressed{190, 190, 190};

// What stretches of a frame, where it isn't the middle third.
std::optional<Rect> middleOf(std::string_view frame)
{
    if (frame == "first_vip_bg" || frame == "second_vip_bg") return Rect{66, 30, 2, 2};
    if (frame == "listBG_normal" || frame == "listBG_highlight") return Rect{16, 16, 2, 2};
    return std::nullopt;
}

struct CountedWindow {
    CountedWindow()
    {
        ++UIWindow2::refrenceIndex;
        post(kWindowOpened);
    }
    ~CountedWindow()
    {
        --UIWindow2::refrenceIndex;
        post(kWindowClosed);
    }
};
}  // namespace

void Form::putNode(const Place& place, Node* node)
{
    if (!place.widget) {
        node->setPosition(place.at);
        return body().addChild(node);
    }
    Widget& holder = widget(place.widget);
    node->setPosition(holder.size().width * node->anchor().x, holder.size().height * node->anchor().y);
    holder.inside().addChild(node);
}

// --- what changes

void Form::keepFresh(std::function<void()> show)
{
    show();
    shows_.push_back(std::move(show));
}

// The node may go before the form does.
template <class T, class F>
T* Form::keepShowing(T* node, F show)
{
    keepFresh([node = Weak<T>(node), show = std::move(show)] {
        if (node) show(*node.get());
    });
    return node;
}

template <class Control>
Control* Form::keepUsable(Control* control, const Usable& usable)
{
    if (usable.waitsFor) offWhileAwaited(control, usable.waitsFor, usable.enabledIf);
    if (usable.enabledIf) keepShowing(control, [usable](Control& shown) { shown.setEnabled(usable.isNow()); });
    return control;
}

void Form::showIf(Node* node, std::function<bool()> isShown)
{
    keepShowing(node, [isShown = std::move(isShown)](Node& shown) { shown.setVisible(isShown()); });
}

void Form::redrawn(Point origin, std::function<void(Form&)> draw)
{
    keepShowing(put(origin, make<Node>()), [draw = std::move(draw)](Node& holder) {
        holder.removeAll();
        draw(*holder.add(make<Form>()));
    });
}

void Form::refresh()
{
    for (const auto& show : std::vector(shows_)) show();  // one may add to them
}

void Form::refreshOn(std::string_view notification)
{
    observe(this, notification, [this] { refresh(); });
}

void Form::refreshOnNewLevel()
{
    for (std::string_view change : {kLevelChanged, kVipLevelChanged})
        observe(this, change, [this] {
            refresh();
            rest();
        });
}

// --- texts

ShaderLabelFX* Form::label(Place place, const std::string& text, const TextLook& look)
{
    auto label = make<ShaderLabelFX>(text, look.fontSize, getLabelColorByType(look.color));
    label->setAnchor(look.anchor);
    const VAlign vertical = look.anchor.y == 1 ? VAlign::top : look.anchor.y == 0 ? VAlign::bottom : VAlign::center;
    if (look.wrapsAt > 0) label->setStringSize({look.wrapsAt, look.highest}, Align::left, vertical);
    if (look.widest > 0) shrinkToWidth(*label, look.widest);
    return put(place, label);
}

ShaderLabelFX* Form::label(Place place, Text text, const TextLook& look)
{
    return keepShowing(label(place, "", look), [text = std::move(text), widest = look.widest](Label& shown) {
        shown.setText(text());
        if (widest > 0) shrinkToWidth(shown, widest);
    });
}

BitmapLabel* Form::bitmapLabel(Place place, const std::string& text, std::string_view font)
{
    return put(place, make<BitmapLabel>(text, getFontByFileName(std::string(font) + ".fnt")));
}

BitmapLabel* Form::bitmapLabel(Place place, Text text, std::string_view font)
{
    return keepShowing(bitmapLabel(place, "", font), [text = std::move(text)](BitmapLabel& shown) { shown.setText(text()); });
}

ShaderLabelFX* Form::countdown(Place place, std::function<unsigned()> secondsLeft, const TextLook& look,
                               std::function<std::string(unsigned)> words)
{
    if (!words) words = [](unsigned seconds) { return Util::getCountdownTimeStr(seconds, true); };
    auto* shown = label(
        place, [=] { return words(secondsLeft()); }, look);
    every(shown, kCountdownLooks, "countdown", [=, this, last = secondsLeft()](float) mutable {
        const unsigned left = secondsLeft();
        if (std::exchange(last, left) == left) return;
        shown->setText(words(left));
        if (left == 0) refresh();
    });
    return shown;
}

EditBox* Form::editBox(Place place, Size size)
{
    auto* box = put(place, make<EditBox>(size, make<NineSlice>(getUISpriteFrame("editBox_bg")), TextLook().fontSize));
    box->setFontColor(kBlack);
    return box;
}

// --- buttons. At the form's priority at least: one that takes touches without covering would take theirs.

UIButton3* Form::button(Place place, const std::string& caption, UIButton3::Tap onTap, const ButtonLook& look)
{
    const int priority = std::min(touchPriority(), UIButton3::kPriority);
    auto* button = put(place, make<UIButton3>(caption, look.style, std::move(onTap), priority));
    return keepUsable(button, {look.enabledIf, look.waitsFor});
}

MenuItem* Form::putItem(const Place& place, Ref<MenuItem> item)
{
    put(place, make<Menu>(Menu::Items{item}, std::min(touchPriority(), Menu::kPriority)));
    return item.get();
}

MenuItem* Form::touchable(Place place, Ref<Node> picture, MenuItem::Tap onTap, Ref<Node> pressed)
{
    return putItem(place, make<MenuItem>(std::move(picture), std::move(pressed), nullptr, std::move(onTap)));
}

MenuItem* Form::pictureButton(Place place, std::string_view frame, std::string_view pressedFrame, MenuItem::Tap onTap,
                              const Usable& usable)
{
    const auto normal = getUISpriteFrame(frame);
    auto pressed = make<Sprite>(pressedFrame.empty() ? normal : getUISpriteFrame(pressedFrame));
    if (pressedFrame.empty()) pressed->setColor(kPressed);
    auto* item = putItem(place, make<MenuItem>(make<Sprite>(normal), pressed, make<GraySprite>(normal), std::move(onTap)));
    item->setName(std::string(frame));
    return keepUsable(item, usable);
}

void Form::closeButton(Place place, MenuItem::Tap onTap)
{
    pictureButton(place, "UIWndClose", "UIWndClose_touched", std::move(onTap))->setName("close");
}

void Form::helpMark(Place place, const std::vector<std::string>& paragraphs)
{
    helpButton(place, [=] { PopUpManager::addPopUp(make<UIHelpMark>(paragraphs)); });
}

void Form::helpButton(Place place, std::function<void()> onTap)
{
    auto mark = make<Sprite>(getUISpriteFrame("helper_mark"));
    auto area = make<Node>();
    area->setSize(mark->size() * 0.5f);  // a finger needs more room than the picture takes
    area->add(mark, area->size().center())->setScale(0.3f);
    touchable(place, area, std::move(onTap))->setName("help");
}

// --- pictures

Sprite* Form::picture(Place place, std::string_view frame) { return put(place, make<Sprite>(getUISpriteFrame(frame))); }

NineSlice* Form::box(Rect place, std::string_view frame)
{
    return put(place.center(), make<NineSlice>(getUISpriteFrame(frame), place.size, middleOf(frame)));
}

// --- a layout file

void Form::setOrigin(Point at) { body_ = add(make<Node>(), at); }

Widget& Form::layOut(const std::string& file)
{
    Ref<Widget> layout = buildLayout(file);
    layout_ = body().add(layout ? layout : make<Widget>(Json()));
    return *layout_;
}

Widget& Form::widget(std::string_view name)
{
    if (Widget* found = layout_ ? layout_->find(name) : nullptr) return *found;
    logFault("The layout lacks %s", std::string(name).c_str());
    auto* missing = body().add(make<Widget>(Json()));
    missing->setName(std::string(name));
    return *missing;
}

Widget& Form::widgetText(std::string_view name, Text text)
{
    return *keepShowing(&widget(name), [text = std::move(text)](Widget& shown) { shown.setText(text()); });
}

Widget& Form::widgetTap(std::string_view name, Callback<Widget> onTap, const Usable& usable)
{
    Widget& tapped = widget(name);
    tapped.onTap(std::move(onTap));
    return *keepUsable(&tapped, usable);
}

// --- for as long as it lives

void Form::useSheet(const std::string& name) { held_.push_back(holdSheet(name)); }

void Form::useSheetLater(const std::string& name)
{
    holdLater(this, getUIByFileName(name), [this](HeldSheet sheet) { held_.push_back(std::move(sheet)); });
}

void Form::countAsWindow() { held_.push_back(std::make_shared<CountedWindow>()); }

}  // namespace zav
