#include "login/servers/ServerStateInfoPanel.h"

#include "core/ui/FMLayerWebView.h"
#include "core/ui/UiHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"
#include "login/account/KWBaselayer.h"

namespace zav {

using namespace engine;

// Before the login form, which may open by itself: the web page would cover its buttons until the panel is closed.
static constexpr int kPriority = KWBaselayer::kPriority - 1;
static constexpr Size kPanel{430, 300}, kInner{420, 270};

ServerStateInfoPanel::ServerStateInfoPanel(const std::string& address, bool framed)
{
    takeTouches(kPriority);
    const Point centre = director().center(), corner = centre - kPanel.center(), inner = corner + Point{5, 5};
    add(make<NineSlice>(getUISpriteFrame("bgPanel_B1"), kPanel), centre);
    if (framed) add(make<NineSlice>(getUISpriteFrame("activitypanelbg"), kInner), inner + kInner.center());

    auto close = make<MenuItem>(make<Sprite>(getUISpriteFrame("UIWndClose")),
                                make<Sprite>(getUISpriteFrame("UIWndClose_touched")), nullptr, [this] { removeSelf(); });
    close->setName("close");
    close->setPosition(corner + Point{kPanel.width - 10, kPanel.height - 10});
    add(make<Menu>(Menu::Items{close}, kPriority));

    // A page lies over everything that the game draws: the close button stays clear of it.
    auto* page = add(make<FMLayerWebView>(), framed ? inner + Point{10, 10} : inner);
    page->setSize(framed ? Size{kInner.width - 20, kInner.height - 20} : kInner);
    page->showWebView(address);
}

}  // namespace zav
