#pragma once
// An NPC, a monster or the map's exit. Over an NPC stands one thing: the mark of its task, else the sign of its function, else
// its name.
#include "map/figures/IRoleBaseView.h"

namespace zav {

class NPCView : public IRoleBaseView {
public:
    static NPCView* createNPCView(engine::Node* parent);

    void setNPCVO(const NpcVO& npc);
    void changeShowName(const std::string& name);

    void initNPCFunc();               // looks at its tasks again
    void changeTaskState(int state);  // 0: can be taken, 2: to be handed in; any other has no mark
    void clearTaskState();

    void onExit() override;

private:
    float touchHeight() const override;
    bool isSeenAt(engine::Point world) const override;
    void createLabel();
    void setUpNPCFuncIcon();
    void showIcon(engine::Ref<engine::Node> icon, float aboveHead);

    uint32_t npcId_ = 0;
    engine::Weak<engine::Node> icon_;
};

}  // namespace zav
