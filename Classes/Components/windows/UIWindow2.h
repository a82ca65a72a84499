#pragma once
// The frame of the full-screen windows: background, title bar, close button, and a cover that greys it while another panel has
// the focus. Nothing under it takes a touch. It refreshes whenever his level or VIP level changes. Places count from the corner
// of a design area of 480 x 320 points.
//
//     class FriendsWindow : public LiveWindow<FriendsWindow, UIWindow2> { ... setTitle("好友"); ... };
//     PopUpManager::addPopUp(make<FriendsWindow>());
#include "Components/pictures/UIImage2.h"
#include "Components/texts/MoneyBar.h"
#include "Components/windows/Form.h"
#include "engine/ui/Menu.h"

#include <string>
#include <string_view>

namespace zav {

// A window closes. An open chat window empties itself and sets the value, a bool.
inline constexpr std::string_view kWindowCloses = "window closes";

class UIWindow2 : public Form {
public:
    UIWindow2();  // a tiled background and a title bar
    // A picture as background, large enough for the screen; it hangs from the top edge or lies in the middle.
    explicit UIWindow2(std::string_view picture, bool centred = false);

    // Windows alive, those that countAsWindow() included. kWindowOpened and kWindowClosed follow its changes.
    inline static int refrenceIndex = 0;

    void setTitle(const std::string& key);  // a layout text
    void setSkin(std::string_view picture);
    void adjustPos(engine::Node* content);  // centres title bar and content together, one below the other
    MoneyBar* moneyBar(const std::vector<Purse>& purses, float x = 130, float boxWidth = 100);  // so far into the title bar

    // As places, like those of label(); empty when the window is of the other kind.
    engine::Rect titleBar() const { return placeOf(titleBar_); }
    engine::Rect background() const { return placeOf(picture_); }

    virtual void close();
    virtual void SetFocus(bool focus);  // false while a panel lies over it: it is greyed, takes no touch and does not close
    virtual void OnAddToParent() {}     // for windows that hold further panels

    bool touchBegan(const engine::Touch&) override { return true; }

protected:
    engine::Point origin() const;  // of a 480 x 320 design area on this screen

private:
    enum class Background { tiles, picture };
    explicit UIWindow2(Background background);
    void addCloseButton();
    void addCover();
    engine::Rect placeOf(const engine::Node* part) const;

    UIImage2* picture_ = nullptr;
    engine::Sprite* titleBar_ = nullptr;
    engine::BitmapLabel* title_ = nullptr;
    engine::MenuItem* closeItem_ = nullptr;
    engine::Layer* cover_ = nullptr;  // shown without the focus
};

// The frame of the shop windows, with a content layer of 480 x 320.
class UIBagParent : public UIWindow2 {
public:
    UIBagParent();

protected:
    engine::Layer* const content_;
};

}  // namespace zav
