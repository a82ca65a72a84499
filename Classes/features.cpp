// The features of the game, one line each.
#include "core/Feature.h"

namespace zav {

static std::vector<const Feature*>& list()
{
    static std::vector<const Feature*> features{};
    return features;
}

const std::vector<const Feature*>& features() { return list(); }
void useFeatures(std::vector<const Feature*> replacement) { list() = std::move(replacement); }

}  // namespace zav
