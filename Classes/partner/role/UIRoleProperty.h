#pragma once
// The right part of the role tab that lists all values of the partner shown, as the server told them last.
#include "Components/windows/Form.h"

namespace zav {

class UIRoleProperty : public Form {
public:
    UIRoleProperty();
};

}  // namespace zav
