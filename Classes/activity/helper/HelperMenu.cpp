#include "activity/helper/HelperMenu.h"

#include "Components/buttons/LayerMenu.h"
#include "activity/helper/HelperLayer.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kColumnGap = 18.3f, kRowGap = 10;
constexpr float kTextLeft = 60, kTextWidth = 135;
constexpr Color kUnavailable{128, 128, 128};

Ref<NineSlice> plate(std::string_view frame)
{
    auto slice = make<NineSlice>(getUISpriteFrame(frame), HelperMenu::kSize);
    slice->setOpacity(150);
    return slice;
}
}  // namespace

Point HelperMenu::placeOf(uint8_t id)
{
    const int slot = (id + kOnAPage - 1) % kOnAPage, column = slot % 2, row = slot / 2;
    return {kColumnGap + float(column) * (kSize.width + kColumnGap),
            HelperLayer::kFrame.height - float(row + 1) * (kSize.height + kRowGap)};
}

HelperMenu::HelperMenu(const stHelperInfo& row, std::function<void()> onTap) : Form(kSize)
{
    setName(row.name);
    const Point middle = kSize.center(), icon = middle - Point{70, 0}, divider = middle + Point{24, 5};
    put(middle, make<LayerMenu>(make<MenuItem>(plate("Lvl3Bk"), plate("EducateLv3BkGlow"), nullptr, std::move(onTap))));

    auto* line = put(divider, make<GraySprite>(getUISpriteFrame("dividingLine2"), false));
    line->setScale(kTextWidth / line->size().width, 1);
    pictures_ = {line, put(icon, make<GraySprite>(getUISpriteFrame("PhalanxGridFore"), false)),
                 put(icon, captionedIcon(row.icon, row.iconname))};

    title_ = label({kTextLeft, divider.y + 4}, "", {.fontSize = 12, .anchor = {0, 0}});
    description_ = label({kTextLeft, divider.y - 4}, row.desc, {.anchor = {0, 1}, .wrapsAt = kTextWidth, .highest = 35});
    setTitle(row.name);
}

void HelperMenu::setTitle(const std::string& title)
{
    title_->setString(title);
    shrinkToWidth(*title_, kTextWidth);
}

void HelperMenu::setColors(ColorStyle title, ColorStyle description)
{
    title_->setColor(getLabelColorByType(title));
    description_->setColor(getLabelColorByType(description));
}

void HelperMenu::setGray(bool gray)
{
    for (GraySprite* picture : pictures_) picture->setGray(gray);
    title_->setColor(gray ? kUnavailable : kWhite);
    description_->setColor(gray ? kUnavailable : kWhite);
}

Ref<GraySprite> captionedIcon(std::string_view frame, const std::string& caption)
{
    auto icon = make<GraySprite>(getUISpriteFrame(frame), false);
    auto words = make<BitmapLabel>(caption, "Fonts/iconFnt.fnt");
    words->setScale(0.8f);
    setIconFnt(icon.get(), words);
    return icon;
}

}  // namespace zav
