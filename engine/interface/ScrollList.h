#pragma once

#include <vector>

#include "engine/interface/ScrollArea.h"

namespace engine {

class ScrollList;

// A row of a ScrollList. It stands on the root object of the row's template; rows that show something derive from it.
class CellView : public Component {
public:
    virtual void RefreshCellView() {}  // its data has changed

private:
    friend class ScrollList;
    int dataIndex_ = -1;
    Ref<const CellView> original_;
};

// Gives a ScrollList its rows.
class CellSource {
public:
    virtual ~CellSource() = default;
    virtual int GetNumberOfCells(ScrollList& list) = 0;
    virtual float GetCellViewSize(ScrollList& list, int dataIndex) = 0;  // the height of a row

    // Called when a row comes into view: get one from list.Take(), fill it and return it. `cellIndex` is its place
    // among the visible ones.
    virtual CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) = 0;
};

// A list of any length, in which only the visible rows exist as objects. A row that leaves the view is deactivated, and
// used again for other data.
class ScrollList : public ScrollArea {
public:
    float spacing = 0;  // between rows

    // The source is a component; once it is destroyed, the list is empty.
    template <class Source>
    void SetSource(Source& source) {
        source_ = &source;
        sourceOwner_ = &source;
    }

    void Reload();                    // when the number or size of rows has changed; keeps the position if it can
    void RefreshVisible();            // when only the data has changed: calls RefreshCellView of the visible rows
    void JumpToDataIndex(int index);  // shows that row at the top, at once
    int FirstVisible() const;         // a data index; -1 when no row is seen

    // An active copy of a template: one that was used before, or a new one.
    template <class Cell>
    Cell& Take(const Cell& cellTemplate) {
        return static_cast<Cell&>(TakeCopyOf(cellTemplate));
    }

    bool Arrange() override;

protected:
    void OnCreate() override { content = Rows(); }

private:
    CellView& TakeCopyOf(const CellView& cellTemplate);
    Object& Rows();  // the parent of the rows
    int Count() const { return static_cast<int>(ends_.size()); }
    float StartOf(int index) const;
    bool ShowVisible();  // true when there are new ones
    void Place(CellView& cell);
    void PutAway(const Ref<CellView>& cell);

    CellSource* source_ = nullptr;
    Ref<Component> sourceOwner_;
    std::vector<float> ends_;                    // of each row, from the top
    std::vector<Ref<CellView>> visible_, idle_;  // the visible ones from the top down
};

}  // namespace engine
