#pragma once
// The card that announces a newly opened esoteric art. Its icon leads to the art.
#include "partner/NewsCard.h"

namespace zav {

class UIEsoOpenTip : public NewsCard {
public:
    explicit UIEsoOpenTip(uint8_t artId);
    static void announceNewArt();  // over the main screen, if there is a new art

    void close() override;
};

}  // namespace zav
