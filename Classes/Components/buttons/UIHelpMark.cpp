#include "Components/buttons/UIHelpMark.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace zav {

namespace {
constexpr float kTextWidth = 200, kGap = 5, kMargin = 10;
}

UIHelpMark::UIHelpMark(const std::vector<std::string>& titles, const std::vector<std::string>& texts)
{
    auto* paper = add(make<NineSlice>(getUISpriteFrame("tipsBgIcon"), Size{}, Rect{16, 16, 4, 2}), director().center());
    auto* rows = paper->add(make<Node>());  // they hang from its place
    const auto put = [&](const std::string& text, ColorStyle color, Point upperLeft) {
        auto* label = rows->add(make<ShaderLabelFX>(text, 10.f, getLabelColorByType(color)), upperLeft);
        label->setAnchor({0, 1});
        return label;
    };
    float titleWidth = 0, height = 0;
    for (const std::string& title : titles) titleWidth = std::max(titleWidth, put(title + ": ", 7, {})->size().width);
    for (size_t i = 0; i < texts.size(); ++i) {
        if (i < titles.size()) rows->children()[i]->setPosition(0, -height);
        auto* text = put(texts[i], 1, {titleWidth, -height});
        text->setStringSize({kTextWidth, 0});
        text->setShadow(false);  // ink on paper
        height += text->size().height + kGap;
    }
    paper->setSize({titleWidth + kTextWidth + 2 * kMargin, height - kGap + 2 * kMargin});
    rows->setPosition(kMargin, paper->size().height - kMargin);
}

bool UIHelpMark::touchBegan(const Touch&)
{
    removeSelf();
    return true;
}

}  // namespace zav
