// The features of the game, one line each.
#include "core/Feature.h"

namespace zav {

const Feature& netFeature();

std::vector<const Feature*> allFeatures()
{
    return {
        &netFeature(),
    };
}

}  // namespace zav
