#include "map/guide/GuideTipLayer.h"

#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "map/guide/BackPlane.h"
#include "map/tasks/TaskController.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kGoThere = 12364;
constexpr uint32_t kShopNpc = 99030007;
constexpr float kScale = 0.5f;
constexpr float kArmedAfter = 1, kPlainSeconds = 2, kOfferSeconds = 7;
}  // namespace

GuideTipLayer::GuideTipLayer(const std::string& words, Offers offers)
    : TouchPanel(0, Claims::ownRect), back_(add(make<BackPlane>(BackPlane::Side::right)))
{
    setBackScale(kScale);
    label({10, 81}, words, {.color = BackPlane::kInk, .fontSize = 8, .anchor = {0, 1}, .wrapsAt = 86, .highest = 46})
        ->setShadow(false);
    after(this, offers == Offers::nothing ? kPlainSeconds : kOfferSeconds, "leave", [this] { removeSelf(); });

    if (offers == Offers::wayToShop) {
        button({52, 21}, text(kGoThere), [this] {
            removeSelf();
            TaskController::walkToNPC(kShopNpc);
        });
        return;
    }
    put({52, 14}, closingHint());
    after(this, kArmedAfter, "arm", [this] { isArmed_ = true; });
}

void GuideTipLayer::setBackScale(float scale)
{
    back_->setScale(scale);
    setSize(BackPlane::kSize * scale);
    setPosition(director().size().width - size().width, 45);
}

bool GuideTipLayer::touchBegan(const Touch& touch)
{
    if (!TouchPanel::touchBegan(touch) && back_->scaleX() != 1) return false;
    if (isArmed_) removeSelf();
    return true;
}

}  // namespace zav
