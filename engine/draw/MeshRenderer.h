#pragma once

#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"

namespace engine {

enum class Shape {
    Box,
    Ball,  // as long, high and deep as its size says
    Plane  // lies flat, as a road does
};

// A solid thing in the world. Solids hide each other as they stand; between them and flat pictures the sorting decides.
class MeshRenderer : public Drawable {
public:
    Shape shape = Shape::Box;
    Vector3 size{1, 1, 1};
    float rounding = 0.05f;     // radius of a box's edges
    Shared<Material> material;  // white when absent; the own colour is laid over it, to fade one thing alone

    Rect Bounds() const override;
    void Draw(Painter& painter, const Matrix& place) override;

private:
    struct Corner {
        Vector3 position, normal;
        Vector2 uv;
    };
    struct Form {
        Shape shape = Shape::Box;
        Vector3 size;
        float rounding = 0;
        bool operator==(const Form&) const = default;
    };

    void Build(const Form& form);
    void AddFace(int axis, float side, int steps, Vector3 half, Vector3 radius);

    Form built_;
    std::vector<Corner> corners_;
    std::vector<std::uint16_t> triangles_;
};

}  // namespace engine
