#pragma once
// Tells the player something: Alert::show(text(1020)). A toast slides in, stays for a while and takes the touch that closes it.
#include "engine/scene/Node.h"

#include <string>

namespace zav {

class Alert {
public:
    // At least one second. The icon is one of "tip_icon1" to "tip_icon4"; 3 stands beside refusals. Without a parent it goes to
    // the pop-up layer.
    static void show(const std::string& message, float seconds = 3, int icon = 3, engine::Node* parent = nullptr);
};

}  // namespace zav
