#pragma once
// The card that announces a newly opened esoteric art. Its icon leads to the art.
#include "partner/NewsCard.h"

namespace zav {

class UIEsoOpenTip : public NewsCard {
public:
    explicit UIEsoOpenTip(uint8_t artId);
    static void announceNewArt();  // in town, if there is a new art then

    void close() override;
};

}  // namespace zav
