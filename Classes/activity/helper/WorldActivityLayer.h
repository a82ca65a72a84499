#pragma once
// The hub's page of world activities: a tile for each row of the table, with how it stands now.
#include "activity/helper/HelperLayer.h"
#include "activity/helper/HelperMenu.h"

namespace zav {

// The row's name and how its activity stands; "" for a kind or a state that is not known.
std::string worldTileTitle(const stHelperInfo& row, const ACTIVITY_INFO& entry);

class WorldActivityLayer : public HelperPage {
public:
    WorldActivityLayer();

private:
    engine::Ref<engine::Node> makePage(int page);
    void refreshTitle();
    void showGuide(PagedStrip& strip);
    void worldActivityCallBack(const stHelperInfo& row);
    void onQuiz(const ACTIVITY_INFO& entry);

    std::map<const stHelperInfo*, HelperMenu*> tiles_;  // of the pages that were seen
};

}  // namespace zav
