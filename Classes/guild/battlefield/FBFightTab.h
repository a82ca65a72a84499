#pragma once
// The tabs of the battlefield and the page under them: the reports of each arena, the leader's command, the chat.
#include "Components/windows/Form.h"

namespace zav {

class ReportList;

class FBFightTab : public Form {
public:
    static constexpr engine::Size kPage{360, 100};

    FBFightTab();

private:
    enum Tab : uint8_t { firstArena, secondArena, thirdArena, lastArena, chat, command };  // those of arenas by their number

    void drawTabs(Form& strip);
    void choose(Tab tab);
    void listNewReports();
    void onAttackFought();

    Tab current_ = firstArena;
    bool hasChat_, hasCommand_, marksArena_;
    engine::Node* page_;
    ReportList* reports_ = nullptr;  // while an arena's tab is chosen
    size_t reportsSeen_ = 0;         // of all arenas
};

}  // namespace zav
