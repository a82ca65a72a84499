#pragma once
// A walk through the game as a player would go, with a picture of each screen. Each part is a file of its own that reads like
// a story; tour/parts.cpp lists them in their order.
#include "desktop/Player.h"

namespace desktop {

class Tour : public Player {
public:
    Tour(Game& game, std::string folder) : Player(game), folder_(std::move(folder)) {}

    void picture(const std::string& name);  // saved as "03 name.png"
    int pictures() const { return pictures_; }

private:
    std::string folder_;
    int pictures_ = 0;
};

struct TourPart {
    const char* name;
    void (*play)(Tour&);
};
extern const std::vector<TourPart> kTour;

int playTour(const std::string& folder);  // the program's exit code: 0 when it got to the end

}  // namespace desktop
