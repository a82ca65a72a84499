#pragma once
// A player's portrait on the plate of his class, by the partner template of his role. Its place is its middle.
#include "engine/scene/Node.h"

#include <cstdint>

namespace zav {

engine::Ref<engine::Node> roleHead(uint32_t templateId);  // without a model: the bare plate, and a log line

}  // namespace zav
