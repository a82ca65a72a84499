#pragma once
// The main screen: what lies over the map for as long as the player is in the world. This class puts the parts together, tells
// them of a new map and opens what their buttons stand for; each part keeps itself up to date.
//
//     RoleBar         the hero's figures and buffs         FunctionIcons   the icons of the towns
//     RoundMenu       the row and column that unfold       ChatStrip       the last lines, the whisper alert
//     Bulletins       marquee, owl and relays
//
// All of it takes touches at priority 0, so that any window comes first. MainUiLayer::live() is null outside the world.
#include "core/ui/LiveWindow.h"
#include "mainui/screen/MainButton.h"

namespace zav {

class ChatStrip;
class FunctionIcons;
class IconButton;
class RoundMenu;

class MainUiLayer : public LiveWindow<MainUiLayer> {
public:
    MainUiLayer();

    void press(MainButton which);  // opens what it stands for
    IconButton& button(MainButton which);
    bool isMenuUnfolded() const;

    // Whether a moving icon has something to offer; at first only activity and first recharge have. It stays over a change of
    // the map. Level and kind of map are looked after here.
    void reloadFuctionMenuStateVertical(MainButton icon, bool isDue);
    bool getFucMenuStateVertical(MainButton icon) const;
    void menuIconJump(MainButton which);  // it blinks until it is pressed
    void menuIconStopJump(MainButton which);
    void setWalkingState(bool isWalking) { isWalking_ = isWalking; }  // on a board: menu and chat have to wait

    // --- until the hero's level or the next map decides anew
    void reloadFuctionMenuStateHorizontal(MainButton icon, bool isDue);  // whether it shows, in towns
    bool getFucMenuStateHorizontal(MainButton icon) const;
    void setHelperVisable(bool isShown);
    void setMenuVisable(bool isShown);  // the round button

    // --- for the guide
    void menuBottomCallBack(MainButton which);  // it is lit until it is pressed; the menu unfolds if it lies there
    void startPlayNoviceBootstrap();
    void makeWayForMenu(bool unfolds);  // the guide's copy of it, or the real one
    void finishPlayNoviceBootstrap();
    void setAchievementPos();

private:
    void addExitButton();
    bool mayInterrupt() const;
    bool stateOf(MainButton icon, bool isListed) const;
    void mapChangeHandler();
    void showMarks();
    void open(MainButton which);

    engine::Node *roleBar_, *taskIcon_, *exit_ = nullptr;
    FunctionIcons* icons_;
    ChatStrip* chat_;
    RoundMenu* menu_;
    bool isWalking_ = false;
};

}  // namespace zav
