#include "Components/buttons/UIBtnNewMark.h"

#include "Components/buttons/LayerMenu.h"

using namespace engine;

namespace zav {

UIBtnNewMark::UIBtnNewMark(const std::string& layout, const std::string& normalName, const std::string& chosenName,
                           MenuItem::Tap onTap)
    : normalName_(normalName + ".png"), chosenName_(chosenName + ".png")
{
    layOut("UIStudio/" + layout + ".ExportJson");
    auto tab = make<MenuItem>(nullptr, nullptr, nullptr, std::move(onTap));
    tab_ = tab.get();
    put("panelBG", make<LayerMenu>(tab));
    setChoise(false);
    setNewMark(false);
    const Size name = widget("spBtnName").size();
    setSize({name.width + 5, name.height + 5});
}

void UIBtnNewMark::setChoise(bool chosen)
{
    tab_->setPictures(make<Sprite>(getUISpriteFrame(chosen ? "btnTab2" : "btnTab1")));
    widget("spBtnName").setPicture(chosen ? chosenName_ : normalName_);
}

}  // namespace zav
