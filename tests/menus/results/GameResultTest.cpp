#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"
#include "menus/results/SingerOfPlay.h"
#include "menus/results/ZrbGameResult.h"
#include "menus/results/ZrbWeekClear.h"
#include "menus/songs/SongUI.h"
#include "meta/DataTransaction.h"
#include "meta/SongPlayRecord.h"
#include "tests/content/Catalogues.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"
#include "ui/CommonPopup.h"

using namespace game;
using testing::IsEmpty;

namespace {

// Weeks 0 to 2, with the songs a, b c and d. The scene is that of the game.
class Results : public testing::Test {
protected:
    Results() {
        std::filesystem::create_symlink(std::filesystem::absolute("assets/scenes/GameResult1.xml"),
                                        game.DataFolder().parent_path() / "assets/scenes/GameResult1.xml");
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"d", 2}}));
        for (const Shared<Song>& song : level.allSongs) {
            song->unlockType = SongUnlockType::ALL;
            song->numCoinUnlock = 120;
        }
        PlayerSaveData::SetCoin(1000);
        PrepareAdverts("Earn");
        ActiveBoosts::isGhostTapBoost = ActiveBoosts::isLuckyStarBoost = true;
    }
    ~Results() override { ActiveBoosts::ResetAll(); }

    void Open(GameMode mode, const std::string& song, PlayResult result) {
        level.StartGame(mode, song, false);
        DataTransaction& play = DataTransaction::Instance();
        play.gameResult = result;
        play.matchRecorder = std::make_shared<SongPlayRecord>();
        if (play.IsWin() && level.IsClearWeek()) play.weekCoinBonus = level.ClearWeek();  // as the play does
        game.Open("GameResult1");
        game.Step();
    }
    void Press(const char* name) {
        if (Button* button = FindButton(name)) button->Click();
        game.Step();
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    std::string Playing() const { return Scenes::ActiveName() + " " + level.GetCurrentSong()->id; }

    Game game{{{"scenes/Game.xml", "<scene/>"}, {"scenes/ModeSelect4.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

struct Presses {
    const char* name;
    GameMode mode;
    const char* song;
    PlayResult result;
    std::vector<const char*> buttons;
    const char* after;  // the scene and the song
    int coins;          // more than before
};

class ResultPresses : public Results, public testing::WithParamInterface<Presses> {};

// One press counts, whatever the player presses until the scene has changed.
TEST_P(ResultPresses, LeadOneWayAndPayOnce) {
    const Presses& c = GetParam();
    if (c.mode == GameMode::FreePlay) GameConstants::ADS_TO_UNLOCK_SONG = 1;
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "a", 1);
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "b", 1);
    Open(c.mode, c.song, c.result);
    for (const char* button : c.buttons) Press(button);
    Wait(4);
    EXPECT_EQ(Playing(), c.after);
    EXPECT_EQ(PlayerSaveData::GetCoin() - 1000, c.coins);
    EXPECT_THAT(game.problems, IsEmpty());
}

constexpr auto WIN = PlayResult::WIN, LOSE = PlayResult::LOSE;
constexpr auto FreePlay = GameMode::FreePlay, Story = GameMode::StoryMode, Landscape = GameMode::FreePlayLandscape;
INSTANTIATE_TEST_SUITE_P(
    Buttons, ResultPresses,
    testing::Values(Presses{"NextTwice", FreePlay, "a", WIN, {"Next", "Next"}, "Game b", 0},
                    Presses{"NextAndHome", FreePlay, "a", WIN, {"Next", "Home"}, "Game b", 0},
                    Presses{"HomeAndNext", FreePlay, "a", WIN, {"Home", "Next"}, "ModeSelect4 a", 0},
                    Presses{"ReplayAndNext", FreePlay, "a", WIN, {"Replay", "Next", "Replay"}, "Game a", 0},
                    Presses{"CoinsTwice", FreePlay, "b", WIN, {"CoinsForNext", "CoinsForNext"}, "Game c", -120},
                    Presses{"HomeAndCoins", FreePlay, "b", WIN, {"Home", "CoinsForNext"}, "ModeSelect4 b", 0},
                    Presses{"AdvertAndCoins", FreePlay, "b", WIN, {"AdvertForNext", "CoinsForNext"}, "Game c", 0},
                    Presses{"AdvertAndReplay", FreePlay, "b", WIN, {"AdvertForNext", "Replay"}, "Game c", 0},
                    Presses{"LockedSongOnceMore", FreePlay, "c", WIN, {"AdvertForReplay", "Home"}, "Game c", 0},
                    Presses{"NextInTheWeek", Story, "b", WIN, {"Next", "Next"}, "Game c", 0},
                    Presses{"NextInAModeWithoutScene", Landscape, "a", WIN, {"Next", "Next"}, "ModeSelect4 a", 0},
                    Presses{"WeekClearTwice", Story, "c", WIN, {"Next", "Onward", "Onward"}, "Game d", 16},
                    Presses{"LostWeekOnceMore", Story, "c", LOSE, {"Replay", "Home"}, "GameResult1 b", 0}),
    [](const auto& test) { return test.param.name; });

TEST_F(Results, LetThePlayerTryAgainWhenNothingCameOfAPress) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    PlayerSaveData::SetCoin(119);
    Press("CoinsForNext");
    PrepareAdverts("Close");
    Wait(1);
    Press("AdvertForNext");
    Wait(1);
    EXPECT_EQ(Playing(), "GameResult1 a");
    EXPECT_EQ(PlayerSaveData::GetCoin(), 119);
    PlayerSaveData::SetCoin(120);
    Press("CoinsForNext");
    Wait(1);
    EXPECT_EQ(Playing(), "Game b");
    EXPECT_EQ(PlayerSaveData::GetCoin(), 0);
}

TEST_F(Results, KeepTheOptionsOfASongThatIsPlayedOnceMore) {
    for (const auto& [first, then, isKept] : {std::tuple("Replay", "Home", true), {"Home", "Replay", false}}) {
        Open(GameMode::FreePlay, "a", PlayResult::WIN);
        level.isCustomSong = true;
        Press(first);
        Press(then);
        EXPECT_EQ(level.isCustomSong, isKept) << first;
    }
}

TEST_F(Results, OfferOnlyWhatLeadsSomewhere) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "a", 1);
    using enum SongUnlockType;
    const struct {
        GameMode mode;
        const char* song;
        PlayResult result;
        SongUnlockType nextFor;
        const char* buttons;
    } cases[] = {
        {GameMode::StoryMode, "a", PlayResult::WIN, ALL, " Next"},
        {GameMode::StoryMode, "a", PlayResult::LOSE, ALL, " Home Replay"},
        {GameMode::FreePlay, "a", PlayResult::LOSE, ALL, " Home Replay"},
        {GameMode::FreePlay, "a", PlayResult::WIN, ALL, " Home Replay AdvertForNext CoinsForNext"},
        {GameMode::FreePlay, "a", PlayResult::WIN, BY_ADS, " Home Replay AdvertForNext"},
        {GameMode::FreePlay, "a", PlayResult::WIN, BY_COIN, " Home Replay CoinsForNext"},
        {GameMode::FreePlay, "a", PlayResult::WIN, BY_EVENT, " Home Replay"},
        {GameMode::FreePlay, "d", PlayResult::WIN, ALL, " Home Next AdvertForReplay"},
    };
    for (const auto& c : cases) {
        level.allSongs[1]->unlockType = c.nextFor;
        Open(c.mode, c.song, c.result);
        std::string buttons;
        for (const char* each : {"Home", "Next", "Replay", "AdvertForNext", "CoinsForNext", "AdvertForReplay"}) {
            if (FindButton(each)) buttons += Format(" {0}", each);
        }
        EXPECT_EQ(buttons, c.buttons) << EnumName(c.mode) << " " << c.song;
    }
}

TEST_F(Results, OfferNoSongOfAWeekThatIsHeldBack) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    level.PrepareListSong();
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "c", 1);
    Open(GameMode::FreePlay, "c", PlayResult::WIN);
    Wait(6);
    EXPECT_FALSE(FindButton("AdvertForNext") || FindButton("CoinsForNext")) << "it could not be played";
    for (const SongUI* suggestion : Scenes::FindAll<SongUI>()) EXPECT_NE(suggestion->songID, "d");
    Press("Next");
    Wait(4);
    EXPECT_EQ(Playing(), "ModeSelect4 c");
}

TEST_F(Results, AskNoSecondPriceForTheOtherDirectionOfTheNotes) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    using enum GameMode;
    for (const auto& [bought, played] :
         {std::pair(GameMode::FreePlay, FreePlayNoteUp), {FreePlayNoteUpLandscape, FreePlayLandscape}}) {
        for (const char* song : {"a", "b"}) {
            PlayerSaveData::SetSongUnlocked(bought, song, 1);
        }
        Open(played, "a", PlayResult::WIN);
        EXPECT_TRUE(FindButton("Next") && FindButton("Replay")) << EnumName(played);
        Open(FreePlayShottingGame, "a", PlayResult::WIN);
        EXPECT_FALSE(FindButton("Next") || FindButton("Replay")) << "another mode has its own price";
    }
}

TEST_F(Results, GoOnWithTheBackKeyWhenThereIsNoWayBack) {
    const auto pressBack = [&] {
        Wait(1);  // until the scene has faded in
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        Wait(2);
    };
    Open(GameMode::StoryMode, "b", PlayResult::WIN);
    pressBack();
    EXPECT_EQ(Playing(), "Game c");
    Open(GameMode::StoryMode, "c", PlayResult::WIN);
    pressBack();
    EXPECT_TRUE(Scenes::Find<ZrbWeekClear>());
    pressBack();
    EXPECT_EQ(Playing(), "Game d");
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    pressBack();
    EXPECT_EQ(Playing(), "ModeSelect4 a") << "home, where there is a button for it";
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    Press("Replay");
    Wait(2);
    ASSERT_TRUE(GameResultSceneController::ins->itemBoostUseAutoPopup->IsActive());
    pressBack();
    EXPECT_EQ(Playing(), "Game a") << "without the boost";
}

TEST_F(Results, LeadOneWayAlsoWithASuggestion) {
    for (const auto& [button, scene] : {std::pair("Next", "Game b"), {"Replay", "Game a"}, {"Home", "ModeSelect4 a"}}) {
        for (const bool isSuggestionFirst : {true, false}) {
            Open(GameMode::FreePlay, "a", PlayResult::WIN);
            Wait(6);
            SongUI& suggestion = *Scenes::Find<SongUI>();
            const std::string suggested = "Game " + suggestion.songID;
            if (isSuggestionFirst) suggestion.Play();
            FindButton(button)->Click();
            if (!isSuggestionFirst) suggestion.Play();
            Wait(4);
            EXPECT_EQ(Playing(), isSuggestionFirst ? suggested : scene) << button;
            EXPECT_THAT(game.problems, IsEmpty());
        }
    }
}

TEST_F(Results, SuggestSongsWithTheirNotesAsWished) {
    game.Write("scenes/GameDownToUp.xml", "<scene/>");
    for (const Shared<Song>& song : level.allSongs) {
        level.noteDirections[song->id] = NoteDirection::DOWN_TO_UP;
        song->UnlockNoteUp(GameMode::FreePlay);
    }
    Open(GameMode::FreePlayNoteUp, "a", PlayResult::WIN);
    Wait(6);
    Scenes::Find<SongUI>()->Play();
    Wait(4);
    EXPECT_EQ(Scenes::ActiveName(), "GameDownToUp");
}

// In free play, the message leads home.
TEST_F(Results, KeepThePlaceInAWeekWhenTheNextSongCannotBeDownloaded) {
    game.Write("scenes/Home.xml", "<scene/>");
    game.Write("scenes/GameEventMode.xml", "<scene/>");
    const std::string stage = AnswerWith(Packed({{"maps/b.xml", "<object/>"}, {"maps/c.xml", "<object/>"}}));
    std::atomic<bool> isReachable = false;
    const WebServer server([&](WebServer::Caller& caller) {
        if (isReachable) caller.Send(stage);
    });
    for (const char* id : {"b", "c"}) {
        level.GetSong(id)->isIncludeInBuild = false;
        level.GetSong(id)->songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/stage")}};
    }
    level.eventSongData = level.songData;
    const auto isAnswered = [] { return CommonPopup::ins->container->IsActive(); };
    for (const auto& [mode, song, button, next] : {std::tuple(Story, "b", "Next", "Game c"),
                                                   {Story, "a", "Onward", "Game b"},
                                                   {GameMode::EventMode, "b", "Next", "GameEventMode c"}}) {
        SCOPED_TRACE(Format("{0} {1}", EnumName(mode), song));
        for (const bool leaves : {true, false}) {
            std::filesystem::remove_all(game.DataFolder() / "bundles");
            isReachable = false;
            level.currentWeek = level.GetSongOfAnyMode(song)->week;  // as the event has chosen it
            Open(mode, song, WIN);
            if (button != std::string("Next")) Press("Next");
            for (int i = 0; i < 2; ++i) {
                Press(button);
                ASSERT_TRUE(game.StepUntil(isAnswered));
                Press(leaves ? "Button2" : "Button1");
                Wait(1);
                ASSERT_EQ(Scenes::ActiveName(), leaves ? "Home" : "GameResult1");
                if (leaves) break;
            }
            if (leaves) {
                EXPECT_EQ(level.currentWeek, 1) << "where the story opens";
                continue;
            }
            isReachable = true;
            Press(button);
            game.StepUntil([] { return Scenes::ActiveName() != "GameResult1"; });
            EXPECT_EQ(Playing(), next);
        }
    }
}

TEST_F(Results, GoOnAsEachSongAllows) {
    game.Write("scenes/GameDownToUp.xml", "<scene/>");
    for (const bool isOpen : {false, true}) {
        if (isOpen) level.GetSong("b")->UnlockNoteUp(GameMode::FreePlay);
        if (isOpen) level.GetSong("b")->UnlockSwapCharacter();
        Open(GameMode::FreePlayNoteUp, "a", PlayResult::WIN);
        level.isSwapCharacter = true;
        Press("Next");
        Wait(1);
        EXPECT_EQ(Playing(), isOpen ? "GameDownToUp b" : "Game b") << "with notes that travel upwards, or not yet";
        EXPECT_EQ(level.isSwapCharacter, isOpen) << "with the opponent's part, or not yet";
    }
}

TEST_F(Results, GoOnWithTheDirectionThatIsChosenForTheNextSong) {
    game.Write("scenes/GameDownToUp.xml", "<scene/>");
    level.GetSong("b")->UnlockNoteUp(GameMode::FreePlay);
    for (const auto& [mode, direction, next] : {std::tuple(FreePlay, NoteDirection::DOWN_TO_UP, "GameDownToUp b"),
                                                {GameMode::FreePlayNoteUp, NoteDirection::UP_TO_DOWN, "Game b"}}) {
        level.noteDirections["b"] = direction;
        Open(mode, "a", PlayResult::WIN);
        Press("Next");
        Wait(1);
        EXPECT_EQ(Playing(), next);
    }
}

TEST_F(Results, GoOnInLandscapeAsEachSongAllows) {
    for (const char* name : {"GameLandscape", "GameDownToUpLandscape"}) {
        game.Write(Format("scenes/{0}.xml", name), "<scene/>");
    }
    Song& next = *level.GetSong("b");
    const auto follows = [&] {
        Open(GameMode::FreePlayNoteUpLandscape, "a", PlayResult::WIN);
        Press("Next");
        Wait(2);
        return Playing();
    };
    EXPECT_EQ(follows(), "GameLandscape b") << "rising notes cost an advert";
    next.UnlockNoteUp(GameMode::FreePlayLandscape);
    EXPECT_EQ(follows(), "GameDownToUpLandscape b");
    next.hasNoteUpMode = false;
    EXPECT_EQ(follows(), "GameLandscape b") << "it has none";
}

// The next song is on a server, and the back key ends its download.
struct GivenUp : Results {
    std::atomic<bool> isSilent = true;
    std::atomic<int> asked = 0;
    const std::string stage = AnswerWith(Packed({{"maps/b.xml", "<object/>"}, {"maps/c.xml", "<object/>"}}));
    WebServer server{[this](WebServer::Caller& caller) {
        ++asked;
        isSilent ? caller.WaitUntilGone() : caller.Send(stage);
    }};

    void PutOnline(const std::string& id) {
        Song& song = *level.GetSong(id);
        song.isIncludeInBuild = false;
        song.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/" + id)}};
    }
    void GiveUpAfter(const char* button) {
        GiveUpAfter([&] { Press(button); });
    }
    void GiveUpAfter(const std::function<void()>& start) {
        const int before = asked;
        isSilent = true;
        start();
        ASSERT_TRUE(game.StepUntil([&] { return asked > before; }));
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        Wait(1);
        EXPECT_FALSE(IsLeaving());
        isSilent = false;
    }
    std::string PlayingAfter(const char* button) {
        Press(button);
        game.StepUntil([] { return Scenes::ActiveName() != "GameResult1"; });
        return Playing();
    }
};

TEST_F(GivenUp, ANextSongIsStillTheNextOne) {
    game.Write("scenes/GameDownToUp.xml", "<scene/>");
    const struct {
        GameMode mode;
        const char *song, *next, *button, *then, *scene;
    } cases[] = {
        {GameMode::FreePlay, "a", "b", "Next", "Game b", "Game"},
        {GameMode::FreePlayNoteUp, "b", "c", "Next", "Game c", "GameDownToUp"},
        {GameMode::StoryMode, "a", "b", "Onward", "Game b", "Game"},
        {GameMode::StoryMode, "b", "c", "Next", "Game c", "Game"},
    };
    for (const auto& [mode, song, next, button, then, scene] : cases) {
        SCOPED_TRACE(Format("{0} {1}", EnumName(mode), song));
        std::filesystem::remove_all(game.DataFolder() / "bundles");
        PutOnline(next);
        Open(mode, song, PlayResult::WIN);
        level.isSwapCharacter = true;
        if (button != std::string("Next")) Press("Next");
        const int week = level.currentWeek;
        for (int i = 0; i < 2; ++i) GiveUpAfter(button);
        EXPECT_EQ(Playing(), Format("GameResult1 {0}", song));
        EXPECT_EQ(level.currentWeek, week);
        EXPECT_EQ(LevelController::GetSceneGameName(), scene) << "for who plays the same again";
        EXPECT_TRUE(level.isSwapCharacter);
        EXPECT_EQ(PlayingAfter(button), then);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(GivenUp, ASongCostsNothing) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "a", 1);
    PutOnline("b");
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    for (const char* button : {"AdvertForNext", "CoinsForNext"}) {
        GiveUpAfter(button);
        EXPECT_FALSE(PlayerSaveData::IsSongUnlocked(GameMode::FreePlay, "b")) << button;
        EXPECT_EQ(PlayerSaveData::GetSongAdsWatched(GameMode::FreePlay, "b"), 0) << button;
        EXPECT_EQ(PlayerSaveData::GetCoin(), 1000) << button;
    }
    EXPECT_EQ(PlayingAfter("CoinsForNext"), "Game b");
    EXPECT_EQ(PlayerSaveData::GetCoin(), 880);
}

TEST_F(GivenUp, IsNoSongThatIsThereAndPaidFor) {
    PutOnline("b");
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, "a", 1);
    isSilent = false;
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    Press("CoinsForNext");
    game.StepUntil([] { return PlayerSaveData::GetCoin() < 1000; });
    for (int i = 0; i < 300 && Scenes::ActiveName() == "GameResult1"; ++i) {
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        game.Step();
    }
    EXPECT_EQ(Playing(), "Game b");
}

TEST_F(GivenUp, ASuggestionLeavesTheDifficultyOfThePlay) {
    PutOnline("b");
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    level.gameDifficultMode = DifficultMode::hard;
    Wait(6);
    GiveUpAfter([] {
        for (SongUI* suggestion : Scenes::FindAll<SongUI>()) {
            if (suggestion->songID == "b") suggestion->Play();
        }
    });
    EXPECT_EQ(PlayingAfter("Replay"), "Game a");
    EXPECT_EQ(level.gameDifficultMode, DifficultMode::hard);
}

TEST_F(Results, SuggestSongsInTheModeThatWasPlayed) {
    using enum GameMode;
    for (const auto& [played, suggested] : {std::pair(FreePlayShottingGame, FreePlayShottingGame),
                                            {FreePlayLandscape, FreePlayLandscape},
                                            {FreePlayNoteUp, GameMode::FreePlay}}) {
        Open(played, "a", PlayResult::WIN);
        Wait(6);
        EXPECT_EQ(Scenes::Find<SongUI>()->gameMode, suggested) << EnumName(played);
    }
}

TEST_F(Results, AskNoPriceForANextSongThatWasBoughtAmongTheSuggestions) {
    level.GetSong("c")->unlockType = SongUnlockType::BY_COIN;
    Open(GameMode::FreePlay, "b", PlayResult::WIN);
    level.isSwapCharacter = true;
    Wait(6);
    ASSERT_TRUE(FindButton("CoinsForNext"));
    for (SongUI* suggestion : Scenes::FindAll<SongUI>()) {
        if (suggestion->songID == "c") suggestion->OnClickUnlockByCoin();
    }
    EXPECT_EQ(PlayerSaveData::GetCoin(), 880);
    EXPECT_FALSE(FindButton("CoinsForNext"));
    EXPECT_TRUE(FindButton("Next"));
    EXPECT_TRUE(level.isSwapCharacter) << "once more is as before";
}

TEST_F(Results, AreToldLineByLineAndOnlyOnce) {
    level.songData->listSong[0].songName = "Alpha";
    DataTransaction& play = DataTransaction::Instance();
    play.perfectCount = 120;
    play.gameAccuracy = 97.25f;
    PlayerSaveData::SetHighScore(GameMode::FreePlay, "a", 2000000);
    for (const auto& [topPercent, lineBreaks] : {std::pair(90, 4), std::pair(91, 3)}) {
        play.topPercent = topPercent;
        level.StartGame(GameMode::FreePlay, "a", false);
        Open(GameMode::FreePlay, "a", PlayResult::WIN);
        ZrbGameResult& panel = *Scenes::Find<ZrbGameResult>();
        const std::string& told = panel.txtResult->text;
        EXPECT_EQ(told, "");
        Wait(1.1f);
        EXPECT_EQ(told, "singer of a - Alpha - NORMAL");
        panel.object().SetActive(false);
        panel.object().SetActive(true);
        EXPECT_EQ(told, "") << "from the beginning";
        Wait(5.1f);
        EXPECT_THAT(told, testing::HasSubstr("\nScore: 0 - <color=#FBEF73>High score: 2,000,000</color>\n"));
        EXPECT_THAT(told, testing::HasSubstr("Perfect: 120"));
        EXPECT_THAT(told, testing::HasSubstr("Accuracy: 97.25%"));
        EXPECT_EQ(std::ranges::count(told, '\n'), lineBreaks);
        panel.object().SetActive(false);
        panel.object().SetActive(true);
        EXPECT_NE(told, "") << "it is known by now";
    }
}

TEST_F(Results, TellThePointsOfTheSongAndOfTheStory) {
    level.eventSongData = level.songData;
    for (const GameMode mode : {Story, FreePlay, GameMode::EventMode}) {
        const bool isStory = mode == Story;
        PlayerSaveData::SetHighScore(mode, "mode-story", 20000);
        Open(mode, "b", WIN);
        level.AddScore(6331);
        level.NextSong();
        level.AddScore(3106);
        DataTransaction::Instance().matchRecorder->score = 3106;
        game.Open("GameResult1");
        Wait(5);
        const std::string song = "\nScore: 3,106 - <color=#FBEF73>High score: 3,106</color>\n";
        const std::string story = "Story so far: 9,437 - <color=#FBEF73>Best story: 20,000</color>\n";
        const std::string& told = Scenes::Find<ZrbGameResult>()->txtResult->text;
        EXPECT_THAT(told, testing::HasSubstr(isStory ? song + story : song));
        EXPECT_EQ(told.find("tory") != told.npos, isStory);
    }
}

TEST_F(Results, ShowWhoHasSung) {
    const auto sol = Resources::Load<AnimatorController>("characters/sol/moves");
    DataTransaction::Instance().playerMoves = sol;
    DataTransaction::Instance().opponentMoves =
        std::make_shared<AnimatorController>();  // can only be shown on its stage
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    const auto singers = Scenes::FindAll<SingerOfPlay>();
    ASSERT_EQ(singers.size(), 2);
    for (const SingerOfPlay* singer : singers) {
        const auto& moves = singer->object().Get<Animator>()->controller;
        EXPECT_NE(moves->figure, nullptr);
        EXPECT_EQ(moves == sol, !singer->isOpponent);
    }
}

TEST_F(Results, OfferABoostToWhoHasLost) {
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    Press("Replay");
    Wait(2);
    ASSERT_EQ(Scenes::ActiveName(), "GameResult1");
    ASSERT_TRUE(GameResultSceneController::ins->itemBoostUseAutoPopup->IsActive()) << "the others are in use";
    Press("Get");
    Wait(1);
    EXPECT_TRUE(ActiveBoosts::isHealthBoost);
    Press("Continue");
    Wait(0.2f);
    EXPECT_EQ(Scenes::ActiveName(), "Game");

    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    Press("Replay");
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "Game") << "there is nothing left to offer";

    ActiveBoosts::isHealthBoost = false;
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    GameResultSceneController::ins->itemBoostUseAutoPopup->DestroyNow();
    Press("Replay");
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "Game") << "the scene of another mode may have no offers";
}

TEST_F(Results, HaveTheirMusicBehindTheOfferOfABoost) {
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    Wait(5);
    Press("Replay");
    Wait(2);
    ASSERT_TRUE(GameResultSceneController::ins->itemBoostUseAutoPopup->IsActive());
    EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());
}

TEST_F(Results, KeepABoostThatIsPaidForWhileTheReplayBegins) {
    Open(GameMode::FreePlay, "a", PlayResult::LOSE);
    Press("Replay");
    Wait(2);
    FindButton("Continue")->Click();  // with another finger
    Press("Get");
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
    EXPECT_TRUE(ActiveBoosts::isHealthBoost);
}

TEST_F(Results, MultiplyTheCoinsOfAPlayOnceForAnAdvert) {
    DataTransaction::Instance().coinBonus = 10;
    Open(GameMode::FreePlay, "a", PlayResult::WIN);
    CoinRewardInfo& coins = *Scenes::Find<CoinRewardInfo>();
    EXPECT_EQ(coins.coinText->text, "+10");
    coins.OnBoostCoin();
    Press("Button1");
    Wait(1);
    EXPECT_EQ(PlayerSaveData::GetCoin(), 1020) << "the play itself has paid the others";
    EXPECT_EQ(coins.coinText->text, "+30");
    EXPECT_FALSE(coins.boostCoinButton->IsActive());
    coins.SetInfo(10);
    EXPECT_EQ(coins.coinText->text, "+30");
}

TEST_F(Results, MultiplyTheCoinsOfAPlayByAnyRemoteRate) {
    const struct {
        float rate;
        int coins, coinsThen;
    } cases[] = {{2.8f, 10, 28}, {1.3f, 90, 117}, {1.05f, 10, 10}, {1.0f, 10, 10}, {0.0f, 10, 10}};
    for (const auto& [rate, coinsOfPlay, coinsThen] : cases) {
        GameConstants::COIN_BOOST_RATE = rate;
        DataTransaction::Instance().coinBonus = coinsOfPlay;
        Open(GameMode::FreePlay, "a", PlayResult::WIN);
        const CoinRewardInfo& coins = *Scenes::Find<CoinRewardInfo>();
        const int before = PlayerSaveData::GetCoin();
        if (coins.boostCoinButton->IsActive()) {
            coins.boostCoinButton->Get<Button>()->Click();
            GameConstants::COIN_BOOST_RATE = 5;  // too late
            Press("Button1");
            Wait(1);
            EXPECT_GT(PlayerSaveData::GetCoin(), before) << "an advert for nothing, at a rate of " << rate;
        }
        EXPECT_EQ(PlayerSaveData::GetCoin() - before, coinsThen - coinsOfPlay) << "at a rate of " << rate;
        EXPECT_EQ(coins.coinText->text, Format("+{0}", coinsThen));
    }
}

TEST_F(Results, TellWhatACompletedWeekHasPaidAndOpens) {
    for (const char* opened : {"<color=#FBEF73>SINGER OF D</color>\nDelta", ""}) {
        level.songData->listSong[3].songName = "Delta";
        Open(GameMode::StoryMode, "c", PlayResult::WIN);
        level.weekScore = 300;
        PlayerSaveData::SetHighScore(GameMode::StoryMode, "week-week1", 1200);
        Press("Next");
        Wait(4);
        const ZrbWeekClear& panel = *Scenes::Find<ZrbWeekClear>();
        EXPECT_EQ(panel.txtResult->text, "SINGER OF C - NORMAL\nScore: 300 - <color=#FBEF73>High score: 1,200</color>");
        EXPECT_EQ(panel.gUnlockWeek->IsActive() ? panel.txtResult2->text : "", opened);
        EXPECT_EQ(panel.coinRewardInfo->coinText->text, "+16");
        Press("Onward");
        Wait(1);
        EXPECT_EQ(Playing(), "Game d");
    }
}

TEST_F(Results, TellOfTheWeekAlsoWhoPressesNextTwice) {
    Open(GameMode::StoryMode, "c", PlayResult::WIN);
    Wait(1);
    const Vector2 next(FindButton("Next")->object().WorldPosition());
    for (int press = 0; press < 2; ++press) {
        Input::FeedTouch(0, TouchPhase::Began, next);
        Input::FeedTouch(0, TouchPhase::Ended, next);
        Wait(0.45f);
    }
    EXPECT_FALSE(IsLeaving());
    EXPECT_TRUE(Scenes::Find<ZrbWeekClear>());
}

// Week 0 opens the weeks 1 and 3, and the player had an advert for the first of them.
TEST_F(Results, OpenTheNextWeekAlsoForWhoClosesTheGameThere) {
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 2}, {"d", 3}});
    catalogue->weeksRelationships = {{"week0", {"week1", "week3"}, {}, {"week1", "week3"}}};
    level.PrepareListSong(catalogue);
    level.UnlockWeek(1, GameMode::StoryMode);
    Open(GameMode::StoryMode, "a", PlayResult::WIN);
    Press("Next");
    Wait(3);
    const ZrbWeekClear& panel = *Scenes::Find<ZrbWeekClear>();
    EXPECT_TRUE(panel.gUnlockWeek->IsActive());
    EXPECT_EQ(panel.txtResult2->text, "<color=#FBEF73>SINGER OF D</color>\n");
    Wait(4);
    EXPECT_TRUE(level.IsWeekUnlocked(GameMode::StoryMode, 3));
    EXPECT_FALSE(level.IsWeekUnlocked(GameMode::StoryMode, 2));
    Press("Onward");
    Wait(1);
    EXPECT_EQ(Playing(), "Game b");
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
