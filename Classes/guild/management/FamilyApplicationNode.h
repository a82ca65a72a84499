#pragma once
// Who wants to join the guild, six to a page.
#include "Components/windows/Form.h"

namespace zav {

class FamilyApplicationNode : public Form {
public:
    FamilyApplicationNode();

private:
    void showApplicants();

    engine::Node* rows_;
};

}  // namespace zav
