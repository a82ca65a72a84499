#pragma once
// A list that scrolls: rows of any height, one below the other from the top.
//
//     auto* list = add(make<RowList>(Size{200, 180}), {10, 20});
//     for (const Mail& mail : mails) list->addRow(make<MailRow>(mail), [this, id = mail.id] { open(id); });
//
// When other rows take the place of those that he sees, and no tap of his has brought them, it rests for a moment: a finger may
// be on its way.
// Hundreds of equal rows belong into an engine::TableView, which makes only those in view.
#include "engine/ui/ScrollView.h"

#include <functional>

namespace zav {

class RowList : public engine::ScrollView {
public:
    explicit RowList(engine::Size view, float gap = 0);

    // Below the last one. Its tap counts only where the list shows it, and not when the finger scrolled.
    template <class T>
    T* addRow(engine::Ref<T> row, std::function<void()> onTap = {})
    {
        put(row.get(), std::move(onTap));
        return row.get();
    }
    void addRowOnTop(engine::Ref<engine::Node> row);  // and scrolls up to it
    void clear();                                     // the next rows start at the top again
    size_t count() const { return rows_.size(); }

    void touchEnded(const engine::Touch&) override;

private:
    struct Row {
        engine::Node* node;
        std::function<void()> onTap;
    };
    void put(engine::Node* row, std::function<void()> onTap);

    float gap_;
    engine::Node* top_;  // its place is the upper end of the content; the rows hang from it
    std::vector<Row> rows_;
};

}  // namespace zav
