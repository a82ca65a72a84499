#include "engine/io/Audio.h"

#include "engine/Host.h"
#include "engine/base/Worker.h"
#include "engine/io/Files.h"
#include "engine/io/Sound.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <memory>
#include <vector>

namespace engine {

namespace {
using Sound = std::shared_ptr<const Samples>;  // held as long as a channel plays it

struct Music {
    std::string file;
    bool loop = true, paused = false;
    int channel = -1;  // none while it is read, or without a device
    Sound sound;
};
struct Effect {
    int handle, channel;
    std::string file;
    Sound sound;
};
struct State {
    std::map<std::pair<std::string, float>, Sound> loaded;  // by file and rate
    std::vector<Effect> effects;
    Music music;
    std::atomic<int> musicTurn = 0;  // tells an old file that is still being read from the one wanted now
    int lastHandle = 0;
};
State& state()
{
    static auto* all = new State;
    return *all;
}

AudioDevice* device() { return host() ? host()->audio() : nullptr; }

Sound load(const std::string& file, float rate)
{
    auto& loaded = state().loaded;
    if (auto at = loaded.find({file, rate}); at != loaded.end()) return at->second;
    Samples samples;
    if (rate == 1)
        samples = decodeSound(file);
    else if (Sound usual = load(file, 1))
        samples = changeRate(*usual, rate);
    if (samples.empty()) return nullptr;  // asked again next time: it may arrive by download
    return loaded[{file, rate}] = std::make_shared<const Samples>(std::move(samples));
}

// Also what held this channel before: something else plays there now.
void forgetFinishedEffects(int channel)
{
    std::erase_if(state().effects, [&](const Effect& e) { return e.channel == channel || !device()->isPlaying(e.channel); });
}

void startMusic(Sound sound)
{
    Music& music = state().music;
    if (!device()) return;
    music.channel = device()->play(*sound, music.loop);
    forgetFinishedEffects(music.channel);
    music.sound = std::move(sound);
    if (music.paused && music.channel >= 0) device()->pause(music.channel);
}

// A long file takes a moment to read: the game goes on meanwhile.
void readMusic(const std::string& file)
{
    static thread_local Worker reader;
    reader.add([file, turn = state().musicTurn.load()] {
        if (turn != state().musicTurn) return;  // another one is wanted by now
        auto samples = std::make_shared<const Samples>(decodeSound(file));
        onMainThread([samples, turn] {
            if (turn != state().musicTurn) return;
            if (samples->empty())
                state().music = {};
            else
                startMusic(samples);
        });
    });
}

void forEachEffect(void (AudioDevice::*action)(int))
{
    if (device())
        for (const Effect& effect : state().effects) (device()->*action)(effect.channel);
}

void stopWhere(auto isMeant)
{
    std::erase_if(state().effects, [&](const Effect& effect) {
        if (!isMeant(effect)) return false;
        if (device()) device()->stop(effect.channel);
        return true;
    });
}
}  // namespace

Audio& audio()
{
    static Audio all;
    return all;
}

void Audio::playMusic(std::string_view file, bool loop)
{
    if (state().music.file == file && !file.empty()) return resumeMusic();
    stopMusic();
    if (!files().exists(file)) return;
    state().music = {.file = std::string(file), .loop = loop, .sound = nullptr};
    if (device()) readMusic(state().music.file);
}

void Audio::stopMusic()
{
    Music& music = state().music;
    if (device() && music.channel >= 0) device()->stop(music.channel);
    music = {};
    ++state().musicTurn;
}

void Audio::pauseMusic()
{
    Music& music = state().music;
    music.paused = true;
    if (device() && music.channel >= 0) device()->pause(music.channel);
}

void Audio::resumeMusic()
{
    Music& music = state().music;
    music.paused = false;
    if (device() && music.channel >= 0) device()->resume(music.channel);
}

bool Audio::isMusicPlaying() const
{
    const Music& music = state().music;
    bool isOver = !music.loop && music.channel >= 0 && device() && !device()->isPlaying(music.channel);
    return !music.file.empty() && !music.paused && !isOver;
}

const std::string& Audio::music() const { return state().music.file; }

int Audio::playEffect(std::string_view file, bool loop, float rate)
{
    if (!device()) return 0;
    Sound sound = load(std::string(file), rate > 0 ? rate : 1);
    int channel = sound ? device()->play(*sound, loop) : -1;
    if (channel < 0) return 0;
    forgetFinishedEffects(channel);
    int handle = ++state().lastHandle;
    state().effects.push_back({handle, channel, std::string(file), std::move(sound)});
    return handle;
}

void Audio::stopEffect(int handle)
{
    stopWhere([&](const Effect& effect) { return effect.handle == handle; });
}
void Audio::pauseEffects() { forEachEffect(&AudioDevice::pause); }
void Audio::stopEffects()
{
    stopWhere([](const Effect&) { return true; });
}

void Audio::preload(std::string_view file)
{
    if (device()) load(std::string(file), 1);
}

void Audio::unload(std::string_view file)
{
    stopWhere([&](const Effect& effect) { return effect.file == file; });
    std::erase_if(state().loaded, [&](const auto& entry) { return entry.first.first == file; });
}

void Audio::end()
{
    stopMusic();
    stopEffects();
    state().loaded.clear();
}

}  // namespace engine
