#include "content/LevelController.h"
#include "content/delivery/DownloadManager.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/interface/Button.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "menus/songs/FreePlayController.h"
#include "tests/content/Catalogues.h"
#include "ui/Toast.h"

using namespace game;
using testing::IsEmpty;

namespace {

constexpr auto FreePlay = GameMode::FreePlay;

// The panel of the game, with the songs s0 to s8 in the weeks 0 to 2.
class FreePlayPanel : public testing::Test {
protected:
    FreePlayPanel() {
        std::vector<SongInWeek> songs;
        for (int i = 0; i < 9; ++i) songs.push_back({Format("s{0}", i), i / 3});
        const auto catalogue = Catalogue(songs);
        catalogue->listSong[1].songName = "Đường về";
        catalogue->listSong[4].songName = "Moon";
        catalogue->listSong[5].singer = "Duong Moon";
        catalogue->listSong[6].songName = "Moonlight";
        catalogue->listNewSongsID = {"s7", "gone", "s2"};
        level.PrepareListSong(catalogue);
        for (const Shared<Song>& song : level.allSongs) song->unlockType = SongUnlockType::BY_ADS;
    }

    void Open() {
        game.Open("Menu");
        game.Step(5);
    }
    FreePlayController& panel() const { return *Scenes::Find<FreePlayController>(); }
    ListSongController& list() const { return *Scenes::Find<ListSongController>(); }
    void Type(const std::string& text) {
        list().searchInputField->text = text;
        game.Step();
    }
    std::string Selected() const {
        for (const TabHeader* tab : Scenes::FindAll<FreePlayTabHeader>()) {
            if (tab->active) return tab->text->text;
        }
        return "";
    }
    int FirstRow() const { return list().scroller->FirstVisible(); }

    Game game{{{"scenes/Menu.xml", R"(<scene>
                   <object template="menus/songs/FreePlay"/><object template="ui/CommonPopup"/>
               </scene>)"},
               {"scenes/ModeSelect4.xml", "<scene/>"},
               {"rows/Numbered.xml", R"(<object template="menus/songs/SongRow">
                   <SongUI indexTxt="Number"/><object name="Number"><Text/></object>
               </object>)"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(FreePlayPanel, HasATabForEachListThatHasSongs) {
    PlayerSaveData::SetFavoriteSong(FreePlay, "s3", 1);
    Open();
    const std::pair<const char*, const char*> tabs[] = {{"ALL", "s0 s1 s2 s3 s4 s5 s6 s7 s8"},
                                                        {"NEW", "s7 s2"},
                                                        {"FAVOURITES", "s3"},
                                                        {"singer of s0", "s0 s1 s2"},
                                                        {"singer of s3", "s3 s4 s5"},
                                                        {"singer of s6", "s6 s7 s8"}};
    const auto headers = Scenes::FindAll<FreePlayTabHeader>();
    ASSERT_EQ(headers.size(), std::size(tabs));
    EXPECT_EQ(Selected(), "ALL");
    for (std::size_t i = 0; i < std::size(tabs); ++i) {
        headers[i]->object().Get<Button>()->Click();
        EXPECT_EQ(Selected(), tabs[i].first);
        EXPECT_EQ(IdsOf(list().listSongs), tabs[i].second) << Selected();
    }
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    level.songData->listNewSongsID = {"s7"};
    level.PrepareListSong();
    Open();
    EXPECT_EQ(IdsOf(list().listSongs), "s0 s1 s2 s3 s4 s5");
    EXPECT_EQ(Scenes::FindAll<FreePlayTabHeader>().size(), std::size(tabs) - 2) << "the last week is held back";
}

TEST_F(FreePlayPanel, FindsSongsByNameAndSinger) {
    Open();
    list().LoadListSongWeek(1);
    const std::pair<const char*, const char*> typed[] = {
        {"moon", "s4 s6 s5"}, {" MOONL", "s6"}, {"moon ", "s4 s6 s5"}, {"duong", "s1 s5"},
        {"đường", "s1 s5"},   {"xyz", ""},      {"", "s3 s4 s5"}};
    for (const auto& [text, songs] : typed) {
        Type(text);
        EXPECT_EQ(IdsOf(list().listSongs), songs) << text;
        EXPECT_EQ(list().informText->IsActive(), *songs == '\0') << text;
    }
    Type("moon");
    list().loadListSong(ListSongController::FAVOURITE_SONGS, true);
    game.Step(2);
    EXPECT_EQ(list().searchInputField->text, "") << "a tab ends the search";
    EXPECT_TRUE(list().noFavourites->IsActive());
}

TEST_F(FreePlayPanel, ShowsTheSongsOfItsOwnMode) {
    level.allSongs[4]->hasNoteUpMode = false;
    level.SetGameMode(GameMode::StoryModeNoteUp);
    level.eventId = "halloween";
    Open();
    EXPECT_EQ(level.gameMode, FreePlay);
    EXPECT_EQ(level.eventId, "");
    EXPECT_EQ(list().listSongs.size(), 9);

    list().loadListSong(ListSongController::NEWS_SONGS, true);
    Object& opened = panel().object();
    opened.SetActive(false);
    level.SetGameMode(GameMode::StoryModeNoteUp);
    opened.SetActive(true);
    EXPECT_EQ(list().listSongs.size(), 9) << "opened again, it begins anew";
    EXPECT_EQ(Selected(), "ALL");
}

TEST_F(FreePlayPanel, CanBeOpenedWithASearch) {
    Preferences::SetText("MenusubScene", "search_Moonlight");
    Open();
    game.Step(5);
    EXPECT_EQ(IdsOf(list().listSongs), "s6");
    EXPECT_EQ(list().searchInputField->text, "Moonlight");
    EXPECT_EQ(Preferences::GetText("MenusubScene"), "") << "once";
}

TEST_F(FreePlayPanel, BeginsWhereTheSongsAreLocked) {
    const struct {
        int open;
        int newSongs;
        bool scrollToLocked;
        int first;
    } cases[] = {{0, 0, true, 0}, {2, 0, true, 0}, {5, 0, true, 2}, {5, 0, false, 0}, {5, 1, true, 0}};
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    level.allSongs[0]->unlock = true;  // it was never locked
    Open();
    for (const auto& c : cases) {
        for (int i = 1; i < 9; ++i) PlayerSaveData::SetSongUnlocked(FreePlay, Format("s{0}", i), i < c.open);
        Preferences::SetInt("recent_add_new_songs", c.newSongs);
        list().loadListSong(ListSongController::ALL_SONGS, c.scrollToLocked);
        EXPECT_EQ(FirstRow(), c.first) << c.open << c.newSongs << c.scrollToLocked;
        EXPECT_EQ(Preferences::GetInt("recent_add_new_songs"), 0);
    }
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "New songs!");
    list().scroller->JumpToDataIndex(4);
    list().reloadData();
    EXPECT_EQ(FirstRow(), 4);
}

TEST_F(FreePlayPanel, OpensAtTheSongThatWasPlayedLastUnlessThereAreNewOnes) {
    level.StartGame(FreePlay, "s4", false);
    for (const bool hasNew : {false, true}) {
        Preferences::SetInt("recent_add_new_songs", hasNew);
        Open();
        EXPECT_EQ(FirstRow(), hasNew ? 0 : 4);
    }
}

TEST_F(FreePlayPanel, KnowsTheNeighboursOfASongAndWhichIsLocked) {
    Preferences::SetInt("high_score_star_s4", 2);
    level.allSongs[3]->unlockType = SongUnlockType::BY_COIN;
    Open();
    EXPECT_EQ(list().GetSongIndex("s4"), 4);
    EXPECT_EQ(list().getStarOfNextSong("s3"), 2);
    EXPECT_EQ(list().getStarOfLastSong("s5"), 2);
    EXPECT_EQ(list().getStarOfLastSong("s0"), 0);
    EXPECT_EQ(list().getFirstSongLock(), 2);
    list().unlockAllSong();
    EXPECT_EQ(list().getFirstSongLock(), 0);
}

TEST_F(FreePlayPanel, TellsOnceHowMoreSongsOpen) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    PlayerSaveData::SetSongUnlocked(FreePlay, "s1", 1);
    Preferences::SetInt("high_score_star_s3", 3);
    Open();
    list().songPrefab = list().songPrefabNew = Resources::Load<Template>("rows/Numbered");
    const struct {
        int mode;
        const char* rows;
    } cases[] = {{0, " 1 2 3 4 5 6 7 8 9"}, {1, " 1 2 - 3 4 5 6 7 8 9"}};
    for (const auto& c : cases) {
        GameConstants::SONG_UNLOCK_MODE = c.mode;
        list().loadListSong(ListSongController::ALL_SONGS, false);
        std::string rows;
        float height = 0;
        for (int i = 0; i < list().GetNumberOfCells(*list().scroller); ++i) {
            CellView& cell = list().GetCellView(*list().scroller, i, 0);
            const auto* song = dynamic_cast<const SongUI*>(&cell);
            rows += " " + (song ? song->indexTxt->text : "-");
            height += list().GetCellViewSize(*list().scroller, i);
        }
        EXPECT_EQ(rows, c.rows);
        EXPECT_EQ(height, 9 * 300 + c.mode * 120);
    }
}

TEST_F(FreePlayPanel, HasNothingButTheWayToAnAdvertisedSong) {
    GameConstants::SHOW_SONG_DOWNLOAD_BUTTON = 1;
    Object::Create("Downloads").Add<DownloadManager>();
    auto adverts = std::make_shared<SongData>();
    adverts->listSong = {{.id = "shanty", .songName = "Shanty", .songAdsUrl = "https://example.org/shop"}};
    level.UpdateSongDataAds(adverts);
    Open();
    Type("shanty");
    const auto buttons = list().scroller->object().GetAllInChildren<Button>();
    ASSERT_EQ(buttons.size(), 1u);
    buttons[0]->Click();
    EXPECT_THAT(Log::Recent(), testing::HasSubstr("Opening https://example.org/shop"));
}

TEST_F(FreePlayPanel, PresentsNewSongsOneAfterTheOther) {
    Open();
    Object& board = Object::Create("Board");
    board.SetActive(false);
    panel().unlockSongScreen = board;
    panel().unlockSongUI = *Instantiate(Resources::Load<Template>("menus/songs/SongRow")->Root(), &board).Get<SongUI>();
    panel().unlockSongList = {"gone", "s4", "s6"};
    panel().checkAndShowUnlockSong();
    for (const char* name : {"Moon", "Moonlight"}) {
        EXPECT_TRUE(board.IsActive());
        EXPECT_EQ(panel().unlockSongUI->songNameTxt->text, name);
        panel().checkAndShowUnlockSong();
        EXPECT_EQ(panel().unlockSongUI->songNameTxt->text, name) << "the player still reads it";
        panel().hideUnlockSongScreen();
    }
    EXPECT_FALSE(board.IsActive());
}

TEST_F(FreePlayPanel, LeadsBackToTheModesAndIsClosedThere) {
    Preferences::SetText("MenusubScene", "FreePlay");
    Open();
    panel().object().Find("SafeArea/Header/Back")->Get<Button>()->Click();
    game.Step(60);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    EXPECT_EQ(Preferences::GetText("MenusubScene"), "");
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
