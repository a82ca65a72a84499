#pragma once
// What the windows of the war have in common.
#include "Components/texts/ColorLabel.h"
#include "Components/windows/WindowFrame.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "guild/war/FamilyBattleConfig.h"

namespace zav {

inline constexpr const char* kWarSheet = "FamilyBattleRes";
inline constexpr const char* kVictorySheet = "familyfortbattle_big_win";
inline constexpr int kFighterPower = 12151;

// A panel that holds the war's sheets.
class WarWindow : public WindowFrame {
public:
    WarWindow(engine::Size panel, const std::string& title, const FrameLook& look = {});

protected:
    void closeButton(float x, ButtonStyle style = ButtonStyle::quit);
    void closeAfter(eStringHoldType phase);  // by itself, as soon as the war is in another one
};

// Each is centred on its place.
void link(Form& form, engine::Point at, const std::string& caption, const TextLook& look, std::function<void()> onTap);
engine::MenuItem* option(Form& form, engine::Rect place, const std::string& caption, bool isChosen,
                         std::function<void()> onTap);
void winnerMark(Form& form, engine::Point at);

// The head of a guild member with a plate for his level, 50 points wide, placed by its middle.
engine::Ref<engine::Node> memberHead(uint32_t partnerTplId, const std::string& level);

// A line whose bracketed parts have a colour, placed by its middle. Brackets inside the values are plain characters.
engine::Ref<ColorLabel> markedText(int textId, ColorStyle color, std::initializer_list<TextArgument> values);

}  // namespace zav
