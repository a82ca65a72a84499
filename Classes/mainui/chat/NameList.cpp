#include "mainui/chat/NameList.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kRowHeight = 27.5f;

float middleOf(size_t row) { return (float(row) + 0.5f) * kRowHeight; }
}  // namespace

NameList::NameList(Size view, Tap onTap)
    : ScrollView(view, {}, Scroll::vertical), onTap_(std::move(onTap)), rows_(container()->add(make<Node>()))
{
    setContentSize(view);
}

void NameList::refreshLabel(const std::vector<std::string>& names, const std::string& lit)
{
    if (names == names_ && lit == lit_) return;
    if (names != names_ && (touchUnderWay() || !rows_->rests())) {
        namesBefore_ = touchUnderWay() ? names : names_;  // his own tap, on a tab, means that he wants the new ones
        rows_->rest();
    }
    names_ = names;
    lit_ = lit;
    rows_->removeAll();
    for (size_t row = 0; row < names.size(); ++row) {
        const Point middle{viewSize().width / 2, middleOf(row)};
        rows_->add(make<Sprite>(getUISpriteFrame("chatName_normal")), middle);
        if (names[row] == lit) rows_->add(make<Sprite>(getUISpriteFrame("chatName_highLight")), middle)->setName("lit " + lit);
        rows_->add(make<ShaderLabelFX>(names[row], 12), middle, 1);
    }
    setContentSize({viewSize().width, std::max(viewSize().height, float(names.size()) * kRowHeight)});
}

bool NameList::touchBegan(const Touch& touch)
{
    if (!ScrollView::touchBegan(touch)) return false;
    const auto row = size_t(std::max(container()->fromWorld(touch.position).y, 0.f) / kRowHeight);
    const std::vector<std::string>& seen = rows_->rests() ? namesBefore_ : names_;
    pressed_ = row < seen.size() ? seen[row] : "";
    return true;
}

// Somebody may have spoken meanwhile, and the names have moved.
void NameList::touchEnded(const Touch& touch)
{
    const bool isTap = follows(touch) && !wasDragged();
    ScrollView::touchEnded(touch);
    if (!isTap) return;
    if (!shows(touch.position)) return log("不再显示区域内 不处理");

    const auto row = size_t(std::ranges::find(names_, pressed_) - names_.begin());
    if (row == names_.size()) return log("超过列表范围 不处理");
    onTap_(pressed_, container()->toWorld({0, middleOf(row)}).y);
}

}  // namespace zav
