/*
 * Creates the tabs over a song list from templates, in a fixed order, and lights the one whose
 * list is on show. The weeks and the tab for new songs depend on the songs that the mode can show.
 * Loading is left to each tab's Open.
 */
#include "menus/songs/FreePlayTabHeaderController.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/songs/Weeks.h"
#include "engine/objects/Describe.h"

namespace game {

void FreePlayTabHeaderController::OnStart() {
    const LevelController& level = *LevelController::ins;
    Add(tabAllPrefab, ListSongController::ALL_SONGS);
    const SongList songs =
        SongsWhere(level.listSong, [&](const Song& song) { return listSongController->IsSongShown(song); });
    const auto isShown = [&](const std::string& id) { return IndexOfSong(songs, id, &Song::id) >= 0; };
    // One new song that the mode shows is enough for the tab.
    const bool hasNew = std::ranges::any_of(level.songData->listNewSongsID, isShown);
    if (hasNew) Add(tabNewPrefab, ListSongController::NEWS_SONGS);
    Add(tabFavoritePrefab, ListSongController::FAVOURITE_SONGS);
    for (const WeekInfo& week : ListWeeks(songs)) {
        FreePlayTabHeader& tab = Add(tabHeaderPrefab, ListSongController::WEEK_SONGS);
        tab.week = week.week;
        tab.text->text = week.weekName;
        tab.SetIcon(week.iconOP);
    }
    // Comes after the last Add and before Select, which goes through the tabs.
    Init();
    Select(listSongController->currentTab);
}

FreePlayTabHeader& FreePlayTabHeaderController::Add(const Shared<Template>& look, int list) {
    // The root of the template must carry the FreePlayTabHeader, since it is looked for there.
    FreePlayTabHeader& tab = *Instantiate(look->Root(), &object()).Get<FreePlayTabHeader>();
    tab.list = list;
    return tab;
}

void FreePlayTabHeaderController::Select(int list) {
    DisableAllTab();
    for (const Ref<TabHeader>& tab : tabs) {
        // Stops at the first match: for WEEK_SONGS that is the first week's tab, whichever week is
        // loaded.
        if (static_cast<const FreePlayTabHeader&>(*tab).list == list) return tab->setActive(true);
    }
}

DESCRIBE(FreePlayTabHeaderController,
         BASE(TabController) FIELDS(tabAllPrefab, tabNewPrefab, tabFavoritePrefab, tabHeaderPrefab, listSongController))

}  // namespace game
