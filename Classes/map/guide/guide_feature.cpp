// What the tutorial plugs into the game.
#include "core/Feature.h"

namespace zav {

using engine::make;

const Feature& guideFeature()
{
    static const Feature feature{
        .name = "guide",
    };
    return feature;
}

}  // namespace zav
