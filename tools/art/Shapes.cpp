/*
 * Paints pictures that are described as lists of layers. paint makes a Brush of the entry's size
 * and lays the layers over one another in order; for each, paintLayer works out time, box, opacity
 * and transform, finds the shape by its name and calls it with a box centred on the origin. Shapes
 * read their options from the Layer while they draw, so checkAllRead comes after them. Icons live
 * in one table that useIcons fills beforehand, and an icon paints its own layers through
 * paintLayer again.
 */
#include "tools/art/Shapes.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace tools {

namespace {
// Filled by useIcons and read by icon, without a lock: fill it before painting starts.
std::map<std::string, Entry> g_icons;

// A lacquered box: dark outline, metal rim, soft gradient with light along its top.
void panel(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint body = layer.color(0, "darkwood"), rim = layer.color(1, "gold");
    const double radius = layer.number("r", 6);
    const bool isSunk = layer.has("sunk");
    // How far the body lies inside the box: 1.5 with outline and rim, 0 when plain. Each inset is
    // taken off the radius too, so that the corners stay concentric: with r 6 the steps are 6,
    // 5.5, 4.5 and 4.
    double in = 0;
    if (!layer.has("plain")) {
        brush.box(box, radius);
        brush.fill(body.darker(0.75));
        brush.box(box.inset(0.5), radius - 0.5);
        brush.fillDown(rim.lighter(0.3), rim.darker(0.4));
        in = 1.5;
    }
    brush.box(box.inset(in), radius - in);
    brush.fill(body.darker(0.6));
    const Box inner = box.inset(in + 0.5);
    brush.box(inner, radius - in - 0.5);
    if (isSunk) {
        // The path is kept for the clip below, which holds the shadow inside the rounded corners.
        brush.fillDown(body.darker(0.3), body.lighter(0.06), true);
        cairo_save(*brush);
        cairo_clip(*brush);
        // The shadow is 3 points deep, or a third of the height in a box lower than 9.
        brush.box({inner.x, inner.y, inner.w, std::min(3., inner.h / 3)});
        brush.fillDown(Paint{0, 0, 0, 0.35}, Paint{0, 0, 0, 0});
        cairo_restore(*brush);
    } else {
        brush.fillDown(body.lighter(0.12), body.darker(0.2));
        brush.box(inner.inset(0.5), radius - in - 1);
        brush.stroke(Paint{1, 0.95, 0.85, 0.16}, 0.6);
    }
    if (layer.has("corners")) {  // metal fittings; they stay whole in a nine-slice
        const double size = layer.number("corner", 9);
        // Bit 1 means right and bit 2 means bottom. A negative scale mirrors the one drawing, so 3
        // is the lower right corner, mirrored both ways.
        for (int corner = 0; corner < 4; ++corner) {
            const double x = corner & 1 ? box.x + box.w : box.x, y = corner & 2 ? box.y + box.h : box.y;
            const Placed placed(brush, x, y, corner & 1 ? -1 : 1, corner & 2 ? -1 : 1);
            // With the size 9 this reads M1 3 Q1 1 3 1 L9 1 Q6 4 5 5 Q4 6 1 9 Z, which is
            // symmetric about the diagonal.
            tracePath(brush,
                      "M1 3 Q1 1 3 1 L" + std::to_string(size) + " 1 Q" + std::to_string(size - 3) + " 4 5 5 Q4 " +
                          std::to_string(size - 3) + " 1 " + std::to_string(size) + " Z",
                      layer.place);
            brush.fillDown(rim.lighter(0.45), rim.darker(0.15), true);
            brush.stroke(rim.darker(0.65), 0.5);
            brush.circle(3.6, 3.6, 0.9);
            brush.fill(rim.darker(0.55));
        }
    }
}

// A raised button. "pressed" lights it up from below, "off" takes its colour away.
void button(const Brush& brush, const Box& box, const Layer& layer, double)
{
    Paint body = layer.color(0, "red"), rim = layer.color(1, "gold");
    const bool isPressed = layer.has("pressed");
    if (layer.has("off")) {
        body = Paint::mix(*Paint::named("grey"), body, 0.12).darker(0.2);
        rim = *Paint::named("silver");
        rim = rim.darker(0.25);
    }
    const double radius = layer.number("r", 6);
    brush.box(box, radius);
    brush.fill(body.darker(0.8));
    // The rim ends 1.5 points above the bottom but starts 0.5 below the top; the dark strip left
    // over gives the button its thickness. The inner box then lies 1.25 inside the rim on all four
    // sides.
    brush.box({box.x + 0.5, box.y + 0.5, box.w - 1, box.h - 2}, radius - 0.5);
    brush.fillDown(rim.lighter(0.4), rim.darker(0.35));
    const Box inner{box.x + 1.75, box.y + 1.75, box.w - 3.5, box.h - 4.5};
    brush.box(inner, radius - 1.75);
    isPressed ? brush.fillDown(body.darker(0.25), body.lighter(0.25)) : brush.fillDown(body.lighter(0.2), body.darker(0.25));
    brush.box({inner.x + 1, inner.y + 0.75, inner.w - 2, inner.h * 0.45}, radius - 2.5);
    if (!isPressed) brush.fillDown(Paint{1, 1, 0.95, 0.38}, Paint{1, 1, 0.95, 0.06});
    brush.box(inner, radius - 1.75);
    brush.stroke(body.darker(0.7), 0.5);
}

// A tab: round above, open below.
void tab(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    // The panel is made 8 points taller than the tab and the clip cuts that off, bottom edge and
    // lower rounding included. A radius up to 8 therefore leaves the sides straight down to the
    // end.
    cairo_save(*brush);
    cairo_rectangle(*brush, box.x, box.y, box.w, box.h);
    cairo_clip(*brush);
    panel(brush, {box.x, box.y, box.w, box.h + 8}, layer, time);
    cairo_restore(*brush);
}

// The filling of a bar, or a plain glossy strip.
void gloss(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint body = layer.color(0, "green");
    const double radius = layer.number("r", box.h / 2);
    brush.box(box, radius);
    brush.fillDown(body.darker(0.05), body.darker(0.35), true);  // white figures stand on it
    brush.stroke(body.darker(0.6), 0.5);
    // In a strip 20 high with the default radius 10, the shine starts 10 from the left and 2.8
    // from the top and is 6 high.
    brush.box({box.x + radius / 2, box.y + box.h * 0.14, box.w - radius, box.h * 0.3}, box.h * 0.15);
    brush.fill(Paint{1, 1, 1, 0.14});
}

void wood(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint body = layer.color(0, "darkwood");
    // Has to be above zero, as it is the step of the loop below.
    const double plank = layer.number("plank", 40);
    unsigned seed = unsigned(layer.number("seed", 1));
    for (double y = box.y; y < box.y + box.h; y += plank) {
        // The last board takes what is left: a height of 100 with planks of 40 gives 40, 40 and
        // 20.
        const Box board{box.x, y, box.w, std::min(plank, box.y + box.h - y)};
        brush.box(board);
        const Paint own = seed % 3 ? body : body.lighter(0.05);
        brush.fillDown(own.lighter(0.05), own.darker(0.1));
        cairo_save(*brush);
        brush.box(board);
        cairo_clip(*brush);
        // Grain that runs out at one side comes in again at the other. This holds only while all
        // three passes use the same seed.
        for (const double shift : {-box.w, 0., box.w}) {  // so that copies side by side join
            const Placed placed(brush, shift, 0);
            brush.grain(board, body.darker(0.7).clear(0.22), int(plank * 0.9), seed);
            brush.grain(board, body.lighter(0.5).clear(0.10), int(plank * 0.4), seed + 100);
        }
        cairo_restore(*brush);
        brush.box({box.x, y, box.w, 0.75});
        brush.fill(body.darker(0.8).clear(0.9));
        brush.box({box.x, y + 0.75, box.w, 0.5});
        brush.fill(body.lighter(0.4).clear(0.25));
        // Gives the next board other grain, and makes every third one lighter through the
        // remainder above.
        ++seed;
    }
}

void paper(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint body = layer.color(0, "paper");
    const double radius = layer.number("r", 3);
    cairo_save(*brush);
    brush.box(box, radius);
    cairo_clip(*brush);
    brush.box(box);
    brush.fillDown(body.lighter(0.35), body);
    if (!layer.has("plain")) brush.specks(box, Paint{0.55, 0.35, 0.15, 0.12}, 26, unsigned(layer.number("seed", 1)));
    // Each stroke is 1.6 wide and moves in by 0.8, so neighbours overlap by half, while alpha
    // falls from 0.16 to 0.04.
    for (double step = 0; step < 5; ++step) {  // darker toward the edge
        brush.box(box.inset(step * 0.8), radius);
        brush.stroke(Paint{0.45, 0.26, 0.1, 0.16 - step * 0.03}, 1.6);
    }
    cairo_restore(*brush);
    // Drawn after the clip is gone, so that it cannot shave the line. An inset of half the line's
    // width keeps the line within the box.
    brush.box(box.inset(0.4), radius);
    brush.stroke(body.darker(0.6), 0.8);
}

void disc(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint body = layer.color(0, "red"), rim = layer.color(1, "gold");
    const double radius = std::min(box.w, box.h) / 2, width = layer.number("rim", 2);
    brush.circle(box.cx(), box.cy(), radius);
    brush.fill(body.darker(0.8));
    brush.circle(box.cx(), box.cy(), radius - 0.5);
    brush.fillDown(rim.lighter(0.4), rim.darker(0.4));
    brush.circle(box.cx(), box.cy(), radius - 0.5 - width);
    if (layer.has("hollow")) {
        // Erases the outline and rim already painted in the middle, and with them the layers
        // below, unless paintLayer has opened a group for this one. The operator has to go back to
        // OVER, or later strokes would erase as well.
        cairo_set_operator(*brush, CAIRO_OPERATOR_CLEAR);
        cairo_fill_preserve(*brush);
        cairo_set_operator(*brush, CAIRO_OPERATOR_OVER);
        brush.stroke(rim.darker(0.7), 0.6);
        return;
    }
    brush.fill(body.darker(0.6), true);
    // The light sits 0.3 of the radius above the middle, so 1.3 radii reach just to the lowest
    // point of the disc.
    brush.fillAround(box.cx(), box.cy() - radius * 0.3, radius * 1.3, body.lighter(0.3), body.darker(0.4));
    brush.oval(box.cx(), box.cy() - radius * 0.48, radius * 0.58, radius * 0.3);
    brush.fill(Paint{1, 1, 1, 0.16});
}

// A hollow frame with light around it: what is chosen.
void frame(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint color = layer.color(0, "gold");
    const double width = layer.number("width", 2), radius = layer.number("r", 5);
    // With width 2 these strokes are 5, 4 and 3 wide. Where they lie over each other the light
    // adds up, so it grows stronger toward the line.
    for (double step = 3; step >= 1; --step) {
        brush.box(box.inset(width / 2 + 1), radius);
        brush.stroke(color.clear(0.15), width + step);
    }
    brush.box(box.inset(width / 2 + 1), radius);
    // From wide to narrow along one kept path, so that each stroke leaves an edge of the one
    // before.
    brush.stroke(color.darker(0.5), width + 0.8, true);
    brush.stroke(color, width, true);
    brush.stroke(color.lighter(0.6), width * 0.35);
}

// A thin rule that fades out at both ends, with a small diamond in its middle.
void rule(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint color = layer.color(0, "gold");
    // Each half has its own gradient from the middle outward; for the left one the end point lies
    // at the left side.
    for (const int side : {-1, 1}) {
        cairo_pattern_t* fade = cairo_pattern_create_linear(box.cx(), 0, box.cx() + side * box.w / 2, 0);
        cairo_pattern_add_color_stop_rgba(fade, 0, color.r, color.g, color.b, 1);
        cairo_pattern_add_color_stop_rgba(fade, 1, color.r, color.g, color.b, 0);
        brush.box({side < 0 ? box.x : box.cx(), box.cy() - 0.5, box.w / 2, 1});
        cairo_set_source(*brush, fade);
        cairo_fill(*brush);
        cairo_pattern_destroy(fade);
    }
    if (layer.has("plain")) return;
    // The diamond is drawn in units of this size: at the most 3 it reaches 4.2 points to either
    // side.
    const double size = std::min(box.h / 2, 3.);
    const Placed placed(brush, box.cx(), box.cy(), size);
    tracePath(brush, "M0 -1 L1.4 0 L0 1 L-1.4 0 Z", layer.place);
    brush.fill(color.lighter(0.3));
}

void glow(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    // Swings between 0.5 and 1 and returns to 0.75 at time 1, so an animation joins its own
    // beginning.
    const double beat = layer.has("beat") ? 0.75 + 0.25 * std::sin(time * 2 * M_PI) : 1;
    brush.glow(box.cx(), box.cy(), box.w / 2 * beat, box.h / 2 * beat,
               layer.color(0, "yellow").clear(layer.number("strength", 0.8)));
}

// Rays from the middle, turning with time.
void rays(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    const int count = int(layer.number("count", 12));
    const double radius = std::min(box.w, box.h) / 2;
    for (int i = 0; i < count; ++i) {
        // From time 0 to 1 the rays turn by one interval only, and as they are all alike the end
        // meets the beginning. With 12 rays the interval is 30 degrees and each ray is 15 wide.
        const double angle = (i + time) * 2 * M_PI / count, half = M_PI / count / 2;
        cairo_move_to(*brush, box.cx(), box.cy());
        cairo_line_to(*brush, box.cx() + radius * std::cos(angle - half), box.cy() + radius * std::sin(angle - half));
        cairo_line_to(*brush, box.cx() + radius * std::cos(angle + half), box.cy() + radius * std::sin(angle + half));
        cairo_close_path(*brush);
        brush.fillAround(box.cx(), box.cy(), radius, color.clear(0.6), color.clear(0));
    }
}

// Drawn letters; their size in points, by default as large as the box allows.
void text(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint top = layer.color(0, "cream"), bottom = layer.color(1, "yellow"), edge = layer.color(2, "darkwood");
    const double size = layer.number("size", box.h * 0.7);
    if (layer.has("down")) {  // one character below the other
        const std::string line = layer.text();
        // Bytes of the form 10xxxxxx continue a UTF-8 character and are not counted. The column is
        // centred: three characters of size 10 stand at -11, 0 and 11 from the middle.
        double y =
            box.cy() -
            size * 0.55 * (double(std::count_if(line.begin(), line.end(), [](char c) { return (c & 0xc0) != 0x80; })) - 1);
        for (size_t at = 0; at < line.size(); y += size * 1.1) {
            // Takes the continuation bytes along, so that no character is cut apart.
            size_t end = at + 1;
            while (end < line.size() && (line[end] & 0xc0) == 0x80) ++end;
            brush.letters(line.substr(at, end - at), box.cx(), y, size, top, bottom, edge, layer.number("edge", size / 10));
            at = end;
        }
        return;
    }
    brush.letters(layer.text(), box.cx(), box.cy(), size, top, bottom, edge, layer.number("edge", size / 10));
}

// Any outline in a box of 100 x 100, filled softly and inked. "open" paints it as a line.
void path(const Brush& brush, const Box& box, const Layer& layer, double)
{
    const Paint color = layer.color(0, "gold"), ink = layer.color(1, "ink");
    const double line = layer.number("line", layer.has("open") ? 10 : 5);
    const Placed placed(brush, box.x, box.y, box.w / 100, box.h / 100);
    tracePath(brush, layer.text(), layer.place);
    if (layer.has("open")) {
        if (!layer.has("flat")) brush.stroke(ink, line + 8, true);
        return brush.stroke(color, line);
    }
    // A flat path takes alpha into its colour here; paintLayer opens no group for paths.
    if (layer.has("flat")) return brush.fill(color.clear(layer.number("alpha", 1)));
    // Twice the line's width, because the filling painted next covers the inner half.
    brush.stroke(ink, line * 2, true);
    brush.fillDown(color.lighter(0.35), color.darker(0.25));
}

// Declared ahead: kShapes names icon, icon calls paintLayer, and paintLayer finds its shape in
// kShapes.
void icon(const Brush& brush, const Box& box, const Layer& layer, double time);

const std::map<std::string, Shape> kShapes = {
    {"panel", panel}, {"button", button}, {"tab", tab},          {"gloss", gloss},      {"wood", wood},      {"paper", paper},
    {"disc", disc},   {"frame", frame},   {"rule", rule},        {"glow", glow},        {"rays", rays},      {"text", text},
    {"path", path},   {"icon", icon},     {"ninja", paintNinja}, {"beast", paintBeast}, {"land", paintLand},
};

const Shape& shapeOf(const Layer& layer)
{
    // The shapes of this table come first, so they win over an effect of the same name.
    for (const auto* shapes : {&kShapes, &effectShapes()})
        if (shapes->contains(layer.shape)) return shapes->at(layer.shape);
    throw Mistake(layer.place, "no shape is called \"" + layer.shape + "\"");
}

void paintLayer(const Brush& brush, Box box, const Layer& layer, double time)
{
    // The end is excluded, so of two layers that follow each other only one shows at the change.
    // With "during" 0.2 and 0.6, time 0.4 becomes 0.5. A layer outside its span leaves before its
    // other options are read, and so before checkAllRead.
    if (const auto during = layer.numbers("during"); during.size() == 2) {  // its own time goes from 0 to 1 meanwhile
        if (time < during[0] || time >= during[1]) return;
        time = (time - during[0]) / (during[1] - during[0]);
    }
    box = box.inset(layer.number("inset", 0));
    const auto from = layer.numbers("box"), to = layer.numbers("to"), alphas = layer.numbers("alpha");
    // Replaces the box outright, so "inset" counts only where no "box" is given.
    if (from.size() == 4) box = {from[0], from[1], from[2], from[3]};
    if (to.size() == 4) {
        const auto way = [time](double start, double end) { return start + (end - start) * time; };
        box = {way(box.x, to[0]), way(box.y, to[1]), way(box.w, to[2]), way(box.h, to[3])};
    }
    const double turn = layer.number("turn", 0);
    // Only the first and last numbers count; a single one is both, and stays constant.
    double alpha = alphas.empty() ? 1 : alphas[0] + (alphas.back() - alphas[0]) * time;  // "0,1" fades in
    // Rises from 0.35 to full at time 0.1625, holds until about 0.71 and falls to nothing at 1.
    if (layer.has("swell")) alpha *= std::min({1., 0.35 + 4 * time, 3.5 * (1 - time)});
    // Starts at 1.7 times the size and swings around 1, less than a tenth off from time 0.25 on.
    const double zoom = layer.has("pop") ? 1 + 0.7 * std::exp(-9 * time) * std::cos(20 * time) : 1;
    // A shape is painted from overlapping parts, which would show through each other if each were
    // faded. So it is painted whole into a group, and the group is faded once.
    const bool isApart = alpha < 1 && layer.shape != "path";
    if (isApart) cairo_push_group(*brush);
    {
        // The inner braces end the life of placed before the group is popped, since cairo wants
        // saves and restores paired within a group. With the origin in the middle of the box,
        // flip, zoom and turn all happen about that middle.
        const Placed placed(brush, box.cx(), box.cy(), layer.has("flip") ? -zoom : zoom, zoom,
                            turn + (layer.has("spin") ? time * 360 : 0));
        shapeOf(layer)(brush, {-box.w / 2, -box.h / 2, box.w, box.h}, layer, time);
    }
    if (isApart) {
        cairo_pop_group_to_source(*brush);
        cairo_paint_with_alpha(*brush, alpha);
    }
    layer.checkAllRead();
}

void icon(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    // The layer is asked for each known name in turn. The map is sorted, so if a layer bears two
    // names the first in that order is drawn.
    for (const auto& [name, entry] : g_icons) {
        if (!layer.has(name)) continue;
        const double size = std::min(box.w, box.h) * 0.94;  // room for the ink
        const Placed placed(brush, box.cx() - size / 2, box.cy() - size / 2, size / 100);
        // Parts are laid out in 100 x 100 and scaled: a box of 50 gives a size of 47 and a scale
        // of 0.47. An icon may use other icons, but not itself, or this would not end.
        for (const Layer& part : entry.layers) paintLayer(brush, {0, 0, 100, 100}, part, time);
        return;
    }
    throw Mistake(layer.place, "no icon has this name");
}
}  // namespace

void tracePath(const Brush& brush, const std::string& path, const std::string& place)
{
    cairo_t* to = *brush;
    cairo_new_path(to);
    std::istringstream in(path);
    char step = 0;
    double v[6];
    const auto read = [&](int count) {
        for (int i = 0; i < count; ++i) {
            if (!(in >> v[i])) throw Mistake(place, std::string("a number is missing after ") + step);
        }
    };
    // Space is skipped before looking for the end, so blanks after the last step do no harm.
    while (in >> std::ws, in.peek() != EOF) {
        // Without a new letter the last step holds, so "L1 1 2 2" draws two lines.
        if (isalpha(in.peek())) in >> step;
        double x, y;
        switch (step) {
            case 'M':
                // Further pairs after a move are lines, as in SVG paths.
                read(2), cairo_move_to(to, v[0], v[1]), step = 'L';
                break;
            case 'L':
                read(2), cairo_line_to(to, v[0], v[1]);
                break;
            case 'C':
                read(6), cairo_curve_to(to, v[0], v[1], v[2], v[3], v[4], v[5]);
                break;
            case 'Q':
                // Cairo knows only cubic curves. Both control points lie two thirds of the way
                // from an end to the quadratic one: from 0 over 3 to 6 they are 2 and 4.
                read(4), cairo_get_current_point(to, &x, &y);
                cairo_curve_to(to, (x + 2 * v[0]) / 3, (y + 2 * v[1]) / 3, (v[2] + 2 * v[0]) / 3, (v[3] + 2 * v[1]) / 3, v[2],
                               v[3]);
                break;
            case 'O':
                // Without a new sub-path cairo would join the last point to the start of the
                // circle by a line.
                read(3), cairo_new_sub_path(to), cairo_arc(to, v[0], v[1], v[2], 0, 2 * M_PI), cairo_close_path(to);
                break;
            case 'E':
                // The scale is undone before anything is stroked. The points keep their place, but
                // a later line has the same width all around.
                read(4), cairo_new_sub_path(to), cairo_save(to), cairo_translate(to, v[0], v[1]), cairo_scale(to, v[2], v[3]);
                cairo_arc(to, 0, 0, 1, 0, 2 * M_PI), cairo_restore(to), cairo_close_path(to);
                break;
            case 'Z':
                cairo_close_path(to);
                break;
            default:
                // A path that starts with a number ends up here too, as no step has been read yet.
                throw Mistake(place, std::string("a path knows no step ") + step);
        }
    }
}

void useIcons(const std::filesystem::path& list)
{
    // emplace keeps the first entry of a name; later ones are dropped.
    for (Entry& entry : readList(list)) g_icons.emplace(entry.name, entry);
}

Brush paint(const Entry& entry, double time, double pixelsAPoint)
{
    Brush brush(entry.width, entry.height, pixelsAPoint);
    for (const Layer& layer : entry.layers) paintLayer(brush, brush.all(), layer, time);
    return brush;
}

}  // namespace tools
