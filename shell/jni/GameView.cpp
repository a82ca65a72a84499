// The game on the phone's screen. The Java class GameView draws on the game's thread, hands over touches and typed text, and
// offers the keyboard, message boxes and sound.
#include "app/Application.h"
#include "engine/Host.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/io/Files.h"
#include "engine/io/Transfer.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"
#include "shell/jni/Java.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>

using namespace zav;
using engine::director;
using java::guarded;

namespace {

java::Method view(const char* name) { return {java::Class::gameView, name}; }

class JavaSound : public engine::AudioDevice {
public:
    int play(std::span<const int16_t> samples, bool loop) override
    {
        return std::get<int>(java::call(view("playSound"), {samples, loop}, -1));
    }
    void stop(int channel) override { java::run(view("stopSound"), channel); }
    void pause(int channel) override { java::run(view("pauseSound"), channel); }
    void resume(int channel) override { java::run(view("resumeSound"), channel); }
    bool isPlaying(int channel) const override { return java::ask<bool>(view("isSoundPlaying"), channel); }
};

class Phone : public engine::Host {
public:
    void present() override { engine::renderer().show(director().frameSize()); }  // Java swaps
    engine::AudioDevice* audio() override { return &sound_; }
    // Java chooses the keyboard (text, number, email, url, phone, decimal, password), and moves up what it would cover.
    void startTextInput(const engine::Rect& field, engine::Keyboard keyboard) override
    {
        java::run(view("showKeyboard"), int(keyboard), int(field.left()), int(field.bottom()), int(field.size.width),
                  int(field.size.height));
    }
    void stopTextInput() override { java::run(view("hideKeyboard")); }
    void showMessage(const std::string& text, const std::string& title) override
    {
        java::run(view("showMessage"), text, title);
    }
    void quit() override { java::run(view("finish")); }

private:
    JavaSound sound_;
};

// The phone keeps one file for each authority, under names that the TLS library does not look for. Elsewhere: "".
std::string certificatesOfThePhone()
{
    std::string all;
    std::error_code absent;
    for (const char* store : {"/apex/com.android.conscrypt/cacerts", "/system/etc/security/cacerts"}) {
        for (const auto& entry : std::filesystem::directory_iterator(store, absent)) {
            std::ifstream file(entry.path());
            all.append(std::istreambuf_iterator<char>(file), {}).push_back('\n');
        }
        if (!all.empty()) break;
    }
    return all;
}

// From the first time there is a screen to the end of the process.
std::unique_ptr<Application> application;
int64_t lastFrame = 0;

}  // namespace

#define FROM_JAVA(name) extern "C" JNIEXPORT void JNICALL Java_com_tarnwick_zav_GameView_##name

// Before all else: the folders of the unpacked application package and of the game's own files.
FROM_JAVA(nativeSetPlaces)(JNIEnv* java, jclass, jstring packageFolder, jstring writableFolder)
{
    guarded([&] { engine::files().setPlaces(java::fromJava(java, packageFolder), java::fromJava(java, writableFolder)); });
}

// The first call launches the game; later ones tell of another size.
FROM_JAVA(nativeInit)(JNIEnv*, jclass, jint width, jint height)
{
    guarded([=] {
        static Phone phone;
        engine::setHost(&phone);
        director().setFrameSize({float(width), float(height)});
        if (application) return;
        engine::trustCertificates(certificatesOfThePhone());
        lastFrame = engine::tickMilliseconds();
        application = std::make_unique<Application>();
        application->launch();
    });
}

FROM_JAVA(nativeOnSurfaceCreated)(JNIEnv*, jclass)
{
    guarded([] {
        engine::log("nativeOnSurfaceCreated");
        if (application) director().restoreGraphics();  // what was in graphics memory is lost
    });
}

FROM_JAVA(nativeFrame)(JNIEnv*, jclass)
{
    java::beginTurn();
    guarded([] {
        const int64_t now = engine::tickMilliseconds(), passed = now - std::exchange(lastFrame, now);
        if (application) director().step(std::min(float(passed) / 1000, 0.25f));
    });
}

FROM_JAVA(nativePause)(JNIEnv*, jclass)
{
    guarded([] {
        if (application) application->enterBackground();
    });
}
FROM_JAVA(nativeResume)(JNIEnv*, jclass)
{
    guarded([] {
        if (application) application->enterForeground();
    });
}

// `phase`: 0 a finger came, 1 moved, 2 left, 3 was called off. Pixels, y from the top.
FROM_JAVA(nativeTouch)(JNIEnv*, jclass, jint phase, jint finger, jfloat x, jfloat y)
{
    guarded([=] {
        const engine::Point at = director().toDesign({x, y});
        if (phase == 0) engine::touchBegan(finger, at);
        if (phase == 1) engine::touchMoved(finger, at);
        if (phase == 2) engine::touchEnded(finger, at);
        if (phase == 3) engine::touchCancelled(finger);
    });
}

// A line end closes the field.
FROM_JAVA(nativeInsertText)(JNIEnv* java, jclass, jstring text)
{
    guarded([&] { engine::typeText(java::fromJava(java, text)); });
}
FROM_JAVA(nativeDeleteBackward)(JNIEnv*, jclass) { guarded(engine::typeBackspace); }
