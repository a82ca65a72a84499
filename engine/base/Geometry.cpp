#include "engine/base/Geometry.h"

#include <algorithm>

namespace engine {

Transform Transform::inverse() const
{
    float determinant = a * d - b * c;
    if (determinant == 0) return {0, 0, 0, 0, -1e9f, -1e9f};
    float k = 1 / determinant;
    return {k * d, -k * b, -k * c, k * a, k * (c * ty - d * tx), k * (b * tx - a * ty)};
}

Rect Transform::bounds(const Rect& r) const
{
    const Point corners[] = {(*this)({r.left(), r.bottom()}), (*this)({r.right(), r.bottom()}), (*this)({r.left(), r.top()}),
                             (*this)({r.right(), r.top()})};
    Point least = corners[0], most = corners[0];
    for (Point p : corners) {
        least = {std::min(least.x, p.x), std::min(least.y, p.y)};
        most = {std::max(most.x, p.x), std::max(most.y, p.y)};
    }
    return {least, {most.x - least.x, most.y - least.y}};
}

}  // namespace engine
