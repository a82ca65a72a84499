#include "Components/windows/Form.h"

#include "Components/buttons/UIHelpMark.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/io/Json.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Menu.h"

#include <algorithm>

namespace zav {

using namespace engine;

// --- widgets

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

ShaderLabelFX* Form::label(Place place, const std::string& text, const TextLook& look)
{
    auto label = make<ShaderLabelFX>(text, look.fontSize, getLabelColorByType(look.color));
    label->setAnchor(look.anchor);
    if (look.wrapsAt > 0) label->setStringSize({look.wrapsAt, 0});
    return put(place, label);
}

ShaderLabelFX* Form::label(Place place, std::function<std::string()> text, const TextLook& look)
{
    auto* shown = label(place, "", look);
    keepFresh([shown = Weak<ShaderLabelFX>(shown), text = std::move(text)] {
        if (shown) shown->setString(text());
    });
    return shown;
}

// At the window's priority at least: a modal one would take its touches.
UIButton3* Form::button(Place place, const std::string& caption, UIButton3::Tap onTap, const ButtonLook& look)
{
    const int priority = std::min(touchPriority(), UIButton3::kPriority);
    auto* button = put(place, make<UIButton3>(caption, look.style, std::move(onTap), priority));
    if (look.enabledIf)
        keepFresh([shown = Weak<UIButton3>(button), enabledIf = look.enabledIf] {
            if (shown) shown->setEnabled(enabledIf());
        });
    return button;
}

Sprite* Form::picture(Place place, std::string_view frame) { return put(place, make<Sprite>(getUISpriteFrame(frame))); }

NineSlice* Form::box(Rect place, std::string_view frame)
{
    return put(place.center(), make<NineSlice>(getUISpriteFrame(frame), place.size));
}

void Form::helpMark(Place place, const std::vector<std::string>& paragraphs)
{
    auto mark = make<Sprite>(getUISpriteFrame("helper_mark"));
    auto area = make<Node>();
    area->setSize(mark->size() * 0.5f);  // a finger needs more room than the picture takes
    area->add(mark, area->size().center())->setScale(0.3f);
    auto item = make<MenuItem>(area, nullptr, nullptr, [=] { PopUpManager::addPopUp(make<UIHelpMark>(paragraphs)); });
    item->setName("help");
    put(place, make<Menu>(Menu::Items{item}, std::min(touchPriority(), Menu::kPriority)));
}

// --- what changes

void Form::keepFresh(std::function<void()> show)
{
    show();
    shows_.push_back(std::move(show));
}

void Form::refresh()
{
    for (const auto& show : std::vector(shows_)) show();  // one may add to them
}

void Form::refreshOn(std::string_view notification)
{
    observe(this, notification, [this] { refresh(); });
}

// --- where it stands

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
    log("The layout lacks %s", std::string(name).c_str());
    auto* missing = body().add(make<Widget>(Json()));
    missing->setName(std::string(name));
    return *missing;
}

}  // namespace zav
