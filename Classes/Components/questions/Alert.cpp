#include "Components/questions/Alert.h"

#include "Components/questions/SubmitTipWindow3.h"
#include "Components/questions/spendGold.h"
#include "Components/windows/WindowFrame.h"
#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/Aside.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

class AutoFadeTipWindow : public WindowFrame, public Aside {
public:
    AutoFadeTipWindow(const std::string& message, float seconds, int icon)
        : WindowFrame({200, 75}, "", {.panel = "tipPanelBg", .darkness = 0, .priority = -132})
    {
        setName("toast");
        setCovers(Covers::nothing);  // a finger that is down already goes on
        const float middle = panel_.height / 2;
        ShaderLabelFX* words = label({120, middle}, message, kCentredText);
        words->setStringSize({135, 0});
        shrinkToFit(*words, {135, 36});
        label({180, 5}, text(1010, int(seconds)), {.fontSize = 8, .anchor = {1, 0}});
        const auto* sign = picture({30, middle}, "tip_icon" + std::to_string(icon));
        if (sign->frame() && sign->frame()->texture()) sign->frame()->texture()->setSmooth(false);
        after(this, seconds, "over", [this] { close(); });
    }
    // Beside it the finger was meant for something else, where its next tap counts at once. While it slides in, the finger is
    // the second of two quick taps: he has read nothing yet.
    bool touchBegan(const Touch& touch) override
    {
        if (!Rect(director().center() - panel_.center(), panel_).contains(touch.position)) engine::touchCancelled(touch.id);
        if (!PopUpManager::isSliding(this)) close();
        return true;
    }
};

}  // namespace

void Alert::show(const std::string& message, float seconds, int icon, Node* parent)
{
    PopUpManager::addPopUp(make<AutoFadeTipWindow>(message, std::max(seconds, 1.f), icon), false, parent);
}

SubmitTipWindow* Alert::show1(Size panel, const std::string& message)
{
    return PopUpManager::addPopUp(make<SubmitTipWindow>(panel, message));
}

SubmitTipWindow2* Alert::show0(Size panel, const std::string& message, const std::string& key, Node* parent)
{
    return PopUpManager::addPopUp(make<SubmitTipWindow2>(panel, message, key), false, parent);
}

CostGoldWindow* Alert::show2(AlertGoldType type, const AlertParameters& parameters, Node* parent)
{
    using enum AlertGoldType;
    constexpr int kNoGold = 1025, kFirstQuestion = 1026;
    constexpr AlertGoldType kAsked[] = {clearCooldown, buyVigour, buyBloodPill, unsealPosition, raiseSealPosition, refreshSeal,
                                        topSealLevel,  resetCopy, buyChallenge, deleteRole,     unused25};
    const auto* asked = std::ranges::find(kAsked, type);
    if (asked == std::end(kAsked)) return nullptr;
    if (type != deleteRole && hero().gold < parameters.number(0)) {
        show(text(kNoGold), 3, kWarningIcon);
        return nullptr;
    }
    // Also at a price of 0: hence "not asked".
    const auto spend = [=] { carryOut(type == unused25 ? bossRebirth : type, parameters, false); };
    if (type == clearCooldown && NativeUserData::getNativeUserDefaultData(UserDefaultType::askBeforeCooldown) == 0) {
        spend();
        return nullptr;
    }
    const std::string question = text(kFirstQuestion + int(asked - kAsked), parameters[0], parameters[1]);
    return PopUpManager::addPopUp(make<CostGoldWindow>(question, spend), false, parent);
}

SubmitTipWindow3* Alert::show3(AlertGoldType type, const AlertParameters& parameters, Node* parent, Color itemColor)
{
    return PopUpManager::addPopUp(make<SubmitTipWindow3>(type, parameters, itemColor), false, parent);
}

}  // namespace zav
