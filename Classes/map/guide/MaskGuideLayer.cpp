#include "map/guide/MaskGuideLayer.h"

#include "Components/buttons/UIButton3.h"
#include "Components/pictures/UIImage2.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideLayer.h"
#include "map/guide/GuideUI.h"

#include <algorithm>
#include <set>

namespace zav {

using namespace engine;

namespace {

constexpr int kSkip = 9008;
constexpr int kDarkness = 127;  // of 255
constexpr float kPatience = 5;  // seconds
constexpr float kRim = 2;

bool isEmpty(const Rect& rect) { return rect.size.width <= 0 || rect.size.height <= 0; }

Ref<Node> blinkingFrame()
{
    auto frame = make<NineSlice>(getUISpriteFrame("guideBoxFrame"));
    frame->setName("hole");
    frame->run(repeatForever(sequence(tintTo(0.3f, {255, 153, 0}), tintTo(0.3f, {255, 255, 0}))));
    return frame;
}

}  // namespace

MaskGuideLayer::MaskGuideLayer(const std::vector<Hole>& holes) : darkness_(add(make<Shapes>()))
{
    takeTouches(kMaskPriority);
    for (const Hole& hole : holes) openings_.push_back({hole, add(blinkingFrame())});
    followHoles();
    everyFrame(this, "follow", [this](float) {
        if (std::ranges::any_of(openings_, &Hole::isLost, &Opening::hole)) return removeSelf();
        followHoles();
    });
    after(this, kPatience, "dismiss", [this] { offerDismissal(); });
}

bool MaskGuideLayer::isOpenAt(Point onScreen) const
{
    return std::ranges::any_of(openings_,
                               [&](const Opening& one) { return !isEmpty(one.rect) && one.rect.contains(onScreen); });
}

void MaskGuideLayer::showFinger()
{
    auto* finger = add(make<UIImage2>(getUISource("Finger")), openings_.front().rect.center());
    finger->setAnchor({0.15f, 1});
    finger->setName("finger");
    finger->run(repeatForever(progress(1.5f, [=, this](float way) {
        const Point from = openings_.front().rect.center(), to = openings_.back().rect.center();
        finger->setPosition(from + (to - from) * way);
    })));
}

void MaskGuideLayer::followHoles()
{
    for (auto& [hole, frame, rect] : openings_) {
        rect = hole.onScreen();
        frame->setVisible(!isEmpty(rect));
        frame->setSize({rect.size.width + 2 * kRim, rect.size.height + 2 * kRim});
        frame->setPosition(rect.center());
    }
    darken();
}

// The edges of the holes cut the screen into tiles, each of which is open or dark as a whole.
void MaskGuideLayer::darken()
{
    std::set<float> xs{0, size().width}, ys{0, size().height};
    for (const Opening& one : openings_) {
        xs.insert({one.rect.left(), one.rect.right()});
        ys.insert({one.rect.bottom(), one.rect.top()});
    }
    darkness_->clear();
    for (auto left = xs.begin(), right = std::next(left); right != xs.end(); left = right++) {
        for (auto bottom = ys.begin(), top = std::next(bottom); top != ys.end(); bottom = top++) {
            const Rect tile{*left, *bottom, *right - *left, *top - *bottom};
            if (!isOpenAt(tile.center())) darkness_->fill(tile, kBlack, kDarkness);
        }
    }
}

void MaskGuideLayer::offerDismissal()
{
    const auto dismiss = [] {
        if (GuideUI* announcement = GuideUI::live()) return announcement->dismiss();
        GameGuideController::removeMaskBgLayer();
    };
    add(make<UIButton3>(text(kSkip), ButtonStyle::strong, dismiss, kDismissPriority),
        {size().width / 2, size().height * 0.18f});
}

}  // namespace zav
