#include "map/scene/PraticeInfoPanel.h"

#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"

#include <string>

namespace zav {

using namespace engine;

namespace {

constexpr int kExperience = 2053, kPower = 2054, kAtLevel = 2152, kPartners = 2153, kNothingAhead = 2154;
constexpr Size kPanel{200, 120};
constexpr float kMargin = 12, kTextWidth = kPanel.width - 2 * kMargin;
constexpr int kPriority = 1;  // with the figures, and after the map, whose touch closes it

// Beside the hero, where there is more room: in the middle it would hide him. Where it would reach the owl of the bulletins,
// who sits at the left edge at a quarter of the height, it stands above her.
Point corner()
{
    constexpr float kGap = 36, kOwlWidth = 60, kOwlTop = 30;  // her number included
    const float middle = director().center().x;
    const RoleView* hero = g_MapScene ? g_MapScene->getHeroView() : nullptr;
    const float x = hero ? hero->toWorld({}).x : middle;
    const float left = x < middle - 1 ? x + kGap : x - kGap - kPanel.width;  // on a tie away from the icons of the right edge
    return {left, left < kOwlWidth ? director().size().height / 4 + kOwlTop : 50};
}

// Those whom the next level of prestige brings.
std::string nextPartners()
{
    const ConfigPrestigeVO* next = ConfigData::GetPrestigeTplByFame(hero().shengwan);
    if (!next) return "";
    std::string line;
    for (const std::string& name : ConfigData::GetPartnerNameByPrestige(next->prestige))
        line += line.empty() ? text(kPartners, name) : ", " + name;
    return line;
}

}  // namespace

PraticeInfoPanel::PraticeInfoPanel()
{
    takeTouches(kPriority);
    setOrigin(corner());
    box({{}, kPanel}, "tipPanelBg")->setOpacity(190);
    picture({52, 93}, "practiceDown");
    label({84, 102}, [] { return text(kPower, hero().power); });
    label({84, 84}, [this] { return text(kExperience, experience_); });
    picture({100, 66}, "dividingLine2");
    redrawn({}, [this](Form& part) { showOutlook(part); });

    refreshOn(kPowerChanged);
    observe(this, kPracticeEnds, [this] { removeSelf(); });
    observe(this, kPracticeGains, [this](const Note& note) {
        if (const MObect* gains = note.get<MObect>()) experience_ = gains->first;
        refresh();
    });
}

void PraticeInfoPanel::showOutlook(Form& part)
{
    float top = 61;
    const auto line = [&](const std::string& words, ColorStyle color, float fontSize) {
        const TextLook look{.color = color, .fontSize = fontSize, .anchor = {0, 1}, .wrapsAt = kTextWidth};
        top -= part.label({kMargin, top}, words, look)->size().height + 2;
    };

    const std::vector<int> ahead = ConfigData::getZazendesConfig();
    if (!ahead.empty()) {
        std::string gains;
        for (int place : ahead) gains += ConfigData::configZazendesVO[size_t(place)].desc + "  ";
        line(text(kAtLevel, ConfigData::configZazendesVO[size_t(ahead.front())].level), 9, 10);
        line(gains, 0, 8);
    }
    const std::string partners = nextPartners();
    if (!partners.empty()) line(partners, 0, 8);
    if (ahead.empty() && partners.empty()) part.label({100, 33}, text(kNothingAhead), {.fontSize = 12, .anchor = kCentred});
}

}  // namespace zav
