#pragma once
// The small modal question. It closes only through its buttons and answers once:
//
//     UIYesNoMsg::ask(this, {.text = text(12545)}, [this](bool yes, bool) { if (yes) composeAll(); });
#include "Components/windows/WindowFrame.h"
#include "core/ui/Aside.h"
#include "core/ui/LiveWindow.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace zav {

class CheckBox;

struct YesNoMsgUnit {
    std::string text;
    engine::Color color = {};
};

class UIYesNoMsg : public LiveWindow<UIYesNoMsg, WindowFrame>, public Aside {
public:
    struct Question {
        std::string text;
        std::string heading = {};                 // in red; a layout text
        std::vector<YesNoMsgUnit> segments = {};  // coloured, three in a row
        std::optional<bool> checked = {};         // "don't ask again" and whether it is ticked; none: without that box
    };
    using Answer = std::function<void(bool yes, bool checked)>;

    static UIYesNoMsg* ask(engine::Node* parent, const Question& question, Answer answer);  // above everything in the parent
    UIYesNoMsg(const Question& question, Answer answer);

private:
    std::vector<engine::Node*> addSegments(const std::vector<YesNoMsgUnit>& segments);  // its rows
    engine::Node* addCheckBox(bool checked);
    void stack(const std::vector<engine::Node*>& rows, float middle) const;
    void finish(bool yes);

    Answer answer_;
    CheckBox* checkBox_ = nullptr;
};

}  // namespace zav
