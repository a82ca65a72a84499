#include "guild/war/pieces.h"

#include "Components/pictures/roleHead.h"
#include "Components/texts/UnderlineLabel.h"
#include "core/ui/SpriteFrameManager.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

#include <algorithm>

namespace zav {

using namespace engine;

WarWindow::WarWindow(Size panel, const std::string& title, const FrameLook& look) : WindowFrame(panel, title, look)
{
    useSheet(kWarSheet);
    useSheet(kVictorySheet);
}

void WarWindow::closeButton(float x, ButtonStyle style)
{
    button({x, 20}, text(kCloseCaption), [this] { close(); }, {.style = style});
}

void WarWindow::closeAfter(eStringHoldType phase)
{
    observe(this, kWarChanged, [this, phase] {
        if (g_FamilyBattleData.holdState != phase) close();
    });
}

// --- things to tap

void link(Form& form, Point at, const std::string& caption, const TextLook& look, std::function<void()> onTap)
{
    auto words = make<UnderlineLabel>(caption, look.fontSize, getLabelColorByType(look.color));
    form.touchable(at, words, std::move(onTap))->setSize({words->size().width + 16, words->size().height + 5});
}

MenuItem* option(Form& form, Rect place, const std::string& caption, bool isChosen, std::function<void()> onTap)
{
    const auto frame = getUISpriteFrame(isChosen ? "npcDialogItemBgTouch" : "npcDialogItemBg");
    MenuItem* item = form.touchable(place.center(), make<NineSlice>(frame, place.size), std::move(onTap));
    item->add(make<ShaderLabelFX>(caption), place.size.center(), 1);
    return item;
}

// --- pictures and texts

void winnerMark(Form& form, Point at)
{
    const FrameList frames = SpriteFrameManager::getFightFrames(kVictorySheet);
    if (frames.empty()) return;
    auto* mark = form.put(at, make<Sprite>(frames.back()));
    mark->setName("winner");
    mark->setScale(0.5f);
    mark->setRotation(-4.5f);
}

Ref<Node> memberHead(uint32_t partnerTplId, const std::string& level)
{
    constexpr Size kHead{50, 50};
    constexpr Point kPlate{25, 6};
    auto whole = make<Node>();
    whole->setSize(kHead);
    whole->setAnchor(kCentred);
    whole->add(roleHead(partnerTplId), kHead.center());
    whole->add(make<Sprite>(getUISpriteFrame("fbRoleLvlBG")), kPlate);
    whole->add(make<ShaderLabelFX>(level), kPlate);
    return whole;
}

Ref<ColorLabel> markedText(int textId, ColorStyle color, std::initializer_list<TextArgument> values)
{
    constexpr char kSwitch = '\1';  // stands for the pattern's own brackets while the values are filled in
    std::string pattern = Language::getLanguageById(textId);
    std::ranges::replace_if(
        pattern, [](char c) { return c == '[' || c == ']'; }, kSwitch);

    std::vector<ColorLabel::Segment> segments{{"", kWhite}};
    for (const char c : formatText(pattern, values)) {
        if (c == kSwitch)
            segments.push_back({"", segments.size() % 2 ? getLabelColorByType(color) : kWhite});
        else
            segments.back().text += c;
    }
    std::erase_if(segments, [](const ColorLabel::Segment& segment) { return segment.text.empty(); });
    auto line = make<ColorLabel>(segments);
    line->setAnchor(kCentred);
    return line;
}

}  // namespace zav
