#pragma once
// A module has opened: the guide announces it, on a touch its icon flies to the button that leads there, and a tap on the icon
// opens it. Some go on with a guide in their own window. When each comes, the tutorial decides (map/guide/Tutorial.h).
#include "core/ui/LiveWindow.h"

namespace engine {
class MenuItem;
}

namespace zav {

class BackPlane;
class MenuCopy;
struct ModuleOpen;
struct ModuleTarget;

class GuideUI : public LiveWindow<GuideUI> {
public:
    static void moduleOpenHandler(int module);  // in place of the one that is shown
    explicit GuideUI(int module);

    void dismiss();   // without opening the module
    void postpone();  // until the next town

    bool touchBegan(const engine::Touch& touch) override;

private:
    enum class Stage { announced, flying, landed };

    void announce(const ModuleOpen& record);
    void sysNoticeCallBack();
    void StartMove();
    void PlayFinished();
    void sparkle(MenuCopy& menu) const;
    void leave();
    void openModule() const;

    const int module_;
    const ModuleTarget* const target_;  // null: no button leads there
    Stage stage_ = Stage::announced;
    BackPlane* panel_;                  // until the flight
    engine::MenuItem* icon_ = nullptr;  // null: there is nothing to announce
};

}  // namespace zav
