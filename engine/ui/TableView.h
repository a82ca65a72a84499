#pragma once
// Rows of one size in a scroll view, made when they come into view and used again. Filled from the top.
#include "engine/ui/ScrollView.h"

#include <functional>
#include <map>
#include <vector>

namespace engine {

class TableView : public ScrollView {
public:
    struct Source {
        size_t count = 0;
        Size cell;
        // `old` is a cell that left the view, or null. Give it back filled anew, or make one.
        std::function<Ref<Node>(size_t index, Node* old)> make;
        std::function<void(size_t index, Node& cell)> tapped = {};
    };
    TableView(Size view, Source source);

    void reload();                // fills every cell anew; stays as far from the top as it was, where that still makes sense
    void setCount(size_t count);  // for other rows: reloads, and rests unless a tap asks
    Node* cellAt(size_t index) const;  // null when out of view

    void touchEnded(const Touch&) override;

protected:
    void scrolled() override;

private:
    void fill();
    Source source_;
    std::map<size_t, Ref<Node>> cells_;  // those in view
    std::vector<Ref<Node>> unused_;
};

}  // namespace engine
