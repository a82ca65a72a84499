#pragma once
#include "core/data/Records.h"

namespace zav {

// Who a story means by a number: 0 is the hero, any other an NPC. One whom the table lacks has no name and no model.
RoleBaseVO plotActor(int id);

}  // namespace zav
