#pragma once
// A tab from a layout file: its name is a picture in two looks, and a badge tells of something new. The layout has a panel
// "panelBG" for the tab, and the images "spBtnName" and "spBtnNewMark".
//
//     add(make<UIBtnNewMark>("btnNewMark", "tabWares", "tabWaresChosen", [this] { showWares(); }), {20, 40});
#include "Components/windows/Form.h"

namespace zav {

class UIBtnNewMark : public Form {
public:
    // The layout is "UIStudio/LAYOUT.ExportJson"; the names are frames.
    UIBtnNewMark(const std::string& layout, const std::string& normalName, const std::string& chosenName,
                 engine::MenuItem::Tap onTap);

    void setChoise(bool chosen);
    void setNewMark(bool show) { widget("spBtnNewMark").setVisible(show); }

private:
    const std::string normalName_, chosenName_;
    engine::MenuItem* tab_;
};

}  // namespace zav
