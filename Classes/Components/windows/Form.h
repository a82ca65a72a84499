#pragma once
// What windows, panels and rows are written with: one line a widget.
//
//     useSheet("guild");
//     label({24, 140}, [] { return text(kFunds, g_FamilyData.funds()); });
//     label({24, 112}, text(kHint), {.color = kYellowText, .fontSize = 8});
//     countdown({24, 90}, [] { return g_FamilyData.nextGift().left(); });
//     button({160, 32}, text(kGive), [] { g_FamilyData.CmdDonate(kGift); }, {.waitsFor = 604});
//     refreshOn(kGuildChanged);
//
// What is given as a function shows now, and again after every refresh(). A page or a row needs no class of its own:
// `auto row = make<Form>(Size{200, 30}); row->label(...);`
#include "Components/buttons/UIButton3.h"
#include "Components/buttons/Usable.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Menu.h"
#include "engine/ui/Widget.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class EditBox;
}

namespace zav {

inline constexpr std::string_view kWindowOpened = "NOTE_UIWINDOW_CREATECOMPLETE";
inline constexpr std::string_view kWindowClosed = "NOTE_UIWINDOW_REMOVED";

struct TextLook {
    ColorStyle color = kWhiteText;
    float fontSize = 10;
    engine::Point anchor = {0, 0.5f};
    float wrapsAt = 0;  // points; 0: one line
    float widest = 0;   // points; a longer line is drawn smaller. 0: any length
    float highest = 0;  // points, where it wraps; with more lines its letters are smaller. 0: any height
};
inline constexpr TextLook kCentredText{.anchor = kCentred};

struct ButtonLook {
    ButtonStyle style = ButtonStyle::strong;
    std::function<bool()> enabledIf = {};
    uint16_t waitsFor = 0;  // the code of the request that it leads to: off from the sending until any reply
};

// Where the line goes on: label(rightOf(caption), value).
inline engine::Point rightOf(const engine::Node* node, float gap = 2)
{
    return {node->bounds().right() + gap, node->position().y};
}

class Form : public engine::Layer {
public:
    Form() = default;  // as large as the screen
    explicit Form(engine::Size size) { setSize(size); }

    // A point, or a widget of the layout file by its name. In there the anchor of what is put says where: {0, 0.5f} is the
    // middle of the left side.
    struct Place {
        Place(engine::Point at) : at(at) {}
        Place(float x, float y) : at(x, y) {}
        Place(const char* widget) : widget(widget) {}
        engine::Point at;
        const char* widget = nullptr;
    };
    using Text = std::function<std::string()>;

    template <class T>
    T* put(Place place, engine::Ref<T> node)
    {
        putNode(place, node.get());
        return node.get();
    }

    // --- texts
    ShaderLabelFX* label(Place place, const std::string& text, const TextLook& look = {});
    ShaderLabelFX* label(Place place, Text text, const TextLook& look = {});
    // In "Fonts/FONT.fnt", centred on its place.
    engine::BitmapLabel* bitmapLabel(Place place, const std::string& text, std::string_view font);
    engine::BitmapLabel* bitmapLabel(Place place, Text text, std::string_view font);
    // Keeps itself up to date, as "01:02:05" or in the given words, and refreshes the form when it reaches 0.
    ShaderLabelFX* countdown(Place place, std::function<unsigned()> secondsLeft, const TextLook& look = {},
                             std::function<std::string(unsigned seconds)> words = {});
    engine::EditBox* editBox(Place place, engine::Size size);  // to type into; centred on its place

    // --- buttons
    UIButton3* button(Place place, const std::string& caption, UIButton3::Tap onTap, const ButtonLook& look = {});
    // Centred on its place and named after its frame. Without a pressed frame ("") it darkens; disabled it is grey.
    engine::MenuItem* pictureButton(Place place, std::string_view frame, std::string_view pressedFrame,
                                    engine::MenuItem::Tap onTap, const Usable& usable = {});
    void closeButton(Place place, engine::MenuItem::Tap onTap);  // a cross, named "close"
    // Any node, centred on its place.
    engine::MenuItem* touchable(Place place, engine::Ref<engine::Node> picture, engine::MenuItem::Tap onTap,
                                engine::Ref<engine::Node> pressed = {});
    void helpMark(Place place, const std::vector<std::string>& paragraphs);  // a small "?" that opens a UIHelpMark
    void helpButton(Place place, std::function<void()> onTap);               // the same with something else behind it

    // --- pictures
    engine::Sprite* picture(Place place, std::string_view frame);
    engine::NineSlice* box(engine::Rect place, std::string_view frame);

    // --- a layout file
    engine::Widget& layOut(const std::string& file);  // its widgets, at the origin
    engine::Widget& widget(std::string_view name);    // an update may bring a file that lacks it: shows nothing then
    engine::Widget& widgetText(std::string_view name, Text text);
    engine::Widget& widgetTap(std::string_view name, engine::Callback<engine::Widget> onTap, const Usable& usable = {});

    // --- what changes
    void refresh();
    void refreshOn(std::string_view notification);
    // Of the hero, VIP levels too. It rests then: his prices and rights are others now.
    void refreshOnNewLevel();
    void keepFresh(std::function<void()> show);  // calls it now, and on every refresh()
    // A part that is emptied and drawn anew, now and on every refresh(). Its places count from `origin`.
    void redrawn(engine::Point origin, std::function<void(Form& part)> draw);
    void showIf(engine::Node* node, std::function<bool()> isShown);

    // --- for as long as it lives
    void useSheet(const std::string& name);       // "UI/NAME.plist", see core/ui/HeldSheet.h
    void useSheetLater(const std::string& name);  // a worker reads it: for what does not show at once
    void countAsWindow();                         // in UIWindow2::refrenceIndex, as the full-screen windows do

protected:
    void setOrigin(engine::Point at);  // of the layer's own points: from here on all places count from this one

private:
    void putNode(const Place& place, engine::Node* node);
    engine::MenuItem* putItem(const Place& place, engine::Ref<engine::MenuItem> item);
    template <class T, class F>
    T* keepShowing(T* node, F show);
    template <class Control>
    Control* keepUsable(Control* control, const Usable& usable);
    engine::Node& body() { return body_ ? *body_ : *this; }

    engine::Node* body_ = nullptr;  // stands at the origin
    engine::Widget* layout_ = nullptr;
    std::vector<std::function<void()>> shows_;
    std::vector<std::shared_ptr<const void>> held_;
};

}  // namespace zav
