#include "content/LevelController.h"

#include "content/GameStatic.h"
#include "content/UpperRooms.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/SceneNames.h"
#include "core/remote/RemoteConfig.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Play : public Component, public IRunningGame {
public:
    int reloads = 0;
    bool isPlaying() const override { return true; }
    void ReloadScene() override { ++reloads; }
};
DESCRIBE(Play, BASE(Component))

class Stage : public Component, public IStageMusic {
public:
    Shared<AudioClip> music = std::make_shared<AudioClip>(std::vector<std::int16_t>(44100), 1, 44100);
    Shared<AudioClip> MusicInst() const override { return music; }
};
DESCRIBE(Stage, BASE(Component))

class WeekPages : public Component, public IWeekSelect {};
DESCRIBE(WeekPages, BASE(Component))

std::string IdOf(const Shared<Song>& song) { return song ? song->id : "none"; }

// Weeks 0 to 2, with the songs a, b c and d.
class Levels : public testing::Test {
protected:
    static LevelController& MakeLevel() {
        Object::Create("RemoteConfig").Add<RemoteConfig>();
        LevelController& made = Object::Create("Level").Add<LevelController>();
        made.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"d", 2}}));
        return made;
    }
    // As the screen of the weeks does.
    void StartWeek(int week, const std::string& song, bool isTryWeek = false) {
        level.currentWeek = week;
        level.StartGame(GameMode::StoryMode, song, isTryWeek);
    }
    static void LoadRemoteValues() { RemoteConfig::ins->onRemoteConfigLoad.Raise(); }

    Game game{{{"maps/b.xml", "<object><Stage/></object>"}}};
    LevelController& level = MakeLevel();
};

// --- The mode

TEST_F(Levels, EveryModeHasItsSceneAndRules) {
    struct Case {
        GameMode mode;
        std::string scene, asChallenge;  // the last is that of FreePlay where the mode has none
        std::string rules;               // latency dialog, custom music, recommendations, health events, ghost tapping
    };
    using enum GameMode;
    const Case cases[] = {{FreePlay, "Game", "GameChallenge", "LMRHG"},
                          {StoryMode, "Game", "GameChallenge", "L--HG"},
                          {EventMode, "GameEventMode", "", "LM-HG"},
                          {Challenge, "GameChallenge", "", "L--HG"},
                          {SkylaneFreePlay, "SkylaneGame", "GameChallengeSkylane", "LM---"},
                          {FreePlayShottingGame, "ShottingGame", "GameChallengeShooting", "LMR--"},
                          {CharacterTest, "GameCharTestSimulator", "", "L---G"},
                          {FreePlayNoteUp, "GameDownToUp", "GameChallengeDownToUp", "LMRHG"},
                          {StoryModeNoteUp, "GameDownToUp", "", "L--HG"},
                          {TwoBopster, "GameTwoBopster", "", "LM--G"},
                          {Food, "GameFood", "", "----G"},
                          {CharacterTestV2, "GameCharTestSimulatorV2", "", "LM--G"},
                          {FreePlayLandscape, "GameLandscape", "", "-MRHG"},
                          {FreePlayNoteUpLandscape, "GameDownToUpLandscape", "", "-M-HG"}};
    for (const auto& [mode, scene, asChallenge, rules] : cases) {
        level.gameMode = mode;
        level.gameModeChallenge = FreePlay;
        const auto letter = [](bool is, const char* text) { return is ? text : "-"; };
        EXPECT_EQ(LevelController::GetSceneGameName(), scene);
        EXPECT_EQ(std::string(letter(level.CanShowRecommendAdjustLatencyAudioDialog(), "L")) +
                      letter(level.CanCustomMusicSong(), "M") + letter(level.CanShowListSongRecommend(), "R") +
                      letter(!level.IsIgnoreHealthChangeFromTool(), "H") + letter(level.HasGhostTappingItem(), "G"),
                  rules)
            << EnumName(mode);
        if (asChallenge.empty()) continue;
        level.gameMode = Challenge;
        level.gameModeChallenge = mode;
        EXPECT_EQ(LevelController::GetSceneGameName(), asChallenge);
        EXPECT_EQ(level.HasGhostTappingItem(), rules[4] == 'G') << EnumName(mode);
    }
    EXPECT_THAT(game.problems, IsEmpty());
    level.gameMode = Challenge;
    level.gameModeChallenge = Food;
    EXPECT_EQ(LevelController::GetSceneGameName(), "GameChallenge");
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("Food")));
}

TEST_F(Levels, ThePlayerReturnsToWhereTheModeWasChosen) {
    struct Case {
        GameMode mode;
        std::string eventId, scene;
    };
    const SceneNames& names = sceneNames();
    const Case cases[] = {{GameMode::StoryMode, "", names.SCENE_MODE_SELECT},
                          {GameMode::FreePlayNoteUp, "note-up", names.SCENE_LEVEL_SELECT},
                          {GameMode::SkylaneFreePlay, "", "LevelSelectSkylane"},
                          {GameMode::StoryMode, "halloween", "halloween"},
                          {GameMode::StoryMode, "forgotten", names.SCENE_MODE_SELECT}};  // has no scene
    game.Write("scenes/halloween.xml", "<scene/>");
    for (const auto& [mode, eventId, scene] : cases) {
        level.gameMode = mode;
        level.eventId = eventId;
        EXPECT_EQ(level.GetSelectionScene(), scene) << eventId;
    }
}

TEST_F(Levels, TheHighestDifficultyPlaysTheChartOfHard) {
    std::string texts;
    for (int i = 0; i < 4; ++i) texts += LevelController::GetDifficultyText(static_cast<DifficultMode>(i)) + "|";
    EXPECT_EQ(texts, "-easy||-hard|-hard|");
}

TEST_F(Levels, EveryModeListsItsSongs) {
    level.songData->listSong[1].hasNoteUpMode = false;
    level.songData->listSong[2].isFreePlayOnly = true;
    level.songData->listSong[3].hasVocal = false;
    level.songDataCharacterTest = Catalogue({{"x", 0}});
    const std::pair<GameMode, std::string> cases[] = {
        {GameMode::StoryMode, "a b d"},         {GameMode::FreePlay, "a b c d"},
        {GameMode::FreePlayNoteUp, "a c d"},    {GameMode::StoryModeNoteUp, "a d"},
        {GameMode::CharacterTest, "x"},         {GameMode::EventMode, ""},
        {GameMode::CharacterTestV2, "a b c d"}, {GameMode::FreePlayNoteUpLandscape, "a b c d"}};
    for (const auto& [mode, ids] : cases) {
        level.SetGameMode(mode);
        EXPECT_EQ(IdsOf(level.listSong), ids) << EnumName(mode);
    }
    level.SetGameMode(GameMode::StoryModeNoteUp);
    level.gameMode = GameMode::FreePlay;
    level.SetGameMode(GameMode::FreePlay);
    EXPECT_EQ(IdsOf(level.listSong), "a b c d") << "the mode was the same, but not its list";
    EXPECT_EQ(IdsOf(level.GetWeekSong(2, GameMode::CharacterTestV2)), "") << "its songs need voices";
    EXPECT_EQ(IdsOf(level.GetWeekSong(2, GameMode::FreePlay)), "d");
    EXPECT_EQ(IdsOf(level.GetWeekSong("week1", GameMode::FreePlay)), "b c");
}

// --- Starting a song

TEST_F(Levels, StartTheSongOfAnId) {
    level.currentScore = 100;
    level.customAudioClip = std::make_shared<AudioClip>(std::vector<std::int16_t>(100), 1, 44100);
    level.StartGame(GameMode::FreePlay, "c(Clone)(Clone)", false);
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "c");
    EXPECT_EQ(level.currentWeek, 1);
    EXPECT_EQ(level.currentScore, 0);
    EXPECT_FALSE(level.customAudioClip) << "the next song would be heard as the last one";

    level.isSwapCharacter = true;
    level.StartGame(GameMode::StoryMode, "", false);
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "b") << "the first of the current week";
    EXPECT_FALSE(level.isSwapCharacter);

    level.StartGame(GameMode::FreePlay, "x", false);
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "a");
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("Can not find level id x")));
}

TEST_F(Levels, FindSongsByTheirPlace) {
    EXPECT_EQ(IdOf(level.GetSongByIndex(6)), "c");
    EXPECT_EQ(IdOf(level.GetSongByIndex(-1)), "d");
    EXPECT_EQ(IdOf(level.PreviousSong()), "none");
    level.currentSongId = 3;
    EXPECT_EQ(IdOf(level.GetNextSong()), "none");
    EXPECT_EQ(IdOf(level.PreviousSong()), "c");
    level.PrepareListSong(Catalogue({}));
    for (const auto& song :
         {level.GetCurrentSong(), level.GetSongByIndex(3), level.SetRandomSong(), level.NextSong()}) {
        EXPECT_EQ(IdOf(song), "none");
    }
}

TEST_F(Levels, ChangeTheSongOfARunningPlay) {
    Play& play = Object::Create("Play").Add<Play>();
    LevelController::ChangeLevelId("c");
    LevelController::NextLevel();
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "d");
    LevelController::ChangeWeek(1);
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "b");
    EXPECT_EQ(play.reloads, 3);
    LevelController::ChangeLevelId("x");
    LevelController::ChangeWeek(7);
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "a");
    EXPECT_EQ(play.reloads, 3);
}

// --- Lists that change while a song is played

TEST_F(Levels, LateRemoteValuesLeaveThePlayAlone) {
    StartWeek(1, "b");
    level.AddScore(300);
    level.NextSong();

    GameConstants::WEEK_SORT_ORDER = 231;
    LoadRemoteValues();
    EXPECT_EQ(IdsOf(level.listSong), "b c d a");
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "c");
    EXPECT_EQ(level.currentWeek, 0);
    EXPECT_EQ(level.GetWeekIdByWeek(0), "week1");
    level.AddScore(500);
    EXPECT_EQ(level.weekScore, 800) << "still the same week";
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 0)) << "the story can always begin";

    GameConstants::WEEK_SORT_ORDER = 123456789;
    LoadRemoteValues();
    EXPECT_EQ(IdsOf(level.listSong), "a b c d");
    EXPECT_EQ(level.currentWeek, 1);
}

TEST_F(Levels, ALateDefaultDifficultyOverridesNeitherAPlayNorAChoice) {
    Object& play = Object::Create("Play");
    play.Add<Play>();
    GameConstants::DEFAULT_DIFFICULTY = 2;
    LoadRemoteValues();
    EXPECT_EQ(level.gameDifficultMode, DifficultMode::normal);
    EXPECT_EQ(level.chosenDifficulty, DifficultMode::normal);
    play.DestroyNow();
    level.gameDifficultMode = DifficultMode::easy;  // that of an event, whose stage is downloaded now
    LoadRemoteValues();
    EXPECT_EQ(level.gameDifficultMode, DifficultMode::easy);
    EXPECT_EQ(level.chosenDifficulty, DifficultMode::hard);
    level.chosenDifficulty = DifficultMode::normal;
    LoadRemoteValues();
    EXPECT_EQ(level.chosenDifficulty, DifficultMode::normal);
}

TEST_F(Levels, ANewerCatalogueKeepsTheCurrentSong) {
    StartWeek(2, "d");
    level.PrepareListSong(Catalogue({{"new", 7}, {"a", 0}, {"d", 2}}));
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "d");
    EXPECT_EQ(level.currentWeek, 1);
    level.PrepareListSong(Catalogue({{"new", 7}}));
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "new") << "d is gone";
    EXPECT_EQ(level.currentWeek, 0);
}

TEST_F(Levels, AStageChangesItsWeekUntilThePlayIsLeft) {
    StartWeek(1, "c");
    const std::pair<std::string, std::string> cases[] = {
        {"week1:c,x,a", "a c a d"}, {"week9:a", "a c a d"}, {"broken", "a c a d"}, {"all:d,c", "d c"}};
    for (const auto& [change, ids] : cases) {
        level.ChangeListSongWeek(change);
        EXPECT_EQ(IdsOf(level.listSong), ids) << change;
        EXPECT_EQ(IdOf(level.GetCurrentSong()), "c") << change;
    }
    EXPECT_EQ(game.problems.size(), 2u) << "two weeks are unknown";
    level.SetGameMode(GameMode::StoryMode);
    EXPECT_EQ(IdsOf(level.listSong), "d c") << "the mode is the same";

    EXPECT_FALSE(level.CanUpdateNeedSongInScene("Home"));
    level.needUpdateListSong = true;
    EXPECT_TRUE(level.CanUpdateNeedSongInScene("Home"));
    EXPECT_FALSE(level.CanUpdateNeedSongInScene("GameDownToUp"));
}

TEST_F(Levels, NewSongsAreToldOfOnce) {
    const auto builtIn = level.songData, newer = Catalogue({{"a", 0}, {"e", 0}}),
               newest = Catalogue({{"a", 0}, {"e", 0}, {"f", 0}, {"g", 0}});
    const std::tuple<const char*, Shared<SongData>, bool> lists[] = {
        {"the first start", newer, true},
        {"the next one, with the last download", newer, false},
        {"which a newer one follows", newest, true},
        {"a song is gone", newer, false},
        {"and back", newest, false}};
    const auto prepare = [&](const Shared<SongData>& list, bool isStart) {
        if (isStart) level.songData = nullptr;
        if (isStart) level.PrepareListSong(builtIn);
        GameStatic::SetRecentAddNewSongsFlag(0);
        level.PrepareListSong(list);
        return GameStatic::HasNewSongs();
    };
    for (const auto& [when, list, isNew] : lists) EXPECT_EQ(prepare(list, list == newer), isNew) << when;
    EXPECT_THAT(GameStatic::getListSongsExtra(), ElementsAre("e", "f", "g"));

    const auto withWeek = Catalogue({{"a", 0}, {"h", 3}});
    GameConstants::MAX_WEEKS_IN_GAME = 0;
    EXPECT_FALSE(prepare(withWeek, true)) << "its week is held back";
    GameConstants::MAX_WEEKS_IN_GAME = 9;
    EXPECT_TRUE(prepare(withWeek, true));
}

// --- Through the weeks

TEST_F(Levels, AFinishedWeekOpensTheNext) {
    StartWeek(1, "b");
    EXPECT_FALSE(level.IsClearWeek());
    EXPECT_EQ(IdOf(level.NextSong()), "c");
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 2));
    EXPECT_TRUE(level.IsClearWeek());
    EXPECT_EQ(IdOf(level.NextSong()), "d");
    EXPECT_EQ(level.currentWeek, 2);
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 2));
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryModeNoteUp, 2)) << "each story has its own way";
    EXPECT_EQ(level.GetMaxWeekUnlocked(GameMode::StoryMode), 2);
    EXPECT_EQ(IdOf(level.ReplaySong()), "d");
}

TEST_F(Levels, EachStartOpensWhatTheCompletedWeeksOpen) {
    StartWeek(1, "c");
    level.ClearWeek();
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 2)) << "the player is still to be told";
    level.PrepareListSong();
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 2));
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryModeNoteUp, 2));

    Preferences::DeleteAll();
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 0)) << "the story can always begin";
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 1));
}

TEST_F(Levels, AWeekThatIsForFreePlayOnlyStandsInNobodysWay) {
    StartWeek(1, "c");
    level.ClearWeek();
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"extra", 2}, {"d", 3}});  // a newer one
    catalogue->listSong[3].isFreePlayOnly = true;
    level.PrepareListSong(catalogue);
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 3));
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryModeNoteUp, 3));

    catalogue->listSong[0].isFreePlayOnly = true;
    Preferences::DeleteAll();
    level.PrepareListSong();
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 1)) << "the first of the story";
}

TEST_F(Levels, AWeekWithoutRisingNotesStandsInNobodysWay) {
    for (const int i : {1, 2}) level.songData->listSong[static_cast<std::size_t>(i)].hasNoteUpMode = false;
    level.StartGame(GameMode::StoryModeNoteUp, "a", false);
    level.ClearWeek();
    level.PrepareListSong();
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryModeNoteUp, 2));
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 1));
}

TEST_F(Levels, ATriedWeekOpensNothing) {
    StartWeek(1, "b", true);
    EXPECT_EQ(IdOf(level.NextSong()), "c");
    EXPECT_EQ(IdOf(level.ReplaySong()), "b") << "the whole week again";
    level.NextSong();
    level.ClearWeek();
    EXPECT_EQ(IdOf(level.NextSong()), "none");
    level.PrepareListSong();
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 2));
}

TEST_F(Levels, GoingOnOpensTheNextSongForFreePlay) {
    GameConstants::ADS_TO_UNLOCK_SONG = GameConstants::SONG_UNLOCK_MODE = 1;
    for (const bool isTryWeek : {true, false}) {
        StartWeek(1, "b", isTryWeek);
        EXPECT_EQ(IdOf(level.UnlockNextSong()), "c");
        EXPECT_NE(PlayerSaveData::IsSongUnlocked(GameMode::FreePlay, "c"), isTryWeek);
    }
}

TEST_F(Levels, AWeekThatIsBegunAnewOpensItsFirstSong) {
    GameConstants::ADS_TO_UNLOCK_SONG = GameConstants::SONG_UNLOCK_MODE = 1;
    StartWeek(0, "a");
    level.ClearWeek();        // and the game is closed while this is told,
    level.PrepareListSong();  // or the next week comes later, with a newer catalogue
    StartWeek(1, "b");
    level.UnlockNextSong();
    EXPECT_TRUE(PlayerSaveData::IsSongUnlocked(GameMode::FreePlay, "b"));
}

TEST_F(Levels, GoingBackToAnEarlierWeekFinishesThatOne) {
    StartWeek(2, "d");
    EXPECT_EQ(IdOf(level.PreviousSong()), "c");
    EXPECT_EQ(level.currentWeek, 1);
    EXPECT_TRUE(level.IsClearWeek());
    EXPECT_EQ(IdOf(level.ReplaySong()), "b");
    LevelController::ChangeWeek(2);
    EXPECT_EQ(level.currentWeek, 2);
}

TEST_F(Levels, TheRunEndsWhereNoSongIsLeft) {
    level.StartGame(GameMode::FreePlay, "d", false);
    EXPECT_EQ(IdOf(level.NextSong()), "d") << "the last one again";
    StartWeek(2, "d");
    EXPECT_EQ(IdOf(level.NextSong()), "none") << "whoever has finished the story doesn't sing its last song for ever";
}

TEST_F(Levels, AWeekThatIsHeldBackIsInNoList) {
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    level.StartGame(GameMode::FreePlay, "d", false);
    LoadRemoteValues();
    EXPECT_EQ(IdOf(level.GetCurrentSong()), "d") << "it may be played right now";
    for (const GameMode mode : {GameMode::FreePlay, GameMode::StoryMode, GameMode::FreePlayNoteUp, GameMode::Food}) {
        level.StartGame(mode, "c", false);
        LoadRemoteValues();
        EXPECT_EQ(IdsOf(level.listSong), "a b c");
        EXPECT_EQ(IdOf(level.NextSong()), "none") << EnumName(mode);
    }
    level.songDataCharacterTest = Catalogue({{"a", 0}, {"d", 0}, {"tune", 5}});
    level.SetGameMode(GameMode::CharacterTest);
    EXPECT_EQ(IdsOf(level.listSong), "a tune");
    level.eventSongData = Catalogue({{"a", 0}, {"d", 5}});
    level.EnterEventMode();
    EXPECT_EQ(IdsOf(level.listSong), "a d") << "an event has weeks of its own";
    level.QuitEventMode();
    GameConstants::MAX_WEEKS_IN_GAME = 2;
    LoadRemoteValues();
    EXPECT_EQ(IdsOf(level.listSong), "a b c d");
}

TEST_F(Levels, AWeekWithoutSongsInThisModeIsPassedOver) {
    level.songData->listSong[1].hasNoteUpMode = level.songData->listSong[2].hasNoteUpMode = false;
    level.StartGame(GameMode::StoryModeNoteUp, "a", false);
    EXPECT_EQ(IdOf(level.NextSong()), "d");
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryModeNoteUp, 2)) << "who was there may come again";
}

TEST_F(Levels, TheCatalogueCanLetWeeksBranch) {
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 2}});
    catalogue->weeksRelationships = {
        {.weekId = "week0", .nextWeeksId = {"week2", "week1"}, .nextWeeksIdCanUnlock = {"week2", "week1"}}};
    level.PrepareListSong(catalogue);
    EXPECT_THAT(LevelController::GetNextWeeks(0), ElementsAre(1, 2));
    EXPECT_EQ(LevelController::GetNextWeekIdCanUnlock(0), "week2");
    EXPECT_EQ(LevelController::GetNextWeekIdCanUnlock(2), "") << "the last one";
    EXPECT_THAT(LevelController::GetNextWeeksCanUnlock(7), ElementsAre(8)) << "a week that is only announced";
    StartWeek(0, "a");
    EXPECT_EQ(IdOf(level.NextSong()), "c");
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 1));

    catalogue->weeksRelationships = {{.weekId = "week0", .nextWeeksId = {"week1"}, .nextWeeksIdCanUnlock = {"week1"}},
                                     {.weekId = "week1"}};
    level.SetWeekUnlockStatus(GameMode::StoryMode, 2, 0);
    level.PrepareListSong(catalogue);
    StartWeek(1, "b");
    EXPECT_EQ(IdOf(level.NextSong()), "none") << "nothing opens the week behind it";
    EXPECT_EQ(level.currentWeek, 1);
}

TEST_F(Levels, BannersFollowTheLastWeek) {
    level.weekBannerCount = 2;
    EXPECT_THAT(level.GetListWeekName(), ElementsAre("singer of a", "singer of b")) << "the last is the first banner's";
    EXPECT_EQ(level.GetMaxWeek(), 4);
    level.currentWeek = 3;
    EXPECT_EQ(level.GetWeekBannerIndex(), 1);
}

TEST_F(Levels, AClearedWeekPaysForEachSong) {
    level.songData->listSong[1].numCoinBonusHard = 10;
    StartWeek(1, "c");
    level.gameDifficultMode = DifficultMode::hard;
    const int coins = PlayerSaveData::GetCoin();
    level.ClearWeek();
    EXPECT_EQ(PlayerSaveData::GetCoin(), coins + 10 + 8);
    GameConstants::IS_COIN_SYSTEM_ENABLED = 0;
    EXPECT_EQ(level.GetCoinBonusWhenClearWeek(), 0);
}

TEST_F(Levels, AnEventKeepsItsOwnProgress) {
    level.eventSongData = Catalogue({{"a", 0}, {"c", 0}, {"a", 1}});
    level.eventSongData->eventData.eventId = "summer";
    level.EnterEventMode();
    EXPECT_EQ(level.currentWeek, 0);
    level.StartGame(GameMode::EventMode, "", false);
    level.AddScore(70);
    EXPECT_EQ(Preferences::GetInt("high_score_EventMode_summermode-story"), 70);
    EXPECT_EQ(IdOf(level.NextSong()), "c");
    EXPECT_EQ(IdOf(level.NextSong()), "none") << "each week is played for itself";

    level.QuitEventMode();
    EXPECT_EQ(IdsOf(level.listSong), "a b c d");
    EXPECT_EQ(level.gameMode, GameMode::StoryMode);
    EXPECT_EQ(LevelController::GetCurrentWeekUnlock(), 0) << "the story has not moved";

    level.EnterEventMode();
    EXPECT_EQ(level.currentWeek, 1);
    level.StartGame(GameMode::EventMode, "a", false);
    EXPECT_EQ(level.currentSongId, 2) << "the song of this week, not that of the first";
    LoadRemoteValues();
    EXPECT_EQ(level.currentSongId, 2);
    EXPECT_EQ(level.currentWeek, 1);
    EXPECT_EQ(level.weeksInfo.size(), 3u) << "those of the story";

    EXPECT_EQ(IdOf(level.NextSong()), "none");
    EXPECT_EQ(LevelController::GetCurrentWeekUnlock(), 2);
    EXPECT_EQ(IdOf(level.PreviousSong()), "c");
    EXPECT_EQ(IdOf(level.NextSong()), "none");
    EXPECT_EQ(LevelController::GetCurrentWeekUnlock(), 2) << "what was reached stays";
}

// --- Scores

TEST_F(Levels, AddScoresOfARun) {
    level.StartGame(GameMode::FreePlay, "b", false);
    level.AddScore(300);
    level.NextSong();
    level.AddScore(500);
    level.NextSong();
    level.AddScore(100);
    level.isBotPlay = true;
    level.AddScore(10000);
    EXPECT_EQ(level.weekScore, 100) << "a new week";
    const std::pair<std::string, int> bests[] = {
        {"mode-story", 900}, {"week-week1", 800}, {"week-week2", 100}, {"c", 500}};
    for (const auto& [key, best] : bests) EXPECT_EQ(PlayerSaveData::GetHighScore(GameMode::FreePlay, key), best) << key;
    EXPECT_EQ(level.GetHighScore(400, "c"), 500);
    EXPECT_EQ(level.GetHighScore(600, "c"), 600);
    level.gameMode = GameMode::StoryMode;
    level.AddScore(1);
    EXPECT_EQ(level.GetHighScore(7, "c"), 7) << "that of free play is not the story's";
}

TEST_F(Levels, OldScoresOfWeeksAreTakenOverOnce) {
    Preferences::SetInt("IsConvertHighScoreOldToNew", 0);
    Preferences::SetInt("high_score_week-1", 70);
    level.ConvertHighScoreOldToNew();
    EXPECT_EQ(PlayerSaveData::GetHighScore(GameMode::StoryMode, "week-week1"), 70);
    Preferences::SetInt("high_score_week-2", 70);
    level.ConvertHighScoreOldToNew();
    EXPECT_EQ(PlayerSaveData::GetHighScore(GameMode::StoryMode, "week-week2"), 0);
}

// --- Across scenes

TEST_F(Levels, ALaterSceneBringsItsEvent) {
    game.Write("scenes/Event.xml", R"(<scene><object name="Event">
                   <LevelController eventSongData="Summer" songDataAds="Adverts"/></object></scene>)");
    game.Write("Summer.xml", R"(<SongData><listSong><item id="x"/></listSong></SongData>)");
    game.Write("Adverts.xml", R"(<SongData><listSong><item id="shanty"/></listSong></SongData>)");
    game.Open("Event");
    EXPECT_EQ(LevelController::ins.Get(), &level);
    EXPECT_EQ(Scenes::FindAll<LevelController>().size(), 1u);
    ASSERT_TRUE(level.eventSongData);
    EXPECT_EQ(level.songDataAds->listSong.at(0).songType, SongType::ADS);
    EXPECT_EQ(level.songData->listSong.size(), 4u);
}

TEST_F(Levels, TheStageOfAWeekIsLoadedAhead) {
    std::string answers;
    const auto load = [&](int week) {
        level.currentWeek = week;
        level.LoadMapData(true, [&](bool isThere) { answers += isThere ? "y" : "n"; });
    };
    load(0);
    load(1);
    game.Step(90);
    EXPECT_EQ(answers, "y") << "only the last one that was asked for";
    EXPECT_EQ(level.mapPreloadId, "b");
    load(1);
    EXPECT_EQ(answers, "yy") << "at once";
    game.Step(60);
    EXPECT_FALSE(AudioManager2::Instance().GetBgmClip()) << "nobody looks at the weeks any more";
    Object::Create("Weeks").Add<WeekPages>();
    load(1);
    game.Step(60);
    EXPECT_EQ(AudioManager2::Instance().GetBgmClip(), level.mapPreload->Root().Get<Stage>()->music);
    answers.clear();
    load(2);
    EXPECT_FALSE(level.mapPreload);
    game.Step(90);
    EXPECT_EQ(answers, "n") << "there is no such stage";
    load(9);
    EXPECT_EQ(answers, "ny") << "a week without songs";
}

TEST(AdvertisedSongs, AreNotTakenForSongsOfTheGame) {
    Game game{{{"SongDataAds.xml", R"(<SongData><listSong><item id="shanty"/></listSong></SongData>)"}}};
    const auto& level = Object::Create("Level").Add<LevelController>();
    EXPECT_EQ(level.songDataAds->listSong.at(0).songType, SongType::ADS);
}

}  // namespace
