#pragma once
// Explanations over the partner windows, on a sheet of paper in the middle of the screen. A touch beside one hides it, and
// still reaches what lies there, be that a button; one on it reaches nothing. It can be shown again.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

#include <string>
#include <vector>

namespace zav {

class PaperTip : public TouchPanel {
public:
    void close() { setVisible(false); }
    bool touchBegan(const engine::Touch&) override;

protected:
    PaperTip() : TouchPanel(UIButton3::kPriority - 1, Claims::everything, false) { setCovers(engine::Covers::ownRect); }
    void addPaper(engine::Size size);  // and places the tip
};

struct ATTRDES {
    std::string desc, attrname;
};

// What each property of a partner means.
class UIPropertyTips : public LiveWindow<UIPropertyTips, PaperTip> {
public:
    explicit UIPropertyTips(const std::vector<ATTRDES>& rows);
};

// A skill's name and what it does; empty when there is no such skill.
class UISkillTips : public LiveWindow<UISkillTips, PaperTip> {
public:
    explicit UISkillTips(uint32_t skillId);
};

// The small help of several windows: one text, or two below each other. Any touch closes it.
//
//     helpButton({300, 290}, [this] { UIMountainTips::show(this, help); });
class UIMountainTips : public LiveWindow<UIMountainTips, PaperTip> {
public:
    static UIMountainTips* show(engine::Node* window, const std::string& title, const std::string& text = "");

    UIMountainTips(const std::string& title, const std::string& text);
    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
