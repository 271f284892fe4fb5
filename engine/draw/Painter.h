#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"

namespace engine {

enum class Blend { Alpha, Add };
enum class MaskInteraction { None, VisibleInside, VisibleOutside };

struct Vertex {
    Vector3 position;
    Vector2 uv;  // y down
    Color color;
};

// How triangles are drawn over what is there already.
struct PaintStyle {
    Blend blend = Blend::Alpha;
    MaskInteraction mask = MaskInteraction::None;
    bool solid = false;  // nearer ones hide farther ones, and only sides are seen whose corners run clockwise
    bool operator==(const PaintStyle&) const = default;
};

// Draws triangles in the order of the calls, in as few OpenGL calls as possible.
class Painter {
public:
    Painter();
    ~Painter();

    // Before each picture. Textures that are still being made are left out of it. Under a curtain, those that have to
    // be sent to the graphics card are, too: a few are sent each time.
    void Begin(bool isCovered);
    bool IsWhole() const { return isWhole_ && missing_.empty(); }  // whether nothing had to be left out
    bool HasSolids() const { return hasSolids_; }                  // whether anything solid was drawn
    std::size_t Sum() const { return sum_; }                       // of a picture in a pause: another one has another
    void WaitForMissing() const;                                   // until the next picture can be whole

    void Clear(Color color);
    void ClearDepthAndMasks();  // what follows is drawn over everything so far
    // For all positions that follow. Between the two distances of `fade`, what is farther is seen less and less.
    void SetView(const Matrix& worldToClip, Vector2 fade = {});
    void SetClip(std::optional<Rect> area);  // in pixels of the screen: nothing is drawn outside
    void SetTint(Color tint);                // every colour that follows is multiplied by it
    void SetDrawingMasks(bool drawing);      // what follows is not seen, but marks where masked sprites are
    void SetOnlyPreparing(bool preparing);   // what follows is made ready for a later picture, and not drawn

    Vector2 ToPixel(Vector3 point) const;  // where a point of the view's world is seen, from the lower left corner

    void Quad(const Texture& texture, const Rect& uv, const Matrix& place, const Rect& corners, Color color,
              PaintStyle style = {});
    void Draw(const Sprite& sprite, const Matrix& place, Color color, PaintStyle style = {});
    void Triangles(const Texture& texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices,
                   PaintStyle style = {});

    void Flush();  // to be called before others use OpenGL

    static int Context();  // the number of the OpenGL context: the textures of an earlier one no longer exist

private:
    bool IsThere(const Texture& texture, const Rect& part, bool isSeen);
    bool IsOutside(Vector3 corner, Vector2 right, Vector2 up) const;
    void Prepare(const Texture& texture, PaintStyle style, std::size_t vertices);
    void UseMasks();
    void AddToSum(const void* bytes, std::size_t count);

    std::vector<Vertex> vertices_;
    std::vector<std::uint16_t> indices_;
    std::vector<const Texture*> missing_;
    bool isCovered_ = false, isWhole_ = true, hasSolids_ = false;
    bool isOnlyPreparing_ = false, hasPrepared_ = false;
    std::size_t sum_ = 0;
    const Texture* texture_ = nullptr;
    PaintStyle style_;
    bool drawingMasks_ = false;
    Color tint_;
    Matrix view_{1};
    Rect clip_;             // in pixels
    Vector2 pixelsOfClip_;  // of the screen for one unit of the view's result; 0 if that depends on the distance
    unsigned program_ = 0, vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
    int viewPlace_ = 0, cutoutPlace_ = 0, fadePlace_ = 0;
};

}  // namespace engine
