#pragma once
// What every panel uses: names of resource files, frames of the interface, text colours, labels in bitmap fonts.
#include "core/text/Language.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"

#include <string>
#include <string_view>

namespace zav {

// --- files: "UI/logo.png"
std::string getUISource(std::string_view name);
std::string getUIPVRSource(std::string_view name);
std::string getUIByFileName(std::string_view file);    // "UI/logo.plist"
std::string getFontByFileName(std::string_view file);  // "Fonts/torvik.fnt"
std::string getMapSource(std::string_view name);
std::string getMapFragSource(std::string_view name, int strip);
std::string getMapOverlaySource(std::string_view name);
std::string getIconSource(std::string_view name);
std::string getS_srcPlistPath(std::string_view name);  // the sheet of a figure
std::string getS_srcPvrPath(std::string_view name);    // and its texture

// --- pictures and labels
inline constexpr engine::Point kCentred{0.5f, 0.5f};  // an anchor
// The frame "NAME.png" of the loaded sheets; when it is missing, a log line and the frame "figure".
engine::Ref<engine::SpriteFrame> getUISpriteFrame(std::string_view name);
// Its text is the layout text of the key: createBMFontWith("充值", "Fonts/btnFnt_2.fnt").
engine::Ref<engine::BitmapLabel> createBMFontWith(const std::string& key, std::string_view fontFile);
void shrinkToFit(engine::Node& node, engine::Size room);  // by its scale; what fits has scale 1
void shrinkToWidth(engine::Node& node, float width);
void coverScreen(engine::Node& background);                                    // a picture: in the middle, wide enough
void tileScreen(engine::Node& window);                                         // with the wood of the full-screen windows
void setIconFnt(engine::Node* icon, engine::Ref<engine::Node> label);          // the count on an icon, as its child
void setIconFntToParent(engine::Node* icon, engine::Ref<engine::Node> label);  // the same beside the icon
namespace Util {
// As large as the mask, from whose lower left corner the image's place counts.
engine::Ref<engine::Sprite> maskSpriteWithSprite(engine::Ref<engine::Sprite> image, engine::Ref<engine::Sprite> mask);
}  // namespace Util

// --- colours
using ColorStyle = int;  // tables name them by these numbers too
inline constexpr ColorStyle kWhiteText = 0, kBlackText = 1, kYellowText = 2, kOrangeText = 3, kFlameText = 4, kCreamText = 5,
                            kBrownText = 6, kRedText = 7, kPurpleText = 8, kGreenText = 9, kBlueText = 10, kCyanText = 12,
                            kSkyText = 13, kGoldenText = 14, kAmberText = 15, kSandText = 16, kIndigoText = 17, kPinkText = 18;
engine::Color getLabelColorByType(ColorStyle style);
engine::Color getColorByQuality(int quality);  // 1 white, 2 green, 3 blue, 4 purple, 5 yellow, 6 orange

// --- numbers
inline std::string toString(int value) { return std::to_string(value); }
inline std::string toString64(uint64_t value) { return std::to_string(value); }
int toInterger(std::string_view text);           // its leading digits; 0 when there are none
uint32_t packVersion(std::string_view version);  // "1.2.3" as the bytes 1, 2, 3, 0
uint32_t getVersionValue();                      // of this program, for the game server

engine::Rect getVisibleRect();

}  // namespace zav
