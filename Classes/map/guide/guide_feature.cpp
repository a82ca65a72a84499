// What the tutorial plugs into the game.
#include "core/Feature.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideTipLayer.h"
#include "map/guide/GuideUI.h"

namespace zav {

using engine::make;

const Feature& guideFeature()
{
    static const Feature feature{
        .name = "guide",
        .windows = {{"guide talk",
                     [] { return make<GuideCommonLayer>(getGuideDes(1), GuideCommonLayer::Stands::inTheMiddle); }},
                    {"guide tip", [] { return make<GuideTipLayer>(getGuideDes(1)); }},
                    {"new module", [] { return make<GuideUI>(1); }}},
    };
    return feature;
}

}  // namespace zav
