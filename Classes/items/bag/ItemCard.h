#pragma once
// What the tips about items are made of: a box of lines.
#include "Components/windows/HangingTip.h"

namespace zav {

struct ItemTemplate;

class ItemCard : public HangingTip {
public:
    static constexpr int kDepth = 255;

protected:
    explicit ItemCard(engine::Point upperLeft);

    struct Needs {  // of equipment
        std::string level;
        engine::Color levelColor = engine::kWhite, classColor = engine::kWhite;
    };
    // From the top down, then finish().
    void describe(const ItemTemplate& item, int strengthenLevel, const Needs& needs);
    void addSalePrice(const ItemTemplate& item, int strengthenLevel);
    void finish(float roomBelow = 0);  // gives it its size

private:
    ShaderLabelFX* addLine(const std::string& line, engine::Color color = engine::kWhite, float wrapsAt = 0);
    void addRule();
    void addClasses(const ItemTemplate& item, engine::Color color);

    engine::Node* const lines_;  // at the upper left corner
    std::vector<float> rules_;
    float y_ = 0;  // where the next line begins
};

std::string salePriceText(const ItemTemplate& item, int strengthenLevel);

}  // namespace zav
