#include "Components/windows/PartnerTips.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/config/ConfigData.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

#include <algorithm>

using namespace engine;

namespace zav {

namespace {
const Color kInk = getLabelColorByType(kBlackText);
}

bool PaperTip::touchBegan(const Touch& touch)
{
    if (!holds(touch.position)) close();
    return true;
}

void PaperTip::addPaper(Size size)
{
    auto* paper = add(make<NineSlice>(getUISpriteFrame("tipsBgIcon"), size, Rect{16, 16, 4, 2}), -1);
    paper->setAnchor({0, 0});
    setSize(size);
    shrinkToFit(*this, director().size());
    setPosition(director().center() - size.center());
}

UIPropertyTips::UIPropertyTips(const std::vector<ATTRDES>& rows)
{
    constexpr float kWidth = 220, kSide = 7, kMargin = 10, kGap = 5;
    auto* list = add(make<Node>());  // hangs from its place
    float height = 0;
    for (const ATTRDES& row : rows) {
        auto* name = list->add(make<ShaderLabelFX>(row.attrname, 10.f, getLabelColorByType(kRedText)), {0, -height});
        auto* meaning = list->add(make<ShaderLabelFX>(row.desc, 10.f, kInk), {name->size().width + kGap, -height});
        meaning->setStringSize({kWidth - 2 * kSide - name->size().width - kGap, 0});
        meaning->setShadow(false);  // ink on paper
        for (Node* label : {name, meaning}) label->setAnchor({0, 1});
        height += std::max(name->size().height, meaning->size().height) + kGap;
    }
    addPaper({kWidth, height - kGap + 2 * kMargin});
    list->setPosition(kSide, size().height - kMargin);
}

UISkillTips::UISkillTips(uint32_t skillId)
{
    constexpr float kGap = 3, kMargin = 5;
    constexpr Size kPaper{200, 64};
    const ConfigSkillVO* skill = ConfigData::getSkillConfigByID(skillId);
    if (!skill) {
        addPaper(kPaper);
        return;
    }
    auto* name = add(make<ShaderLabelFX>(skill->name, 12.f, kInk));
    auto* does = add(make<ShaderLabelFX>(skill->desc, 10.f, kInk));
    does->setStringSize({190, 0}, Align::center);
    const float words = name->size().height + kGap + does->size().height;
    addPaper({kPaper.width, std::max(kPaper.height, words + 2 * kMargin)});
    float top = (size().height + words) / 2;
    for (auto* label : {name, does}) {
        label->setShadow(false);
        label->setPosition(size().width / 2, top - label->size().height / 2);
        top -= label->size().height + kGap;
    }
}

UIMountainTips* UIMountainTips::show(Node* window, const std::string& title, const std::string& text)
{
    if (auto* open = live()) open->removeSelf();
    return window->add(make<UIMountainTips>(title, text), 255);
}

UIMountainTips::UIMountainTips(const std::string& title, const std::string& text)
{
    constexpr float kWidth = 200, kSide = 8, kMargin = 10;
    constexpr int kBeforeButtons = -133;
    takeTouches(kBeforeButtons, false);
    auto* words =
        label({kSide, 0}, text.empty() ? title : title + "\n\n" + text, {.color = kBlackText, .wrapsAt = kWidth - 2 * kSide});
    words->setShadow(false);
    addPaper({kWidth, std::max(text.empty() ? 64.f : 100.f, words->size().height + 2 * kMargin)});
    words->setPosition(kSide, size().height / 2);
}

bool UIMountainTips::touchBegan(const Touch&)
{
    removeSelf();
    return false;
}

}  // namespace zav
