// Landscapes for maps, battles and backgrounds: sky, hills, what grows or stands there, and the ground people walk on.
#include <algorithm>
#include <cmath>

#include "tools/art/Shapes.h"

namespace tools {

namespace {
// Paints a still landscape from back to front. paintLand picks the theme that the layer names,
// lets the layer change its houses and sun, and has a Land draw it: sky, ridges, small trees,
// houses, larger trees and at last the floor, which covers the feet of what stands at the horizon.
// The parts of Land share the box, the height of the horizon and one random generator, so the
// order of the calls decides which numbers each part gets. Trees, houses and stones are drawn
// around an origin of their own inside a Placed, which moves and scales them.
enum Plant { broadleaf, pine, bamboo, palm };
// The look of one landscape, filled by position in kThemes, so a new field before `sun` shifts the
// values of every row.
struct Theme {
    // Colours as Paint::named reads them; each must be one it knows, because Land::paint takes the
    // result without asking whether there is one.
    const char *skyTop, *skyLow, *far, *near, *ground, *path, *leaves;
    Plant plant;
    // `isInside` leaves out sun, clouds, trees and grass and hangs rocks instead; `isDark` brings
    // stars, lit windows and fainter clouds.
    bool hasHouses, isInside, isDark;
    double sun = 0.16;  // how far down it stands, or the moon
};
const std::map<std::string, Theme> kThemes = {
    {"village", {"#6fb3d9", "#fbe7c0", "#8fb2b8", "#7ba06a", "#8fae5a", "#dcc391", "#5f9a4a", broadleaf, true, false, false}},
    {"field", {"#5fa8d8", "#e9f4d9", "#8db7bf", "#6fa05c", "#84b052", "#cdb27c", "#6aa446", broadleaf, false, false, false}},
    {"forest", {"#4f8f94", "#cfe3b4", "#5f8f80", "#3f7352", "#5a8a44", "#a58f5e", "#3d7a44", pine, false, false, false}},
    {"bamboo", {"#8cc4b0", "#eef3c8", "#8fb89a", "#5f9460", "#6f9e4c", "#bfa870", "#5fa044", bamboo, false, false, false}},
    {"autumn", {"#e39a62", "#fdeac0", "#c08a6c", "#b8743c", "#b98b48", "#e0bd82", "#d2622c", broadleaf, true, false, false}},
    {"snow", {"#8fb0d2", "#f3f1ee", "#b4c4d8", "#c9d6e2", "#e9eef3", "#cfd6de", "#5c8478", pine, true, false, false}},
    {"dusk", {"#1b2244", "#5f5a86", "#3a4068", "#2e3a54", "#3c4c4a", "#6f6a62", "#2f5348", pine, true, false, true}},
    {"swamp", {"#1c3034", "#6a8a6c", "#34524c", "#2a4438", "#3a5238", "#6a6848", "#2c5a3e", broadleaf, false, false, true}},
    {"desert", {"#e6a45c", "#fdebc4", "#d89a66", "#cc8a50", "#e0b878", "#edd2a0", "#7f9a50", palm, false, false, false}},
    {"cave", {"#1c1820", "#4a3a48", "#3a2f3c", "#4c3c44", "#6a5650", "#8a7264", "#5f7f8a", broadleaf, false, true, true}},
    {"arena", {"#3a2430", "#b0583c", "#6a3a3c", "#7a4a3a", "#b08a5c", "#d0a874", "#8a3a34", broadleaf, true, false, true}},
};

// Made for one drawing: it keeps references to the brush and the theme, so both must outlive it.
class Land {
public:
    // `ground` is the part of the box above the horizon: in a box 200 high that starts at 0, 0.56
    // puts it at 112. The seed settles the random choices.
    Land(const Brush& brush, const Box& box, const Theme& theme, unsigned seed, double ground)
        : brush_(brush), box_(box), theme_(theme), random_(seed * 7919 + 17), ground_(box.y + box.h * ground)
    {
    }

    // What comes later covers what came before, so the order here is the depth of the picture. A
    // new random roll anywhere changes all that is rolled after it.
    void draw()
    {
        sky();
        // Each ridge stands lower than the one behind it, and the farthest is paler as if seen
        // through haze, except in dark themes.
        ridge(ground_ - box_.h * 0.21, 38, 170, paint(theme_.far).lighter(theme_.isDark ? 0 : 0.25));
        ridge(ground_ - box_.h * 0.13, 26, 120, paint(theme_.far));
        ridge(ground_ - box_.h * 0.04, 12, 200, paint(theme_.near));
        if (theme_.isInside) hangingRocks();
        // Palms stand four times as far apart, 136 to 320 points instead of 34 to 80.
        const double spread = theme_.plant == palm ? 4 : 1;
        for (double x = any(-20, 20); x < box_.w + 40; x += spread * any(34, 80)) tree(x, ground_ + any(-3, 3), any(0.9, 1.3));
        // The places of the houses are settled before the front trees are, so that those can keep
        // away from them.
        std::vector<double> doors;
        if (theme_.hasHouses) {
            for (double x = any(90, 160); x < box_.w - 60; x += any(270, 430)) doors.push_back(x);
        }
        for (const double x : doors) house(x, ground_ + 5, any(1.45, 1.6));
        for (double x = any(0, 60); x < box_.w + 30; x += any(110, 250)) {
            // The eaves of the largest house reach 60 * 1.6 = 96 points from its middle, so a tree
            // nearer than 95 would stand in front of it and is left out.
            const bool isFree = std::none_of(doors.begin(), doors.end(), [x](double door) { return std::abs(door - x) < 95; });
            if (isFree) tree(x, ground_ + any(6, 12), any(1.4, 1.9));
        }
        // Sky, ridges, trees and houses all reach some points below the horizon, so no gap can
        // show; the floor must come last to hide that overlap.
        floor();
    }

private:
    Paint paint(const char* name) const { return *Paint::named(name); }
    // Takes the next number of the shared generator; `from` can come out, `to` cannot.
    double any(double from, double to) { return from + (to - from) * double(random_() % 100000) / 100000; }

    void sky()
    {
        // Goes 10 points below the horizon, under the floor to come.
        brush_.box({box_.x, box_.y, box_.w, ground_ - box_.y + 10});
        brush_.fillDown(paint(theme_.skyTop), paint(theme_.skyLow));
        if (theme_.isInside) return;
        const double sunX = box_.x + box_.w * any(0.3, 0.7), sunY = box_.y + box_.h * theme_.sun;
        brush_.glow(sunX, sunY, 110, 110, Paint{1, 0.95, 0.75, theme_.isDark ? 0.25 : 0.55});
        brush_.circle(sunX, sunY, 19);
        brush_.fill(Paint{1, 0.97, 0.86, 0.95});
        if (theme_.isDark) {
            // One star for 9 points of width, so 54 in a box 480 wide, all in the upper 35 per
            // cent.
            for (int i = 0; i < box_.w / 9; ++i)
                brush_.circle(box_.x + any(0, box_.w), box_.y + any(0, box_.h * 0.35), any(0.4, 1)),
                    brush_.fill(Paint{1, 1, 0.9, any(0.3, 0.9)});
        }
        for (double x = any(-40, 40); x < box_.w; x += any(110, 240))
            cloud(box_.x + x, box_.y + any(0.08, 0.3) * box_.h, any(0.7, 1.5));
    }

    void cloud(double x, double y, double size)
    {
        cairo_push_group(*brush_);  // its puffs do not show through each other
        for (int i = 0; i < 5; ++i) {
            // `part` runs from -0.5 to 0.5, so the outer puffs have 1 - 0.25 * 2.4 = 0.4 of the
            // height of the middle one.
            const double part = i / 4. - 0.5, height = 11 * (1 - part * part * 2.4) * size;
            brush_.oval(x + part * 62 * size, y - height * 0.4, 15 * size, height);
            brush_.fill(Paint{1, 0.99, 0.96});
        }
        cairo_pop_group_to_source(*brush_);
        cairo_paint_with_alpha(*brush_, theme_.isDark ? 0.12 : 0.7);
    }

    // Makes a closed shape from below the horizon up to `y`, over hill after hill to the right and
    // down again. Each hill takes half to all of `width`, and its crest lies at most 1.2 times
    // `height` above `y`. It starts and ends 10 points outside the box, so no edge shows.
    void ridge(double y, double height, double width, const Paint& color)
    {
        cairo_new_path(*brush_);
        cairo_move_to(*brush_, box_.x - 10, ground_ + 20);
        cairo_line_to(*brush_, box_.x - 10, y);
        for (double x = box_.x - 10; x < box_.x + box_.w + 10;) {
            const double step = any(0.5, 1) * width, top = y - any(0.4, 1) * height;
            cairo_curve_to(*brush_, x + step * 0.3, top, x + step * 0.45, top - height * 0.25, x + step * 0.5,
                           top - height * 0.2);
            cairo_curve_to(*brush_, x + step * 0.6, top, x + step * 0.8, y, x + step, y);
            x += step;
        }
        cairo_line_to(*brush_, box_.x + box_.w + 10, ground_ + 20);
        cairo_close_path(*brush_);
        // The foot takes on almost half of the low sky's colour, like mist between the ridges.
        brush_.fillDown(color.lighter(0.12), Paint::mix(color, paint(theme_.skyLow), 0.45));
    }

    void hangingRocks()
    {
        // Spikes hang from the upper edge of the box; they are 18 to 36 points wide and 18 to 44
        // apart, so many of them overlap.
        for (double x = -10; x < box_.w + 10; x += any(18, 44)) {
            const double length = any(20, 90), width = any(9, 18);
            cairo_new_path(*brush_);
            cairo_move_to(*brush_, box_.x + x - width, box_.y), cairo_line_to(*brush_, box_.x + x + width, box_.y);
            cairo_line_to(*brush_, box_.x + x + any(-3, 3), box_.y + length);
            cairo_close_path(*brush_);
            brush_.fillDown(paint(theme_.near).darker(0.5), paint(theme_.near).lighter(0.06));
        }
        for (double x = any(30, 90); x < box_.w; x += any(110, 220)) {  // crystals that light the cave
            const double y = ground_ + any(2, 8);
            brush_.glow(box_.x + x, y - 22, 70, 60, paint(theme_.leaves).lighter(0.4).clear(0.4));
            // Three crystals fan out from one foot; the more one leans the shorter it is: 46
            // points for the middle one, 28 and 30 for the others.
            for (const double lean : {-9., 0., 8.}) {
                cairo_new_path(*brush_);
                cairo_move_to(*brush_, box_.x + x + lean * 0.8 - 5, y),
                    cairo_line_to(*brush_, box_.x + x + lean * 2 - 2, y - 38 + 2 * std::abs(lean));
                cairo_line_to(*brush_, box_.x + x + lean * 2 + 3, y - 46 + 2 * std::abs(lean)),
                    cairo_line_to(*brush_, box_.x + x + lean * 0.8 + 6, y);
                cairo_close_path(*brush_);
                brush_.fillDown(paint(theme_.leaves).lighter(0.75), paint(theme_.leaves));
            }
        }
    }

    void tree(double x, double y, double size)
    {
        // draw asks for trees in every theme; inside, nothing grows.
        if (theme_.isInside) return;
        // From here on the foot of the tree is the origin and up is negative. The width varies a
        // little against the height, so that trees do not look alike.
        const Placed placed(brush_, box_.x + x, y, size * any(0.92, 1.08), size);
        const Paint leaves = Paint::mix(paint(theme_.leaves), paint(theme_.near), size < 0.85 ? 0.45 : any(0, 0.2));
        brush_.glow(0, 1, 24, 4, Paint{0, 0, 0, 0.28});
        // `placed` lives until the return is done, so the palm is still drawn at the tree's place
        // and size.
        if (theme_.plant == palm) return palmTree(leaves);
        if (theme_.plant == bamboo) {
            // One tree is a clump of three canes, and the outer ones lean outward, by about 5
            // degrees give or take 4.
            for (const double foot : {-12., 0., 11.}) cane(foot + any(-3, 3), foot * 0.4 + any(-4, 4), leaves);
            return;
        }
        tracePath(brush_, "M-3 1 Q-2 -16 -1.5 -32 L2 -32 Q2 -14 4 1 Z", "land");
        brush_.fillDown(Paint{0.42, 0.29, 0.2}, Paint{0.3, 0.2, 0.14});
        if (theme_.plant == pine) {
            // Tiers go from the top down, each 12 points lower and wider by 4.4 on each side. A
            // tier is 24 points high, so the next one covers the lower half of it.
            for (int tier = 0; tier < 4; ++tier) {
                const double top = -74 + tier * 12, half = 8 + tier * 4.4;
                cairo_new_path(*brush_);
                cairo_move_to(*brush_, 0, top), cairo_curve_to(*brush_, 3, top + 12, half, top + 20, half + 2, top + 24);
                cairo_curve_to(*brush_, half * 0.3, top + 21, -half * 0.3, top + 21, -half - 2, top + 24);
                cairo_curve_to(*brush_, -half, top + 20, -3, top + 12, 0, top);
                brush_.fillDown(leaves.lighter(0.22), leaves.darker(0.28));
                // Snow lies on the pines only where the ground has exactly this colour, which is
                // the one of the snow theme: whoever changes it in kThemes must change it here
                // too.
                if (std::string_view(theme_.ground) == "#e9eef3") brush_.glow(-2, top + 7, half * 0.5, 5, Paint{1, 1, 1, 0.9});
            }
            return;
        }
        const double puffs[][3] = {{-13, -34, 13}, {13, -33, 13}, {0, -30, 14}, {-8, -47, 13}, {9, -47, 12}, {0, -56, 11}};
        // Larger dark discs for the whole crown first: they show only around its rim, as an
        // outline, because the light ones then cover the inside.
        for (const auto& [px, py, radius] : puffs) brush_.circle(px, py + 1.5, radius + 0.6), brush_.fill(leaves.darker(0.42));
        for (const auto& [px, py, radius] : puffs) {
            brush_.circle(px, py, radius);
            // The light starts up and to the left of the middle of each puff, which makes it look
            // round.
            brush_.fillAround(px - radius * 0.3, py - radius * 0.5, radius * 1.6, leaves.lighter(0.3), leaves.darker(0.22));
        }
    }

    void palmTree(const Paint& leaves)
    {
        // Half of the palms are mirrored, so that their bent trunks do not all lean one way.
        const Placed leaning(brush_, 0, 0, any(0, 1) < 0.5 ? -1 : 1, 1, any(-6, 6));
        tracePath(brush_, "M-3 1 Q-4 -26 4 -52 L7 -51 Q1 -26 3 1 Z", "land");
        brush_.fillDown(Paint{0.62, 0.45, 0.28}, Paint{0.42, 0.29, 0.2});
        for (const double droop : {-50., -15., 20.}) {
            for (const double side : {-1., 1.}) {
                // The frond is turned inside the mirrored space, so the same angle serves both
                // sides: -50 points up, 20 hangs down. The origin is the top of the trunk.
                const Placed mirrored(brush_, 5.5, -52, side, 1), frond(brush_, 0, 0, 1, 1, droop + any(-6, 6));
                tracePath(brush_, "M0 0 Q14 -12 27 4 Q14 -2 0 0 Z", "land");
                brush_.fillDown(leaves.lighter(0.2), leaves.darker(0.3));
            }
        }
    }

    void cane(double x, double lean, const Paint& leaves)
    {
        constexpr double kJoint = 13;
        const Placed leaning(brush_, x, 0, 1, 1, lean);
        // Six to eight joints, since the fraction is cut off: a cane is 78 to 104 points high
        // before scaling.
        const int joints = int(any(6, 9));
        for (int joint = 1; joint <= joints; ++joint) {
            // Each piece is 0.6 shorter than its joint, and the gap shows as the ring of the cane.
            brush_.box({-1.4, -joint * kJoint, 2.8, kJoint - 0.6}, 1);
            brush_.fillDown(leaves.lighter(0.3), leaves.darker(0.2));
            // The three lowest joints stay bare; above them the twigs change sides from joint to
            // joint.
            if (joint < 4) continue;
            const Placed twig(brush_, 0, -joint * kJoint, joint % 2 ? 1 : -1, 1, any(-20, 10));
            tracePath(brush_, "M0 0 Q7 -7 17 -5 Q8 -1 0 0 Q10 -1 17 5 Q7 5 0 0 Z", "land");
            brush_.fill(leaves.darker(any(0, 0.3)));
        }
    }

    // Drawn from the ground up around the middle of its foot, 84 points wide before scaling. The
    // lower roof covers the top of the walls, the upper storey stands on that roof, and the second
    // roof covers the storey's top.
    void house(double x, double y, double size)
    {
        const Placed placed(brush_, box_.x + x, y, size);
        const Paint roof = Paint::mix(paint("steel"), any(0, 1) < 0.5 ? paint("crimson") : paint("navy"), 0.7),
                    wall = paint("cream");
        const Paint timber = paint("wood"), light = theme_.isDark ? paint("yellow") : paint("cream").darker(0.1);
        brush_.glow(0, 1, 62, 7, Paint{0, 0, 0, 0.32});
        brush_.box({-42, -40, 84, 41}), brush_.fillDown(wall.darker(0.12), wall.darker(theme_.isDark ? 0.5 : 0.22));
        // The posts are 3 wide, so the last one, at 39, ends flush with the wall at 42.
        for (const double post : {-42., -15., 12., 39.}) brush_.box({post, -40, 3, 41}), brush_.fill(timber);
        brush_.box({-42, -8, 84, 2.5}), brush_.fill(timber);
        for (const double window : {-34., 20.}) {
            // The glow comes before the pane and its frame, so it lights the wall around them and
            // not the timber.
            if (theme_.isDark) brush_.glow(window + 7, -23, 24, 20, light.clear(0.5));
            brush_.box({window, -31, 14, 14}), brush_.fill(light, true), brush_.stroke(timber.darker(0.2), 1.2);
            brush_.box({window + 6.6, -31, 0.9, 14}), brush_.fill(timber), brush_.box({window, -24.5, 14, 0.9}),
                brush_.fill(timber);
        }
        brush_.box({-10, -27, 20, 28}), brush_.fill(timber.darker(0.25));
        brush_.box({-10, -28, 20, 9}), brush_.fillDown(paint("red"), paint("crimson"));  // the curtain over the door
        brush_.letters(any(0, 1) < 0.5 ? "忍" : "茶", 0, -23.4, 7, paint("cream"), paint("cream"), paint("crimson"), 0);
        roofAt(-38, 60, 18, roof);
        brush_.box({-24, -68, 48, 13}), brush_.fillDown(wall.darker(0.2), wall.darker(0.3));
        for (const double post : {-24., -8., 6., 21.}) brush_.box({post, -68, 2.5, 13}), brush_.fill(timber);
        roofAt(-66, 42, 20, roof);
        for (const double lantern : {-46., 46.}) {
            brush_.glow(lantern, -28, 14, 14, Paint{1, 0.65, 0.3, theme_.isDark ? 0.7 : 0.25});
            brush_.oval(lantern, -28, 4, 5), brush_.fillDown(paint("orange").lighter(0.4), paint("red"));
        }
    }

    // `y` is the line of the eaves, `half` half their width. The sides curve inward up to a ridge
    // 0.42 as wide, and the eaves sag a little between the tips.
    void roofAt(double y, double half, double height, const Paint& roof)
    {
        cairo_t* to = *brush_;
        cairo_new_path(to);
        cairo_move_to(to, -half, y),
            cairo_curve_to(to, -half * 0.72, y - 3, -half * 0.5, y - height * 0.7, -half * 0.42, y - height);
        cairo_line_to(to, half * 0.42, y - height),
            cairo_curve_to(to, half * 0.5, y - height * 0.7, half * 0.72, y - 3, half, y);
        cairo_curve_to(to, half * 0.6, y + 3.5, -half * 0.6, y + 3.5, -half, y);
        brush_.fillDown(roof.lighter(0.3), roof.darker(0.2), true);
        brush_.stroke(roof.darker(0.6), 1);
        // Seven ribs, from -0.36 to 0.36 of `half`. The limit of 0.37 leaves room for rounding, or
        // the last one might be missing. Their feet lie 1.75 times as far out, to follow the
        // slope.
        for (double x = -half * 0.36; x <= half * 0.37; x += half * 0.12) {
            cairo_move_to(to, x, y - height + 1.5), cairo_line_to(to, x * 1.75, y + 1.5);
            brush_.stroke(roof.darker(0.45).clear(0.55), 0.8);
        }
        // The beam comes last and hides the upper ends of the ribs.
        brush_.box({-half * 0.46, y - height - 2.4, half * 0.92, 3.6}, 1.6),
            brush_.fillDown(roof.lighter(0.4), roof.darker(0.3));
    }

    void floor()
    {
        const Box area{box_.x, ground_, box_.w, box_.y + box_.h - ground_};
        const Paint ground = paint(theme_.ground), path = paint(theme_.path);
        // The clip holds back the ends of the path, stones at the edge and grass that would rise
        // above the horizon; the restore further down ends it.
        cairo_save(*brush_);
        brush_.box(area);
        cairo_clip(*brush_);
        // The box is made a second time because the clip has used up the path.
        brush_.box(area), brush_.fillDown(ground.lighter(0.1), ground.darker(0.2));
        cairo_new_path(*brush_);  // a broad path winds through it
        // The path takes the ground from 20 to 84 per cent of its depth; the places of pebbles,
        // stones and grass below are chosen to fit these two numbers.
        const double top = ground_ + area.h * 0.2, low = ground_ + area.h * 0.84;
        cairo_move_to(*brush_, box_.x - 10, low), cairo_line_to(*brush_, box_.x - 10, top);
        for (double x = box_.x - 10; x < box_.x + box_.w + 10; x += 70)
            cairo_curve_to(*brush_, x + 20, top + any(-6, 5), x + 50, top + any(-6, 5), x + 70, top + any(-2, 2));
        // The lower edge runs back from right to left, so that the two edges close into one band.
        for (double x = box_.x + box_.w + 70; x > box_.x - 10; x -= 70)
            cairo_curve_to(*brush_, x - 20, low + any(-6, 6), x - 50, low + any(-6, 6), x - 70, low + any(-2, 2));
        cairo_close_path(*brush_);
        // Stroked before the fill, which then hides the inner half of the line.
        brush_.stroke(path.darker(0.35).clear(0.35), 4, true);
        brush_.fillDown(path.lighter(0.12), path.darker(0.1));
        for (int i = 0; i < area.w / 7; ++i) {  // pebbles, then tufts of grass
            // Between 0.24 and 0.8 of the depth, so pebbles lie on the path and not beside it.
            const double x = box_.x + any(0, area.w), y = ground_ + any(0.24, 0.8) * area.h, size = any(1, 3.4);
            brush_.oval(x, y + 0.5, size, size * 0.5), brush_.fill(path.darker(0.35).clear(0.4));
            brush_.oval(x, y, size, size * 0.45), brush_.fill(path.lighter(0.28).clear(0.7));
        }
        // One stone for 75 points of width, by turns in front of the path and behind it, never in
        // its middle.
        for (int i = 0; i < area.w / 75; ++i)
            stone(box_.x + any(0, area.w), ground_ + (i % 2 ? any(0.1, 0.18) : any(0.88, 0.97)) * area.h, any(5, 12));
        for (int i = 0; i < area.w / 5; ++i) {
            // Some 45 of 100 tufts grow behind the path and the rest in front. They may start
            // below the box, where the clip cuts them.
            const double x = box_.x + any(0, area.w), part = any(0, 1),
                         y = ground_ + (part < 0.45 ? any(0.02, 0.17) : any(0.88, 1.02)) * area.h;
            if (theme_.isInside) continue;
            const Paint blade = paint(theme_.leaves).lighter(any(0, 0.25));
            for (const double lean : {-3., 0., 3.}) {
                cairo_move_to(*brush_, x + lean * 0.3, y),
                    cairo_curve_to(*brush_, x + lean * 0.3, y - 3, x + lean * 0.7, y - 5, x + lean, y - any(5, 8));
                brush_.stroke(blade, 1.1);
            }
            // Every seventh tuft bears a flower, yellow for even numbers and pink for odd ones: 0
            // yellow, 7 pink, 14 yellow.
            if (i % 7 == 0)
                brush_.circle(x + 4, y - 4, 1.7), brush_.fill(paint(i % 2 ? "pink" : "yellow")),
                    brush_.circle(x + 4, y - 4, 0.6), brush_.fill(paint("cream"));
        }
        cairo_restore(*brush_);
        // A thin shade over the seam between the ground and what stands behind it. It starts 1.5
        // points above the horizon and so must come after the clip has ended.
        brush_.box({area.x, ground_ - 1.5, area.w, 5}),
            brush_.fillDown(ground.darker(0.4).clear(0), ground.darker(0.35).clear(0.35));
    }

    void stone(double x, double y, double size)
    {
        const Paint color = Paint::mix(paint("grey"), paint(theme_.ground), 0.35);
        // The shadow is painted before the Placed, in points of the picture, so it is neither
        // mirrored nor scaled with the stone.
        brush_.glow(x, y + size * 0.2, size * 1.7, size * 0.5, Paint{0, 0, 0, 0.3});
        const Placed placed(brush_, x, y, size * (any(0, 1) < 0.5 ? -1 : 1), size);
        tracePath(brush_, "M-1.2 0.2 Q-1.3 -0.5 -0.6 -0.8 Q0 -1.2 0.6 -0.8 Q1.3 -0.4 1.2 0.2 Q0 0.5 -1.2 0.2 Z", "land");
        brush_.fillDown(color.lighter(0.35), color.darker(0.35));
    }

    const Brush& brush_;
    Box box_;
    const Theme& theme_;
    // One sequence for the whole picture; every call of any() takes from it.
    std::minstd_rand random_;
    double ground_;
};
}  // namespace

// The time is not used: the land stands still. If the layer names more than one theme, the first
// in the alphabet wins, as that is the order of the map.
void paintLand(const Brush& brush, const Box& box, const Layer& layer, double)
{
    // A copy of each entry, so that the layer's own houses and sun below do not change kThemes for
    // the next picture.
    for (auto [name, theme] : kThemes) {
        if (!layer.has(name)) continue;
        // Without a number from the layer the theme's own choice holds; 0 means no houses and
        // anything else means houses.
        theme.hasHouses = layer.number("houses", theme.hasHouses) != 0;
        theme.sun = layer.number("sun", theme.sun);
        // Land keeps a reference to the local `theme`, which is fine because it draws and is gone
        // within this statement.
        return Land(brush, box, theme, unsigned(layer.number("seed", 1)), layer.number("ground", 0.56)).draw();
    }
    throw Mistake(layer.place, "no landscape has this name");
}

}  // namespace tools
