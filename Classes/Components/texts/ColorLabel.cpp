#include "Components/texts/ColorLabel.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/config/ConfigData.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

using namespace engine;

namespace zav {

namespace {
Color styleColor(int style)
{
    if (style >= 0 && style <= 10 && style != 3) return getLabelColorByType(style);
    log("ShaderLabelFXColor::getLabelColor colorCount 错误!");
    return getLabelColorByType(kWhiteText);
}
}  // namespace

void ColorLabel::setString(const std::string& text)
{
    if (!text.empty()) show({{text, kWhite}});
}

void ColorLabel::setString(const std::string& text, uint8_t messageId)
{
    if (messageId == 0) return setString(text);
    const ConfigMessage* message = ConfigData::GetMessageById(messageId);
    showBrackets(text, 0, [&](size_t index) {
        if (!message) return getLabelColorByType(kWhiteText);
        const int styles[] = {message->color1, message->color2, message->color3};
        if (index < std::size(styles)) return styleColor(styles[index]);
        log("ShaderLabelFXColor::getLabelColor messageID 错误!");
        return getLabelColorByType(kWhiteText);
    });
}

void ColorLabel::setString(const std::string& text, const Colors& colors)
{
    showBrackets(text, colors.size(), [&](size_t index) { return index < colors.size() ? colors[index] : kWhite; });
}

// The i-th "[" belongs to the i-th "]"; nothing is nested. `colors`: how many pairs there must be; 0 = any number.
void ColorLabel::showBrackets(const std::string& text, size_t colors, const std::function<Color(size_t index)>& colorOf)
{
    if (text.empty()) return;
    std::vector<Segment> segments;
    size_t at = 0, pairs = 0;
    const auto addPlain = [&](size_t end) {
        if (end > at) segments.push_back({text.substr(at, end - at), kWhite});
    };
    for (size_t open; (open = text.find_first_of("[]", at)) != text.npos; ++pairs) {
        const size_t close = text.find_first_of("[]", open + 1);
        if (text[open] != '[' || close == text.npos || text[close] != ']') {
            log("需解析内容格式不匹配!");
            return show({});
        }
        addPlain(open);
        segments.push_back({text.substr(open + 1, close - open - 1), colorOf(pairs)});
        at = close + 1;
    }
    if (colors != 0 && colors != pairs) {
        log("需解析颜色参数不匹配!");
        return show({});
    }
    addPlain(text.size());
    show(segments);
}

void ColorLabel::show(const std::vector<Segment>& segments, float fontSize)
{
    removeAll();
    Size total;
    for (const Segment& segment : segments) {
        if (segment.text.empty()) break;
        auto* label = add(make<ShaderLabelFX>(segment.text, fontSize, segment.color), {total.width, 0}, 1);
        label->setAnchor({0, 0});
        total = {total.width + label->size().width, label->size().height};
    }
    setSize(total);
}

}  // namespace zav
