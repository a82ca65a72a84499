#pragma once
// The rewards of the activity centre: a list of activities on the left, and the page of the chosen one. The server switches
// the sign-in on; the others are those that the scripts declare.
#include "Components/windows/Form.h"

namespace zav {

class RowList;

class DailyAttendance : public Form {
public:
    DailyAttendance();

private:
    void addTab(int tag, const std::string& caption);
    void select(int tag);
    void showPage(int tag, engine::Ref<engine::Node> page);

    RowList* tabs_;
    engine::Node* content_;
    int selected_ = 0, shown_ = 0;  // tags; they differ when a tab has no page
};

}  // namespace zav
