#pragma once
// What an NPC says, and up to five things to do with him: first his tasks, then his functions. A task takes two taps, one for
// its talk and rewards, one to take it or hand it in. What a function does is up to the feature that offers it
// (core/Feature.h).
#include "Components/windows/TouchPanel.h"
#include "core/data/Records.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class DialogLabelItemRenderer;
struct NPCFuncVO;

class DialogPanel : public LiveWindow<DialogPanel, UIPopupWindow> {
public:
    explicit DialogPanel(const NpcVO& npc);  // one that the tables know

private:
    void showFunctionAndTasks();
    void showTask(const TaskVO& task);
    void clearEntries();
    bool hasRoom() const;
    DialogLabelItemRenderer* addEntry(std::function<void()> onTap);
    void onTask(uint32_t id);
    void onFunction(const NPCFuncVO& function);
    void refreshSoon();
    void close() { PopUpManager::removePopUp(this); }

    const ConfigNpcVO& npc_;
    const uint64_t npcUid_;
    ShaderLabelFX* talk_;
    Form* content_;
    engine::Menu* entries_;  // stays, so that a player can tap through a talk
};

}  // namespace zav
