#pragma once

#include <string>
#include <vector>

#include "content/songs/SongLists.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Slider.h"
#include "engine/interface/TextInput.h"
#include "menus/songs/SongUI.h"

namespace game {

// The songs of a mode as a list: all, new ones, favourites, those of a week, or what a search finds.
class ListSongController : public Component, public CellSource {
public:
    static constexpr int ALL_SONGS = 1, FAVOURITE_SONGS = 2, SEARCH_SONGS = 3, YOUTUBE_SONGS = 4, NEWS_SONGS = 5,
                         WEEK_SONGS = 6;

    GameMode gameMode = GameMode::FreePlay;
    int currentTab = ALL_SONGS;  // never SEARCH_SONGS
    Ref<TextInput> searchInputField;

    void loadListSong(int tab, bool scrollToLocked);
    void LoadListSongWeek(int week);
    void reload();      // shows the same songs anew
    void reloadData();  // of the current tab, and stays near the same place
    void searchSong();
    void searchSongValueChange();

    Shared<Song> getSongByID(std::string_view songId) const;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;
};

}  // namespace game
