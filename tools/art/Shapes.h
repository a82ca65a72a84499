#pragma once
// The shapes that a picture's layers name: panels, buttons, bars, icons, letters, figures, landscapes.
#include <functional>

#include "tools/art/Brush.h"
#include "tools/art/List.h"

namespace tools {

// The whole picture; `time` from 0 to 1 goes through an animation.
Brush paint(const Entry& entry, double time = 0, double pixelsAPoint = 2);

// Icons: entries of a list that `icon NAME` draws into any box. Called once, before anything is painted.
void useIcons(const std::filesystem::path& list);

// "M10 10 L20 20 C.. Q.. Z", and O x y r (circle), E x y rx ry (oval).
void tracePath(const Brush& brush, const std::string& path, const std::string& place);

// Paints one layer into a box around the origin.
using Shape = std::function<void(const Brush&, const Box&, const Layer&, double time)>;
const std::map<std::string, Shape>& effectShapes();

// Bigger subjects, in files of their own
void paintNinja(const Brush& brush, const Box& box, const Layer& layer, double time);
void paintBeast(const Brush& brush, const Box& box, const Layer& layer, double time);
void paintLand(const Brush& brush, const Box& box, const Layer& layer, double time);

}  // namespace tools
