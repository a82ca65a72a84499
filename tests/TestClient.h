#pragma once
// The real program for tests: its files, timers and turns, and a player who taps and looks (desktop/Player.h), on a stage that
// is empty at first. The clock moves by hand and nothing sleeps. Every client starts with an empty writable folder.
//
//     TestClient client;
//     client.stage().add(make<Bag>());
//     client.tap("Sell");
//     client.turn(0.3f);
//     EXPECT_TRUE(client.sees("Sold"));
//
// It draws nothing until the first picture is taken.
#include "desktop/Player.h"
#include "engine/draw/Image.h"
#include "engine/scene/Scene.h"

class TestClient : public desktop::Player {
public:
    TestClient();
    ~TestClient() override;

    void start() { game_.start(); }                        // the game's own first scene in place of the empty one
    engine::Scene& stage() const;                          // the running scene
    const std::string& folder() const { return folder_; }  // the writable one; ends with a slash

    bool logged(std::string_view part);        // in any line since the client began
    const engine::Image& picture();            // the pixels of the next frame
    std::string colorAt(engine::Point point);  // in that frame: "ff8000"

private:
    const std::string folder_;
    desktop::Game game_;
    std::vector<std::string> lines_;
    engine::Image picture_;
};
