#pragma once
// The dots under a view with several pages: the bright one is the page that shows.
#include "engine/draw/Sprite.h"

#include <cmath>

namespace zav {

class UIScrollMarkCtrl : public engine::Node {  // its place is the middle of the row
public:
    void SetMarkNum(int pages, float room = INFINITY);  // and shows the first one; a longer row is drawn smaller
    void SetSel(int page);                              // one that is not there changes nothing
    int selected() const { return selected_; }

private:
    std::vector<engine::Sprite*> dots_;
    int selected_ = -1;
};

}  // namespace zav
