#pragma once
// The task icon in the upper right corner of the screen: the face of the NPC to go to, or the copy to clear. A tap walks there.
// The main screen adds it, to a parent that lies at the origin; TaskController feeds it and hides it where it has no use.
#include "core/data/Records.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class CopyTaskMenu : public LiveWindow<CopyTaskMenu, engine::Node> {
public:
    CopyTaskMenu();

    void setTaskVO(const TaskVO* task);  // one that the tables know; null shows nothing
    void setVisibleAndEnabled(bool shown) { setVisible(shown); }
    const TaskVO& getCurrentGuideTask() const { return task_; }  // its id is 0 without one
    static bool isLeadingThrough(uint32_t taskId);               // it shows this task, which is under way
    static void showGuide();                                     // masks all but its place

private:
    void guideToNewStep() const;
    void showNpc(uint32_t npcId);
    void showCopy(uint32_t copyId);
    engine::Node* showButton(engine::Ref<engine::Node> normal, engine::Ref<engine::Node> pressed);
    void showFace(uint32_t modelId);
    void onTap();

    TaskVO task_;
};

}  // namespace zav
