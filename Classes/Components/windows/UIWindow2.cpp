#include "Components/windows/UIWindow2.h"

#include "Components/buttons/FixedMenus.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

namespace {
constexpr int kCloseDepth = 1, kContentDepth = 254, kCoverDepth = 255;
}

// --- how it looks

UIWindow2::UIWindow2(Background)
{
    countAsWindow();
    setCovers(Covers::screen);
    refreshOnNewLevel();
}

UIWindow2::UIWindow2() : UIWindow2(Background::tiles)
{
    tileScreen(*this);
    const Size screen = director().size();
    titleBar_ = add(make<Sprite>(getUISpriteFrame("WndBkTitleBar")));
    titleBar_->setAnchor({0, 0});
    titleBar_->setPosition((screen.width - titleBar_->size().width) / 2, screen.height - 10 - titleBar_->size().height);
    setOrigin(origin());

    addCloseButton();
    const Rect bar = titleBar_->bounds();
    const Size button = closeItem_->size();
    closeItem_->setPosition(bar.right() - 10 - button.width, bar.center().y - button.height / 2);
    addCover();
}

UIWindow2::UIWindow2(std::string_view picture, bool centred) : UIWindow2(Background::picture)
{
    const Size screen = director().size();
    picture_ = add(make<UIImage2>(std::string(picture)), centred ? screen.center() : Point{screen.width / 2, screen.height});
    picture_->setAnchor({0.5f, centred ? 0.5f : 1});
    if (const auto [width, height] = picture_->size(); width > 0 && height > 0)
        picture_->setScale(std::max({1.f, screen.width / width, screen.height / height}));
    setOrigin(origin());

    addCloseButton();
    closeItem_->setPosition(screen.width - 30, screen.height - 30);
    addCover();
}

void UIWindow2::addCloseButton()
{
    auto item = make<MenuItem>(make<Sprite>(getUISpriteFrame("UIWndClose")),
                               make<Sprite>(getUISpriteFrame("UIWndClose_touched")), nullptr, [this] { close(); });
    item->setAnchor({0, 0});
    item->setName("close");
    closeItem_ = item.get();
    add(make<CCCloseMenu>(item), kCloseDepth);
}

void UIWindow2::addCover()
{
    cover_ = add(make<ColorLayer>(Color{0, 10, 50}, 127), kCoverDepth);
    cover_->setCovers(Covers::screen);
    cover_->setVisible(false);
}

void UIWindow2::setTitle(const std::string& key)
{
    if (key.empty() || !titleBar_) return;
    if (title_) return title_->setText(Language::layoutText(key));
    const Rect bar = titleBar_->bounds();
    title_ = add(createBMFontWith(key, "Fonts/titleFnt.fnt"), {bar.left() + 23, bar.center().y});
    title_->setAnchor({0, 0.5f});
}

void UIWindow2::setSkin(std::string_view picture)
{
    if (picture_) picture_->setFile(std::string(picture));
}

void UIWindow2::adjustPos(Node* content)
{
    if (!titleBar_) return;
    const float barHeight = titleBar_->size().height, height = content->size().height, screen = director().size().height;
    const float pixel = screen / director().shownArea().size.height;
    const auto onPixel = [=](float y) { return std::round(y / pixel) * pixel; };  // else the edges would have steps
    const float bottom = onPixel((screen - barHeight + height) / 2);              // of the title bar
    const Point move{0, bottom - titleBar_->position().y};
    for (Node* part : std::initializer_list<Node*>{titleBar_, closeItem_, title_})
        if (part) part->setPosition(part->position() + move);
    content->setPosition(content->position().x, onPixel(bottom - height) + height * content->anchor().y);
}

MoneyBar* UIWindow2::moneyBar(const std::vector<Purse>& purses, float x, float boxWidth)
{
    auto bar = make<MoneyBar>(purses, boxWidth);
    return put({titleBar().left() + x, titleBar().center().y - bar->size().height / 2}, bar);
}

Rect UIWindow2::placeOf(const Node* part) const
{
    return part ? Rect{part->bounds().origin - origin(), part->bounds().size} : Rect{};
}

Point UIWindow2::origin() const
{
    const Size screen = director().size();
    return {std::trunc(screen.width / 2 - 240), std::trunc(screen.height - 320)};
}

// --- coming, going and focus

void UIWindow2::SetFocus(bool focus) { cover_->setVisible(!focus); }

void UIWindow2::close()
{
    bool chatWasOpen = false;
    post(kWindowCloses, chatWasOpen);
    if (chatWasOpen || !cover_->isVisible()) PopUpManager::removePopUp(this);
}

// --- the shops

UIBagParent::UIBagParent() : content_(add(make<Layer>(), kContentDepth)) { content_->setSize({480, 320}); }

}  // namespace zav
