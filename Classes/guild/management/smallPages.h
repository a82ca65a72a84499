#pragma once
// The pages of the guild's management that come down to one button.
#include "Components/windows/Form.h"

namespace zav {

class FamilyTransferScrollView : public Form {  // the leader's place goes to one of the elders
public:
    FamilyTransferScrollView();
};

class FamilyLeaveNode : public Form {
public:
    FamilyLeaveNode();
};

class FamilyLevelUpNode : public Form {
public:
    FamilyLevelUpNode();
};

class FamilyChangeName : public Form {
public:
    FamilyChangeName();
};

}  // namespace zav
