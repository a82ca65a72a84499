#pragma once
// Where marks are hunted: the hunt bag above, the row of hosts below. A touch on a lit host draws, one on a mark picks it up or
// sells it.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace zav {

struct MarkHostTemplate;
struct Player_Mark;
struct SingleHuntMarkData;

Purse fragmentsPurse();  // for money bars

class UIMarkHunt : public LiveWindow<UIMarkHunt, UIWindow2> {
public:
    UIMarkHunt();
    static void open();  // unless it is

    bool touchBegan(const engine::Touch& touch) override;
    void onExit() override;

private:
    void addHost(const MarkHostTemplate& row, engine::Point at);
    void addOneKeyButtons();
    engine::MenuItem* addWordButton(float x, const std::string& caption, std::function<void()> onTap);
    void addBagIcon();
    void RefreshMarkCtrls();

    void announceDraw(const SingleHuntMarkData& draw);
    void PlayPickUpAnimate(const Player_Mark& mark);
    void PlaySellOutAnimate(const Player_Mark& mark);

    void callUpHost();
    void goToMarkTab();

    Form* huntBag_;
    std::map<int, engine::Node*> hosts_;       // their frames, by number
    std::map<uint64_t, engine::Node*> marks_;  // by uid
};

}  // namespace zav
