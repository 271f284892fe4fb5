/*
 * Keeps a table of where each row ends and finds from the scroll offset which rows are seen.
 * Reload builds the table and gives the rows' parent its full height, which ScrollArea then
 * scrolls. ShowVisible runs after that, after jumps and on each Arrange: it puts away rows that
 * have left and asks the source for those that came. The source takes them from TakeCopyOf, which
 * prefers a row that was put away.
 */
#include "engine/interface/ScrollList.h"

#include <algorithm>

#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"

namespace engine {

void ScrollList::Reload() {
    for (const auto& cell : visible_) PutAway(cell);
    visible_.clear();
    ends_.clear();
    const int count = sourceOwner_ ? source_->GetNumberOfCells(*this) : 0;
    // StartOf reads the end of the row before, so the table must grow in order. Heights of 40 with
    // a spacing of 10 give 40, 90, 140.
    for (int i = 0; i < count; ++i) ends_.push_back(StartOf(i) + source_->GetCellViewSize(*this, i));

    Rect rect = RectInParent(Rows());
    rect.height = ends_.empty() ? 0 : ends_.back();
    SetRectInParent(Rows(), rect);
    // Looks needless, but fits the old offset to the new height when the list has become shorter.
    SetOffset(Offset());
    ShowVisible();
}

void ScrollList::RefreshVisible() {
    for (const auto& cell : visible_) {
        if (cell) cell->RefreshCellView();
    }
}

void ScrollList::JumpToDataIndex(int index) {
    if (Count() == 0) return;
    // The last rows may stay below the top, as the offset ends where the content does.
    SetOffset({Offset().x, StartOf(std::clamp(index, 0, Count() - 1))});
    ShowVisible();
}

int ScrollList::FirstVisible() const {
    return visible_.empty() || !visible_.front() ? -1 : visible_.front()->dataIndex_;
}

bool ScrollList::Arrange() {
    const bool hasScrolled = ScrollArea::Arrange();
    return ShowVisible() || hasScrolled;
}

Object& ScrollList::Rows() {
    if (Object* rows = Content()) return *rows;
    Object& rows = Object::Create("Rows", &object());
    // Hangs from the top edge, so that a greater height reaches downwards.
    rows.layout = Layout{.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}};
    content = rows;
    return rows;
}

float ScrollList::StartOf(int index) const {
    return index == 0 ? 0 : ends_[static_cast<std::size_t>(index) - 1] + spacing;
}

bool ScrollList::ShowVisible() {
    const float top = std::max(Offset().y, 0.0f), bottom = top + object().Size().y;
    // The first row that ends below the top edge. With ends of 40, 90, 140, a top of 40 gives row
    // 1, as row 0 has just left.
    const auto first = static_cast<int>(std::upper_bound(ends_.begin(), ends_.end(), top) - ends_.begin());
    int end = first;
    while (end < Count() && StartOf(end) < bottom) ++end;

    // Comes before new rows are fetched, so that these can be used again at once. Destroyed rows
    // are dropped as well.
    std::erase_if(visible_, [&](const Ref<CellView>& cell) {
        const bool isSeen = cell && cell->dataIndex_ >= first && cell->dataIndex_ < end;
        if (!isSeen) PutAway(cell);
        return !isSeen;
    });
    bool hasNew = false;
    // The owner is asked in each round, because the bare source pointer does not show that the
    // source is gone.
    for (int index = first; index < end && sourceOwner_; ++index) {
        const int place = index - first;
        // What is left is in order, so a row stands at its place or is missing. When rows 3 to 6
        // become 5 to 8, 5 and 6 are passed over and 7 and 8 inserted at 2 and 3.
        if (place < std::ssize(visible_) && visible_[static_cast<std::size_t>(place)]->dataIndex_ == index) continue;
        CellView& cell = source_->GetCellView(*this, index, place);
        cell.dataIndex_ = index;
        Place(cell);
        visible_.insert(visible_.begin() + place, cell);
        hasNew = true;
    }
    return hasNew;
}

// Rows get their height from the source, and keep their own width.
void ScrollList::Place(CellView& cell) {
    const Rect rows = Rows().LocalRect();
    Object& row = cell.object();
    const auto index = static_cast<std::size_t>(cell.dataIndex_);
    const float width = row.Size().x;
    // Relative to the parent, which does the scrolling, so a row is placed only once while it is
    // seen.
    SetRectInParent(row, {rows.Center().x - width / 2, rows.y + rows.height - ends_[index], width,
                          ends_[index] - StartOf(cell.dataIndex_)});
}

CellView& ScrollList::TakeCopyOf(const CellView& cellTemplate) {
    // Only a copy of the same template will do, as Take casts the result to that template's type.
    // It still holds what it showed before.
    const auto known = std::find_if(idle_.begin(), idle_.end(),
                                    [&](const auto& cell) { return cell && cell->original_ == &cellTemplate; });
    if (known != idle_.end()) {
        CellView& cell = **known;
        idle_.erase(known);
        cell.object().SetActive(true);
        return cell;
    }
    CellView& cell = Instantiate(cellTemplate, &Rows());
    cell.original_ = cellTemplate;
    cell.object().SetActive(true);
    return cell;
}

void ScrollList::PutAway(const Ref<CellView>& cell) {
    if (!cell) return;
    cell->object().SetActive(false);
    idle_.push_back(cell);
}

DESCRIBE(CellView, BASE(Component))
DESCRIBE(ScrollList, BASE(ScrollArea) FIELDS(spacing))

}  // namespace engine
