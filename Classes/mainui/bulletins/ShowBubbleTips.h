#pragma once
// One notice of the owl: a title, a few lines, OK, and for some kinds a button that leads to what it speaks of.
#include "Components/windows/TouchPanel.h"
#include "core/ui/Aside.h"
#include "core/ui/LiveWindow.h"
#include "mainui/bulletins/composeBulletin.h"

namespace zav {

class ShowBubbleTips : public LiveWindow<ShowBubbleTips, TouchPanel>, public Aside {
public:
    explicit ShowBubbleTips(const bubbleInfo& bubble, uint32_t bulletinId = 0);

    const uint32_t bulletinId;

private:
    float addLines(const bubbleInfo& bubble);
    void addButtons(const bubbleInfo& bubble);
    void confirm();
};

}  // namespace zav
