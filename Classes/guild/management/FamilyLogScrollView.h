#pragma once
// The guild's log, with a tab for each of its three kinds.
#include "Components/windows/Form.h"

namespace engine {
class TableView;
}

namespace zav {

class FamilyLogScrollView : public Form {
public:
    FamilyLogScrollView();  // asks for the first kind

private:
    void addTab(int kind);
    void selectedHandler(int kind);

    int kind_ = 0;
    engine::TableView* lines_;
};

}  // namespace zav
