#include "engine/animation/Figure.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/draw/Svg.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Resources.h"
#include "engine/time/Workers.h"

namespace engine {
namespace {

constexpr float cell = 2;  // pixels: the grid on which pieces are cut out, with a clear rim of one around them

// The shapes of a piece, as an SVG of their own.
struct Shapes {
    int part;
    std::string svg;
};

// A piece on its way into the texture.
struct Cutting {
    int part;
    Pixels pixels;
    Rect corners;      // as in Figure::Piece
    int x = 0, y = 0;  // in the texture, from its upper left corner
};

// From a point of the picture, whose y goes down, to its place from the middle, with y going up.
Vector2 FromMiddle(const Rect& view, Vector2 point) {
    const Vector2 away = point - view.Center();
    return {away.x, -away.y};
}

Pixels Raster(const std::string& shapes, const Rect& area, float texelsPerPixel) {
    const std::string start =
        Format(R"(<svg viewBox="{0} {1} {2} {3}" width="{2}" height="{3}">)", area.x, area.y, area.width, area.height);
    const Vector2 pixels = area.Size() * texelsPerPixel + 0.5f;
    return Pixels::FromSvg(start + shapes + "</svg>", Truncate<int>(pixels.x), Truncate<int>(pixels.y));
}

// The area with visible pixels, and one more on every side; empty when there are none.
Rect SeenIn(const Pixels& pixels) {
    int left = pixels.width, top = pixels.height, right = -1, bottom = -1;
    for (int y = 0; y < pixels.height; ++y) {
        for (int x = 0; x < pixels.width; ++x) {
            if (pixels.At(x, y).a == 0) continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
        }
    }
    if (right < 0) return {};
    return Rect(left - 1, top - 1, right - left + 3, bottom - top + 3);
}

// Draws the shapes small first, to find the area that they cover, and then only that area, and sharply.
Cutting CutOut(const Shapes& piece, const Rect& view, float sharpness) {
    const Rect whole{view.x, view.y, std::ceil(view.width / cell) * cell, std::ceil(view.height / cell) * cell};
    const Rect seen = SeenIn(Raster(piece.svg, whole, 1 / cell));
    if (seen.width == 0) return {};
    const Rect area{view.x + seen.x * cell, view.y + seen.y * cell, seen.width * cell, seen.height * cell};
    const Vector2 lower = FromMiddle(view, {area.x, area.y + area.height});
    return {piece.part, Raster(piece.svg, area, sharpness), {lower.x, lower.y, area.width, area.height}};
}

// Takes a picture apart, into its parts and the shapes of every piece.
class Cutter {
public:
    Cutter(const XmlFile& file, Figure& figure) : file_(file), figure_(figure) {
        const pugi::xml_node picture = file_.Root();
        view = {0, 0, picture.attribute("width").as_float(), picture.attribute("height").as_float()};
        if (const auto box = picture.attribute("viewBox")) FieldReader::Parse(ValueTypeOf<Rect>(), &view, box.value());
        if (view.width <= 0 || view.height <= 0) throw std::runtime_error(file_.Place(picture) + ": it has no size");
        around_ = {picture};
        Cut(picture, -1);
    }

    Rect view;  // of the whole picture; y goes down
    std::vector<Shapes> pieces;

private:
    static bool IsPart(pugi::xml_node element) { return element.attribute("data-joint"); }
    static bool HasParts(pugi::xml_node element) { return element.find_node(IsPart); }

    void Cut(pugi::xml_node element, int part) {
        std::vector<pugi::xml_node> shapes;
        for (const pugi::xml_node child : element.children()) {
            if (!IsPart(child) && !HasParts(child)) {
                shapes.push_back(child);
                continue;
            }
            AddPiece(std::exchange(shapes, {}), part);
            around_.push_back(child);
            Cut(child, IsPart(child) ? AddPart(child, part) : part);
            around_.pop_back();
        }
        AddPiece(shapes, part);
    }

    int AddPart(pugi::xml_node element, int parent) {
        Vector2 joint;
        if (!FieldReader::Parse(ValueTypeOf<Vector2>(), &joint, element.attribute("data-joint").value())) {
            throw std::runtime_error(file_.Place(element) + ": a data-joint is two numbers");
        }
        const bool shown = std::string_view(element.attribute("display").value()) != "none";
        figure_.parts.push_back({element.attribute("id").value(), parent, FromMiddle(view, joint), shown});
        return static_cast<int>(figure_.parts.size()) - 1;
    }

    // Keeps shapes alone, but inside of copies of the elements around them, whose colours and places they inherit.
    void AddPiece(const std::vector<pugi::xml_node>& shapes, int part) {
        const auto isShape = [](pugi::xml_node node) { return node.type() == pugi::node_element; };
        if (std::none_of(shapes.begin(), shapes.end(), isShape)) return;
        pugi::xml_document alone;
        pugi::xml_node inner = alone;
        for (const pugi::xml_node element : around_) {
            inner = inner.append_child("g");
            for (const pugi::xml_attribute attribute : element.attributes()) inner.append_copy(attribute);
            if (IsPart(element)) inner.remove_attribute("display");
            for (const pugi::xml_node shared : element.children("defs")) inner.append_copy(shared);
        }
        for (const pugi::xml_node shape : shapes) inner.append_copy(shape);
        std::ostringstream text;
        alone.save(text, "", pugi::format_raw | pugi::format_no_declaration);
        pieces.push_back({part, text.str()});
    }

    const XmlFile& file_;
    Figure& figure_;
    std::vector<pugi::xml_node> around_;  // the elements that lead to the present one
};

// Lays the pieces into rows of one texture, the highest first.
Pixels Pack(std::vector<Cutting>& cuttings) {
    std::vector<Cutting*> byHeight;
    int area = 0, width = 0;
    for (Cutting& each : cuttings) {
        byHeight.push_back(&each);
        area += each.pixels.width * each.pixels.height;
        width = std::max(width, each.pixels.width);
    }
    std::sort(byHeight.begin(), byHeight.end(), [](auto* a, auto* b) { return a->pixels.height > b->pixels.height; });
    constexpr int even = 16;  // a multiple of this can be halved several times, for smaller copies
    Pixels all{std::max(width, static_cast<int>(std::sqrt(area) * 1.1f)) / even * even + even, 0, {}};
    int x = 0, y = 0;
    for (Cutting* each : byHeight) {
        if (x + each->pixels.width > all.width) {
            x = 0;
            y = all.height;
        }
        if (x == 0) all.height = y + each->pixels.height;
        each->x = x;
        each->y = y;
        x += each->pixels.width;
    }
    all.rgba.resize(static_cast<std::size_t>(all.width * all.height) * 4);
    for (const Cutting& each : cuttings) {
        const int row = each.pixels.width * 4;
        for (int line = 0; line < each.pixels.height; ++line) {
            std::copy_n(each.pixels.rgba.begin() + line * row, row,
                        all.rgba.begin() + ((each.y + line) * all.width + each.x) * 4);
        }
    }
    return all;
}

// Draws every piece alone.
Figure::Drawing Draw(const std::vector<Shapes>& pieces, const Rect& view, float sharpness, const std::string& path) {
    std::vector<Cutting> cuttings;
    for (const Shapes& piece : pieces) {
        Cutting cutting = CutOut(piece, view, sharpness);
        if (cutting.pixels.width > 0) cuttings.push_back(std::move(cutting));
    }
    if (cuttings.empty()) {
        Log::Error("{0}: there is nothing to be seen in it", path);
        cuttings.push_back({-1, Pixels{1, 1, {0, 0, 0, 0}}, {0, 0, 1, 1}});
    }
    Pixels all = Pack(cuttings);
    const Vector2 size(all.width, all.height);
    Figure::Drawing drawing;
    for (const Cutting& each : cuttings) {
        const Vector2 from = Vector2(each.x, each.y) / size;
        const Vector2 share = Vector2(each.pixels.width, each.pixels.height) / size;
        drawing.pieces.push_back({each.part, {from.x, from.y, share.x, share.y}, each.corners});
    }
    drawing.texture = std::make_shared<Texture>(std::move(all));
    return drawing;
}

std::atomic<int> beingDrawn = 0;

Shared<Asset> ReadFigure(const std::string& path) {
    const XmlFile file(path);
    auto figure = std::make_shared<Figure>();
    Cutter cutter(file, *figure);
    ++beingDrawn;
    figure->drawing =
        Workers::Start([pieces = std::move(cutter.pieces), view = cutter.view, sharpness = Svg::Sharpness(), path] {
            auto drawing = Draw(pieces, view, sharpness, path);
            --beingDrawn;
            return drawing;
        }).share();
    return figure;
}

const bool known = Resources::AddKind(typeid(Figure), {".svg"}, ReadFigure);

}  // namespace

bool Figure::AreDrawn() { return beingDrawn == 0; }

int Figure::Find(std::string_view part) const {
    const auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& each) { return each.name == part; });
    return found == parts.end() ? -1 : static_cast<int>(found - parts.begin());
}

}  // namespace engine
