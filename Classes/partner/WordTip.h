#pragma once
// A few words beside the finger: a name, or what something gives. The next touch closes it, wherever it lands.
#include "Components/windows/HangingTip.h"

namespace zav {

class WordTip : public HangingTip {
public:
    static void show(engine::Node& window, const std::string& words, engine::Point finger);  // a point of the world
    explicit WordTip(const std::string& words);
};

}  // namespace zav
