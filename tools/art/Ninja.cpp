// People: small ninja with big heads, drawn from their joints. Clothes, hair and weapon tell the role; the action moves the
// joints through time. They look to the right, feet at a twentieth of the picture's height.
#include <algorithm>
#include <cmath>
#include <sstream>

#include "tools/art/Shapes.h"

namespace tools {

namespace {
constexpr double kTurn = 2 * M_PI;

struct Point {
    double x, y;
};
Point from(Point start, double degrees, double length)  // 0 is straight down, 90 to the right
{
    return {start.x + length * std::sin(degrees * M_PI / 180), start.y + length * std::cos(degrees * M_PI / 180)};
}

// Angles in degrees; a knee bends back, an elbow forward.
struct Pose {
    double rise = 0, lean = 0, nod = 0, step = 0;  // whole body up, its tilt, the head's, its way forward
    double legNear = -7, kneeNear = 3, legFar = 9, kneeFar = 6;
    double armNear = -14, elbowNear = 26, armFar = 12, elbowFar = 24;
    double weapon = 0, scarf = 0;
    enum Trail { none, downward, upward, straight } trail = none;  // that the weapon has left
    double trailAge = 0;                                           // 0 to 1
    bool sits = false, holds = false, closed = false;
};

// --- the poses of a battle: rise, lean, nod, step, then legs, arms, weapon and scarf

constexpr Pose kGuard{-1.5, 7, -5, 0, 34, 34, -26, 12, 26, 62, 42, 52, 38, 4};
constexpr Pose kRaised{-2, -16, 6, -7, 40, 30, -30, 30, 195, 30, 70, 40, 60, -2};
constexpr Pose kCutDown{-6, 26, -16, 15, 68, 62, -50, 6, 85, 5, -50, 30, 75, 14, Pose::downward};
constexpr Pose kLowered{-7, 18, -12, 4, 62, 78, -30, 40, -45, 20, 70, 50, 115, 6};
constexpr Pose kCutUp{9, -8, 0, 16, 55, 80, -24, 20, 118, 8, -50, 20, 78, 2, Pose::upward};
constexpr Pose kDrawnBack{-3, -14, 8, -8, 42, 28, -28, 34, -85, 95, 80, 20, 20, -2};
constexpr Pose kThrust{-6, 24, -18, 19, 70, 62, -54, 4, 114, 0, -60, 40, 88, 16, Pose::straight};
constexpr Pose kCrouched{-9, 24, -16, -3, 72, 104, 6, 92, -50, 30, -40, 30, 60, 2};
constexpr Pose kLeaping{44, -16, 4, 4, 70, 100, 14, 96, 200, 25, 160, 20, 60, -9};
constexpr Pose kLanded{-11, 40, -26, 15, 84, 108, -48, 40, 88, 0, -50, 30, 80, 20, Pose::downward};
constexpr Pose kGathering{7, 0, 6, 0, 14, 26, -8, 26, 58, 40, 30, 80, 48, 10};
constexpr Pose kReleasing{15, -9, -8, 4, 30, 56, -20, 30, 104, 6, 124, 10, 74, 18};

struct Key {
    double frame;
    Pose pose;
};

// The blows fall in the frames that moveCalled() names.
std::vector<Key> keysOf(const std::string& move, bool swings)
{
    const Pose &ready = swings ? kRaised : kDrawnBack, &blow = swings ? kCutDown : kThrust;
    if (move == "smash") return {{0, kGuard}, {3, kCrouched}, {6, kLeaping}, {7.6, kLeaping}, {9, kLanded}, {13, kLanded}};
    if (move == "cast") return {{0, kGuard}, {3, kGathering}, {7.5, kGathering}, {9, kReleasing}, {14, kReleasing}};
    std::vector<Key> keys{{0, kGuard}, {2.5, ready}, {3.7, ready}, {5, blow}, {move == "attack" ? 7.5 : 6, blow}};
    if (move != "attack") keys.insert(keys.end(), {{7.7, kLowered}, {9, kCutUp}, {move == "twice" ? 11. : 10., kCutUp}});
    if (move == "thrice") keys.insert(keys.end(), {{11.7, kDrawnBack}, {13, kThrust}, {15.5, kThrust}});
    return keys;
}

Pose poseInMove(const std::string& action, const Move& move, bool swings, double time)
{
    const double frame = std::max(0., time * move.frames) + 1e-6;
    std::vector<Key> keys = keysOf(action, swings);
    keys.push_back({move.frames + 0.01, kGuard});
    const auto next = std::ranges::upper_bound(keys, frame, {}, &Key::frame), last = std::prev(next);
    const double way = (frame - last->frame) / (next->frame - last->frame);

    Pose pose = last->pose;
    for (double Pose::*joint :
         {&Pose::rise, &Pose::lean, &Pose::nod, &Pose::step, &Pose::legNear, &Pose::kneeNear, &Pose::legFar, &Pose::kneeFar,
          &Pose::armNear, &Pose::elbowNear, &Pose::armFar, &Pose::elbowFar, &Pose::weapon, &Pose::scarf})
        pose.*joint = std::lerp(pose.*joint, next->pose.*joint, way * way * (3 - 2 * way));
    for (int blow : move.blows)
        if (frame >= blow) pose.trailAge = std::min(1., (frame - blow) / 3);
    pose.holds = true;
    pose.closed = action == "cast" && frame > 2 && frame < move.blows[0];
    return pose;
}

Pose poseOf(const std::string& action, const std::string& weapon, double time)
{
    if (const Move* move = moveCalled(action)) return poseInMove(action, *move, weapon == "sword" || weapon == "club", time);
    const double wave = std::sin(time * kTurn), other = std::cos(time * kTurn);
    Pose pose;
    pose.rise = -wave * 0.7;
    pose.scarf = wave * 2;
    pose.closed = time > 0.9;
    if (action == "run") {
        pose = {.rise = 2.5 * std::abs(other), .lean = 17, .nod = -10};
        pose.legNear = 52 * wave, pose.kneeNear = 28 + 42 * std::max(0., -other);
        pose.legFar = -52 * wave, pose.kneeFar = 28 + 42 * std::max(0., other);
        pose.armNear = -5 - 55 * wave, pose.elbowNear = 80, pose.armFar = 5 + 55 * wave, pose.elbowFar = 80;
        pose.scarf = 12 + 3 * std::sin(time * 2 * kTurn);
    } else if (action == "zazenidle") {
        pose.sits = true, pose.closed = true, pose.rise = 2 + wave * 1.4;
        pose.armNear = 22, pose.elbowNear = 62, pose.armFar = -8, pose.elbowFar = 80;
    } else if (action == "npcidle") {
        pose.armNear = 4 + wave, pose.elbowNear = 70, pose.armFar = 16 + wave, pose.elbowFar = 66;
    } else if (action == "fightidle") {
        pose = kGuard;
        pose.rise -= 1.2 * wave, pose.kneeNear += 6 * wave, pose.armNear += 3 * wave, pose.weapon += 3 * wave;
        pose.holds = true, pose.scarf += 2 * other;
    } else if (action == "hurt") {
        const double hit = std::sin((0.25 + 0.75 * time) * M_PI);
        pose = {.rise = 2 * hit, .lean = -26 * hit, .nod = -14 * hit, .step = -11 * hit, .legNear = 40 * hit, .kneeNear = 20};
        pose.legFar = -14, pose.armNear = 50 * hit, pose.elbowNear = 50, pose.armFar = 80 * hit, pose.elbowFar = 40;
        pose.weapon = 38, pose.holds = pose.closed = true, pose.scarf = -7 * hit;
    }
    return pose;
}

class Figure {
public:
    Figure(const Brush& brush, const Layer& layer, double time)
        : brush_(brush),
          time_(time),
          action_(layer.option("action", "proidle")),
          pose_(poseOf(action_, layer.option("weapon", "none"), time)),
          cloth_(layer.color(0, "red")),
          trim_(layer.color(1, "gold")),
          hairColor_(layer.color(2, "ink")),
          hair_(layer.option("hair", "spiky")),
          weapon_(layer.option("weapon", "none")),
          isWoman_(layer.has("woman")),
          isOld_(layer.has("old")),
          hasMask_(layer.has("mask")),
          hasHat_(layer.has("hat")),
          hasBand_(!layer.has("noband")),
          isWide_(layer.has("wide")),
          hasRobe_(layer.has("robe")),
          hasHorns_(layer.has("horns")),
          skin_(*Paint::named("skin"))
    {
        if (layer.has("tanned")) skin_ = *Paint::named("tan");
        if (hasHorns_) skin_ = Paint::mix(*Paint::named("red"), skin_, 0.35);
    }

    void draw() const
    {
        if (pose_.sits) aura();
        const Placed moved(brush_, pose_.step, -pose_.rise);
        const Point hip{0, pose_.sits ? -15. : -27.};
        const bool isInHand = pose_.holds && weapon_ != "none";
        if (!pose_.sits) leg(hip, pose_.legFar, pose_.kneeFar, true);
        {
            const Placed leaning(brush_, hip.x, hip.y, isWide_ ? 1.22 : 1, 1, pose_.lean);
            scarf();
            if (!isInHand) sheathed();
            arm({3.5, -17}, pose_.armFar, pose_.elbowFar, true);
        }
        if (!pose_.sits) leg(hip, pose_.legNear, pose_.kneeNear, false);
        if (pose_.sits) crossedLegs();
        const Placed leaning(brush_, hip.x, hip.y, isWide_ ? 1.22 : 1, 1, pose_.lean);
        body();
        {
            const Placed nodding(brush_, 1, -22, 1 / (isWide_ ? 1.14 : 1), 1, pose_.nod);
            head();
        }
        const Point hand = arm({-4.5, -17}, pose_.armNear, pose_.elbowNear, false);
        if (isInHand) held(hand, pose_.armNear + pose_.elbowNear + 90 - pose_.weapon);
        if (pose_.trail != Pose::none) trail();
    }

    void drawHeadOnly() const { head(); }

private:
    Paint ink() const { return *Paint::named("ink"); }

    void shape(const std::string& path, const Paint& paint, double line = 1.1) const
    {
        tracePath(brush_, path, "ninja");
        brush_.stroke(ink(), line * 2, true);
        brush_.fillDown(paint.lighter(0.14), paint.darker(0.18));
    }

    void limb(Point a, Point b, Point c, double width, const Paint& paint) const
    {
        const auto trace = [&] {
            cairo_new_path(*brush_), cairo_move_to(*brush_, a.x, a.y), cairo_line_to(*brush_, b.x, b.y),
                cairo_line_to(*brush_, c.x, c.y);
        };
        trace();
        brush_.stroke(ink(), width + 2.2);
        trace();
        brush_.stroke(paint, width);
    }

    void leg(Point hip, double angle, double knee, bool isFar) const
    {
        const Paint cloth = isFar ? trousers().darker(0.3) : trousers();
        const Point start{hip.x + (isFar ? 3 : -3), hip.y}, bend = from(start, angle, 12), foot = from(bend, angle - knee, 12);
        limb(start, bend, foot, 7, cloth);
        limb(from(bend, angle - knee, 6), from(bend, angle - knee, 8), from(bend, angle - knee, 9), 7.4,
             Paint::named("cream")->darker(isFar ? 0.3 : 0.08));
        const Placed placed(brush_, foot.x, foot.y, 1, 1, std::clamp(knee - angle, -10., 70.));
        shape("M-4 -2 Q-4.5 2.5 -2 3 L6.5 3 Q8 0 4 -1.5 L2.5 -4 L-3 -4 Z", ink().lighter(isFar ? 0.08 : 0.16), 0.7);
    }

    void crossedLegs() const
    {
        shape("M-19 -5 Q-22 -13 -8 -15 L8 -15 Q22 -13 19 -5 Q17 0 8 0 L-8 0 Q-17 0 -19 -5 Z", trousers());
        shape("M-13 -1 Q-2 -10 14 -6 Q17 -3 12 -1 Q2 2 -13 -1 Z", trousers().lighter(0.08), 0.8);
        shape("M10 -6 Q18 -8 19 -3 Q17 0 11 -1 Z", ink().lighter(0.15), 0.7);
    }

    Point arm(Point shoulder, double angle, double elbow, bool isFar) const
    {
        const Paint cloth = isFar ? cloth_.darker(0.3) : cloth_.lighter(0.05);
        const Point bend = from(shoulder, angle, 8.5), wrist = from(bend, angle + elbow, 7.5),
                    hand = from(bend, angle + elbow, 10);
        limb(bend, from(bend, angle + elbow, 5), hand, 4.6, isFar ? skin_.darker(0.2) : skin_);
        limb(from(bend, angle + elbow, 3), from(bend, angle + elbow, 5), wrist, 5, trim_.darker(isFar ? 0.35 : 0.1));
        limb(shoulder, from(shoulder, angle, 4), bend, hasRobe_ ? 8.5 : 7, cloth);
        return hand;
    }

    void body() const
    {
        if (hasRobe_ && !pose_.sits) {
            shape("M-9 -20 Q0 -24 9 -20 L10 0 Q13 14 14 23 Q0 27 -14 23 Q-13 14 -10 0 Z", cloth_);
            shape("M-1.5 0 L2.5 0 L4.5 24 L-2.5 24 Z", cloth_.darker(0.25), 0.4);
        } else {
            shape(isWoman_ ? "M-8 -20 Q0 -24 8 -20 Q7 -8 8.5 0 L12 9 Q0 13 -12 9 L-8.5 0 Q-7 -8 -8 -20 Z"
                           : "M-9.5 -20 Q0 -24 9.5 -20 L9 0 L11 7 Q0 10 -11 7 L-9 0 Z",
                  cloth_);
        }
        shape("M-3 -21 L3.5 -8 L9 -19 L6.5 -21.5 L3.4 -14 L0 -22 Z", trim_, 0.5);   // collar
        shape("M-9.5 -4.5 L9.5 -4.5 L10 0.5 L-10 0.5 Z", trim_.darker(0.12), 0.7);  // belt
        shape("M-1 -5 L5 -5 L5 1 L-1 1 Z", trim_.lighter(0.2), 0.5);
    }

    void scarf() const
    {
        if (hasRobe_) return;
        const double sway = pose_.scarf, lift = sway * 1.3;
        std::ostringstream path;
        path << "M-3 -20 C -14 " << -22 - lift * 0.4 << " -16 " << -10 - lift << " -24 "
             << -9 - lift * 1.4 + std::sin(time_ * kTurn) * 1.5 << " L -25 " << -3 - lift * 1.4 << " C -17 " << -3 - lift
             << " -14 -10 -2 -15 Z";
        shape(path.str(), trim_.darker(0.06), 0.8);
    }

    void head() const
    {
        const bool isLong = hair_ == "long", isBald = hair_ == "bald";
        if (isLong) shape("M-20 -24 Q-24 2 -17 12 Q-8 16 -3 6 L12 -4 L16 -30 Z", hairColor_);
        if (hair_ == "tail") shape("M-12 -38 Q-32 -42 -30 -16 Q-29 -4 -22 2 Q-25 -14 -18 -22 L-8 -30 Z", hairColor_);
        if (hair_ == "bun") shape("O-13 -42 7.5", hairColor_), shape("O11 -43 6.5", hairColor_);
        shape("M-18 -20 C-19 -36 -9 -42 1 -42 C13 -42 20 -34 19 -20 C18 -6 10 0 2 0 C-9 0 -17 -7 -18 -20 Z", skin_);
        shape("O-16 -16 3.4", skin_, 0.8);
        face();
        if (hasMask_) shape("M-17 -12 Q2 -16 18.5 -13 C17 -4 10 0 2 0 C-8 0 -15 -4 -17 -12 Z", cloth_.darker(0.3), 0.7);
        if (isOld_)
            shape("M-8 -5 Q4 -9 13 -5 Q12 3 4 6.5 Q-6 3 -8 -5 Z M-3 -6 Q4 -3 10 -6", Paint::named("silver")->lighter(0.4), 0.7);
        if (!isBald) hair();
        if (hasBand_ && !hasHat_) {
            const Paint band = hasHorns_ ? ink() : trim_.darker(0.08);
            shape("M-19 -26 Q0 -34 19.5 -28 L19.5 -24 Q0 -29.5 -19 -21.5 Z", band, 0.7);
            shape("M-18 -24 Q-27 -34 -28 -26 Q-26 -22 -18 -24 Q-28 -19 -24 -14 Q-20 -16 -18 -24 Z", band, 0.7);  // its bow
            shape("O-18 -23.5 2.4", band.lighter(0.15), 0.6);
        }
        if (hasHorns_)
            shape("M-11 -37 Q-17 -44 -14 -51 Q-6 -46 -4 -39 Z", *Paint::named("cream")),
                shape("M8 -39 Q10 -47 17 -50 Q18 -43 14 -36 Z", *Paint::named("cream"));
        if (hasHat_) {
            shape("M-30 -25 Q-10 -50 2 -52 Q14 -50 32 -25 Q2 -33 -30 -25 Z", *Paint::named("sand"));
            for (const int rib : {-14, -5, 7, 17}) {
                tracePath(brush_, "M2 -51 L" + std::to_string(rib) + " -29", "ninja");
                brush_.stroke(Paint{0.4, 0.25, 0.1, 0.4}, 0.7);
            }
        }
    }

    void face() const
    {
        const double y = -16;
        for (const double x : {0., 11.}) {
            if (pose_.closed) {
                tracePath(
                    brush_,
                    "M" + std::to_string(x - 3) + " -15 Q" + std::to_string(x) + " -12.5 " + std::to_string(x + 3) + " -15",
                    "ninja");
                brush_.stroke(ink(), 1.3);
                continue;
            }
            brush_.oval(x, y, 3.1, 4.7);
            brush_.fill(Paint{1, 1, 1});
            brush_.oval(x + 0.5, y + 0.2, 2.5, 4.2);
            brush_.fillDown(ink(), Paint::mix(ink(), hasHorns_ ? *Paint::named("yellow") : cloth_, 0.65));
            brush_.circle(x + 1.3, y - 1.8, 1.1);
            brush_.fill(Paint{1, 1, 1});
            tracePath(
                brush_,
                "M" + std::to_string(x - 3.4) + " -19.5 Q" + std::to_string(x) + " -22 " + std::to_string(x + 3.4) + " -19.5",
                "ninja");
            brush_.stroke(ink(), isWoman_ ? 1.5 : 1.1);
        }
        brush_.glow(-6, -9, 3.5, 2, Paint{0.95, 0.4, 0.35, 0.45});
        brush_.glow(14, -9, 3, 2, Paint{0.95, 0.4, 0.35, 0.45});
        tracePath(brush_, action_ == "hurt" ? "O6 -7 2" : "M3 -7.5 Q6 -5.5 9 -7.5", "ninja");
        brush_.stroke(Paint{0.5, 0.18, 0.14}, 1);
    }

    void hair() const
    {
        const Paint paint = isOld_ ? Paint::named("silver")->lighter(0.3) : hairColor_.lighter(0.1);
        if (hair_ == "spiky") {
            shape(
                "M-19 -20 L-25 -25 L-20 -29 L-26 -37 L-17 -38 L-18 -48 L-8 -43 L-3 -53 L4 -44 L14 -50 L14 -41 L23 -40 L18 -33 "
                "L20 -24 L15 -29 L13 -23 L8 -30 L3 -23 L-2 -30 L-7 -22 L-12 -28 L-15 -18 Z",
                paint);
        } else {
            shape(
                "M-19 -12 C-24 -36 -10 -46 2 -45 C15 -45 23 -34 19.5 -19 Q17 -27 11 -30 Q9 -25 3 -23 Q5 -28 3 -31 Q-3 -22 -12 "
                "-20 Q-16 -17 -19 -12 Z",
                paint);
        }
        tracePath(brush_, "M-11 -37 Q-2 -42 8 -40", "ninja");
        brush_.stroke(Paint{1, 1, 1, 0.28}, 1.8);
    }

    // The weapon in a hand at (0, 0), pointing up.
    void weapon() const
    {
        const Paint steel = *Paint::named("silver"), grip = trim_.darker(0.2);
        if (weapon_ == "sword") {
            shape("M-1.6 -5 L-1.4 -33 Q0 -39 2.2 -40 L1.8 -5 Z", steel.lighter(0.4), 0.8);
            shape("M-4.5 -5.5 L4.5 -5.5 L4.5 -3.5 L-4.5 -3.5 Z", trim_, 0.6);
            shape("M-1.6 -3.5 L1.6 -3.5 L1.6 6 L-1.6 6 Z", grip, 0.7);
        } else if (weapon_ == "kunai") {
            shape("M0 -20 L4 -9 L0 -5 L-4 -9 Z", steel, 0.8);
            shape("M-1.2 -6 L1.2 -6 L1.2 3 L-1.2 3 Z", grip, 0.6);
            tracePath(brush_, "O0 5.5 2", "ninja");
            brush_.stroke(ink(), 2.2, true), brush_.stroke(steel, 1);
        } else if (weapon_ == "staff") {
            shape("M-1.5 -38 L1.5 -38 L1.5 24 L-1.5 24 Z", *Paint::named("brown"), 0.8);
            shape("O0 -40 5", trim_, 0.8);
        } else if (weapon_ == "fan") {
            shape("M0 0 L-15 -15 Q0 -27 15 -15 Z", *Paint::named("cream"), 0.9);
            shape("M-10.5 -10.5 Q0 -19 10.5 -10.5 L5 -5 Q0 -9 -5 -5 Z", trim_, 0.4);
        } else if (weapon_ == "club") {
            shape("M-2 6 L-5 -30 Q0 -37 5 -30 L2 6 Z", *Paint::named("brown"));
            for (const int y : {-28, -21, -14})
                shape("O" + std::to_string(y % 2 ? 2 : -2) + " " + std::to_string(y) + " 1", steel, 0.4);
        } else if (weapon_ == "fists") {
            shape("M-4.5 -5 Q0 -8 4.5 -5 L4.5 3 Q0 5 -4.5 3 Z", trim_.lighter(0.1), 0.8);
        }
    }
    void held(Point hand, double degrees) const
    {
        const Placed placed(brush_, hand.x, hand.y, 1, 1, 180 - degrees);
        weapon();
    }
    void sheathed() const
    {
        if (weapon_ == "none" || weapon_ == "fists" || weapon_ == "kunai") return;
        const Placed placed(brush_, weapon_ == "sword" ? -13 : -11, weapon_ == "sword" ? -24 : -8, 0.9,
                            weapon_ == "sword" ? -0.9 : 0.9, -38);
        weapon();
    }

    void trail() const
    {
        const double fade = 1 - pose_.trailAge;
        tracePath(brush_,
                  pose_.trail == Pose::downward ? "M-22 -72 C30 -84 66 -40 44 2 C48 -34 22 -66 -22 -72 Z"
                  : pose_.trail == Pose::upward
                      ? "M-6 24 C44 26 66 -16 36 -56 C46 -18 30 14 -6 24 Z"
                      : "M16 -32 L58 -44 L18 -26 Z M18 -22 L66 -42 L20 -16 Z M16 -10 L58 -28 L18 -6 Z",
                  "ninja");
        brush_.stroke(trim_.lighter(0.2).clear(0.45 * fade), 2.5, true);
        brush_.fillDown(Paint{1, 1, 1, 0.95 * fade}, trim_.lighter(0.5).clear(0.85 * fade));
    }

    void aura() const
    {
        const double beat = 0.5 + 0.5 * std::sin(time_ * kTurn);
        brush_.glow(0, -32, 40, 48, trim_.lighter(0.35).clear(0.30 + 0.15 * beat));
        for (int i = 0; i < 7; ++i) {
            const double way = std::fmod(time_ + i / 7., 1.), x = 30 * std::sin(i * 2.4), y = -4 - way * 70;
            brush_.glow(x, y, 2.6, 4.5, Paint::named("cream")->clear(0.95 * std::sin(way * M_PI)));
        }
    }

    Paint trousers() const { return Paint::mix(cloth_, *Paint::named("night"), 0.55); }

    const Brush& brush_;
    double time_;
    std::string action_;
    Pose pose_;
    Paint cloth_, trim_, hairColor_;
    std::string hair_, weapon_;
    bool isWoman_, isOld_, hasMask_, hasHat_, hasBand_, isWide_, hasRobe_, hasHorns_;
    Paint skin_;
};
}  // namespace

void paintNinja(const Brush& brush, const Box& box, const Layer& layer, double time)
{
    const Figure figure(brush, layer, time);
    if (layer.has("head")) {  // a portrait: the head fills the box
        cairo_save(*brush);
        brush.box(box, layer.number("r", 0));
        cairo_clip(*brush);
        const Placed placed(brush, box.cx() - box.w * 0.01, box.y + box.h * 0.88, box.h / 62);
        figure.drawHeadOnly();
        cairo_restore(*brush);
        return;
    }
    const Placed placed(brush, box.cx(), box.y + box.h * 0.95, box.h / 114);
    if (layer.has("lids")) {  // only the closed eyes, to lie over the open ones
        cairo_push_group(*brush);
        Figure(brush, layer, 1).draw();
        cairo_pop_group_to_source(*brush);
        brush.box({-4, -72, 21, 12});
        return cairo_fill(*brush);
    }
    if (const Move* move = moveCalled(layer.option("action", ""))) {  // a shade of where he has just been
        cairo_push_group(*brush);
        Figure(brush, layer, time - 0.8 / move->frames).draw();
        cairo_pattern_t* before = cairo_pop_group(*brush);
        const Paint shade = layer.color(1, "gold").lighter(0.4);
        cairo_set_source_rgba(*brush, shade.r, shade.g, shade.b, 0.4);
        cairo_mask(*brush, before);
        cairo_pattern_destroy(before);
    }
    figure.draw();
}

}  // namespace tools
