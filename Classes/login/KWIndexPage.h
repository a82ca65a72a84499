#pragma once
// The start page: account, game server, and the button into the game.
#include "engine/scene/Node.h"

namespace zav {

class KWIndexPage : public engine::Node {
public:
    explicit KWIndexPage(int pagesBefore) { (void)pagesBefore; }  // in this process; the first one begins slowly

    void loginAndUpdateView() {}                  // shows who is logged in
    void setShowServerInfo(int id) { (void)id; }  // chooses a game server
};

}  // namespace zav
