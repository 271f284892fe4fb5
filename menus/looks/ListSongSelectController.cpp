/*
 * Offers the songs whose music can be used for others, in a scroll list that asks for its rows
 * through the CellSource methods. songs_ is the data behind the rows, so FindSongs has to run
 * before the scroller is reloaded or InfoOf is called. Clicks on rows are turned into clicks on
 * the hidden cell selected_, which is the one that the base class gets to see.
 */
#include "menus/looks/ListSongSelectController.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/profile/PlayerDataStore.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

Routine ListSongSelectController::Initialize() {
    FindSongs();
    // Made once and kept; a later call only fills it anew.
    if (!selected_) {
        selected_ = Instantiate(*cellView->songSelectCell, &object());
        selected_->object().SetActive(false);
    }
    selected_->SetInfo(*this, InfoOf(InUseId()));
    currentCell = selected_;
    scroller->SetSource(*this);
    scroller->Reload();
    co_yield CharacterSelect::Initialize();
}

void ListSongSelectController::FindSongs() {
    const LevelController& level = *LevelController::ins;
    songs_.clear();
    for (const Shared<Song>& song : level.allSongs) {
        if (level.HasMusicOfItsOwn(*song)) songs_.push_back(*song);
    }
    // The default is a copy of the first song found, or a blank one if there is none, with its id
    // and name replaced. So songs_ is never empty, and InfoOf can always fall back on front().
    Song byDefault = songs_.empty() ? Song() : songs_.front();
    byDefault.id = IPlayerDataStore::DEFAULT_SONG;
    byDefault.songName = "Default Song";
    songs_.insert(songs_.begin(), std::move(byDefault));
}

const Song& ListSongSelectController::InfoOf(std::string_view id) const {
    const auto song = std::ranges::find(songs_, id, &Song::id);
    return song == songs_.end() ? songs_.front() : *song;
}

void ListSongSelectController::OnCellClick(CharacterSelectCell& cell) {
    // A row may show another song later, so its song is copied into the lasting cell before the
    // base class is told.
    selected_->SetInfo(*this, InfoOf(cell.characterModel));
    CharacterSelect::OnCellClick(*selected_);
}

void ListSongSelectController::UpdateState() {
    scroller->RefreshVisible();
    // The scroller does not know this cell, so RefreshVisible leaves it out.
    UpdateStateCell(*selected_);
}

// --- Its rows

int ListSongSelectController::GetNumberOfCells(ScrollList&) { return static_cast<int>(songs_.size()); }
float ListSongSelectController::GetCellViewSize(ScrollList&, int) { return cellView->object().Size().y; }

CellView& ListSongSelectController::GetCellView(ScrollList& list, int dataIndex, int) {
    SongSelectCellView& row = list.Take(*cellView);
    row.songSelectCell->SetInfo(*this, songs_[static_cast<std::size_t>(dataIndex)]);
    // A row that is used again still bears the marks of its former song.
    UpdateStateCell(*row.songSelectCell);
    return row;
}

DESCRIBE(ListSongSelectController, BASE(CharacterSelect) FIELDS(scroller, cellView))

}  // namespace game
