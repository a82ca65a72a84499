#include "core/ui/PopUpManager.h"

#include "Net/messages/wishes.h"
#include "core/ui/Aside.h"
#include "core/ui/TipsManager.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"

namespace zav {

namespace {
constexpr int kDepth = 4;
constexpr float kSlideSeconds = 0.3f;
constexpr int kDarkness = 127;                      // of 255
constexpr int kComing = 0x1c0e, kLeaving = 0x1eaf;  // tags of the two slides

engine::Point screenWidth() { return {engine::director().size().width, 0}; }

bool isAside(const engine::Node* window) { return dynamic_cast<const Aside*>(window); }

void hasCome(const engine::Node* window)
{
    if (isAside(window)) return;
    endWishByTap();
    engine::closeKeyboardUnder(*window);
}

// While a worker still reads its pictures, it waits out of sight and the scene goes on.
void slideIn(engine::Node* window, engine::Point place, const std::function<void()>& whenIn)
{
    const bool isRead = engine::textures().takeIn();
    window->setPosition(place + screenWidth() * (isRead ? 1 : 2));  // a background may be wider than the screen
    const auto next = engine::call([=] {
        if (!isRead) return slideIn(window, place, whenIn);
        if (whenIn) whenIn();
    });
    window->run(isRead ? engine::sequence(engine::moveTo(kSlideSeconds, place), next) : next)->setTag(kComing);
    window->rest(kSlideSeconds);  // not every one covers
}
}  // namespace

void PopUpManager::initManager(engine::ColorLayer* layer)
{
    layer_ = layer;
    modal_ = false;
}

void PopUpManager::add(engine::Node* window, bool modal, engine::Node* parent, std::function<void()> whenIn)
{
    modal_ = modal;
    if (modal) darken(true);
    if (!parent) parent = layer_.get();
    if (!parent) {
        if (engine::Scene* scene = engine::director().scene()) scene->addChild(window, kDepth);
        return;
    }
    slideIn(window, window->position(), whenIn);
    parent->addChild(window, kDepth);
    hasCome(window);
}

void PopUpManager::addPopUp(bool atOnce, engine::Ref<engine::Node> window)
{
    if (!atOnce) return void(addPopUp(window));
    if (layer_) hasCome(layer_->add(window, kDepth));
}

void PopUpManager::removePopUp(engine::Node* window)
{
    if (!window || !window->parent() || isLeaving(window)) return;
    if (!isAside(window)) endWishByTap();
    window->setShut(true);
    window->stopAction(kComing);
    // By its place more than the screen is wide, so one that stands in the middle leaves upwards.
    auto slide = engine::sequence(engine::moveBy(kSlideSeconds, window->position() + screenWidth()), engine::call([window] {
                                      window->setShut(false);  // somebody may keep it and show it again
                                      window->removeSelf();
                                  }));
    window->run(slide)->setTag(kLeaving);
    modal_ = false;
    darken(false);
}

bool PopUpManager::isLeaving(const engine::Node* window)
{
    for (; window; window = window->parent())
        if (window->action(kLeaving) || !window->life()->alive()) return true;
    return false;
}

bool PopUpManager::isSliding(const engine::Node* window) { return window->action(kComing) || window->action(kLeaving); }

void PopUpManager::removeAllPopUp(const std::function<bool(engine::Node&)>& stays)
{
    TipsManager::removeAllTips();
    if (!layer_) return;
    for (const auto windows = layer_->children(); const engine::Ref<engine::Node>& window : windows)
        if (!stays || !stays(*window)) window->removeSelf();
    modal_ = false;
    darken(false);
}

int PopUpManager::popsCount() { return layer_ ? int(layer_->children().size()) : 0; }

void PopUpManager::darken(bool dark)
{
    if (!layer_) return;
    layer_->setColor(engine::kBlack);
    layer_->setOpacity(dark ? kDarkness : 0);
}

}  // namespace zav
