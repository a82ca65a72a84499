#include "items/bag/ItemCard.h"

#include "Components/pictures/DrawnShapes.h"
#include "core/config/PartnerTables.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "items/bag/equipment.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kClasses = 12517, kAbout = 12518, kSalePrice = 2086;
constexpr float kLeastWidth = 131, kMargin = 10, kEdge = 7, kGap = 3;
constexpr Color kRuleColor{161, 140, 110};
}  // namespace

ItemCard::ItemCard(Point upperLeft) : HangingTip(ClosedFrom::outside), lines_(add(make<Node>(), 1))
{
    hangFrom(upperLeft);
    setCovers(Covers::ownRect);
}

void ItemCard::describe(const ItemTemplate& item, int strengthenLevel, const Needs& needs)
{
    addLine(item.isEquipment() ? item.name + formatText(" (+%d)", strengthenLevel) : item.name, GetEquipColor(item.quality));
    addRule();
    if (item.isEquipment()) {
        const std::vector<std::string> attributes = attributeLines(item, strengthenLevel);
        for (const std::string& line : attributes) addLine(line);
        if (!attributes.empty()) addRule();
        addLine(needs.level, needs.levelColor);
        addClasses(item, needs.classColor);
        addRule();
    }
    // The text may have a place for the description. Otherwise it stands in the one that is added here.
    const std::string about = Language::getLanguageById(kAbout) + std::string("%s");
    addLine(formatText(about, item.commenttext, ""), kWhite, kLeastWidth - 2 * kMargin);
}

void ItemCard::addClasses(const ItemTemplate& item, Color color)
{
    std::string names;
    for (const uint32_t id : item.needclass) names += (names.empty() ? "" : " ") + PartnerTables::getJobNameById(uint8_t(id));
    const Rect caption = addLine(text(kClasses))->bounds();
    ShaderLabelFX* list = addLine(names, color);
    if (item.needclass.size() >= 3) return;
    list->setPosition(caption.right() + kGap, caption.top());
    y_ = caption.bottom();
}

void ItemCard::addSalePrice(const ItemTemplate& item, int strengthenLevel)
{
    y_ -= kGap;
    addLine(salePriceText(item, strengthenLevel));
}

std::string salePriceText(const ItemTemplate& item, int strengthenLevel)
{
    return text(kSalePrice, Util::monetarySimplification(CalculateItemSalePrice(strengthenLevel, item)), text(kSilverName));
}

ShaderLabelFX* ItemCard::addLine(const std::string& line, Color color, float wrapsAt)
{
    auto* shown = lines_->add(make<ShaderLabelFX>(line, 10.f, color), {kMargin, y_});
    shown->setAnchor({0, 1});
    if (wrapsAt > 0) shown->setStringSize({wrapsAt, 0});
    y_ -= shown->size().height;
    return shown;
}

void ItemCard::addRule()
{
    rules_.push_back(y_ - kGap);
    y_ -= 2 * kGap;
}

void ItemCard::finish(float roomBelow)
{
    float width = kLeastWidth;
    for (const auto& line : lines_->children()) width = std::max(width, line->bounds().right() + kMargin);
    for (const float y : rules_) lines_->add(make<Line>(1.f, width - kMargin, kRuleColor), {kMargin / 2, y});
    setSize({width, 2 * kEdge - y_ + roomBelow});
    lines_->setPosition(0, size().height - kEdge);
    box({{}, size()}, "TipsBk");
}

}  // namespace zav
