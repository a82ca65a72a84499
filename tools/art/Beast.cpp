// Creatures: frog, wolf, ghost and golem, looking to the right like the people.
#include <algorithm>
#include <cmath>

#include "tools/art/Shapes.h"

namespace tools {

void paintBeast(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const std::string kind = layer.one({"frog", "wolf", "ghost", "golem"}), action = layer.option("action", "proidle");
    const Paint color = layer.color(0, "green"), belly = layer.color(1, "cream"), ink = *Paint::named("ink");
    const double wave = std::sin(time * 2 * M_PI);
    const auto shape = [&](const std::string& path, const Paint& paint, double line = 1.4) {
        tracePath(brush, path, layer.place);
        brush.stroke(ink, line * 2, true);
        brush.fillDown(paint.lighter(0.2), paint.darker(0.22));
    };
    const auto eye = [&](double x, double y, double size) {
        if (action == "hurt" || action == "zazenidle") {
            brush.box({x - size, y - 0.6, size * 2, 1.3});
            return brush.fill(ink);
        }
        brush.oval(x, y, size, size * 1.15), brush.fill(Paint{1, 1, 0.9}, true), brush.stroke(ink, 0.8);
        brush.circle(x + size * 0.3, y, size * 0.55), brush.fill(ink);
        brush.circle(x + size * 0.45, y - size * 0.3, size * 0.2), brush.fill(Paint{1, 1, 1});
    };

    const bool isHead = layer.has("head");
    const Placed clipped(brush, 0, 0);
    brush.box(box, isHead ? layer.number("r", 0) : 0);
    if (isHead) cairo_clip(*brush);
    cairo_new_path(*brush);
    double step = 0, rise = 0, squash = 1 + 0.025 * wave, lean = 0;
    if (action == "run")
        rise = 8 * std::abs(std::sin(time * M_PI)), squash = 1 + 0.08 * std::cos(time * 2 * M_PI), lean = 5 * wave;
    if (const Move* move = moveCalled(action)) {
        for (int blow : move->blows) {  // it ducks, springs, and is on its foe in the frame of the blow
            const auto around = [&](double frames, double span) {
                return std::pow(std::cos(std::min(1., std::abs(time * move->frames - blow - frames) / span) * M_PI / 2), 2);
            };
            if (action == "smash")
                rise += 46 * around(-2.5, 3), squash += 0.14 * around(-3, 2) - 0.2 * around(-6.5, 2) - 0.28 * around(0.5, 2.5);
            else if (action == "cast")
                rise += 16 * around(0, 8), squash += 0.18 * around(0.5, 3) - 0.14 * around(-4, 4);
            else
                step += 30 * around(0.4, 2.6) - 10 * around(-2.5, 2.5), rise += 12 * around(-0.5, 2),
                    lean += 16 * around(0.5, 2.5) - 10 * around(-2, 2), squash -= 0.14 * around(-2.5, 2);
        }
    }
    if (action == "hurt") step = -6 * std::sin((0.25 + 0.75 * time) * M_PI), lean = 2 * step, squash = 1 + step / 60;
    const double zoom = box.h / (isHead ? 58 : 106);
    const std::map<std::string, Box> faces = {
        {"frog", {10, -40}}, {"wolf", {24, -56}}, {"ghost", {8, -44}}, {"golem", {8, -66}}};
    const Box face = faces.at(kind);  // its middle: what a portrait shows
    const Placed placed(brush, box.cx() - (isHead ? face.x * zoom : 0),
                        isHead ? box.cy() - face.y * zoom : box.y + box.h * 0.95, zoom);
    const Placed moved(brush, step, -rise, 1 / squash, squash, lean);

    if (kind == "frog") {
        shape("M-30 0 Q-40 -20 -22 -26 Q-10 -20 -12 0 Z", color.darker(0.15));
        shape("M-26 -12 C-28 -42 -8 -50 8 -50 C30 -50 36 -34 33 -22 C31 -4 18 0 2 0 C-16 0 -25 -2 -26 -12 Z", color);
        shape("M-6 0 C-10 -16 8 -22 20 -20 C30 -18 28 0 14 0 Z", belly, 0.6);
        shape("M14 2 Q6 -12 16 -16 Q26 -12 30 1 Z", color.lighter(0.05));
        shape("O2 -50 9", color), shape("O22 -50 9", color);
        eye(3, -51, 5.6), eye(23, -51, 5.6);
        tracePath(brush, "M0 -32 Q18 -24 32 -33", layer.place), brush.stroke(ink, 1.8);
    } else if (kind == "wolf") {
        const double swing = action == "run" ? 9 * wave : 0;
        shape("M-28 -30 Q-50 -36 -48 -54 Q-36 -52 -24 -38 Z", color.darker(0.1));
        for (const double x : {-24., -12., 8., 18.}) {
            const double foot = x + (int(x) % 8 ? swing : -swing);
            shape("M" + std::to_string(x - 4) + " -22 L" + std::to_string(x + 5) + " -22 L" + std::to_string(foot + 5) +
                      " 0 L" + std::to_string(foot - 3) + " 0 Z",
                  color.darker(x < -20 || (x > 0 && x < 10) ? 0.3 : 0.05));
        }
        shape("M-32 -20 C-34 -42 -10 -42 8 -44 C26 -46 28 -20 16 -15 C0 -10 -26 -10 -32 -20 Z", color);
        shape("M8 -20 Q22 -14 22 -32 L10 -38 Z", belly, 0.6);
        shape("M4 -60 L6 -78 L17 -66 L26 -78 L30 -62 Q34 -56 46 -50 Q48 -42 38 -40 Q24 -34 12 -38 Q0 -46 4 -60 Z", color);
        shape("M28 -46 Q38 -50 46 -49 Q47 -43 38 -41 Q30 -39 28 -46 Z", belly, 0.5);
        eye(22, -56, 3.6);
        brush.circle(45, -49, 2.4), brush.fill(ink);
        tracePath(brush, "M34 -42 L36 -37 L38 -42", layer.place), brush.fill(Paint{1, 1, 1}, true), brush.stroke(ink, 0.6);
    } else if (kind == "ghost") {
        brush.glow(0, -40, 46, 46, color.lighter(0.4).clear(0.5));
        const double hover = 4 + 3 * wave;
        const Placed hovering(brush, 0, -hover);
        shape(
            "M-24 -36 C-24 -62 -12 -72 4 -72 C22 -72 30 -58 28 -38 C28 -20 30 -10 24 -2 Q18 -12 12 -3 Q5 -12 -2 -2 Q-8 -12 -14 "
            "-3 Q-24 -10 -24 -36 Z",
            color.lighter(0.25));
        eye(2, -48, 5), eye(18, -48, 5);
        shape("O11 -34 3.6", ink, 0.5);
        shape("M-22 -30 Q-36 -34 -34 -22 Q-28 -18 -20 -22 Z", color.lighter(0.2)),
            shape("M26 -32 Q40 -38 40 -26 Q34 -20 25 -24 Z", color.lighter(0.2));
    } else {
        shape("M-22 0 L-20 -20 L-4 -20 L-4 0 Z", color.darker(0.15)), shape("M8 0 L8 -20 L24 -20 L26 0 Z", color.darker(0.15));
        shape("M-30 -50 L-18 -66 L22 -66 L34 -50 L28 -16 L-24 -16 Z", color);
        shape("M-30 -52 L-44 -44 L-46 -18 L-32 -12 L-26 -30 Z", color.darker(0.08)),
            shape("M34 -52 L46 -44 L50 -18 L36 -12 L28 -30 Z", color.darker(0.08));
        shape("M-8 -64 L-6 -84 L18 -86 L24 -66 Z", color.lighter(0.08));
        tracePath(brush, "M-10 -46 L0 -38 L-4 -28 M14 -52 L10 -40 L18 -34", layer.place), brush.stroke(belly.lighter(0.2), 1.6);
        for (const double x : {4., 16.})
            brush.glow(x, -75, 5, 5, belly), brush.circle(x, -75, 2.2), brush.fill(Paint{1, 1, 0.8});
    }
}

}  // namespace tools
