#pragma once

#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"

namespace engine {

enum class Shape {
    Box,
    Ball,  // as wide, high and deep as the size says
    Plane  // lies flat, like a road
};

// A solid thing in the world. Among solid things, the nearer one hides the farther one; between them and sprites, the
// sorting of Drawable decides.
class MeshRenderer : public Drawable {
public:
    Shape shape = Shape::Box;
    Vector3 size{1, 1, 1};
    float rounding = 0.05f;     // radius of a box's edges
    Shared<Material> material;  // white when absent; its colour is multiplied by this thing's own `color`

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
