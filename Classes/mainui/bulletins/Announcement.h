#pragma once
// The marquee near the top of the screen. A text runs through it once, from the right; then it posts kAnnounceOver.
#include "engine/scene/Node.h"

#include <string_view>

namespace zav {

inline constexpr std::string_view kAnnounceOver = "AnnounceOver";

class Announcement : public engine::Node {
public:
    Announcement();

    void play(const std::string& text);

private:
    engine::Node* window_;
};

}  // namespace zav
