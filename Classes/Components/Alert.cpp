#include "Components/Alert.h"

#include "Components/ShaderLabelFX.h"
#include "Components/SubmitTipWindow3.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kPriority = -132;

class AutoFadeTipWindow : public Layer {
public:
    AutoFadeTipWindow(const std::string& message, float seconds, int icon)
    {
        const Point centre = director().center();
        auto* background = add(make<NineSlice>(getUISpriteFrame("tipPanelBg"), Size{200, 75}), centre);
        add(make<ShaderLabelFX>(message), centre + Point{20, 0})->setStringSize({135, 36});

        const Rect box = background->bounds();
        auto* countdown = add(make<ShaderLabelFX>(text(1010, int(seconds)), 8), {box.right() - 20, box.bottom() + 5});
        countdown->setAnchor({1, 0});

        auto* picture = add(make<Sprite>(getUISpriteFrame("tip_icon" + std::to_string(icon))), {box.left() + 30, centre.y});
        if (picture->frame() && picture->frame()->texture()) picture->frame()->texture()->setSmooth(false);

        after(this, seconds, "over", [this] { close(); });
        takeTouches(kPriority);
    }
    bool touchBegan(const Touch&) override
    {
        close();
        return true;
    }

private:
    void close()
    {
        unschedule(this, "over");
        PopUpManager::removePopUp(this);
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

SubmitTipWindow3* Alert::show3(AlertGoldType type, const AlertParameters& parameters, Node* parent, Color itemColor)
{
    return PopUpManager::addPopUp(make<SubmitTipWindow3>(type, parameters, itemColor), false, parent);
}

}  // namespace zav
