#pragma once
// Sparks that fly from a point, as a property list describes them. The node leaves its parent when the last one is gone.
//
//     icon->add(make<Particles>("UI/sparks.plist"), icon->size().center());
//
//     texture               a picture beside the list
//     count, seconds        so many are born, evenly over that time; 0 seconds: all at once
//     life                  seconds
//     angle, speed          degrees from the x axis towards y; points a second
//     radius                how far along its way a spark is born
//     spin                  degrees a second
//     startSize, endSize    points
//     startColor, endColor  "{red, green, blue, opacity}", each to 255
//     gravity               "{x, y}"
//     glows                 true: they add their light to what lies behind
//
// Life, angle, speed, radius, spin and the sizes are a number, or "{least, most}" for a random one.
#include "engine/draw/Texture.h"
#include "engine/io/PropertyList.h"
#include "engine/scene/Node.h"

#include <string_view>
#include <vector>

namespace engine {

class Particles : public Node {
public:
    explicit Particles(std::string_view file);  // one that cannot be read shows nothing, with a log line

protected:
    void draw(Renderer&) override;

private:
    struct Spark {
        float born, life;  // seconds
        Point start, speed;
        float spin, startSize, endSize;
    };
    struct Paint {
        float red = 255, green = 255, blue = 255, opacity = 255;
    };
    static Spark newSpark(const PropertyList& effect, float born);
    static Paint paintOf(const PropertyList& color);

    Ref<Texture> texture_;
    std::vector<Spark> sparks_;  // all that will ever be: each one's place follows from its age
    Paint from_, to_;
    Point gravity_;
    bool glows_ = false;
    float now_ = 0;
};

}  // namespace engine
