#pragma once

#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace engine {

class Object;

// Places the active children of its object, in the order of the tree. A child keeps its size, unless its anchors
// stretch it. In a column, one that is stretched sideways is as wide as the column, and those that are stretched
// upwards share the height that the others leave; a row does the same with the sides exchanged.
class LayoutGroup : public Component, public Arranged, public Sized {
public:
    Borders padding;
    Vector2 align{0, 1};  // where the children stand when there is room to spare; 0 0 is the lower left corner

protected:
    static bool IsArranged(const Object& child);
    Rect Room() const;                                 // without the padding
    static bool Put(Object& child, const Rect& rect);  // true when this has changed its place or size
};

// Children beside one another, or below one another.
class LineLayout : public LayoutGroup {
public:
    float spacing = 0;

    Vector2 WantedSize(float width) const override;
    bool Arrange() override;

protected:
    virtual int Axis() const = 0;  // x is 0
};

class RowLayout : public LineLayout {
    int Axis() const override { return 0; }
};

class ColumnLayout : public LineLayout {
    int Axis() const override { return 1; }
};

// Children in cells of one size, row by row.
class GridLayout : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 0;  // with 0, as many as fit

    Vector2 WantedSize(float width) const override;
    bool Arrange() override;

private:
    int ColumnsIn(float width) const;
    Vector2 SizeOf(int columns, int rows) const;
};

}  // namespace engine
