#include "partner/training/UIListCtrl.h"

#include "Components/pictures/DrawnShapes.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr size_t kMostRows = 10, kInColumn = 5;
constexpr Size kRow{215, 40};  // a frame leaves the text of the second column free
constexpr float kTop = 200, kGap = 14, kLeastColumn = 34;
constexpr Color kLine{161, 140, 110};

// The second column starts one row lower than the first.
Point placeOf(size_t row)
{
    return row < kInColumn ? Point{10, kTop - kRow.height * float(row)}
                           : Point{225, kTop - kRow.height * float(row - kInColumn + 1)};
}

Ref<ShaderLabelFX> change(int value)
{
    return make<ShaderLabelFX>((value > 0 ? "+" : "") + std::to_string(value), 10.f, value < 0 ? kRed : kGreen);
}
}  // namespace

UIListCtrl::UIListCtrl()
{
    setSize({200, 225});
    takeTouches(0);
}

void UIListCtrl::AddItem(const std::string& text, int first, int second, int third)
{
    if (rows_.size() >= kMostRows) return;
    const Rect box(placeOf(rows_.size()) - Point{0, 3}, kRow);
    auto* focus = add(make<NineSlice>(getUISpriteFrame("Focus"), kRow), box.center());
    focus->setVisible(false);
    if (rows_.size() + 1 < kMostRows) add(make<Line>(1.f, kRow.width, kLine), box.origin);

    float x = box.left() + 10;
    for (const auto& label : {make<ShaderLabelFX>(text), change(first), change(second), change(third)}) {
        add(label, {x, box.center().y}, 1)->setAnchor({0, 0.5f});
        x += std::max(label->size().width + kGap, kLeastColumn);  // the numbers stand one below the other
    }
    const auto radio = [&](const char* frame) {
        auto* sprite = add(make<Sprite>(getUISpriteFrame(frame)));
        sprite->setPosition(box.right() - 30 - sprite->size().width / 2, box.center().y);
        return sprite;
    };
    radio("RadioBtnBk");
    auto* mark = radio("RadioBtnSel");
    mark->setVisible(false);
    rows_.push_back({focus, mark});
}

void UIListCtrl::ClearAllItems()
{
    removeAll();
    rows_.clear();
    selected_ = -1;
}

void UIListCtrl::SetCurSel(int row)
{
    if (row < 0 || row >= int(rows_.size())) return;
    selected_ = row;
    for (int i = 0; i < int(rows_.size()); ++i) {
        rows_[size_t(i)].focus->setVisible(i == row);
        rows_[size_t(i)].mark->setVisible(i == row);
    }
}

bool UIListCtrl::touchBegan(const Touch& touch)
{
    const Point at = fromWorld(touch.position);
    for (size_t i = 0; i < rows_.size(); ++i) {
        if (!rows_[i].focus->bounds().contains(at)) continue;
        SetCurSel(int(i));
        return true;
    }
    return false;
}

}  // namespace zav
