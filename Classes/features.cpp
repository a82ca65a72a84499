// The features of the game, one line each.
#include "core/Feature.h"

namespace zav {

const Feature& coreFeature();
const Feature& loginFeature();
const Feature& netFeature();

std::vector<const Feature*> allFeatures()
{
    return {
        &coreFeature(),
        &netFeature(),
        &loginFeature(),
    };
}

}  // namespace zav
