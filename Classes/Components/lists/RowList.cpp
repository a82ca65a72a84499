#include "Components/lists/RowList.h"

namespace zav {

using namespace engine;

RowList::RowList(Size view, float gap) : ScrollView(view, {}, Scroll::vertical), gap_(gap), top_(container()->add(make<Node>()))
{
    clear();
}

void RowList::clear()
{
    if (count() > 0) restUnlessTapped();
    rows_.clear();
    top_->removeAll();
    top_->setPosition(0, 0);
    setContentSize({size().width, 0});
    scrollToTop();
}

void RowList::put(Node* row, std::function<void()> onTap)
{
    const float height = row->size().height * row->scaleY() + (rows_.empty() ? 0 : gap_);
    const float total = contentSize().height + height;
    row->setIgnoresAnchor(false);
    row->setAnchor({0, 0});
    row->setPosition(0, -total);
    top_->addChild(row);
    rows_.push_back({row, std::move(onTap)});

    setContentSize({size().width, total});
    top_->setPosition(0, total);
    setOffset(offset() - Point{0, height});  // what was in view stays there
}

void RowList::addRowOnTop(Ref<Node> row)
{
    rest();
    const float before = contentSize().height;
    put(row.get(), {});
    for (const Row& other : rows_) other.node->setPosition(other.node->position() - Point{0, contentSize().height - before});
    row->setPosition(0, -row->size().height * row->scaleY());
    scrollToTop();
}

void RowList::touchEnded(const Touch& touch)
{
    const bool isTap = follows(touch) && !wasDragged() && isHit(*this, touch.position);
    ScrollView::touchEnded(touch);
    if (!isTap) return;
    for (const Row& row : rows_) {
        if (!row.onTap || !row.node->isShown() || !row.node->holds(touch.position)) continue;
        const auto onTap = row.onTap;  // may empty the list
        return onTap();
    }
}

}  // namespace zav
