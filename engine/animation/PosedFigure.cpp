#include "engine/animation/PosedFigure.h"

#include <glm/common.hpp>

#include "engine/objects/Describe.h"

namespace engine {

PosedFigure::PosedFigure(Shared<Figure> figure) : figure_(std::move(figure)) {
    const Figure::Drawing& drawing = figure_->drawing.get();
    texture = drawing.texture;
    for (const Figure::Part& part : figure_->parts) poses_.push_back({.shown = part.shown});
    Vector2 lower(1e9f), upper(-1e9f);
    for (const auto& [part, uv, corners] : drawing.pieces) {
        if (part >= 0 && !figure_->parts[static_cast<std::size_t>(part)].shown) continue;
        lower = glm::min(lower, Vector2(corners.x, corners.y));
        upper = glm::max(upper, Vector2(corners.x + corners.width, corners.y + corners.height));
    }
    area = {0, 0, upper.x - lower.x, upper.y - lower.y};
    pivot = -lower / area.Size();
}

PartPose* PosedFigure::Find(std::string_view part) {
    const int index = figure_->Find(part);
    return index < 0 ? nullptr : &poses_[static_cast<std::size_t>(index)];
}

void PosedFigure::Draw(Painter& painter, const Matrix& place, const Rect& corners, Color color,
                       const PaintStyle& style) const {
    struct Seen {
        Matrix place;  // leads from the pixels of the picture to the world
        Color color;
        bool shown;
    };
    static std::vector<Seen> seen;  // the whole figure, followed by each part
    const float scale = std::min(corners.width / area.width, corners.height / area.height);
    const Vector2 size = area.Size() * scale;
    const Vector2 middle = Vector2(corners.Center().x - size.x / 2, corners.y) + pivot * size;
    seen.assign(1, {place * Placement(Vector3(middle, 0), {0, 0, 0}, {scale, scale, 1}), color, true});
    for (std::size_t i = 0; i < poses_.size(); ++i) {
        const Figure::Part& part = figure_->parts[i];
        const PartPose& pose = poses_[i];
        const Seen& parent = seen[static_cast<std::size_t>(part.parent + 1)];
        Matrix turned = Placement(Vector3(part.joint + pose.move, 0), {0, 0, pose.turn}, Vector3(pose.stretch, 1));
        turned[3] = turned * Vector4(-part.joint, 0, 1);
        seen.push_back({parent.place * turned, parent.color * pose.color, parent.shown && pose.shown});
    }
    for (const Figure::Piece& piece : figure_->drawing.get().pieces) {
        const Seen& part = seen[static_cast<std::size_t>(piece.part + 1)];
        if (part.shown) painter.Quad(*texture, piece.uv, part.place, piece.corners, part.color, style);
    }
}

DESCRIBE(PartPose, FIELDS(move, turn, stretch, shown, color))

}  // namespace engine
