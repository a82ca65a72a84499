#pragma once
// The device as SDL offers it: a window to draw in, the mouse as a finger, the keyboard, and sound. Without a display the
// same code draws off-screen; without a sound device it is silent.
#include "engine/Host.h"

#include <memory>

struct SDL_Window;

namespace desktop {

class SdlHost : public engine::Host {
public:
    struct Options {
        const char* title = "ZaV";
        engine::Size pixels{960, 640};
        bool offScreen = false;
        bool sound = true;
    };
    explicit SdlHost(const Options& options);  // ends the program with a clear message when there is nothing to draw on
    ~SdlHost() override;

    void takeInput();  // hands what came since the last turn to the layer
    bool wantsToQuit() const { return quits_; }
    bool isMinimized() const;

    void present() override;
    engine::AudioDevice* audio() override { return audio_.get(); }
    void startTextInput(const engine::Rect& field, engine::Keyboard) override;
    void stopTextInput() override;
    void showMessage(const std::string& text, const std::string& title) override;
    void quit() override { quits_ = true; }

private:
    engine::Size pixels() const;  // of the window now
    engine::Point toDesign(int mouseX, int mouseY) const;

    SDL_Window* window_ = nullptr;
    std::unique_ptr<engine::AudioDevice> audio_;
    bool quits_ = false;
};

// As long as this lives nothing can be drawn, nor anything brought into graphics memory: a phone's app is not on the screen.
class OffTheScreen {
public:
    OffTheScreen();
    ~OffTheScreen();
    OffTheScreen(const OffTheScreen&) = delete;
    OffTheScreen& operator=(const OffTheScreen&) = delete;

private:
    SDL_Window* window_;
    void* context_;
};

// For the tour and for tests: a silent host without a display, which stays to the end of the process.
void drawOffScreen(engine::Size pixels);

}  // namespace desktop
