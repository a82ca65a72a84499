#include "core/ui/TipsManager.h"

#include "core/ui/UiHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kPriority = -133;

// Its place is its upper left corner.
class TipsContainer : public Layer {
public:
    TipsContainer(Ref<Node> content, Point upperLeft, Size size) : content(add(std::move(content), 100))
    {
        const Size screen = director().size();
        setSize(size);
        setPosition(std::max(std::min(upperLeft.x, screen.width - size.width), 0.f),
                    std::max(std::min(upperLeft.y, screen.height), size.height));
        takeTouches(kPriority);
    }
    void addBackground()
    {
        auto* background = add(make<NineSlice>(getUISpriteFrame("TipsBk"), size()));
        background->setAnchor({0, 1});
        background->setOpacity(200);
    }
    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch&) override { removeSelf(); }
    void touchCancelled(const Touch&) override { removeSelf(); }

    Node* const content;
};

}  // namespace

void TipsManager::initManager(Node* parent) { parent_ = parent; }

void TipsManager::addTip(Ref<Node> content, Point upperLeft, Size size, bool centred)
{
    if (!parent_) return;
    removeAllTips();
    auto* tip = parent_->add(make<TipsContainer>(std::move(content), upperLeft, size), 0, 0);
    tip->addBackground();
    const Size screen = director().size();
    if (centred) tip->setPosition((screen.width - size.width) / 2, (screen.height + size.height) / 2);
}

void TipsManager::addTipWithNoneBg(Ref<Node> content, Point upperLeft)
{
    if (!parent_) return;
    removeAllTips();
    const Size size = content->size();
    parent_->add(make<TipsContainer>(std::move(content), upperLeft, size), 0, 0);
}

Node* TipsManager::getCurrentShowNode()
{
    auto* tip = parent_ ? parent_->child<TipsContainer>(0) : nullptr;
    return tip ? tip->content : nullptr;
}

void TipsManager::removeAllTips()
{
    if (parent_) parent_->removeAll();
}

}  // namespace zav
