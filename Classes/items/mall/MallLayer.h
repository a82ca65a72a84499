#pragma once
// The gold mall's window: a tab for each sheet that has goods, and a row of their cells that the finger moves.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"
#include "engine/ui/ScrollView.h"

#include <map>

namespace zav {

class MallLayer : public LiveWindow<MallLayer, TouchPanel> {
public:
    MallLayer();

    void ShowInstrestMark();  // after MallData::sheetsWithNews has changed

private:
    void showGoodsOnSale();
    void setTabDisplay();
    void fitTabs(float length);
    void setSheetItems(uint16_t sheet);
    void arrangeGoods();
    void showCells();

    engine::ScrollView* row_;
    std::map<uint16_t, UIButton3*> tabs_;
    uint16_t sheet_ = 0;
    bool filters_ = false;         // he has unticked the box; where a layout has it so at first, all is shown
    std::vector<uint32_t> order_;  // of its goods; a purchase leaves it, so that no other button slips under the finger
    size_t onSale_ = 0;            // on all sheets, when they were last looked at
};

}  // namespace zav
