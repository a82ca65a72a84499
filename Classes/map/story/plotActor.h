#pragma once
// Who a story means by a number: 0 is the hero, any other an NPC.
#include "core/data/Records.h"

namespace zav {

RoleBaseVO plotActor(int id);  // one whom the table lacks has no name and no model

}  // namespace zav
