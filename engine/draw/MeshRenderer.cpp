#include "engine/draw/MeshRenderer.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "engine/objects/Describe.h"

namespace engine {
namespace {

const Vector3 toLight = glm::normalize(Vector3(-0.5f, 1, -0.6f));
const Vector3 toGlint = glm::normalize(toLight + glm::normalize(Vector3(0, 0.5f, -1)));  // half way to the viewer
const Vector3 shadow(0.42f, 0.36f, 0.62f), light(1.08f, 1.05f, 1);                       // cool and warm

Color Shaded(Color color, Vector3 normal) {
    const float share = glm::dot(normal, toLight) / 2 + 0.5f;  // the far side gets some light, too
    const Vector3 tone = Lerp(shadow, light, share * share * (3 - 2 * share));
    const float glint = 0.35f * std::pow(std::max(glm::dot(normal, toGlint), 0.0f), 50.0f);
    return {color.r * tone.x + glint, color.g * tone.y + glint, color.b * tone.z + glint, color.a};
}

}  // namespace

Rect MeshRenderer::Bounds() const { return {-size.x / 2, -size.y / 2, size.x, size.y}; }

void MeshRenderer::Draw(Painter& painter, const Matrix& place) {
    const Color tint = material ? material->color * color : color;
    if (tint.a <= 0) return;
    if (const Form wanted{shape, size, rounding}; wanted != built_) Build(wanted);

    // Normals of a stretched thing need a matrix of their own. A mirrored one has its triangles reversed, or it would
    // be seen from inside.
    const Vector3 x(place[0]), y(place[1]), z(place[2]);
    const bool isMirrored = glm::dot(x, glm::cross(y, z)) < 0;
    const glm::mat3 turn =
        glm::mat3(glm::cross(y, z), glm::cross(z, x), glm::cross(x, y)) * (isMirrored ? -1.0f : 1.0f);
    static std::vector<Vertex> vertices;  // both kept for their memory
    static std::vector<std::uint16_t> triangles;
    triangles = triangles_;
    if (isMirrored) std::reverse(triangles.begin(), triangles.end());
    const PaintStyle style{.blend = material ? material->blend : Blend::Alpha, .solid = true};
    const auto draw = [&](const Texture& texture, auto vertex) {
        vertices.clear();
        for (const Corner& corner : corners_) {
            vertices.push_back(
                vertex(Vector3(place * Vector4(corner.position, 1)), glm::normalize(turn * corner.normal), corner.uv));
        }
        painter.Triangles(texture, vertices, triangles, style);
    };

    if (material && material->outline > 0) {  // a larger thing, of which only the far sides are seen
        const Color ink = material->outlineColor.WithAlpha(material->outlineColor.a * tint.a);
        std::reverse(triangles.begin(), triangles.end());
        draw(*Texture::White(), [&](Vector3 position, Vector3 normal, Vector2 uv) {
            return Vertex{position + normal * material->outline, uv, ink};
        });
        std::reverse(triangles.begin(), triangles.end());
    }
    const bool lit = !material || material->lit;
    const Shared<Texture> texture = material && material->texture ? material->texture : Texture::White();
    draw(*texture, [&](Vector3 position, Vector3 normal, Vector2 uv) {
        return Vertex{position, uv, lit ? Shaded(tint, normal) : tint};
    });
}

void MeshRenderer::Build(const Form& form) {
    built_ = form;
    corners_.clear();
    triangles_.clear();
    constexpr float sharp = 0.0001f;  // the radius of sharp edges: with none they would have no normals
    Vector3 half = glm::max(form.size / 2.0f, Vector3(sharp));
    if (form.shape == Shape::Plane) {
        half.y = sharp;
        return AddFace(1, 1, 1, half, Vector3(sharp));
    }
    const float widest = std::min({half.x, half.y, half.z});
    const Vector3 radius = form.shape == Shape::Ball ? half : Vector3(std::clamp(form.rounding, sharp, widest));
    for (int axis = 0; axis < 3; ++axis) {
        for (const float side : {-1.0f, 1.0f}) AddFace(axis, side, form.shape == Shape::Ball ? 6 : 3, half, radius);
    }
}

// One side of a box: a flat middle, and edges that bend half way round to the next sides in this number of steps.
void MeshRenderer::AddFace(int axis, float side, int steps, Vector3 half, Vector3 radius) {
    const int across = axis == 0 ? 2 : 0, up = axis == 1 ? 2 : 1;
    const int row = 2 * (steps + 1);
    const bool isTurned = (axis == 2) == (side > 0);  // to run clockwise when seen from outside
    const auto end = [&](int i) { return i <= steps ? -1.0f : 1.0f; };
    const auto bend = [&](int i) {
        const int fromMiddle = i <= steps ? i - steps : i - steps - 1;
        return std::tan(static_cast<float>(fromMiddle) / static_cast<float>(steps) * glm::quarter_pi<float>());
    };
    const auto vector = [&](float outwards, float x, float y) {
        Vector3 v;
        v[axis] = outwards;
        v[across] = x;
        v[up] = y;
        return v;
    };
    const auto first = corners_.size();
    for (int j = 0; j < row; ++j) {
        for (int i = 0; i < row; ++i) {
            const Vector3 out = glm::normalize(vector(side, bend(i), bend(j)));
            const Vector3 position = vector(side, end(i), end(j)) * (half - radius) + out * radius;
            corners_.push_back({position,
                                glm::normalize(out / radius),
                                {0.5f + position[across] / half[across] / 2, 0.5f - position[up] / half[up] / 2}});
        }
    }
    for (int j = 0; j + 1 < row; ++j) {
        for (int i = 0; i + 1 < row; ++i) {
            int corner = static_cast<int>(first) + j * row + i, right = corner + 1, above = corner + row;
            if (isTurned) std::swap(right, above);
            for (const int next : {corner, above, above + right - corner, corner, above + right - corner, right}) {
                triangles_.push_back(static_cast<std::uint16_t>(next));
            }
        }
    }
}

DESCRIBE_ENUM(Shape, MEMBERS(Box, Ball, Plane))
DESCRIBE(Material, BASE(Asset) FIELDS(color, texture, outline, outlineColor, blend, lit))
DESCRIBE(MeshRenderer, BASE(Drawable) FIELDS(shape, size, rounding, material))

}  // namespace engine
