// What blows and spells are made of: bursts, sparks, rings, slashes, smoke, flames. Each fills its box and runs its course as
// the time goes from 0 to 1; those that say so join up when they are played again and again.
#include <algorithm>
#include <cmath>

#include "tools/art/Shapes.h"

namespace tools {

namespace {
// Draws the effects of blows and spells as functions of time. effectShapes gives out a table from
// name to function, and each function takes a brush, a box, a layer of settings and the time. They
// draw around the origin and read at most the width and height of the box, so the caller must have
// put the origin in its middle. No state passes from frame to frame: the effects that use Dice
// roll it afresh from the layer's seed, get the same numbers again and let time move them. Lines
// of light are made as a path first and then handed to shine, which uses it up.
constexpr double kTurn = 2 * M_PI;
constexpr Paint kWhite{1, 1, 0.97};

// Random numbers that repeat for the same layer. The effects make a new one on each call, so a
// mote keeps its angle and size from frame to frame; adding a roll in a loop changes all that is
// rolled after it.
class Dice {
public:
    explicit Dice(const Layer& layer) : random_(unsigned(layer.number("seed", 1)) * 7919) {}
    // Can return `from` but not `to`, in 10000 steps: a roll of 2500 between -0.3 and 0.3 gives
    // -0.15.
    double operator()(double from, double to) { return from + (to - from) * double(random_() % 10000) / 10000; }

private:
    std::mt19937 random_;
};

// The cube of what is left of the time, taken from 1: at time 0.5 it is already 1 - 0.125 = 0.875.
// Times outside 0 to 1 are clamped.
double fastThenSlow(double time) { return 1 - std::pow(1 - std::clamp(time, 0., 1.), 3); }
// Stays at 1 until about time 0.55, since 0.45 * 2.2 is about 1, then falls evenly to 0 at the
// end; at 0.75 it is 0.55.
double fading(double time) { return std::clamp((1 - time) * 2.2, 0., 1.); }
// The fraction above the next lower whole number, so it is never negative: -0.3 gives 0.7.
double part(double value) { return value - std::floor(value); }

// The path as a line of light: a halo, the colour, a white core.
void shine(const Brush& brush, const Paint& color, double width)
{
    // The first two strokes keep the path and the last one uses it up, so a caller needs a new
    // path for each shine. The widest goes first, or it would cover the core.
    brush.stroke(color.clear(color.a * 0.25), width * 2.8, true);
    brush.stroke(color, width * 1.3, true);
    brush.stroke(kWhite.clear(color.a), width * 0.5);
}

// Leaves a path of 32 short lines along an oval around (0, y) and paints nothing; angles are in
// radians and `to` may be smaller than `from`. The new path at the start drops whatever path was
// there.
void arc(const Brush& brush, double y, double rx, double ry, double from, double to)
{
    cairo_new_path(*brush);
    for (int i = 0; i <= 32; ++i) {
        const double angle = from + (to - from) * i / 32;
        cairo_line_to(*brush, rx * std::cos(angle), y + ry * std::sin(angle));
    }
}

// One of many, at the origin; it flies to the right.
void mote(const Brush& brush, const std::string& kind, const Paint& color)
{
    // Outlines a few units across that point to the right; the Placed of the caller gives them
    // their size, place and heading.
    static const std::map<std::string, const char*> kOutlines = {
        {"streak", "M-4 0 L0.6 -0.55 L1.6 0 L0.6 0.55 Z"},
        {"star", "M0 -1.8 Q0.2 -0.2 1.8 0 Q0.2 0.2 0 1.8 Q-0.2 0.2 -1.8 0 Q-0.2 -0.2 0 -1.8 Z"},
        {"dot", "O0 0 0.6"},
        {"shard", "M-1 -0.7 L0.4 -1.1 L1.2 0.1 L0.2 1 L-1.1 0.5 Z"},
        {"petal", "M-1.6 0 Q0 -1.4 1.6 0 Q0 1.1 -1.6 0 Z"},
        {"drop", "M-1.9 0 Q0.9 -1.5 1 0 Q0.9 1.5 -1.9 0 Z"},
    };
    const bool isLight = kind == "streak" || kind == "star" || kind == "dot";
    if (isLight) brush.glow(0, 0, 2.2, 1.8, color.clear(color.a * 0.6));
    tracePath(brush, kOutlines.at(kind), "mote");
    // The outline goes first and keeps the path, so the fill then covers its inner half and only
    // the outer half shows.
    brush.stroke(isLight ? color : color.darker(0.6), 0.45, true);
    isLight ? brush.fill(color.lighter(0.8)) : brush.fillDown(color.lighter(0.35), color.darker(0.15));
}
// These words must all be keys of kOutlines, because mote looks them up with at(), which throws
// for a missing one.
std::string moteKind(const Layer& layer) { return layer.one({"streak", "star", "dot", "shard", "petal", "drop"}); }

// A jagged star that flares up and is eaten away from inside.
void burst(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    const int points = int(layer.number("count", 9));
    const double radius = box.w / 2 * (0.6 + 0.4 * fastThenSlow(time));
    brush.glow(0, 0, radius, radius, color.clear(0.7 * (1 - time)));
    // The star is painted in a group of its own, so that the hole cut below eats only the star and
    // not the picture behind it, and the fading applies to the whole at once.
    cairo_push_group(*brush);
    for (const auto& [scale, paint] : {std::pair{1., color}, {0.76, color.lighter(0.55)}, {0.52, kWhite}}) {
        // Rolled anew for each of the three layers, so the smaller, paler stars have the same jags
        // as the big one and lie inside it.
        Dice any(layer);
        cairo_new_path(*brush);
        for (int i = 0; i < 2 * points; ++i) {
            const double angle = (i + any(-0.3, 0.3)) * M_PI / points;
            // Even corners are the tips, at 0.65 to 1 of the radius, and odd ones the notches, at
            // 0.3 to 0.42.
            const double reach = radius * scale * (i % 2 ? any(0.3, 0.42) : any(0.65, 1));
            cairo_line_to(*brush, reach * std::cos(angle), reach * std::sin(angle));
        }
        brush.fill(paint);
    }
    // With CLEAR the fill erases and its colour does not matter. The hole has a radius above 0
    // only after time 0.25 and reaches 0.75 of the star's at the end. Popping the group brings
    // back the operator from before the push.
    cairo_set_operator(*brush, CAIRO_OPERATOR_CLEAR);
    brush.circle(0, 0, radius * (time - 0.25));
    brush.fill(kWhite);
    cairo_pop_group_to_source(*brush);
    cairo_paint_with_alpha(*brush, fading(time));
}

// Motes that fly from the middle, or `inward` to it: `toward` degrees (0 right, -90 up) give or take `spread`, and `fall`.
void sparks(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    const std::string kind = moteKind(layer);
    const double toward = layer.number("toward", 0), spread = layer.number("spread", 180), fall = layer.number("fall", 0);
    const double size = layer.number("size", 2.6);
    const bool isInward = layer.has("inward");
    Dice any(layer);
    for (int i = 0; i < layer.number("count", 12); ++i) {
        // With `toward` -90 and `spread` 20 the angles lie between -110 and -70, a narrow
        // fountain; the default spread of 180 covers the full turn.
        const double angle = (toward + any(-spread, spread)) * M_PI / 180, reach = any(0.45, 1), own = any(0.6, 1.2);
        // Outward motes start at a quarter of their reach and slow down; inward ones start at full
        // reach and gather speed until they meet in the middle.
        const double way = reach * (isInward ? 1 - time * time : 0.25 + 0.75 * fastThenSlow(time));
        const double x = box.w / 2 * std::cos(angle), y = box.h / 2 * std::sin(angle);
        // Turns the mote along its flight, bending down as `fall` pulls on it; inward ones face
        // the other way. Shards and petals ignore this and spin by 400 degrees over the course.
        const double heading = std::atan2(y + 4 * fall * time * time, x) * 180 / M_PI + (isInward ? 180 : 0);
        const bool tumbles = kind == "shard" || kind == "petal";
        const Placed placed(brush, x * way, y * way + fall * time * time, size * own * (1 - 0.4 * time), 0,
                            tumbles ? i * 70 + 400 * time : heading);
        mote(brush, kind, color.clear(fading(time)));
    }
}

// Motes that pass through the box `toward` some degrees, `speed` times in all. Joins up.
void drift(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    const std::string kind = moteKind(layer);
    const double toward = layer.number("toward", -90), size = layer.number("size", 2.2), count = layer.number("count", 8);
    const double dx = std::cos(toward * M_PI / 180), dy = std::sin(toward * M_PI / 180), speed = layer.number("speed", 1);
    Dice any(layer);
    for (int i = 0; i < count; ++i) {
        // Motes start evenly spaced in time, which needs `count` to be a double: i / count would
        // be 0 for whole numbers. With a whole `speed`, time 1 gives the same places as time 0.
        // Steps of 0.618 scatter them across the width: 0, 0.618, 0.236, 0.854.
        const double way = part(time * speed + i / count), along = (way - 0.5) * box.h, x = (part(i * 0.618) - 0.5) * box.w;
        const Placed placed(brush, x + dx * along, dy * along, size * any(0.6, 1.2), 0, toward);
        // The sine is 0 at both ends of the way, so the jump from the end back to the start is not
        // seen.
        mote(brush, kind, color.clear(std::min(1., 1.8 * std::sin(way * M_PI))));
    }
}

// A shock wave; in a flat box it lies on the ground.
void ring(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const double way = 0.3 + 0.7 * fastThenSlow(time);
    brush.oval(0, 0, box.w / 2 * way, box.h / 2 * way);
    shine(brush, layer.color(0, "yellow").clear(fading(time)), layer.number("width", 3) * (1 - 0.85 * time));
}

// The trace of a blade: from the top of the box over its right side to the bottom.
void slash(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "sky");
    // The head starts at 0.65 of the way and arrives at time 0.175; the tail leaves the top only
    // at time 0.25 and gets to 0.9, so the trace shortens from behind.
    const double head = std::min(1., 0.65 + 2 * time), tail = std::max(0., time * 1.2 - 0.3);
    const double thickness = layer.number("width", 9) * (1 - 0.8 * time);
    for (const auto& [scale, paint] : {std::pair{1.9, color.clear(0.3)}, {1., color}, {0.5, kWhite}}) {
        cairo_new_path(*brush);
        for (int i = 0; i <= 48; ++i) {
            // The 49 points run from the tail to the head and back: `along` is 0 at i = 0, 1 at i
            // = 24 and 0 again at 48. One side bulges by 0.4 of the width, the other by 0.6, and
            // both are 0 at the ends, which makes a pointed crescent, thickest nearer the head.
            const double along = 1 - std::abs(i - 24) / 24., way = 2 * (tail + (head - tail) * along) - 1;
            const double width = thickness * scale * std::sin(along * along * M_PI) * (i < 24 ? 0.4 : -0.6);
            cairo_line_to(*brush, box.w * (0.3 - way * way) + width, way * box.h / 2);
        }
        brush.fill(paint.clear(paint.a * fading(time)));
    }
}

// Round puffs that swell, part and thin out.
void smoke(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "cream");
    const int count = int(layer.number("count", 9));
    const double size = std::min(box.w, box.h) * 0.26 * (0.7 + 0.5 * fastThenSlow(time)) * (1 - 0.7 * time * time);
    cairo_push_group(*brush);
    // All puffs of one pass come before the next pass, so the dark rims join into one outline
    // around the cloud. The Dice starts again in each pass, or the three sizes of a puff would not
    // fit together.
    for (const auto& [grow, paint] : {std::pair{1.1, color.darker(0.55)}, {1., color.darker(0.16)}, {0.76, color}}) {
        Dice any(layer);
        for (int i = 0; i < count; ++i) {
            // Steps of 2.4 radians with the square root as distance spread the puffs evenly over
            // the oval, without rows or a crowded middle.
            const double angle = i * 2.4, way = std::sqrt((i + 0.5) / count) * (0.4 + 0.45 * fastThenSlow(time));
            // The lightest disc sits higher, which leaves shade below it; 0.76 + 0.2 = 0.96 keeps
            // it inside the disc of the second pass.
            const double radius = size * any(0.7, 1.1), lift = grow < 1 ? radius * 0.2 : 0;
            brush.circle(box.w / 2 * way * std::cos(angle), box.h / 2 * way * std::sin(angle) - 8 * time - lift, radius * grow);
            brush.fill(paint);
        }
    }
    cairo_pop_group_to_source(*brush);
    cairo_paint_with_alpha(*brush, fading(time));
}

// Tongues that lick up from the bottom. Joins up.
void flames(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "fire"), core = layer.color(1, "yellow");
    const int count = int(layer.number("count", 6));
    brush.glow(0, box.h * 0.2, box.w * 0.8, box.h * 0.6, color.clear(0.55));
    for (const auto& [scale, paint] : {std::pair{1., color}, {0.66, core}, {0.34, core.lighter(0.8)}}) {
        for (int i = 0; i < count; ++i) {
            // Time adds two whole turns to the phase, so the last frame meets the first; 0.382 of
            // a turn from tongue to tongue keeps them out of step.
            const double across = (i + 0.5) / count - 0.5, phase = kTurn * (2 * time + i * 0.382);
            // Tongues at the sides are lower: with six, the outermost has `across` -0.42 and 0.58
            // of the height. The height never reaches 0, as `across` stays within half a unit.
            const double height = box.h * scale * (1 - 2.4 * across * across) * (0.8 + 0.2 * std::sin(phase));
            const Placed placed(brush, across * box.w * (0.5 + scale / 3), box.h / 2, box.w / count * (0.4 + scale / 2),
                                height);
            const double sway = 0.7 * std::cos(phase);
            cairo_new_path(*brush);
            cairo_move_to(*brush, 0, 0);
            cairo_curve_to(*brush, -2, -0.1, -0.3 - sway, -0.6, sway, -1);
            cairo_curve_to(*brush, 0.3 - sway, -0.6, 2, -0.1, 0, 0);
            brush.fill(paint.clear(0.92));
        }
    }
}

// Rocks that shoot from the ground and sink again.
void spikes(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "brown");
    const int count = int(layer.number("count", 5));
    Dice any(layer);
    for (int i = 0; i < count; ++i) {
        // Whole-number division pairs the rocks: for five, `across` is 0, 0.2, -0.2, 0.4, -0.4.
        // The same value lowers the outer ones and leans them outward, by 24 degrees at 0.4.
        const double across = (i % 2 ? 1 : -1) * ((i + 1) / 2) / double(count);  // from the middle outward
        const double out = std::min(0.55 + 5 * time, 1.) * fading(time);
        const double height = box.h * out * (1 - 1.1 * std::abs(across)) * any(0.85, 1);
        // A rock that has sunk is left out, which also keeps its vertical scale above 0.
        if (height < 1) continue;
        const Placed placed(brush, across * box.w, box.h / 2 + any(-2, 3), box.w / count / 13, height / 50, across * 60);
        tracePath(brush, "M-9 0 L-7 -20 L-3 -30 L1 -50 L5 -28 L8 -16 L9 0 Z", layer.place);
        brush.stroke(color.darker(0.8), 2, true);
        brush.fillDown(color.lighter(0.45), color);
        // The right half of the same outline once more, as a dark veil: the side in shade.
        tracePath(brush, "M1 -50 L5 -28 L8 -16 L9 0 L1 0 L2 -22 Z", layer.place);
        brush.fill(color.darker(0.7).clear(0.4));
    }
}

// A circle of signs that turns on the ground. Joins up.
void sigil(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    const double rx = box.w / 2, ry = box.h / 2;
    brush.glow(0, 0, rx * 1.2, ry * 1.2, color.clear(0.45));
    for (const double scale : {1., 0.62}) {
        brush.oval(0, 0, rx * scale, ry * scale);
        shine(brush, color, 1.2 * scale);
    }
    for (int i = 0; i < 8; ++i) {
        for (const double scale : {0.75, 0.87}) {
            // The ring turns by two of its eight steps. Long and short signs alternate, so a
            // single step would put long ones where short ones were and the loop would jump.
            const double angle = (i + 2 * time) * kTurn / 8;
            arc(brush, 0, rx * scale, ry * scale, angle, angle + (i % 2 ? 0.2 : 0.45));
            shine(brush, color, 0.8);
        }
    }
}

// A whirlwind, wider at the top. Joins up.
void vortex(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const int count = int(layer.number("count", 8));
    for (int i = 0; i < count; ++i) {
        const double up = (i + 0.5) / count, rx = box.w / 2 * (0.35 + 0.65 * up), angle = kTurn * 2 * time + i * 2.2;
        // The three arcs end at the same angle; the longest is the thinnest, 0.6 against 1.9 for
        // the shortest, so the streak thickens and brightens toward its head.
        for (const double length : {3.6, 2.2, 1.}) {
            arc(brush, box.h * (0.5 - up), rx, rx * 0.24, angle - length, angle);
            shine(brush, layer.color(0, "sky").clear(0.6), 2.4 - length / 2);
        }
    }
}

// From the top of the box to its bottom, another way in every frame.
void lightning(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    // Time is part of the seed, so frames at least 0.01 apart get another zigzag, while the same
    // time and seed repeat the same one.
    std::mt19937 random(unsigned(time * 100) + unsigned(layer.number("seed", 1)));
    cairo_new_path(*brush);
    for (int i = 0; i <= 8; ++i)
        cairo_line_to(*brush, i % 8 ? (i % 2 ? 1 : -1) * box.w / 2 * double(20 + random() % 80) / 100 : 0,
                      box.h * (i / 8. - 0.5));
    shine(brush, layer.color(0, "sky"), layer.number("width", 3.5) * (1 - 0.6 * time));
}

// A column of light that stands on the bottom and thins out above.
void beam(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "yellow");
    // Six boxes, each narrower than the last, lie over each other; each adds only a little light
    // at the bottom, so the column is brightest along its middle.
    for (int i = 0; i < 6; ++i) {
        const double width = box.w * (1 - i * 0.16) * (1 - 0.5 * time);
        brush.box({-width / 2, -box.h / 2, width, box.h}, width / 3);
        brush.fillDown(color.clear(0), color.lighter(i * 0.15).clear(0.14));
    }
}

// A shell of light with a gleam that goes round. Joins up.
void bubble(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Paint color = layer.color(0, "gold");
    // Squeezes the height, so that the circles and arcs below, made with the half width alone,
    // become ovals that fit the box.
    const Placed placed(brush, 0, 0, 1, box.h / box.w);
    const double radius = box.w / 2 * (0.97 + 0.03 * std::sin(time * kTurn));
    brush.circle(0, 0, radius);
    brush.fillAround(0, 0, radius, color.clear(0), color.clear(0.38));
    // Made again because fillAround has no `keep` and has used up the path.
    brush.circle(0, 0, radius);
    brush.stroke(color.lighter(0.4).clear(0.7), 1);
    // Two gleams face each other and go half a turn in the whole course, so each ends where the
    // other began.
    for (const double angle : {time * M_PI, (time + 1) * M_PI}) {
        arc(brush, 0, radius, radius, angle, angle + 0.8);
        shine(brush, color, 1.5);
    }
}

// What has been painted so far turns white, then blushes: somebody is hit.
void flash(const Brush& brush, const Box&, const Layer&, double time)
{
    if (time > 0.4) return;
    // ATOP colours only where something is painted already, so the clear parts stay clear. The
    // paint covers all that is drawn so far, whatever the box.
    cairo_set_operator(*brush, CAIRO_OPERATOR_ATOP);
    // White lasts for time 0 alone; after it the red thins from nearly 0.5 to 0.1 at time 0.4,
    // where the effect ends.
    time == 0 ? cairo_set_source_rgba(*brush, 1, 1, 1, 0.65) : cairo_set_source_rgba(*brush, 1, 0.25, 0.15, 0.5 - time);
    cairo_paint(*brush);
}
}  // namespace

// The table is built at the first call and lives until the program ends, so the reference may be
// kept. A new effect needs its line here to be found by name.
const std::map<std::string, Shape>& effectShapes()
{
    static const std::map<std::string, Shape> all = {
        {"burst", burst}, {"sparks", sparks},       {"drift", drift},   {"ring", ring},   {"slash", slash},
        {"smoke", smoke}, {"flames", flames},       {"spikes", spikes}, {"sigil", sigil}, {"vortex", vortex},
        {"beam", beam},   {"lightning", lightning}, {"bubble", bubble}, {"flash", flash},
    };
    return all;
}

}  // namespace tools
