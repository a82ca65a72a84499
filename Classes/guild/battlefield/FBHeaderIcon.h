#pragma once
// A fighter of the battlefield: his head with his level, his name, his power. Its place is the middle of its upper edge.
#include "Components/windows/Form.h"

namespace zav {

struct FightRoleInfo;

class FBHeaderIcon : public Form {
public:
    static constexpr engine::Size kFrame{45, 45};

    // With a tap the frame is a button.
    explicit FBHeaderIcon(const FightRoleInfo& fighter, std::function<void()> onTap = {});
};

}  // namespace zav
