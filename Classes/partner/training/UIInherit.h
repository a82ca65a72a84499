#pragma once
// The inheritance window. Above stands the source; below first those who can be his target, and once one is chosen what that
// one would gain. There is no way back to the choice.
#include "Components/questions/UIYesNoMsg.h"
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "partner/training/PlayerInherit.h"

#include <map>

namespace zav {

class CheckBox;

class UIInherit : public LiveWindow<UIInherit, WindowFrame> {
public:
    explicit UIInherit(uint32_t sourceId);

private:
    void addCandidates();
    engine::Ref<engine::Node> makeCandidates(int page);
    void chooseTarget(uint32_t id);
    void addKinds();
    void showTarget();
    InheritKind kind() const;
    void ask();
    std::vector<YesNoMsgUnit> priceToConfirm() const;  // none: it cannot be paid, and the player was told

    const uint32_t sourceId_;
    uint32_t targetId_ = 0;
    std::vector<uint32_t> candidates_;
    std::map<uint32_t, engine::Node*> heads_;     // of the candidates that were seen
    Form* lower_ = nullptr;                       // the candidates, then the target
    CheckBox *gold_ = nullptr, *pill_ = nullptr;  // null until a target is chosen
};

}  // namespace zav
