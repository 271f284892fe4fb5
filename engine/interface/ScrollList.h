#pragma once

#include <vector>

#include "engine/interface/ScrollArea.h"

namespace engine {

class ScrollList;

// On the root of every row template: a row of a ScrollList. Rows with something to show derive from it.
class CellView : public Component {
public:
    int DataIndex() const { return dataIndex_; }
    virtual void RefreshCellView() {}  // its data has changed

private:
    friend class ScrollList;
    int dataIndex_ = -1;
    Ref<const CellView> original_;
};

// Tells a list what it shows.
class CellSource {
public:
    virtual ~CellSource() = default;
    virtual int GetNumberOfCells(ScrollList& list) = 0;
    virtual float GetCellViewSize(ScrollList& list, int dataIndex) = 0;  // the height of a row

    // A row that is about to be seen: taken from the list by Take, and filled. `cellIndex` counts the visible ones.
    virtual CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) = 0;
};

// A list of any length that has only those rows as objects which are seen. A row that leaves the view is disabled, and
// shows other data when it is next taken.
class ScrollList : public ScrollArea {
public:
    float spacing = 0;  // between rows

    // The source is a component; once it is destroyed, the list is empty.
    template <class Source>
    void SetSource(Source& source) {
        source_ = &source;
        sourceOwner_ = &source;
    }

    void Reload();                    // asks for everything anew; the view stays where it is, as far as it can
    void RefreshVisible();            // tells the visible rows that their data has changed
    void JumpToDataIndex(int index);  // that row at the top, at once
    int FirstVisible() const;         // data indices; -1 when no row is seen
    int LastVisible() const;

    // An enabled copy of a template: an idle one, or a new one.
    template <class Cell>
    Cell& Take(const Cell& cellTemplate) {
        return static_cast<Cell&>(TakeCopyOf(cellTemplate));
    }

    bool Arrange() override;

protected:
    void OnCreate() override { content = Rows(); }

private:
    CellView& TakeCopyOf(const CellView& cellTemplate);
    Object& Rows();  // what the rows stand on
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
