#pragma once
// The account's roles side by side, one of which enters the game; above them the game server and the account.
#include "engine/scene/Scene.h"

namespace zav {

inline constexpr std::string_view kNewRoleWanted = "GameSelectRole_CreateRole";

class SelectRoleItemRenderer;

class GameSelectRole : public engine::Layer {
public:
    inline static uint64_t selectedRoleId = 0;  // the one to choose when the cards are built next; 0 = none

    GameSelectRole();
    void initView();  // builds the cards again, after the roles changed
    void refresh();   // the same, and the one that he has chosen stays chosen
    void onExit() override;

private:
    void addTopBar();
    void choose(SelectRoleItemRenderer& card);
    void enterGame();

    engine::Node* cards_;
    engine::Weak<SelectRoleItemRenderer> chosen_;
};

}  // namespace zav
