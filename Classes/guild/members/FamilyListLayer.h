#pragma once
// A panel of guilds or members, one row each, of which one is highlighted. Only the rows in view exist.
#include "Components/windows/Form.h"

namespace engine {
class TableView;
}

namespace zav {

class FamilyListLayer : public Form {
public:
    struct Rows {
        std::function<size_t()> count;                      // asked again on every refresh()
        std::function<void(Form& row, size_t index)> fill;  // on its cell, which is kCellHeight high
        std::function<void(size_t index)> tapped = {};
        std::function<void(Form& row)> fillFoot = {};  // a further row under the last one, without a cell
    };
    static constexpr float kCellHeight = 48;

    FamilyListLayer(engine::Size size, Rows rows);  // on the first row

    size_t selected() const { return selected_; }

private:
    engine::Ref<engine::Node> makeRow(size_t index) const;
    void onTap(size_t index);

    const Rows rows_;
    size_t selected_ = 0;
    engine::TableView* table_;
};

}  // namespace zav
