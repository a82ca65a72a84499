#pragma once
// The support page of the system window: the player's questions with their answers, and the sheet for a new one.
#include "Components/windows/Form.h"

namespace zav {

class RowList;

inline constexpr int kFeedbackIcon = 2;  // of its toasts

class BugReportLayer : public Form {
public:
    BugReportLayer();

private:
    void showQuestions();

    RowList* questions_;
};

}  // namespace zav
