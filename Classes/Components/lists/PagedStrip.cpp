#include "Components/lists/PagedStrip.h"

#include "Components/lists/UIScrollMarkCtrl.h"
#include "Components/pictures/ShaderSprite.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"
#include "engine/ui/Menu.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr float kLeastTarget = 30;  // points that an arrow gives the finger
constexpr float kUnseen = 0.5f;     // points of a page that may lie in the view through rounding
}  // namespace

PagedStrip::PagedStrip(Size view, int pages, MakePage makePage, const PageRules& rules)
    : ScrollView(view, {}, rules.direction), makePage_(std::move(makePage)), rules_(rules), page_(rules.first)
{
    setPages(pages);
}

// --- pages

void PagedStrip::setPages(int pages)
{
    container()->removeAll();
    made_.assign(size_t(std::max(pages, 0)), nullptr);
    const float many = float(std::max(pages, 1));
    setContentSize(isUpright() ? Size{size().width, size().height * many} : Size{size().width * many, size().height});
    showPage(page_);
}

Point PagedStrip::placeOf(int page) const
{
    return isUpright() ? Point{0, contentSize().height - size().height * float(page + 1)}
                       : Point{size().width * float(page), 0};
}

void PagedStrip::showPage(int page)
{
    const int before = page_;
    goTo(page, 0);
    if (page_ != before) restUnlessTapped();  // a finger on its way was meant for the other page
}

void PagedStrip::goTo(int page, float seconds)
{
    const int before = std::exchange(page_, std::max(std::min(page, pages() - 1), 0));
    stopMoving();  // a page that was swiped takes taps at once
    setOffset(Point{} - placeOf(page_), seconds);
    PagedStrip::scrolled();  // the page that it slides to is there when somebody hears of it
    showFollowers();
    if (page_ != before && onPage_) onPage_(page_);
}

void PagedStrip::scrolled()
{
    for (int i = 0; i < pages(); ++i) {
        const bool shows = i == page_ || (placeOf(i) + offset()).length() < length() - kUnseen;
        if (shows && !made(i)) made_[size_t(i)] = container()->add(makePage_(i), placeOf(i));
        if (Node* page = made(i)) page->setVisible(shows);
    }
    ScrollView::scrolled();
}

// --- the finger

bool PagedStrip::touchBegan(const Touch& touch)
{
    if (!ScrollView::touchBegan(touch)) return false;
    pressedAt_ = tickMilliseconds();
    return true;
}

void PagedStrip::touchEnded(const Touch& touch)
{
    if (!follows(touch)) return;
    ScrollView::touchEnded(touch);
    const float onwards = isUpright() ? touch.position.y - touch.start.y : touch.start.x - touch.position.x;
    if (float(tickMilliseconds() - pressedAt_) > rules_.within * 1000) return goTo(page_, 0);
    turnTo(std::abs(onwards) > rules_.swipe ? page_ + (onwards > 0 ? forth : back) : page_);
}

void PagedStrip::touchCancelled(const Touch& touch)
{
    if (!follows(touch)) return;
    ScrollView::touchCancelled(touch);
    turnTo(page_);
}

// --- dots and arrows

void PagedStrip::follow(Node* node, std::function<void()> show)
{
    show();
    followers_.push_back({node, std::move(show)});
}

void PagedStrip::showFollowers()
{
    std::erase_if(followers_, [](const Follower& follower) { return !follower.node; });
    for (const Follower& follower : followers_) follower.show();
}

Ref<Node> PagedStrip::dots()
{
    auto row = make<UIScrollMarkCtrl>();
    if (isUpright()) row->setRotation(90);
    follow(row.get(), [this, row = row.get()] {
        if (int(row->children().size()) != pages()) row->SetMarkNum(pages(), length());
        row->SetSel(page_);
    });
    return row;
}

Ref<Node> PagedStrip::arrow(Way way, const ArrowLook& look)
{
    auto picture = make<GraySprite>(getUISpriteFrame(look.frame));
    picture->setRotation(look.rotation);
    auto item = make<MenuItem>(picture, nullptr, nullptr, [strip = Weak<PagedStrip>(this), way] {
        if (strip) strip->turnTo(strip->page() + way);
    });
    item->setName(way == back ? "back" : "forth");
    item->setSize({std::max(item->size().width, kLeastTarget), std::max(item->size().height, kLeastTarget)});
    if (way == forth) item->setScale(-1, 1);
    if (isUpright()) item->setRotation(90);
    follow(item.get(), [this, way, picture = picture.get()] { picture->setGray(page_ + way < 0 || page_ + way >= pages()); });
    return look.turnsPage ? Ref<Node>(make<Menu>(Menu::Items{item})) : Ref<Node>(item);
}

}  // namespace zav
