/*
 * Turns a tab, a week or a search into listSongs and serves these to the scroller as rows.
 * loadListSong does the main work: it settles the tab, gathers allSongs_ if that is empty, picks
 * the songs, places the notice, reloads the scroller and then sets its position. The scroller asks
 * back through the cell methods, whose data indexes count the notice as a row while listSongs
 * doesn't have it. Disabling empties allSongs_, so the next load gathers the songs again.
 */
#include "menus/songs/ListSongController.h"

#include <algorithm>

#include "common/SongUnlocks.h"
#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/text/StringUtil.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

// What a search compares, so that "duong" finds "Đường".
std::string SearchText(std::string_view text) { return LowerCase(StringUtil::RemoveVietnameseDiacritics(text)); }

// A missing song counts as 0 stars, so the song after the last one can be asked for without a
// check.
int StarsOf(const Shared<Song>& song) { return song ? GameStatic::getHighScoreStar(song->id) : 0; }

}  // namespace

// --- Which songs it shows

void ListSongController::OnCreate() {
    if (!songPrefabNew) songPrefabNew = songPrefab;
    if (!songAdsPrefab) songAdsPrefab = Resources::Load<Template>("Prefabs/SongAdsUI");
    scroller->SetSource(*this);
    // OnScrollRect uses the slider unchecked, so it is linked only if there is one.
    if (!verticalSlider) return;
    scroller->onScroll.Add(*this, &ListSongController::OnScrollRect);
    verticalSlider->onChange.Add(*this, &ListSongController::OnVerticalSlide);
}

void ListSongController::OnStart() {
    if (listSongs.empty()) reloadData();  // else another one has chosen a tab already
}

void ListSongController::loadListSong(int tab, bool scrollToLocked) {
    // Read before the box is emptied below. An empty search falls back to currentTab, which a
    // search never overwrites, so the earlier tab returns.
    searched_ = tab == SEARCH_SONGS ? SearchedText() : "";
    if (tab == SEARCH_SONGS && searched_.empty()) tab = currentTab;
    if (tab != SEARCH_SONGS) {
        currentTab = tab;
        // searched_ is empty by now, so searchSongValueChange sees no difference and doesn't load
        // a second time.
        if (searchInputField) searchInputField->text.clear();
    }
    if (tab == YOUTUBE_SONGS) ToastManager::Tell("Cần mạng để chơi bài hát trong khu vực này !!!");

    if (allSongs_.empty()) allSongs_ = SongsOfMode();
    listSongs = SongsOf(tab);
    // Needs the new listSongs, and has to be set before the scroller reloads, since the notice
    // adds a row.
    noticeIndex_ = tab == ALL_SONGS && GameConstants::SONG_UNLOCK_MODE > 0 ? FindPlaceOfNotice() : none;
    informText->SetActive(tab == SEARCH_SONGS && listSongs.empty());
    if (noFavourites) noFavourites->SetActive(tab == FAVOURITE_SONGS && listSongs.empty());
    scroller->Reload();
    ScrollToStart(tab == ALL_SONGS && scrollToLocked);
}

bool ListSongController::IsSongShown(const Song& song) const { return song.hasVocal || !TraitsOf(gameMode).needsVocal; }

SongList ListSongController::SongsOfMode() const {
    const LevelController& level = *LevelController::ins;
    SongList songs = SongsWhere(level.listSong, [&](const Song& song) { return IsSongShown(song); });
    for (const Shared<Song>& advert : level.songDataAds ? level.songDataAds->Songs() : SongList()) {
        // Adverts follow the mode's own songs; an id that is already listed is not added again.
        if (IndexOfSong(songs, advert->id, &Song::id) < 0) songs.push_back(advert);
    }
    for (const Shared<Song>& song : songs) {
        // Stored in the shared songs themselves. FindSongs relies on it, and the searched text
        // goes through the same conversion.
        song->songNameUnicode = SearchText(song->songName);
        song->singerUnicode = SearchText(song->singer);
    }
    return songs;
}

SongList ListSongController::SongsOf(int tab) const {
    switch (tab) {
        case ALL_SONGS:
            return allSongs_;
        case FAVOURITE_SONGS:
            return SongsWhere(allSongs_,
                              [&](const Song& song) { return PlayerSaveData::IsFavoriteSong(gameMode, song.id); });
        case SEARCH_SONGS:
            return FindSongs(searched_);
        case NEWS_SONGS:
            return NewSongs();
        case WEEK_SONGS:
            return LevelController::ins->GetWeekSong(selectedWeek, gameMode);
        // YOUTUBE_SONGS ends here, too, so its list is empty.
        default:
            return {};
    }
}

SongList ListSongController::NewSongs() const {
    SongList songs;
    for (const std::string& id : LevelController::ins->songData->listNewSongsID) {
        // Keeps the order of the new ids and drops those that the mode doesn't show.
        const int index = IndexOfSong(allSongs_, id, &Song::id);
        if (index >= 0) songs.push_back(allSongs_[static_cast<std::size_t>(index)]);
    }
    return songs;
}

void ListSongController::LoadListSongWeek(int week) {
    // Set first, because SongsOf reads it during the loading.
    selectedWeek = week;
    loadListSong(WEEK_SONGS, true);
}

void ListSongController::reload() { scroller->Reload(); }

void ListSongController::reloadData() {
    // This and the place are read before the loading, which resets the flag and moves the list.
    const bool hasNew = GameStatic::HasNewSongs();
    const int place = scroller->FirstVisible();
    loadListSong(currentTab, false);
    if (!hasNew) scroller->JumpToDataIndex(place);
}

// The player gets on from where the songs are still locked; new ones stand at the top.
void ListSongController::ScrollToStart(bool scrollToLocked) {
    const bool hasNew = GameStatic::HasNewSongs();
    showsNewSongs_ = hasNew && currentTab == ALL_SONGS;
    // Reset whichever tab is loaded, although the message comes only while currentTab is
    // ALL_SONGS.
    if (hasNew) GameStatic::SetRecentAddNewSongsFlag(0);
    if (showsNewSongs_) ToastManager::Tell("New songs update!!!");
    // Starts two rows earlier, to keep some songs before it in view: 10 from getFirstSongLock
    // leads to row 8.
    scroller->JumpToDataIndex(scrollToLocked && !showsNewSongs_ ? GameStatic::getFirstSongLock(gameMode) - 2 : 0);
}

void ListSongController::ScrollBackTo(const Song& played) {
    const int index = IndexOfSong(listSongs, played.id, &Song::id);
    // Also leaves the list where it is when the song isn't in it, which gives -1.
    if (index <= 0 || showsNewSongs_) return;
    // The notice pushes down the songs from its index on: with the notice at 5, song 4 is row 4
    // and song 5 is row 6.
    scroller->JumpToDataIndex(index + (noticeIndex_ != none && index >= noticeIndex_));
}

void ListSongController::unlockAllSong() {
    const LevelController& level = *LevelController::ins;
    if (!level.songData) return Log::Error("Song Data is null");
    for (const Shared<Song>& song : level.listSong) PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, song->id, 1);
    loadListSong(ALL_SONGS, true);
}

// --- The search

void ListSongController::searchSong() { loadListSong(SEARCH_SONGS, false); }

// The box also tells when a tab has emptied it.
void ListSongController::searchSongValueChange() {
    // Both sides are converted, so a change of case, accents or outer spaces alone starts no new
    // search.
    if (SearchedText() != searched_) searchSong();
}

std::string ListSongController::SearchedText() const {
    return searchInputField ? SearchText(Trimmed(searchInputField->text)) : "";
}

// Those with the text in their names come first, and then those of singers who have it.
SongList ListSongController::FindSongs(std::string_view text) const {
    SongList byName, bySinger;
    for (const Shared<Song>& song : allSongs_) {
        // A song that matches by name and by singer is listed once, among the names.
        if (song->songNameUnicode.find(text) != std::string::npos) {
            byName.push_back(song);
        } else if (song->singerUnicode.find(text) != std::string::npos) {
            bySinger.push_back(song);
        }
    }
    byName.insert(byName.end(), bySinger.begin(), bySinger.end());
    return byName;
}

// --- Its rows

// Before the first song that the player has neither opened nor come near to.
int ListSongController::FindPlaceOfNotice() const {
    const auto stars = [&](int i) { return StarsOf(listSongs[static_cast<std::size_t>(i)]); };
    // Starts at 1 because each song is compared with the one before it, so the notice never stands
    // above the first row.
    for (int i = 1; i < std::ssize(listSongs); ++i) {
        const Song& song = *listSongs[static_cast<std::size_t>(i)];
        // A locked song right after one with enough stars is still within reach. If song 3 has
        // them and the locked songs 4 and 5 have too few stars and adverts, 4 is passed over and
        // the notice goes to 5.
        if (!SongUnlocks::IsOpen(gameMode, song) &&
            PlayerSaveData::GetSongAdsWatched(gameMode, song.id) < GameConstants::ADS_TO_UNLOCK_SONG &&
            std::max(stars(i - 1), stars(i)) < GameConstants::STARS_TO_UNLOCK_SONG) {
            return i;
        }
    }
    return none;
}

int ListSongController::GetNumberOfCells(ScrollList&) {
    // The comparison adds 1 when there is a notice.
    return static_cast<int>(listSongs.size()) + (noticeIndex_ != none);
}

int ListSongController::SongIndexOf(int dataIndex) const {
    // Undoes the shift of ScrollBackTo: with the notice at 5, row 6 is song 5. Row 5 itself has no
    // song, so callers handle the notice first.
    return noticeIndex_ != none && dataIndex > noticeIndex_ ? dataIndex - 1 : dataIndex;
}

const Object& ListSongController::LookOf(int dataIndex) const {
    // Without a notice the index is -1, which no row has.
    if (dataIndex == noticeIndex_) return textNoticeSongPrefab->Root();
    const Song& song = *listSongs[static_cast<std::size_t>(SongIndexOf(dataIndex))];
    if (song.songType == SongType::ADS) return songAdsPrefab->Root();
    return (GameConstants::CUSTOM_SONG_OPTION_ENABLE >= 1 ? songPrefabNew : songPrefab)->Root();
}

// Measured on the same template from which GetCellView takes the row, so that the two agree.
float ListSongController::GetCellViewSize(ScrollList&, int dataIndex) { return LookOf(dataIndex).Size().y; }

CellView& ListSongController::GetCellView(ScrollList& list, int dataIndex, int) {
    const Object& look = LookOf(dataIndex);
    if (dataIndex == noticeIndex_) return list.Take(*look.Get<CellView>());
    const int index = SongIndexOf(dataIndex);
    SongUI& row = list.Take(*look.Get<SongUI>());
    row.gameMode = gameMode;
    // The number shown counts songs from 1 and leaves out the notice: with the notice at 5, row 6
    // shows "6".
    row.SetSong(std::to_string(index + 1), listSongs[static_cast<std::size_t>(index)], this);
    return row;
}

void ListSongController::OnScrollRect(Vector2 position) { verticalSlider->value = position.y; }
void ListSongController::OnVerticalSlide(float value) { scroller->position.y = value; }

// --- All songs of the current mode

Shared<Song> ListSongController::getSongByID(std::string_view id) { return GameStatic::getSongByID(id); }
Shared<Song> ListSongController::getNextSong(std::string_view id) { return GameStatic::getNextSong(id); }
Shared<Song> ListSongController::getPreviousSong(std::string_view id) { return GameStatic::getPreviousSong(id); }
int ListSongController::GetSongIndex(std::string_view id) {
    return IndexOfSong(LevelController::ins->listSong, id, &Song::id);
}
int ListSongController::getStarOfNextSong(std::string_view id) { return StarsOf(getNextSong(id)); }
int ListSongController::getStarOfLastSong(std::string_view id) { return StarsOf(getPreviousSong(id)); }

int ListSongController::getFirstSongLock() const {
    const auto isOpen = [&](const Shared<Song>& song) { return SongUnlocks::IsOpen(gameMode, *song); };
    // A first locked song at 7 gives 6. If it is at 0, or if all are open and the search gives -1,
    // the result is held at 0.
    return std::max(IndexOfSong(LevelController::ins->listSong, false, isOpen) - 1, 0);
}

DESCRIBE(ListSongController,
         BASE(Component) FIELDS(gameMode, currentTab, scroller, songPrefab, songPrefabNew, songAdsPrefab,
                                textNoticeSongPrefab, searchInputField, selectMode, informText, noFavourites,
                                verticalSlider) HANDLERS(searchSong, searchSongValueChange, onToggleSearchBySongName,
                                                         onToggleSearchBySinger, unlockAllSong))

}  // namespace game
