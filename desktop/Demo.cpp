#include "desktop/Demo.h"

#include "engine/engine.h"

namespace desktop {

using namespace engine;

namespace {

std::vector<Ref<SpriteFrame>> pictures(const std::string& name, int count)
{
    std::vector<Ref<SpriteFrame>> all;
    for (int i = 1; i <= count; ++i) all.push_back(frames().find(name + "_" + std::to_string(i) + ".png"));
    return all;
}

class Village : public Layer {
public:
    Village()
    {
        frames().addSheet("s_src/hero1.plist", "s_src/hero1.pvr.ccz");
        Size strip;
        for (int i = 1; i <= 5; ++i) {
            auto* land = add(make<Sprite>("Map/village_0" + std::to_string(i) + ".pvr.ccz"));
            land->setAnchor({0, 0});
            strip = land->size();
            land->setPosition(float(i - 1) * strip.width, 0);
        }
        hero_ = add(make<Sprite>(), {240, 90});
        stand();
        takeTouches(0);
    }

    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override { walkTo({touch.position.x, std::min(touch.position.y, 140.f)}); }

private:
    static constexpr float kSpeed = 120;

    void stand()
    {
        hero_->stopActions();
        hero_->run(repeatForever(animate(pictures("hero1_proidle", 12), 0.1f)));
    }
    void walkTo(Point place)
    {
        hero_->stopActions();
        hero_->setFlipX(place.x < hero_->position().x);
        hero_->run(repeatForever(animate(pictures("hero1_run", 8), 0.08f)));
        hero_->run(sequence(moveTo(distance(hero_->position(), place) / kSpeed, place), call([this] { stand(); })));
    }

    Sprite* hero_;
};

}  // namespace

Ref<Scene> demoScene()
{
    auto scene = make<Scene>();
    scene->add(make<Village>());
    return scene;
}

}  // namespace desktop
