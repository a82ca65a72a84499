#pragma once
// Windows drawn in a layout editor. A file is read once and can be built many times; it gives a tree of widgets, found by
// name at any depth:
//
//     Ref<Widget> page = buildLayout("UIStudio/MailTabLayer.json");
//     page->find("closeBtn")->onTap([this] { close(); });
//
// The files are JSON; ".json" and ".ExportJson" are the same. Places and sizes are design points, from the parent's lower left
// corner; only the design size is in pixels, half of which makes the points.
//
//     {
//       "size": [960, 640],                  of the design
//       "textures": ["mail.plist"],          sheets to load, from "UI/"
//       "root": { widget }
//     }
//
// A widget. Everything but "kind" may be missing:
//
//     "kind"      panel, image, label, bitmapLabel, button, checkBox, textField, slider or scrollPanel
//     "name"      by which code finds it. A label with "@" in its name shows a text of the game's table: its text is the key
//     "at"        [x, y]
//     "size"      [width, height]; without it the widget is as large as its picture or text
//     "anchor"    [x, y]; [0, 0] for panels, [0.5, 0.5] for the others
//     "scale", "rotation", "z", "tag", "opacity", "color": [r, g, b], "visible": false
//     "touchable" panels, images and labels are not, the others are
//     "children"  [widget, ...]
//     "picture"   a sheet's frame, or else a file in "UI/"; of a panel, image, button, check box (its box), text field, or
//                 slider (its track)
//     "middle"    [x, y, width, height] of the part that stretches, from the upper left; or true: the middle third
//     "pressed", "disabled"     further pictures of a button or check box
//     "tick"      picture over a checked box; "checked": true
//     "fill", "thumb"           pictures of a slider; "percent"
//     "text", "fontSize" (10)   of a label, button or text field
//     "font"      of a bitmapLabel, or of a button with a bitmap caption: a .fnt file in "Fonts/"
//     "align"     left, center or right, for a label with a size
//     "placeholder", "longest", "hidden": true     of a text field
//     "content"   [width, height] of what a scroll panel scrolls over; "direction": horizontal, vertical or both
#include "engine/ui/Widget.h"

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Null, with a log line, when the file is missing or damaged.
Ref<Widget> buildLayout(std::string_view file);
Size layoutSize(std::string_view file);  // of the design, in points; the window's when the file names none

// The game's rule for texts of widgets with "@" in their name: gets the name and the stored text, gives the text to show.
using LayoutTexts = std::function<std::string(std::string_view name, std::string_view text)>;
void setLayoutTexts(LayoutTexts rule);
std::string layoutText(std::string_view name, std::string text);

void forgetLayouts();  // read them again: an update brought new ones

}  // namespace engine
