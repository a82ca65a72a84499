#pragma once
// The window of the helper hub: four tabs over a frame that holds one page at a time.
#include "Components/lists/PagedStrip.h"
#include "Components/windows/UIWindow2.h"
#include "activity/helper/HelperData.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace zav {

class HelperPage;

class HelperLayer : public LiveWindow<HelperLayer, UIWindow2> {
public:
    static constexpr engine::Size kFrame{460, 260};
    static engine::Point frameCorner();  // the lower left one, on the screen

    static void open();  // unless it is
    static void closeLayer();

    HelperLayer();
    static void ask(eHelpTabType tab);  // as a tap on it does
    void show(eHelpTabType tab);        // its page, made anew
    eHelpTabType tab() const { return tab_; }

private:
    void highlight(eHelpTabType tab);

    engine::Node* frame_;
    HelperPage* page_ = nullptr;
    eHelpTabType tab_ = eHelpTabType::none;
    std::map<eHelpTabType, UIButton3*> tabs_;
};

// What lies in the hub's frame. It is as large as the screen, and its places count from the frame's corner.
class HelperPage : public Form {
public:
    int shownPage() const { return strip_ ? strip_->page() : 0; }
    void showPage(int number) const
    {
        if (strip_) strip_->showPage(number);
    }

protected:
    HelperPage() { setOrigin(HelperLayer::frameCorner()); }
    PagedStrip* addPages(int pages, PagedStrip::MakePage makePage);  // of tiles; a swipe turns them

private:
    PagedStrip* strip_ = nullptr;
};

}  // namespace zav
