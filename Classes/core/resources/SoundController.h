#pragma once
// The game's music and sound effects, by short names: "town" is "Sound/town.m4a". The player's settings for music and for
// effects hold; one effect plays at a time. Main thread.
#include <string>

namespace zav {

class SoundController {
public:
    static SoundController* getInstance();

    void playBackgroudSound(const std::string& name, bool force = false);  // loops; `force`: also with music switched off
    void stopBackgroudSound();
    void pauseMusic();
    void exit();  // ends all sound
    void removeAllSound() { exit(); }

    void playEffectSound(const std::string& name, float rate);  // battles pass their speed
    void playEffectSound(const std::string&) {}                 // sounds of the interface stay silent
    void stopEffectSound();
    void preloadEffect(const std::string& name);
    void unloadEffect(const std::string& name);

private:
    SoundController() = default;
    std::string lastEffect_;
    int lastHandle_ = -1;
};

}  // namespace zav
