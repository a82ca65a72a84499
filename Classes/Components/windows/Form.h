#pragma once
// What windows, panels and rows are written with: one line a widget.
//
//     label({24, 140}, [] { return text(kFunds, g_FamilyData.funds()); });
//     label({24, 112}, text(kHint), {.color = 2, .fontSize = 8});
//     button({160, 32}, text(kGive), [] { g_FamilyData.CmdDonate(kGift); });
//     refreshOn(kGuildChanged);
//
// What is given as a function shows now, and again after every refresh().
#include "Components/buttons/UIButton3.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"

#include <functional>
#include <string>

namespace zav {

struct TextLook {
    ColorStyle color = 0;
    float fontSize = 10;
    engine::Point anchor = {0, 0.5f};
    float wrapsAt = 0;  // points; 0: one line
};
struct ButtonLook {
    ButtonStyle style = ButtonStyle::strong;
    std::function<bool()> enabledIf = {};
};

class Form : public engine::Layer {
public:
    void refresh();

protected:
    // A point, or a widget of the layout file by its name. In there the anchor of what is put says where: {0, 0.5f} is the
    // middle of the left side.
    struct Place {
        Place(engine::Point at) : at(at) {}
        Place(float x, float y) : at(x, y) {}
        Place(const char* widget) : widget(widget) {}
        engine::Point at;
        const char* widget = nullptr;
    };
    template <class T>
    T* put(Place place, engine::Ref<T> node)
    {
        putNode(place, node.get());
        return node.get();
    }
    ShaderLabelFX* label(Place place, const std::string& text, const TextLook& look = {});
    ShaderLabelFX* label(Place place, std::function<std::string()> text, const TextLook& look = {});
    UIButton3* button(Place place, const std::string& caption, UIButton3::Tap onTap, const ButtonLook& look = {});
    engine::Sprite* picture(Place place, std::string_view frame);
    engine::NineSlice* box(engine::Rect place, std::string_view frame);
    void helpMark(Place place, const std::vector<std::string>& paragraphs);  // a small "?"

    void keepFresh(std::function<void()> show);  // calls it now, and on every refresh()
    void refreshOn(std::string_view notification);

    void setOrigin(engine::Point at);  // of the layer's own points: from here on all places count from this one
    // The widgets of a layout file, at the origin.
    engine::Widget& layOut(const std::string& file);
    engine::Widget& widget(std::string_view name);  // an update may bring a file that lacks it: shows nothing then

private:
    void putNode(const Place& place, engine::Node* node);
    engine::Node& body() { return body_ ? *body_ : *this; }

    engine::Node* body_ = nullptr;  // stands at the origin
    engine::Widget* layout_ = nullptr;
    std::vector<std::function<void()>> shows_;
};

}  // namespace zav
