#pragma once
// Who has spoken, the latest at the bottom. One name may be lit. In a busy chat they move with every line, and a tap just then
// means who stood there before.
#include "engine/ui/ScrollView.h"

#include <string>
#include <vector>

namespace zav {

class NameList : public engine::ScrollView {
public:
    using Tap = std::function<void(const std::string& name, float worldY)>;
    NameList(engine::Size view, Tap onTap);

    void refreshLabel(const std::vector<std::string>& names, const std::string& lit);

    bool touchBegan(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;

private:
    const Tap onTap_;
    engine::Node* const rows_;
    std::vector<std::string> names_, namesBefore_;
    std::string lit_, pressed_;
};

}  // namespace zav
