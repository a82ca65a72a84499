#pragma once
// One looping music and many effects, by file name (.m4a, .ogg, .wav). Without a sound device the game goes on silently.
#include <string>
#include <string_view>

namespace engine {

class Audio {
public:
    void playMusic(std::string_view file, bool loop = true);  // the one that plays already, or is paused, goes on
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;
    const std::string& music() const;  // the file that plays or is paused, or would with a device; "" for none

    int playEffect(std::string_view file, bool loop = false, float rate = 1);  // a handle, 0 when it cannot be played
    void stopEffect(int handle);
    void pauseEffects();
    void stopEffects();

    void preload(std::string_view file);  // an effect
    void unload(std::string_view file);
    void end();  // stops everything and unloads it
};

Audio& audio();

}  // namespace engine
