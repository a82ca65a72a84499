#include "mainui/bulletins/Announcement.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "mainui/oneLine.h"

namespace zav {

using namespace engine;

namespace {
constexpr Size kStrip{200, 15};
constexpr float kPointsPerSecond = 20;
}  // namespace

Announcement::Announcement()
{
    setSize(kStrip);
    setAnchor(kCentred);
    setPosition(director().center().x, director().size().height - 60);
    add(make<NineSlice>(getUISpriteFrame("PropertyBk"), Size{kStrip.width + 8, kStrip.height}), kStrip.center())
        ->setOpacity(220);
    window_ = add(make<Node>());
    window_->setClip(Rect{{}, kStrip});
}

void Announcement::play(const std::string& text)
{
    window_->removeAll();
    auto* label = window_->add(make<ShaderLabelFX>(oneLine(text), 10, getLabelColorByType(kYellowText)),
                               {kStrip.width, kStrip.height / 2});
    label->setAnchor({0, 0.5f});
    const float way = kStrip.width + label->size().width;
    label->run(sequence(moveBy(way / kPointsPerSecond, {-way, 0}), call([] { post(kAnnounceOver); })));
}

}  // namespace zav
