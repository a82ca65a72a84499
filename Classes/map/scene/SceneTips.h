#pragma once
// The banner with a map's name: it comes, stays a second and goes.
#include "engine/scene/Node.h"

#include <string>

namespace zav {

class SceneTips : public engine::Node {
public:
    explicit SceneTips(const std::string& text);
};

}  // namespace zav
