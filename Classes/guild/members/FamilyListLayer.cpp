#include "guild/members/FamilyListLayer.h"

#include "engine/ui/TableView.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kMargin = 5, kRowHeight = 50;
}  // namespace

FamilyListLayer::FamilyListLayer(Size size, Rows rows) : Form(size), rows_(std::move(rows))
{
    box({{}, size}, "bgPanel_A");
    const Size view{size.width - 2 * kMargin, size.height - 2 * kMargin};
    table_ = put({kMargin, kMargin},
                 make<TableView>(view, TableView::Source{.cell = {view.width, kRowHeight},
                                                         .make = [this](size_t index, Node*) { return makeRow(index); },
                                                         .tapped = [this](size_t index, Node&) { onTap(index); }}));
    keepFresh([this] { table_->setCount(rows_.count() + (rows_.fillFoot ? 1 : 0)); });
}

Ref<Node> FamilyListLayer::makeRow(size_t index) const
{
    const Size cell{size().width - 2 * kMargin, kCellHeight};
    auto row = make<Form>(cell);
    if (index < rows_.count()) {
        const char* frame = index == selected_ ? "listBG_highlight" : "listBG_normal";
        row->box({{}, cell}, frame);
        rows_.fill(*row, index);
    } else if (rows_.fillFoot) {
        rows_.fillFoot(*row);
    }
    return row;
}

void FamilyListLayer::onTap(size_t index)
{
    if (index >= rows_.count()) return;
    selected_ = index;
    table_->reload();
    if (rows_.tapped) rows_.tapped(index);
}

}  // namespace zav
