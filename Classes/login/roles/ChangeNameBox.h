#pragma once
// Asks for a new name for a role. It stays open until the name will do or the player gives up:
//
//     PopUpManager::addPopUp(make<ChangeNameBox>(role.isFemale, [id](const std::string& name) { rename(id, name); }));
#include "Components/windows/WindowFrame.h"
#include "engine/ui/EditBox.h"

#include <functional>
#include <string>

namespace zav {

class ChangeNameBox : public WindowFrame {
public:
    // The names that the dice suggest are for a woman or a man.
    ChangeNameBox(bool female, std::function<void(const std::string& name)> rename);

    void setPromptContent(const std::string& prompt) { prompt_->setString(prompt); }
    void setEditBoxContent(const std::string& name);  // what stands in the field, and comes back when it is emptied
    void setRandomBtnView(bool show) { dice_->setVisible(show); }
    bool getRandomBtnView() const { return dice_->isVisible(); }

private:
    void submit();

    std::function<void(const std::string&)> rename_;
    ShaderLabelFX* prompt_;
    engine::MenuItem* dice_;
    engine::EditBox* name_;
};

}  // namespace zav
