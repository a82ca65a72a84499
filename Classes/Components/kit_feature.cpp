// What the common windows plug into the game.
#include "core/Feature.h"

namespace zav {

using engine::make;

const Feature& kitFeature()
{
    static const Feature feature{
        .name = "kit",
    };
    return feature;
}

}  // namespace zav
