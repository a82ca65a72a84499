#include "desktop/SdlHost.h"

#include "desktop/MessageBox.h"
#include "desktop/SdlAudio.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>

namespace desktop {

using namespace engine;

static constexpr int kFinger = 0;  // the mouse is the only one

[[noreturn]] static void giveUp(const char* what)
{
    log("%s: %s. Is libgl1-mesa-dri installed?", what, SDL_GetError());
    std::exit(1);
}

static bool isUnseen(std::string_view driver) { return driver == "offscreen" || driver == "dummy" || driver == "evdev"; }

static void attachNextField()
{
    std::vector<TextField*> fields;
    findNode(director().scene(), [&](Node& node) {
        if (auto* field = dynamic_cast<TextField*>(&node); field && field->isShown()) fields.push_back(field);
        return false;
    });
    const auto typing = std::ranges::find_if(fields, &TextField::isAttached);
    if (typing != fields.end()) (typing + 1 == fields.end() ? fields.front() : typing[1])->attach();
}

SdlHost::SdlHost(const Options& options)
{
    if (options.offScreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_Init(SDL_INIT_VIDEO) != 0) giveUp("No display");
    if (!options.offScreen && !SDL_getenv("SDL_VIDEODRIVER") && isUnseen(SDL_GetCurrentVideoDriver())) {
        log("There is no display to play on. ./play --tour DIR needs none.");
        std::exit(1);
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window_ = SDL_CreateWindow(options.title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(options.pixels.width),
                               int(options.pixels.height), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window_ || !SDL_GL_CreateContext(window_)) giveUp("No OpenGL ES 2");
    SDL_GL_SetSwapInterval(0);  // the main loop keeps the pace
    SDL_StopTextInput();
    if (options.sound) audio_ = openSdlAudio();
    setHost(this);
    director().setFrameSize(pixels());
}

// The window and its context go with the process: textures may still live.
SdlHost::~SdlHost() { setHost(nullptr); }

Size SdlHost::pixels() const
{
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    return {float(width), float(height)};
}

// The mouse counts in window units, which are larger than pixels on a fine display.
Point SdlHost::toDesign(int mouseX, int mouseY) const
{
    int width = 0, height = 0;
    SDL_GetWindowSize(window_, &width, &height);
    return director().toDesign(Point{float(mouseX), float(mouseY)} * (pixels().width / float(width)));
}

bool SdlHost::isMinimized() const { return SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED; }

void SdlHost::takeInput()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                quit();
                break;
            case SDL_MOUSEBUTTONDOWN:
                if (event.button.button == SDL_BUTTON_LEFT) touchBegan(kFinger, toDesign(event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:
                touchMoved(kFinger, toDesign(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT) touchEnded(kFinger, toDesign(event.button.x, event.button.y));
                break;
            case SDL_TEXTINPUT:
                typeText(event.text.text);
                break;
            case SDL_KEYDOWN:
                if (event.key.keysym.sym == SDLK_BACKSPACE) typeBackspace();
                if (event.key.keysym.sym == SDLK_TAB) attachNextField();
                if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER) typeText("\n");
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) director().setFrameSize(pixels());
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) cancelTouches();
                break;
            default:
                break;
        }
    }
}

void SdlHost::present()
{
    renderer().show(pixels());
    SDL_GL_SwapWindow(window_);
}

void SdlHost::startTextInput(const Rect& field, Keyboard)
{
    SDL_Rect place{int(field.left()), int(field.bottom()), int(field.size.width), int(field.size.height)};
    SDL_SetTextInputRect(&place);  // the input method opens its list of characters beside it
    SDL_StartTextInput();
}
void SdlHost::stopTextInput() { SDL_StopTextInput(); }

void SdlHost::showMessage(const std::string& text, const std::string& title) { desktop::showMessage(text, title); }

OffTheScreen::OffTheScreen() : window_(SDL_GL_GetCurrentWindow()), context_(SDL_GL_GetCurrentContext())
{
    SDL_GL_MakeCurrent(window_, nullptr);
}
OffTheScreen::~OffTheScreen() { SDL_GL_MakeCurrent(window_, context_); }

void drawOffScreen(Size pixels)
{
    static SdlHost* offScreen = nullptr;
    if (!offScreen) offScreen = new SdlHost({.pixels = pixels, .offScreen = true, .sound = false});
    setHost(offScreen);
    director().setFrameSize(pixels);
}

}  // namespace desktop
