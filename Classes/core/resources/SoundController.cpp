#include "core/resources/SoundController.h"

#include "core/data/NativeUserData.h"
#include "engine/base/Log.h"
#include "engine/io/Audio.h"

using engine::audio;

namespace zav {

static std::string soundFile(const std::string& name) { return "Sound/" + name + ".m4a"; }

static bool isOn(UserDefaultType setting) { return NativeUserData::getNativeUserDefaultData(setting) == 1; }

SoundController* SoundController::getInstance()
{
    static SoundController only;
    return &only;
}

void SoundController::playBackgroudSound(const std::string& name, bool force)
{
    if (name.empty() || !(force || isOn(UserDefaultType::music))) return;
    audio().playMusic(soundFile(name));
}

void SoundController::stopBackgroudSound() { audio().end(); }

void SoundController::pauseMusic() { audio().pauseMusic(); }

void SoundController::exit()
{
    lastEffect_.clear();
    lastHandle_ = -1;
    audio().end();
}

void SoundController::playEffectSound(const std::string& name, float rate)
{
    engine::log("播放音效，%s", name.c_str());
    if (name.empty() || !isOn(UserDefaultType::effects)) return;
    if (!lastEffect_.empty()) audio().stopEffect(lastHandle_);
    lastHandle_ = audio().playEffect(soundFile(name), false, rate);
    lastEffect_ = name;
}

void SoundController::stopEffectSound() { audio().stopEffects(); }

void SoundController::preloadEffect(const std::string& name)
{
    if (isOn(UserDefaultType::effects)) audio().preload(soundFile(name));
}

void SoundController::unloadEffect(const std::string& name) { audio().unload(soundFile(name)); }

}  // namespace zav
