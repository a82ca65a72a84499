#pragma once
// The picture of something to win or to own: a file, a frame, or frames that play.
#include "Components/pictures/UIImage2.h"
#include "core/Feature.h"
#include "core/ui/HeldSheet.h"

namespace zav {

class RewardPicture : public UIImage2 {
public:
    RewardPicture() { setAnchor({0.5f, 0.5f}); }
    explicit RewardPicture(const RewardLook& look) : RewardPicture() { show(look); }
    void show(const RewardLook& look);  // one without a picture shows nothing

private:
    HeldSheet sheet_;  // of the frames that play
};

std::string_view plateOf(int quality);  // the frame that lies under it

}  // namespace zav
