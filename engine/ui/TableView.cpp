#include "engine/ui/TableView.h"

#include <algorithm>
#include <cmath>

namespace engine {

TableView::TableView(Size view, Source source) : ScrollView(view, {}, Scroll::vertical), source_(std::move(source))
{
    reload();
    scrollToTop();
}

void TableView::setCount(size_t count)
{
    if (!cells_.empty()) restUnlessTapped();  // others may lie under his finger
    source_.count = count;
    reload();
}

void TableView::reload()
{
    for (auto& [index, cell] : cells_) {
        container()->remove(cell.get());
        unused_.push_back(std::move(cell));
    }
    cells_.clear();
    const float fromTop = offset().y - leastOffset().y;
    setContentSize({source_.cell.width, source_.cell.height * float(source_.count)});
    setOffset(settled({0, leastOffset().y + fromTop}));
}

void TableView::scrolled()
{
    fill();
    ScrollView::scrolled();
}

// Rows count from the top: the upper edge of the content lies at contentSize().height.
void TableView::fill()
{
    const float height = source_.cell.height;
    if (height <= 0) return;
    const float hidden = contentSize().height + offset().y - size().height;  // above the view
    const auto row = [&](float rows) { return size_t(std::clamp(rows, 0.f, float(source_.count))); };
    const size_t first = row(std::floor(hidden / height)), end = row(std::ceil((hidden + size().height) / height));

    for (auto at = cells_.begin(); at != cells_.end();) {
        if (at->first >= first && at->first < end) {
            ++at;
            continue;
        }
        container()->remove(at->second.get());
        unused_.push_back(std::move(at->second));
        at = cells_.erase(at);
    }
    for (size_t i = first; i < end; ++i) {
        if (cells_.contains(i)) continue;
        Ref<Node> old;
        if (!unused_.empty()) {
            old = std::move(unused_.back());
            unused_.pop_back();
        }
        Ref<Node> cell = source_.make(i, old.get());
        cell->setIgnoresAnchor(false);
        cell->setAnchor({0, 0});
        container()->add(cell, {0, contentSize().height - float(i + 1) * height});
        cells_[i] = std::move(cell);
    }
}

Node* TableView::cellAt(size_t index) const
{
    auto at = cells_.find(index);
    return at == cells_.end() ? nullptr : at->second.get();
}

void TableView::touchEnded(const Touch& touch)
{
    const bool tap = follows(touch) && !wasDragged() && isHit(*this, touch.position);
    ScrollView::touchEnded(touch);
    if (!tap || !source_.tapped) return;
    const float y = container()->fromWorld(touch.position).y;
    for (const auto& [index, cell] : cells_) {
        if (y < cell->position().y || y >= cell->position().y + source_.cell.height) continue;
        const auto tapped = source_.tapped;  // it may reload the table
        return tapped(index, *Ref<Node>(cell));
    }
}

}  // namespace engine
