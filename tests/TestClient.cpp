#include "tests/TestClient.h"

#include "desktop/MessageBox.h"
#include "desktop/SdlHost.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

#include <unistd.h>

#include <filesystem>

using namespace engine;

static std::string freshFolder()
{
    const auto folder = std::filesystem::temp_directory_path() / ("zav-test-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    return folder.string() + "/";
}

namespace {
struct HostWithoutWindow : Host {
    void present() override {}
    void showMessage(const std::string& text, const std::string& title) override { desktop::showMessage(text, title); }
};
}  // namespace

TestClient::TestClient() : Player(game_), folder_(freshFolder()), game_({desktop::Places::usual().package, folder_})
{
    static HostWithoutWindow withoutWindow;
    if (!host()) setHost(&withoutWindow);
    useManualClock(1767225600);
    takeLog();
    director().setFrameSize({960, 640});  // another test may have had another screen
    director().setDesignSize({480, 320});
    director().run(make<Scene>());
}

// Tests that share a process find the stage as the first one did.
TestClient::~TestClient()
{
    cancelTouches();
    director().run(make<Scene>());
    director().overlay().removeAll();
    director().resume();
    setTimeScale(1);
    destroyReleased();
    std::filesystem::remove_all(folder_);
}

Scene& TestClient::stage() const { return *director().scene(); }

bool TestClient::logged(std::string_view part)
{
    for (std::string& line : takeLog()) lines_.push_back(std::move(line));
    return std::ranges::any_of(lines_, [&](const std::string& line) { return line.find(part) != line.npos; });
}

const Image& TestClient::picture()
{
    if (!Renderer::canDraw()) desktop::drawOffScreen({960, 640});
    frame(true);
    return picture_ = renderer().picture();
}

std::string TestClient::colorAt(Point point)
{
    const Image& image = picture_.width ? picture_ : picture();
    const size_t at = (size_t(image.height - 1 - int(point.y * 2)) * size_t(image.width) + size_t(point.x * 2)) * 4;
    char text[7];
    std::snprintf(text, sizeof text, "%02x%02x%02x", uint8_t(image.pixels[at]), uint8_t(image.pixels[at + 1]),
                  uint8_t(image.pixels[at + 2]));
    return text;
}
