#pragma once
// The hero or another player.
#include "map/figures/IRoleBaseView.h"

namespace zav {

// The hero has entered a cell; the value is that RoleWalkPoint.
inline constexpr std::string_view kHeroMoves = "note_player_moving";
inline constexpr std::string_view kHeroArrives = "note_walk_over";

enum class RoleEffectType { takeTask = 1, finishTask };

class RoleView : public IRoleBaseView {
public:
    RoleView();
    static RoleView* createRoleView(engine::Node* parent);

    bool isHero = false;  // to be set before the record
    void setPlayerVO(const RoleBaseVO& player);
    void changeFamilyName(bool show, const std::string& name);
    void changePos(int x, int y);  // puts it on a cell, standing
    void setPraticeState(bool practises);
    void stopWalking() override;

    void playEffect(RoleEffectType type);
    void addExpEffect(int experience);
    void addNinjiaroadPointEffect(int points);
    void addIconNode(engine::Ref<engine::Node> icon);

    void onExit() override;

private:
    void setPosXY(engine::Point point) override;
    void headFor(RoleWalkPoint cell) override;
    void showGain(const std::string& text);

    engine::Weak<engine::Node> family_;
    int pendingExperience_ = 0;
};

}  // namespace zav
