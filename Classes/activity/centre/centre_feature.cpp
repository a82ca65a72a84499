// The activity centre. No button leads to it: it opens by name.
#include "activity/centre/GameActivityLayer.h"
#include "core/Feature.h"

namespace zav {

const Feature& centreFeature()
{
    static const Feature feature{
        .name = "centre",
        .windows = {window<GameActivityLayer>("activity centre"),
                    {"centre's announcements",
                     [] { return engine::make<GameActivityLayer>(GameActivityLayer::announcements); }}},
    };
    return feature;
}

}  // namespace zav
