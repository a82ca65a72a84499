#include "engine/draw/Particles.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

namespace engine {

namespace {
constexpr int kMostSparks = 2000;

float pick(const PropertyList& value)
{
    const std::vector<float> range = value.numbers();
    return range.size() == 2 ? std::lerp(range[0], range[1], float(random01())) : value.number();
}

Point towards(float degrees)
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
}
}  // namespace

Particles::Particles(std::string_view file)
{
    const PropertyList effect = PropertyList::read(file).value_or(PropertyList());
    if (effect.has("texture"))
        texture_ = textures().load(std::string(file.substr(0, file.rfind('/') + 1)) + effect["texture"].text());
    if (!texture_) logFault("The effect %s cannot be shown", std::string(file).c_str());
    from_ = paintOf(effect["startColor"]);
    to_ = paintOf(effect["endColor"]);
    if (const auto pull = effect["gravity"].numbers(); pull.size() == 2) gravity_ = {pull[0], pull[1]};
    glows_ = effect["glows"].flag();

    const int count = texture_ ? std::min(effect["count"].integer(), kMostSparks) : 0;
    float end = 0;
    for (int i = 0; i < count; ++i) {
        const Spark& spark = sparks_.emplace_back(newSpark(effect, effect["seconds"].number() * float(i) / float(count)));
        end = std::max(end, spark.born + spark.life);
    }
    run(sequence(progress(end, [this, end](float part) { now_ = part * end; }), vanish()));
}

Particles::Spark Particles::newSpark(const PropertyList& effect, float born)
{
    const Point way = towards(pick(effect["angle"]));
    return {.born = born,
            .life = pick(effect["life"]),
            .start = way * pick(effect["radius"]),
            .speed = way * pick(effect["speed"]),
            .spin = pick(effect["spin"]),
            .startSize = pick(effect["startSize"]),
            .endSize = pick(effect["endSize"])};
}

Particles::Paint Particles::paintOf(const PropertyList& color)
{
    std::vector<float> parts = color.numbers();
    if (parts.size() != 4) return {};
    for (float& part : parts) part = std::clamp(part, 0.f, 255.f);
    return {parts[0], parts[1], parts[2], parts[3]};
}

void Particles::draw(Renderer& renderer)
{
    for (const Spark& spark : sparks_) {
        const float age = now_ - spark.born;
        if (age < 0 || age >= spark.life) continue;
        const auto byAge = [part = age / spark.life](float from, float to) { return std::lerp(from, to, part); };
        const Color color{uint8_t(byAge(from_.red, to_.red)), uint8_t(byAge(from_.green, to_.green)),
                          uint8_t(byAge(from_.blue, to_.blue))};
        const Shade shade{color, shownOpacity() * byAge(from_.opacity, to_.opacity) / 255};
        const Point middle = spark.start + spark.speed * age + gravity_ * (age * age / 2);
        const Point right = towards(spark.spin * age) * (byAge(spark.startSize, spark.endSize) / 2), up{-right.y, right.x};
        const Transform& toWorld = renderer.transform();
        const Vertex corners[] = {{toWorld(middle - right - up), {0, 1}, shade},
                                  {toWorld(middle + right - up), {1, 1}, shade},
                                  {toWorld(middle - right + up), {0, 0}, shade},
                                  {toWorld(middle + right + up), {1, 0}, shade}};
        renderer.quads(texture_.get(), corners, glows_ ? Blend::add : Blend::normal);
    }
}

}  // namespace engine
