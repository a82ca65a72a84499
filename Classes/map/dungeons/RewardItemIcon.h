#pragma once
// The picture of one reward in a small slot, for rows of gifts. Its place is its middle.
#include "Components/pictures/UIImage2.h"

namespace zav {

class RewardItemIcon : public engine::Node {
public:
    RewardItemIcon();
    void setPath(const std::string& path) { picture_->setFile(path); }

private:
    UIImage2* picture_;
};

}  // namespace zav
