#pragma once
// Creates a role: class, gender and name.
#include "Components/windows/Form.h"
#include "engine/ui/EditBox.h"

namespace zav {

inline constexpr std::string_view kRoleCreationLeft = "KWCreateRolePanel_backHandler_notefy";  // he goes back

class ClassCarousel;

class KWCreateRolePanel : public Form {
public:
    KWCreateRolePanel();

    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch& touch) override;  // a swipe over the cards turns them

private:
    void addWelcome();
    void addDescription();
    void addGender(bool female, int caption, engine::Point at);
    void addName();
    void addButtons();

    void showClass();
    void createRole();

    ClassCarousel* carousel_;
    ShaderLabelFX *class_, *trait_;  // what they are good at
    engine::Sprite* genderMark_ = nullptr;
    engine::EditBox* name_;
};

}  // namespace zav
