#pragma once
// The help behind a "?": paragraphs on a sheet of paper. The next touch closes it.
//
//     PopUpManager::addPopUp(make<UIHelpMark>(Util::getSubstrString(help, "/w")));
#include "Components/windows/TouchPanel.h"
#include "core/ui/Aside.h"

#include <string>
#include <vector>

namespace zav {

class UIHelpMark : public UIPopupWindow, public Aside {
public:
    explicit UIHelpMark(const std::string& text) : UIHelpMark(std::vector{text}) {}
    explicit UIHelpMark(const std::vector<std::string>& paragraphs) : UIHelpMark({}, paragraphs) {}
    UIHelpMark(const std::vector<std::string>& titles, const std::vector<std::string>& texts);  // a title beside each text

    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
