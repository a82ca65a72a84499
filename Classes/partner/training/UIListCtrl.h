#pragma once
// Up to ten rows to choose from, in two columns: a text and three gains or losses each.
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <string>

namespace zav {

class UIListCtrl : public engine::TouchNode {
public:
    UIListCtrl();

    void AddItem(const std::string& text, int first, int second, int third);  // an eleventh is left out
    void ClearAllItems();
    int GetCurSel() const { return selected_; }  // -1: none
    void SetCurSel(int row);                     // one that is not there changes nothing

    bool touchBegan(const engine::Touch&) override;

private:
    struct Row {
        engine::NineSlice* focus;
        engine::Sprite* mark;
    };
    std::vector<Row> rows_;
    int selected_ = -1;
};

}  // namespace zav
