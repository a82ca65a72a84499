#pragma once
// A caption of a story: a text on a black screen, which comes, stays for a second and goes.
#include "engine/scene/Scene.h"

#include <string>
#include <string_view>

namespace zav {

inline constexpr std::string_view kCaptionOver = "NOTE_ASIDE_REMOVE";

class AsidePage : public engine::ColorLayer {
public:
    explicit AsidePage(const std::string& text);
};

}  // namespace zav
