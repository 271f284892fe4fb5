#include "modes/gun/TurnedShape.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

const Color ink = *Color::Parse("#1B1433");
constexpr float step = 0.015f;  // between two slices

const Sprite& Disc() {  // white, with a radius of 1
    return *Resources::Once([] { return Resources::Load<Sprite>("modes/gun/disc"); });
}

// A disc that is seen from the side is a line, and with less than a pixel it gets ragged: so it keeps this share of its
// height as its width.
Matrix Widened(Matrix disc, float share) {
    const float side = glm::length(Vector2(disc[2]));
    if (side == 0) return disc;
    const Vector2 along = Vector2(disc[2]) / side, across{-along.y, along.x};
    const auto inDisc = [&](Vector2 way) {
        return Vector2(glm::dot(Vector2(disc[0]), way), glm::dot(Vector2(disc[1]), way));
    };
    const Vector2 height = inDisc(across);
    if (glm::length(inDisc(along)) >= share * glm::length(height)) return disc;
    disc[0] = Vector4(height.x * across - share * height.y * along, disc[0].z, 0);
    disc[1] = Vector4(height.y * across + share * height.x * along, disc[1].z, 0);
    return disc;
}

}  // namespace

Rect TurnedShape::Bounds() const {
    float widest = 0;
    for (const Vector2& point : profile) widest = std::max(widest, point.y + rim);
    return {-widest, -widest, 2 * widest, 2 * widest};
}

void TurnedShape::Draw(Painter& painter, const Matrix& place) {
    if (profile.size() < 2) return;
    const float begin = profile.front().x, length = profile.back().x - begin;
    const int slices = std::max(1, static_cast<int>(std::ceil(length / step)));
    const Matrix side = Widened(place, 0.3f), dot = Widened(place, 1);
    const auto slice = [&](float z, Vector2 center, float radius, Color paint) {
        if (radius <= 0) return;
        Matrix own = paint == lit ? dot : side;
        own[3] = place * Vector4(center, z, 1);
        own[0] *= radius;
        own[1] *= radius;
        painter.Draw(Disc(), own, paint);
    };
    const auto body = [&](float from, float to, Color paint, auto draw) {
        for (int i = 0; i <= slices; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(slices);
            if (share < from || share > to) continue;
            const float z = begin + share * length;
            const auto [center, radius] = draw(RadiusAt(z));
            slice(z, center, radius, paint);
        }
    };
    using Circle = std::pair<Vector2, float>;
    body(0, 1, ink, [&](float r) { return Circle({}, r + rim); });
    body(0, 1, shaded, [](float r) { return Circle({}, r); });
    body(0, 1, color, [](float r) { return Circle({-0.1f * r, 0.1f * r}, 0.86f * r); });
    body(0.2f, 0.8f, lit, [](float r) { return Circle({-0.5f * r, 0.5f * r}, 0.12f * r); });

    // The end that faces the viewer
    const Vector2 end = place[2].z > 0 ? profile.front() : profile.back();
    slice(end.x, {}, end.y, shaded);
    slice(end.x, {}, 0.8f * end.y, color);
}

float TurnedShape::RadiusAt(float z) const {
    const auto next = std::ranges::find_if(profile, [z](Vector2 point) { return point.x >= z; });
    if (next == profile.begin()) return profile.front().y;
    if (next == profile.end()) return profile.back().y;
    const Vector2 last = *std::prev(next);
    return Lerp(last.y, next->y, (z - last.x) / (next->x - last.x));
}

DESCRIBE(TurnedShape, BASE(Drawable) FIELDS(profile, lit, shaded, rim))

}  // namespace game
