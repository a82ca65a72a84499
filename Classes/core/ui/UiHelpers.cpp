#include "core/ui/UiHelpers.h"

#include "core/app/Shell.h"
#include "core/config/DebugMode.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/draw/Shapes.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace zav {

// --- files

std::string getUISource(std::string_view name) { return formatText("UI/%s.png", name); }
std::string getUIPVRSource(std::string_view name) { return formatText("UI/%s.pvr.ccz", name); }
std::string getUIByFileName(std::string_view file) { return formatText("UI/%s", file); }
std::string getFontByFileName(std::string_view file) { return formatText("Fonts/%s", file); }
std::string getMapSource(std::string_view name) { return formatText("Map/%s.png", name); }
std::string getMapFragSource(std::string_view name, int strip) { return formatText("Map/%s_%02d.pvr.ccz", name, strip); }
std::string getMapOverlaySource(std::string_view name) { return formatText("Map/%s.pvr.ccz", name); }
std::string getIconSource(std::string_view name) { return formatText("Icon/%s.png", name); }
std::string getS_srcPlistPath(std::string_view name) { return formatText("s_src/%s.plist", name); }
std::string getS_srcPvrPath(std::string_view name) { return formatText("s_src/%s.pvr.ccz", name); }

// --- pictures and labels

engine::Ref<engine::SpriteFrame> getUISpriteFrame(std::string_view name)
{
    const std::string file = std::string(name) + ".png";
    if (auto frame = engine::frames().find(file)) return frame;
    const std::string complaint = "Canot find ccspriteframe " + file;
    engine::logFault("%s", complaint.c_str());
    if (isInDebugMode) engine::showMessage(complaint, "Error");
    return engine::frames().find("figure.png");
}

engine::Ref<engine::BitmapLabel> createBMFontWith(const std::string& key, std::string_view fontFile)
{
    return engine::make<engine::BitmapLabel>(Language::layoutText(key), fontFile);
}

void shrinkToFit(engine::Node& node, engine::Size room)
{
    const auto share = [](float allowed, float needed) { return needed > allowed ? allowed / needed : 1.f; };
    node.setScale(std::min(share(room.width, node.size().width), share(room.height, node.size().height)));
}

void shrinkToWidth(engine::Node& node, float width) { shrinkToFit(node, {width, node.size().height}); }

void coverScreen(engine::Node& background)
{
    const engine::Size screen = engine::director().size(), picture = background.size();
    background.setAnchor({0, 0});
    background.setScale(std::max(1.f, screen.width / std::max(1.f, picture.width)));
    background.setPosition(-std::max(0.f, (picture.width - screen.width) / 2), -std::abs((picture.height - screen.height) / 2));
}

void tileScreen(engine::Node& window)
{
    const auto frame = getUISpriteFrame("WndBkFull");
    if (!frame || frame->size().width <= 0) return;
    if (frame->texture()) frame->texture()->setSmooth(false);
    const float width = frame->size().width, screen = engine::director().size().width;
    const int count = int(std::ceil(screen / width));
    auto* wall = window.add(engine::make<engine::Node>(), {(screen - float(count) * width) / 2, 0});
    wall->setOpaque(true);
    for (int i = 0; i < count; ++i) {
        // From the third on each one overlaps the one before it a little: that hides the seams.
        const float left = float(i) * width - float(std::max(0, i - 1));
        wall->add(engine::make<engine::Sprite>(frame), {left, 0})->setAnchor({0, 0});
        wall->setSize({left + width, frame->size().height});
    }
}

void setIconFnt(engine::Node* icon, engine::Ref<engine::Node> label)
{
    icon->add(label, icon->size().center() - engine::Point{0, 15}, 100);
}

void setIconFntToParent(engine::Node* icon, engine::Ref<engine::Node> label)
{
    icon->parent()->add(label, icon->position() - engine::Point{0, 5}, 100);
}

engine::Ref<engine::Sprite> Util::maskSpriteWithSprite(engine::Ref<engine::Sprite> image, engine::Ref<engine::Sprite> mask)
{
    return engine::maskedSprite(std::move(image), std::move(mask));
}

// --- colours

engine::Color getLabelColorByType(ColorStyle style)
{
    static constexpr engine::Color kColors[] = {
        {255, 255, 255}, {0, 0, 0},     {255, 255, 4},   {255, 137, 11}, {255, 100, 0},   {255, 244, 191}, {165, 143, 114},
        {255, 20, 0},    {180, 0, 255}, {0, 255, 0},     {30, 144, 255}, {0, 255, 0},     {0, 255, 255},   {0, 200, 255},
        {255, 203, 0},   {255, 122, 0}, {213, 204, 158}, {53, 86, 255},  {253, 135, 159},
    };
    return style >= 0 && style < int(std::size(kColors)) ? kColors[style] : engine::kWhite;
}

engine::Color getColorByQuality(int quality)
{
    static constexpr ColorStyle kStyles[] = {kWhiteText, kGreenText, kBlueText, kPurpleText};
    if (quality == 6) return {255, 72, 0};
    return getLabelColorByType(quality >= 1 && quality <= 4 ? kStyles[quality - 1] : 2);
}

// --- numbers

int toInterger(std::string_view text)
{
    int64_t value = 0;  // wide enough for an id that uses all 32 bits
    std::from_chars(text.data(), text.data() + text.size(), value);
    return int(value);
}

uint32_t packVersion(std::string_view version)
{
    if (version.size() <= 4) return 0;
    const size_t first = version.find('.'), second = version.find('.', first + 1);
    const uint32_t major = uint32_t(toInterger(version)) << 24;
    if (first == version.npos || second == version.npos) return major;
    const auto low8 = [&](size_t dot) { return uint32_t(toInterger(version.substr(dot + 1)) & 255); };
    return major | low8(first) << 16 | low8(second) << 8;
}

uint32_t getVersionValue() { return packVersion(shell().appVersion()); }

engine::Rect getVisibleRect() { return {{(1136 - engine::director().frameSize().width) / 4, 0}, engine::director().size()}; }

}  // namespace zav
