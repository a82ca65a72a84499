#include "activity/looks.h"

#include "Components/pictures/DrawnShapes.h"
#include "Components/texts/floatText.h"

namespace zav {

using namespace engine;

ShaderLabelFX* inkLabel(Form& form, Form::Place place, const std::string& text, TextLook look)
{
    look.color = 1;
    ShaderLabelFX* label = form.label(place, text, look);
    label->setShadow({0.5f, -0.5f}, {185, 183, 183});
    return label;
}

void floatRewards(Node& parent, Point button, const std::vector<std::string>& texts)
{
    constexpr float kFirst = 70, kEnd = 125, kLine = 14;
    for (size_t i = 0; i < texts.size(); ++i) {
        const float start = kFirst - kLine * float(i);
        floatText(parent, button + Point{0, start}, texts[i],
                  {.color = kGreen, .rises = kEnd - start, .seconds = 2 + 0.5f * float(i), .fades = false, .outline = 1.5f});
    }
}

PassingTip::PassingTip()
{
    constexpr int kBeforeButtons = UIButton3::kPriority - 1, kOverAll = 255;
    takeTouches(kBeforeButtons, false);
    setZ(kOverAll);
}

bool PassingTip::touchBegan(const Touch&)
{
    removeSelf();
    return false;
}

void PassingTip::addRule(float y) { put({5, y}, make<Line>(1.f, size().width - 10, Color{161, 140, 110})); }
void PassingTip::addBackground() { box({{}, size()}, "TipsBk")->setZ(-1); }

}  // namespace zav
