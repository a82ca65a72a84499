#include "login/startpage/splash.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr const char* kLogo = "tarnwick.png";  // stored turned
constexpr float kLogoSeconds = 1.5f, kFadeSeconds = 0.5f;
constexpr int kBackingZ = 100, kPictureZ = 101;

struct ChannelSplash {
    int channel;
    Color backing;
    float seconds;
    bool afterLogo = false;
    std::string picture() const { return "splash" + std::to_string(channel) + ".png"; }
};
const ChannelSplash kChannels[] = {
    {101, {196, 196, 196}, 2}, {103, {0, 0, 0}, 2},       {104, {31, 31, 31}, 2.1f},         {107, {247, 250, 241}, 2},
    {112, {255, 255, 255}, 2}, {119, {252, 206, 6}, 2.f}, {110, {255, 255, 255}, 2.f, true},
};

void show(Sprite& sprite, const std::string& file, float rotation)
{
    sprite.setFile(file);
    sprite.setRotation(rotation);
    sprite.setOpacity(255);
}

}  // namespace

void playSplash(Node& layer, int channel, std::function<void()> done)
{
    const auto* own = std::ranges::find(kChannels, channel, &ChannelSplash::channel);
    const bool hasOwn = own != std::end(kChannels);
    auto* sprite = layer.add(make<Sprite>(), director().center(), kPictureZ);

    const auto logo = [&] {
        return sequence(call([=] { show(*sprite, kLogo, -90); }), delay(kLogoSeconds), fadeOut(kFadeSeconds));
    };
    const auto ownPicture = [&] {
        auto* backing = layer.add(make<ColorLayer>(own->backing), kBackingZ);
        backing->setVisible(false);
        const auto begin = [=] {
            backing->setVisible(true);
            show(*sprite, own->picture(), 0);
        };
        return sequence(call(begin), delay(own->seconds), call([=] { backing->setVisible(false); }));
    };

    ActionList pictures;
    if (hasOwn && !own->afterLogo) pictures.push_back(ownPicture());
    pictures.push_back(logo());
    if (hasOwn && own->afterLogo) pictures.push_back(ownPicture());
    pictures.push_back(call([&layer, file = hasOwn ? own->picture() : "", done = std::move(done)] {
        layer.removeAll();
        textures().forget(kLogo);
        textures().forget(file);
        done();
    }));
    sprite->run(sequence(pictures));
}

}  // namespace zav
