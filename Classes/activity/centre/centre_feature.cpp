// The activity centre. No button leads to it: it opens by name.
#include "core/Feature.h"

namespace zav {

const Feature& centreFeature()
{
    static const Feature feature{
        .name = "centre",
    };
    return feature;
}

}  // namespace zav
