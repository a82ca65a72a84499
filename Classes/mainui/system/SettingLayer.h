#pragma once
// The settings page of the system window: role and account, sound, how many other players the map shows, and the reset of all
// "don't ask again". What it changes is on the device at once; the game server hears nothing of it.
#include "Components/windows/Form.h"
#include "core/data/NativeUserData.h"

namespace zav {

class SettingLayer : public Form {
public:
    SettingLayer();

private:
    void addRoleCard();
    void addAccount();
    void addPlatformButtons();
    void addSwitch(float x, UserDefaultType setting, const std::string& frame, const std::string& caption);
    void addCrowdSlider();
    void addReset();
    void switchAccoutCallBack();
};

}  // namespace zav
