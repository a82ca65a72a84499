#pragma once
// For tests that draw: a drawing context without a display, a folder of pictures made by hand, and the pixels of a frame.
#include <gtest/gtest.h>

#include <filesystem>

#include "Pixels.h"
#include "desktop/SdlHost.h"
#include "engine/engine.h"

using namespace std::string_literals;

class Drawing : public testing::Test {
protected:
    Drawing()
    {
        static bool open = false;
        if (!std::exchange(open, true)) openContext();
        std::filesystem::remove_all(folder);
        engine::files().setPlaces(folder + "/package", folder);
        engine::director().setFrameSize({960, 640});
        engine::director().run(scene);
    }
    ~Drawing() override { std::filesystem::remove_all(folder); }

    static void openContext()  // once more: as if the drawing context had been lost
    {
        static auto* all = new std::vector<std::unique_ptr<desktop::SdlHost>>;
        all->push_back(std::make_unique<desktop::SdlHost>(desktop::SdlHost::Options{.offScreen = true, .sound = false}));
    }

    // Draws the scene and reads the colour at a point of the design area.
    std::string pixel(float x, float y)
    {
        const engine::Image picture = frame();
        const size_t at = (size_t(picture.height - 1 - int(y * 2)) * size_t(picture.width) + size_t(x * 2)) * 4;
        return hex(picture.pixels.substr(at, 3));
    }
    engine::Image frame()
    {
        engine::director().step(0);
        return engine::renderer().picture();
    }
    // A texture of one colour, or of four: upper left, upper right, lower left, lower right.
    static engine::Ref<engine::Texture> texture(int width, int height, std::vector<std::string> quarters)
    {
        engine::Image image{width, height, engine::PixelFormat::rgba8888, {}};
        if (quarters.size() == 1) quarters.resize(4, quarters[0]);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) image.pixels += quarters[size_t(2 * (y * 2 / height) + x * 2 / width)];
        return engine::make<engine::Texture>(std::move(image));
    }

    const std::string folder = testing::TempDir() + "drawing" + std::to_string(getpid());
    engine::Ref<engine::Scene> scene = engine::make<engine::Scene>();
};
