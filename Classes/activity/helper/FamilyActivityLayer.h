#pragma once
// The hub's page of guild activities: a tile for each entry of the server's list, in its order.
#include "activity/helper/HelperLayer.h"

namespace zav {

class FamilyActivityLayer : public HelperPage {
public:
    FamilyActivityLayer();

private:
    void addCover();  // for a hero without a guild
};

}  // namespace zav
