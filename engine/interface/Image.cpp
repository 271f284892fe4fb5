#include "engine/interface/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

// A part of a texture, and where it is drawn.
struct Patch {
    Rect uv;  // y down
    Rect corners;
};

// A white disc, whose quarters are the corners of rounded rectangles.
Shared<Texture> Disc() {
    return Resources::Once([] {
        constexpr int size = 128;
        Pixels pixels{size, size, {}};
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                const float distance = glm::distance(Vector2(x, y) + 0.5f, Vector2(size / 2));
                const float opacity = std::clamp(size / 2 - distance + 0.5f, 0.0f, 1.0f);
                pixels.rgba.insert(pixels.rgba.end(), {255, 255, 255, static_cast<std::uint8_t>(opacity * 255)});
            }
        }
        return std::make_shared<Texture>(std::move(pixels));
    });
}

// Where nine patches are cut along one axis: a border, the middle, the other border.
struct Cuts {
    std::array<float, 3> start, length;  // where they are drawn
    std::array<float, 3> from, part;     // what they show, in shares of the texture

    // `scale` says how much of the texture one unit of the border shows.
    Cuts(float at, float whole, float lower, float upper, float shown, float all, float scale) {
        const float squeeze = std::min(1.0f, whole / std::max(lower + upper, 0.001f));  // if both borders don't fit
        const float middle = whole - (lower + upper) * squeeze;
        length = {lower * squeeze, middle, upper * squeeze};
        start = {at, at + length[0], at + length[0] + middle};
        // A middle that is shorter than in the picture shows only a part of it, instead of all of it compressed.
        const float inside = all - (lower + upper) * scale, seen = std::min(inside, middle * scale);
        part = {lower * scale, seen, upper * scale};
        from = {shown, shown + part[0] + (inside - seen) / 2, shown + all - part[2]};
    }
};

// The corners keep their size, the sides stretch along, the middle both ways.
template <class Draw>
void DrawSliced(const Rect& uv, const Rect& area, const Borders& border, Vector2 scale, const Draw& draw) {
    const Cuts x(area.x, area.width, border.left, border.right, uv.x, uv.width, scale.x);
    const Cuts y(-area.y - area.height, area.height, border.top, border.bottom, uv.y, uv.height, scale.y);  // down
    for (std::size_t row = 0; row < 3; ++row) {
        for (std::size_t column = 0; column < 3; ++column) {
            draw(Patch{{x.from[column], y.from[row], x.part[column], y.part[row]},
                       {x.start[column], -y.start[row] - y.length[row], x.length[column], y.length[row]}});
        }
    }
}

// The part of a patch that lies inside of a rectangle.
Patch Cut(const Patch& patch, const Rect& inside) {
    const Rect& whole = patch.corners;
    const float left = std::max(whole.x, inside.x), lower = std::max(whole.y, inside.y);
    const float right = std::min(whole.x + whole.width, inside.x + inside.width);
    const float upper = std::min(whole.y + whole.height, inside.y + inside.height);
    if (right <= left || upper <= lower) return {};
    const Vector2 scale = patch.uv.Size() / whole.Size();
    return {{patch.uv.x + (left - whole.x) * scale.x, patch.uv.y + (whole.y + whole.height - upper) * scale.y,
             (right - left) * scale.x, (upper - lower) * scale.y},
            {left, lower, right - left, upper - lower}};
}

// The part of a patch that a clock's hand has passed over, as a fan of triangles around its middle.
void DrawPie(Painter& painter, const Texture& texture, const Patch& patch, const Matrix& place, Color color,
             float amount, bool reversed) {
    const auto vertex = [&](Vector2 share) {  // of the patch, from its middle, -1 to 1
        const Vector2 at = patch.corners.Center() + share * patch.corners.Size() / 2.0f;
        const Vector2 uv = patch.uv.Center() + share * Vector2(1, -1) * patch.uv.Size() / 2.0f;
        return Vertex{Vector3(place * Vector4(at, 0, 1)), uv, color};
    };
    constexpr std::array rim{0.0f, 0.125f, 0.375f, 0.625f, 0.875f, 1.0f};  // of a turn: the top, the corners, the top
    std::array<Vertex, rim.size() + 1> vertices{vertex({0, 0})};
    std::size_t count = 1;
    for (const float corner : rim) {
        const float angle = std::min(corner, amount) * 2 * glm::pi<float>();
        const Vector2 hand(reversed ? -std::sin(angle) : std::sin(angle), std::cos(angle));
        vertices[count++] = vertex(hand / std::max(std::abs(hand.x), std::abs(hand.y)));
        if (corner >= amount) break;
    }
    constexpr std::array<std::uint16_t, 15> fan{0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
    painter.Triangles(texture, std::span(vertices).first(count), std::span(fan).first((count - 2) * 3));
}

}  // namespace

Vector2 Image::WantedSize(float width) const {
    if (!sprite) return {};
    const Vector2 own = sprite->Size();
    return width > 0 && keepAspect ? own * (width / own.x) : own;
}

// Where the picture goes: the whole rectangle, or the largest part of it with the sprite's proportions.
Rect Image::Area() const {
    const Rect all = object().LocalRect();
    if (!sprite || !keepAspect) return all;
    const Vector2 own = sprite->Size();
    const Vector2 size = own * std::min(all.width / own.x, all.height / own.y);
    return {all.Center().x - size.x / 2, all.Center().y - size.y / 2, size.x, size.y};
}

void Image::Draw(Painter& painter, const Matrix& place) {
    const float amount = fill == Fill::Whole ? 1 : std::clamp(fillAmount, 0.0f, 1.0f);
    const Rect area = Area();
    if (color.a <= 0 || amount <= 0 || area.width <= 0 || area.height <= 0) return;
    const bool isRound = !sprite && roundness > 0;
    const Shared<Texture> texture = sprite ? sprite->texture : isRound ? Disc() : Texture::White();
    if (!texture) return;
    const Rect uv = sprite ? sprite->Uv() : Rect{0, 0, 1, 1};
    if (fill == Fill::Radial) {
        return DrawPie(painter, *texture, {uv, area}, place, color, amount, fillReversed);
    }

    Rect seen = area;
    if (fill == Fill::Horizontal) seen.width *= amount;
    if (fill == Fill::Vertical) seen.height *= amount;
    if (fillReversed) {
        seen.x = area.x + area.width - seen.width;
        seen.y = area.y + area.height - seen.height;
    }
    const auto draw = [&](const Patch& patch) {
        const Patch part = Cut(patch, seen);
        if (part.corners.width > 0) painter.Quad(*texture, part.uv, place, part.corners, color);
    };
    if (isRound) {
        const float radius = std::min({roundness, area.width / 2, area.height / 2});
        DrawSliced(uv, area, {radius, radius, radius, radius}, Vector2(0.5f / radius), draw);
    } else if (sprite && border != Borders()) {
        DrawSliced(uv, area, border, uv.Size() / sprite->Size(), draw);
    } else {
        draw({uv, area});
    }
}

DESCRIBE_ENUM(Fill, MEMBERS(Whole, Horizontal, Vertical, Radial))
DESCRIBE(Image,
         BASE(Drawable) FIELDS(sprite, keepAspect, border, roundness, fill, fillAmount, fillReversed, takesTouches))

}  // namespace engine
