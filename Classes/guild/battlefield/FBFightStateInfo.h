#pragma once
// How the battle stands: both guilds, how far the attackers have come, and for their leader the button that attacks.
#include "Components/windows/Form.h"

namespace zav {

class FBFightAnimation;

class FBFightStateInfo : public Form {
public:
    FBFightStateInfo();

private:
    void addCommand();

    FBFightAnimation* animation_;
};

}  // namespace zav
