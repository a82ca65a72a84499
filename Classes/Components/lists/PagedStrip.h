#pragma once
// Pages side by side, or one below the other, of which a swipe turns one. Each is made when it first comes into view.
//
//     strip_ = put({10, 45}, make<PagedStrip>(Size{245, 220}, 5, [](int page) { return make<BagPage>(page); }));
//     put({132, 30}, strip_->dots());
//     put({5, 155}, strip_->arrow(PagedStrip::back));
//     strip_->onPage([this](int page) { closeTip(); });
//
// It takes touches without swallowing, so a PressRecogniser sees the same finger. Pages out of view are hidden.
#include "engine/ui/ScrollView.h"

#include <functional>
#include <string_view>
#include <vector>

namespace zav {

struct PageRules {
    int first = 0;        // the page that shows at the start
    float swipe = 30;     // points; a longer one turns the page
    float within = 2;     // seconds; a slower one snaps back
    float slide = 0.11f;  // seconds
    engine::Scroll direction = engine::Scroll::horizontal;
};

struct ArrowLook {
    std::string_view frame = "InheritArrowLeft";
    float rotation = 0;      // degrees clockwise that make the frame point to the left
    bool turnsPage = false;  // on a tap; else it only tells whether there is one
};

class PagedStrip : public engine::ScrollView {
public:
    using MakePage = std::function<engine::Ref<engine::Node>(int page)>;  // its places count from the view's lower left corner

    // The first page is made in here.
    PagedStrip(engine::Size view, int pages, MakePage makePage, const PageRules& rules = {});

    static int pagesFor(size_t entries, size_t onPage) { return int((entries + onPage - 1) / onPage); }

    int page() const { return page_; }
    int pages() const { return int(made_.size()); }
    void showPage(int page);  // at once, and it rests unless a tap asks; beyond the ends: the first or the last
    void turnTo(int page) { goTo(page, rules_.slide); }
    void onPage(std::function<void(int page)> f) { onPage_ = std::move(f); }  // after every change, by finger or by code

    // All pages are made anew. It stays on its page if that is still there.
    void setPages(int pages);
    void rebuild() { setPages(pages()); }

    template <class T = engine::Node>
    T* made(int page) const  // null until it was seen
    {
        return page >= 0 && page < pages() ? dynamic_cast<T*>(made_[size_t(page)]) : nullptr;
    }

    // --- what follows the page, to be put anywhere by its middle
    enum Way { back = -1, forth = 1 };
    engine::Ref<engine::Node> dots();                                      // smaller when the row would be longer than the view
    engine::Ref<engine::Node> arrow(Way way, const ArrowLook& look = {});  // grey at the end; named "back" or "forth"

    bool touchBegan(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;
    void touchCancelled(const engine::Touch&) override;

protected:
    void scrolled() override;

private:
    bool isUpright() const { return rules_.direction == engine::Scroll::vertical; }
    float length() const { return isUpright() ? size().height : size().width; }  // of the view
    engine::Point placeOf(int page) const;
    void goTo(int page, float seconds);
    void follow(engine::Node* node, std::function<void()> show);
    void showFollowers();

    struct Follower {
        engine::Weak<engine::Node> node;
        std::function<void()> show;
    };
    const MakePage makePage_;
    const PageRules rules_;
    std::vector<engine::Node*> made_;
    std::vector<Follower> followers_;
    std::function<void(int)> onPage_;
    int page_ = 0;
    int64_t pressedAt_ = 0;
};

}  // namespace zav
