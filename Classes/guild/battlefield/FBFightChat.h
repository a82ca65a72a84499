#pragma once
// The guild's chat channel, inside the battlefield.
#include "Components/windows/Form.h"

namespace zav {

class FBFightChat : public Form {
public:
    explicit FBFightChat(engine::Size size);
};

}  // namespace zav
