#include "desktop/SdlAudio.h"

#include "engine/base/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <vector>

namespace desktop {

namespace {

constexpr int kChannels = 32;

class SdlAudio : public engine::AudioDevice {
public:
    SdlAudio() : chunks_(size_t(Mix_AllocateChannels(kChannels))) {}
    ~SdlAudio() override { Mix_CloseAudio(); }

    int play(std::span<const int16_t> samples, bool loop) override
    {
        for (size_t i = 0; i < chunks_.size(); ++i) {
            const int channel = int(i);
            if (Mix_Playing(channel)) continue;
            // The mixer reads the samples and never writes them.
            chunks_[i] = {0, reinterpret_cast<Uint8*>(const_cast<int16_t*>(samples.data())), Uint32(samples.size_bytes()),
                          MIX_MAX_VOLUME};
            return Mix_PlayChannel(channel, &chunks_[i], loop ? -1 : 0);
        }
        return -1;
    }
    void stop(int channel) override { Mix_HaltChannel(channel); }
    void pause(int channel) override { Mix_Pause(channel); }
    void resume(int channel) override { Mix_Resume(channel); }
    bool isPlaying(int channel) const override { return Mix_Playing(channel) != 0; }

private:
    std::vector<Mix_Chunk> chunks_;  // one for each channel
};

}  // namespace

std::unique_ptr<engine::AudioDevice> openSdlAudio()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) {
        engine::log("No sound: %s", SDL_GetError());
        return nullptr;
    }
    return std::make_unique<SdlAudio>();
}

}  // namespace desktop
