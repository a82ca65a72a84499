#pragma once
// A guild's badge: a tinted background, its untinted rim, and a tinted pattern on top. Its place is its middle.
//
//     put({30, 30}, make<BadgeComponent>(guild.badge));
//
// As text it reads "3_16711680_7_16777215": the background's id and colour, then the pattern's. Colours are 0xRRGGBB in
// decimal.
#include "engine/draw/Sprite.h"
#include "guild/FamilyConfigData.h"

#include <memory>

namespace zav {

class BadgeComponent : public engine::Node {  // as large as its background
public:
    explicit BadgeComponent(std::string_view badge = "");

    void setInfo(std::string_view badge);  // one with fewer than four parts changes nothing
    std::string info() const;

    void choose(BadgePart part, int id);  // an id without a row shows nothing
    void tint(BadgePart part, engine::Color color) { layer(part).sprite->setColor(color); }
    int idOf(BadgePart part) const { return layer(part).id; }
    engine::Color tintOf(BadgePart part) const { return layer(part).sprite->color(); }

private:
    struct Layer {
        engine::Sprite* sprite = nullptr;
        int id = 0;
    };
    class Pictures;
    const Layer& layer(BadgePart part) const { return part == BadgePart::pattern ? pattern_ : background_; }

    const std::shared_ptr<Pictures> pictures_;
    Layer background_, pattern_;
    engine::Sprite* rim_;
};

}  // namespace zav
