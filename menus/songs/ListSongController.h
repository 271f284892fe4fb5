#pragma once

#include <string>
#include <string_view>

#include "content/songs/SongLists.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Slider.h"
#include "engine/interface/TextInput.h"
#include "engine/storage/Template.h"
#include "menus/songs/SongUI.h"

namespace game {

// The songs of a mode as a list: all, new ones, favourites, those of a week, or what a search finds.
class ListSongController : public Component, public CellSource {
public:
    static constexpr int ALL_SONGS = 1, FAVOURITE_SONGS = 2, SEARCH_SONGS = 3, YOUTUBE_SONGS = 4, NEWS_SONGS = 5,
                         WEEK_SONGS = 6;

    GameMode gameMode = GameMode::FreePlay;
    int currentTab = ALL_SONGS;  // never SEARCH_SONGS
    int selectedWeek = -1;       // of WEEK_SONGS
    SongList listSongs;          // on show

    bool IsSongShown(const Song& song) const;  // in the mode
    void loadListSong(int tab, bool scrollToLocked);
    void LoadListSongWeek(int week);
    void ScrollBackTo(const Song& played);  // unless it is the first one, or new ones stand there
    void reload();                          // shows the same songs anew
    void reloadData();                      // of the current tab, and stays near the same place
    void searchSong();                      // with an empty box, the tab comes back
    void searchSongValueChange();
    void onToggleSearchBySongName() {}  // every search looks at names and singers
    void onToggleSearchBySinger() {}
    void unlockAllSong();  // for free play, whatever the mode

    // --- All songs of the current mode, in their order; nothing, -1 or 0 where there is none
    static Shared<Song> getSongByID(std::string_view id);
    static Shared<Song> getNextSong(std::string_view id);
    static Shared<Song> getPreviousSong(std::string_view id);
    static int GetSongIndex(std::string_view id);
    static int getStarOfNextSong(std::string_view id);
    static int getStarOfLastSong(std::string_view id);  // of the previous one
    int getFirstSongLock() const;                       // the index before the first one that is locked

    // --- What it is made of. The rows have a SongUI, and the notice stands before the songs that are out of reach.
    Ref<ScrollList> scroller;
    Shared<Template> songPrefab, songPrefabNew, songAdsPrefab, textNoticeSongPrefab;
    Ref<TextInput> searchInputField;
    Ref<SelectMode> selectMode;  // for all rows; each can have its own instead
    Ref<Object> informText;      // a search has found nothing
    Ref<Object> noFavourites;    // this and the slider may be absent
    Ref<Slider> verticalSlider;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override { allSongs_.clear(); }

private:
    SongList SongsOfMode() const;
    SongList SongsOf(int tab) const;
    SongList NewSongs() const;
    SongList FindSongs(std::string_view text) const;
    std::string SearchedText() const;
    int FindPlaceOfNotice() const;
    int SongIndexOf(int dataIndex) const;       // of a row, in listSongs
    const Object& LookOf(int dataIndex) const;  // the root of its template
    void ScrollToStart(bool scrollToLocked);
    void OnScrollRect(Vector2 position);
    void OnVerticalSlide(float value);

    SongList allSongs_;  // that the mode may show; listed anew each time when the list is opened
    static constexpr int none = -1;
    int noticeIndex_ = none;
    bool showsNewSongs_ = false;  // at the top, as the player was told
    std::string searched_;        // empty while a tab is on show
};

}  // namespace game
