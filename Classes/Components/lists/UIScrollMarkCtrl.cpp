#include "Components/lists/UIScrollMarkCtrl.h"

#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kGap = 3;
}

void UIScrollMarkCtrl::SetMarkNum(int pages, float room)
{
    removeAll();
    dots_.clear();
    selected_ = -1;
    const auto frame = getUISpriteFrame("scrollMarkUnSel");
    const float step = (frame ? frame->size().width : 0) + kGap;
    for (int i = 0; i < pages; ++i) dots_.push_back(add(make<Sprite>(frame), {(float(i) - float(pages - 1) / 2) * step, 0}));
    setScale(std::min(1.f, room / (step * float(pages))));
    SetSel(0);
}

void UIScrollMarkCtrl::SetSel(int page)
{
    if (page < 0 || page >= int(dots_.size())) return;
    selected_ = page;
    for (int i = 0; i < int(dots_.size()); ++i) {
        dots_[size_t(i)]->setScale(i == page ? 1 : 0.8f);
        dots_[size_t(i)]->setOpacity(i == page ? 255 : 128);
    }
}

}  // namespace zav
