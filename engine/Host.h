#pragma once
// What the layer needs from the device it runs on. The desktop program and the tests bring one through SDL; the phone's
// shell brings its own. What comes from the device goes to scene/Touch.h, ui/TextField.h and scene/Director.h.
#include "engine/base/Geometry.h"

#include <cstdint>
#include <span>
#include <string>

namespace engine {

// Sound as 16-bit stereo samples at 44,100 Hz.
class AudioDevice {
public:
    virtual ~AudioDevice() = default;
    // Plays the samples, which stay valid until stop() or until they are over. Returns a channel, or -1 when all are busy.
    virtual int play(std::span<const int16_t> samples, bool loop) = 0;
    virtual void stop(int channel) = 0;
    virtual void pause(int channel) = 0;
    virtual void resume(int channel) = 0;
    virtual bool isPlaying(int channel) const = 0;  // or paused
};

enum class Keyboard { text, number, email, url, phone, decimal, password };

class Host {
public:
    virtual ~Host() = default;
    virtual void present() = 0;                                      // shows the drawn frame: renderer().show(), then swaps
    virtual AudioDevice* audio() { return nullptr; }                 // null without a sound device
    virtual void startTextInput(const Rect& /*field*/, Keyboard) {}  // shows the keyboard; frame pixels
    virtual void stopTextInput() {}
    virtual void showMessage(const std::string& text, const std::string& title) = 0;  // does not block; main thread
    virtual void quit() {}
};

void setHost(Host* host);  // outlives the layer's use
Host* host();              // null before setHost()

// A message box, from any thread.
void showMessage(std::string text, std::string title);

}  // namespace engine
