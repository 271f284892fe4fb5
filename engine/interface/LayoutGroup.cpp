#include "engine/interface/LayoutGroup.h"

#include <algorithm>

#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"

namespace engine {
namespace {

bool IsStretched(const Object& child, int axis) {
    return child.layout->anchorMin[axis] != child.layout->anchorMax[axis];
}

}  // namespace

bool LayoutGroup::IsArranged(const Object& child) { return child.IsActive() && child.layout; }

Rect LayoutGroup::Room() const {
    const Rect all = object().LocalRect();
    return {all.x + padding.left, all.y + padding.bottom, all.width - padding.left - padding.right,
            all.height - padding.bottom - padding.top};
}

bool LayoutGroup::Put(Object& child, const Rect& rect) {
    constexpr float tolerance = 0.01f;  // what rounding may leave
    const Rect old = RectInParent(child);
    const Vector2 moved = glm::abs(Vector2(rect.x - old.x, rect.y - old.y)), grown = glm::abs(rect.Size() - old.Size());
    if (std::max({moved.x, moved.y, grown.x, grown.y}) < tolerance) return false;
    SetRectInParent(child, rect);
    return true;
}

Vector2 LineLayout::WantedSize(float) const {
    const int along = Axis(), across = 1 - along;
    Vector2 wanted;
    int count = 0;
    for (const auto& child : object().Children()) {
        if (!IsArranged(*child)) continue;
        ++count;
        const Vector2 size = child->Size();
        if (!IsStretched(*child, along)) wanted[along] += size[along];
        if (!IsStretched(*child, across)) wanted[across] = std::max(wanted[across], size[across]);
    }
    wanted[along] += spacing * static_cast<float>(std::max(count - 1, 0));
    return wanted + padding.Size();
}

bool LineLayout::Arrange() {
    const int along = Axis(), across = 1 - along;
    int stretched = 0;
    for (const auto& child : object().Children()) stretched += IsArranged(*child) && IsStretched(*child, along);

    const Rect room = Room();
    const float spare = (object().Size() - WantedSize(0))[along];
    const float share = stretched > 0 ? std::max(spare, 0.0f) / static_cast<float>(stretched) : 0;
    const bool isRow = along == 0;
    float next = stretched > 0 ? 0 : spare * (isRow ? align.x : 1 - align.y);  // from the left, or from the top
    bool changed = false;
    for (const auto& child : object().Children()) {
        if (!IsArranged(*child)) continue;
        Vector2 size = child->Size();
        if (IsStretched(*child, along)) size[along] = share;
        if (IsStretched(*child, across)) size[across] = room.Size()[across];
        const Vector2 corner = isRow ? Vector2(next, (room.height - size.y) * align.y)
                                     : Vector2((room.width - size.x) * align.x, room.height - next - size.y);
        changed |= Put(*child, {room.x + corner.x, room.y + corner.y, size.x, size.y});
        next += size[along] + spacing;
    }
    return changed;
}

int GridLayout::ColumnsIn(float width) const {
    if (columns > 0) return columns;
    return std::max(1, static_cast<int>((width + spacing.x + 0.01f) / (cellSize.x + spacing.x)));
}

Vector2 GridLayout::SizeOf(int across, int down) const {
    return glm::max(Vector2(across, down) * (cellSize + spacing) - spacing, 0.0f);
}

Vector2 GridLayout::WantedSize(float width) const {
    const auto& children = object().Children();
    const auto count =
        static_cast<int>(std::count_if(children.begin(), children.end(), [](auto& c) { return IsArranged(*c); }));
    const int across = width > 0 ? ColumnsIn(width - padding.Size().x) : columns > 0 ? columns : count;
    return SizeOf(std::min(across, count), (count + across - 1) / std::max(across, 1)) + padding.Size();
}

bool GridLayout::Arrange() {
    const Rect room = Room();
    const int across = ColumnsIn(room.width);
    const Vector2 spare = room.Size() - (WantedSize(object().Size().x) - padding.Size());
    int index = 0;
    bool changed = false;
    for (const auto& child : object().Children()) {
        if (!IsArranged(*child)) continue;
        const Vector2 cell = Vector2(index % across, index / across) * (cellSize + spacing);
        changed |=
            Put(*child, {room.x + spare.x * align.x + cell.x,
                         room.y + room.height - spare.y * (1 - align.y) - cell.y - cellSize.y, cellSize.x, cellSize.y});
        ++index;
    }
    return changed;
}

DESCRIBE(LayoutGroup, BASE(Component) FIELDS(padding, align))
DESCRIBE(LineLayout, BASE(LayoutGroup) FIELDS(spacing))
DESCRIBE(RowLayout, BASE(LineLayout))
DESCRIBE(ColumnLayout, BASE(LineLayout))
DESCRIBE(GridLayout, BASE(LayoutGroup) FIELDS(cellSize, spacing, columns))

}  // namespace engine
