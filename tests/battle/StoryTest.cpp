// What the singers of the game say around their songs, and the way on from there.
#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"
#include "menus/results/GameResultSceneController.h"
#include "tests/Game.h"
#include "tests/StillTapping.h"
#include "ui/Dialog.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Texts = std::vector<std::string>;

struct Story : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("LevelController").Add<LevelController>();
    Ref<GameController> play;

    Story() {
        GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
        const auto songs = std::make_shared<SongData>(*Resources::Load<SongData>("catalogue/SongData"));
        std::erase_if(songs->listSong, [](const Song& song) { return song.week > 2; });  // weeks that came later
        level.PrepareListSong(songs);
    }

    void Open(const std::string& song, GameMode mode = GameMode::StoryMode) {
        level.StartGame(mode, song, false);
        game.Open("Game");
        play = GameController::THIS;
        game.StepUntil([&] { return play->mapData && (Scenes::Find<Dialog>() || play->isPlaying()); });
    }
    void OpenAndPlay(const std::string& song, GameMode mode = GameMode::StoryMode) {
        Open(song, mode);
        Listen();
        ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
    }
    // To all that is said now, line by line.
    Texts Listen() {
        Texts texts;
        game.Step(10);
        while (auto dialog = Scenes::Find<Dialog>()) {
            if (texts.empty() || texts.back() != dialog->dialogTextId) texts.push_back(dialog->dialogTextId);
            EXPECT_TRUE(game.StepUntil([] { return AudioManager2::Instance().IsPlayingBGM(); }))
                << texts.back() << " has music behind it";
            dialog->OnSkip();
            game.Step(3);
        }
        return texts;
    }
    static void Skip() { Scenes::Find<GameUI>()->OnButtonSkipClick(); }
};

TEST_F(Story, OpensTheWeeksOnceARun) {
    Open("spin-cycle");
    EXPECT_TRUE(Scenes::Find<Dialog>()) << "who leaves now has not heard it";
    const struct {
        const char* song;
        GameMode mode;
        Texts said;
    } cases[] = {{"tutorial", GameMode::FreePlay, {"tutorial/talk/opening"}},
                 {"spin-cycle", GameMode::StoryMode, {"laundromat/talk/opening"}},
                 {"spin-cycle", GameMode::StoryMode, {}},
                 {"cold-wash", GameMode::StoryMode, {}},
                 {"last-tram", GameMode::FreePlay, {"last-tram/talk/opening"}}};
    for (const auto& [song, mode, said] : cases) {
        Open(song, mode);
        EXPECT_EQ(Listen(), said) << song;
        EXPECT_TRUE(game.StepUntil([&] { return play->isPlaying(); })) << song;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Story, EndsWithTheLastSongThatIsWon) {
    const struct {
        const char* song;
        GameMode mode;
        Texts said;
    } cases[] = {{"tumble-dry", GameMode::StoryMode, {"laundromat/talk/ending"}},
                 {"no-ticket", GameMode::StoryMode, {}},
                 {"end-of-the-line", GameMode::FreePlay, {"last-tram/talk/ending"}},
                 {"end-of-the-line", GameMode::StoryMode, {"story-end/talk/last-word"}},  // the other one was heard
                 {"end-of-the-line", GameMode::StoryMode, {}}};
    for (const auto& [song, mode, said] : cases) {
        OpenAndPlay(song, mode);
        play->PreGameOver();
        EXPECT_THAT(Listen(), IsEmpty()) << song << " is lost";
        OpenAndPlay(song, mode);
        play->EndSong();
        EXPECT_EQ(Listen(), said) << song;
        EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameResult1"; })) << song;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

// "I am Rook", says Nana Fizz. What the game itself has to say is heard all the same.
TEST_F(Story, IsNotToldByOthers) {
    const struct {
        const char *choice, *id, *song;
        Texts opening, ending;
        GameMode mode = GameMode::FreePlay;
    } cases[] = {
        {"MAP-", "end-of-the-line", "tumble-dry", {}, {}},
        {"MAP-", "last-tram", "spin-cycle", {}, {}},
        {"MAP-", "spin-cycle", "spin-cycle", {"laundromat/talk/opening"}, {}},  // where it is sung anyway
        {"OP-", "rook", "tutorial", {}, {}},
        {"OP-", "juno", "tutorial", {"tutorial/talk/opening"}, {"tutorial/talk/ending"}},
        {"MAP-", "tutorial", "end-of-the-line", {}, {"story-end/talk/last-word"}, GameMode::StoryMode},
        {"OP-", "juno", "end-of-the-line", {}, {"story-end/talk/last-word"}, GameMode::StoryMode},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(Format("{0} with {1}{2}", each.song, each.choice, each.id));
        PlayerSaveData::heardTalk.clear();
        Preferences::SetText(std::string(each.choice) + "InUseCharacter", each.id);
        SelectedCharacterResource::Instance().SetOpponent(nullptr);  // which remembers the last one
        Open(each.song, each.mode);
        EXPECT_EQ(Listen(), each.opening);
        ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
        play->EndSong();
        EXPECT_EQ(Listen(), each.ending);
        EXPECT_FALSE(Preferences::Has(std::string(each.choice) + "InUseCharacter")) << "chosen for one play";
        ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameResult1"; }));
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

// Rook sings there in Nana Fizz's place, and she comes as a guest.
TEST_F(Story, HasItsLastWordFromItsGuestsOnTheirStagesToo) {
    Preferences::SetText("MAP-InUseCharacter", "spin-cycle");
    Open("end-of-the-line", GameMode::StoryMode);
    ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
    play->EndSong();
    game.Step(30);
    ASSERT_TRUE(Scenes::Find<Dialog>());
    ASSERT_EQ(Scenes::Find<Dialog>()->SpeakerName(), "fizz");
    EXPECT_TRUE(Scenes::Find<Dialog>()->object().Find("Guests/Fizz")->Get<Character>()->isPlayingSpecial);
    EXPECT_FALSE(play->mapData->opPlayer->isPlayingSpecial);
}

// Nana Fizz would give up after she has won.
TEST_F(Story, HasNoLastWordsForWhoSangAgainstTheHeroine) {
    for (const bool isSwapped : {true, false}) {
        level.StartGame(GameMode::FreePlay, "tumble-dry", false);
        level.isSwapCharacter = isSwapped;
        game.Open("Game");
        play = GameController::THIS;
        ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
        play->EndSong();
        EXPECT_EQ(Listen().empty(), isSwapped);
        EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameResult1"; }));
    }
}

TEST_F(Story, IsSkippedWithOnePressAndLeadsHome) {
    Open("last-tram");
    Skip();
    EXPECT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
    OpenAndPlay("end-of-the-line");
    play->EndSong();
    game.Step(10);
    EXPECT_TRUE(Scenes::Find<Dialog>());
    Skip();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameResult1"; }));
    GameResultSceneController::ins->OnBtnNextClick();
    game.Step(300);
    GameResultSceneController::ins->OnBtnClearWeekClick();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; }));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Story, IsNotSkippedByFingersThatStillTapNotes) {
    OpenAndPlay("tumble-dry");
    play->EndSong();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::Find<Dialog>(); }));
    const auto& dialog = *Scenes::Find<Dialog>();
    StillTap(game, {Vector2(Scenes::Find<GameUI>()->gButtonSkip->WorldPosition()), {300, 300}});
    EXPECT_TRUE(dialog.IsActive());
    EXPECT_TRUE(dialog.IsTyping()) << "the first line";
}

TEST_F(Story, IsOpenedAsFastAsThePlayerTaps) {
    const auto skip = [] { return Vector2(Scenes::Find<GameUI>()->gButtonSkip->WorldPosition()); };
    Open("spin-cycle");
    game.Step(20);  // the curtain opens
    StillTap(game, {{300, 300}}, 1);
    EXPECT_FALSE(Scenes::Find<Dialog>()->IsTyping()) << "the first tap shows the whole line";
    StillTap(game, {skip()}, 1);
    EXPECT_FALSE(Scenes::Find<Dialog>());
}

// The question is asked only once.
TEST_F(Story, AsksAboutHeadphonesThoughFingersStillTapNotes) {
    ServiceSettings::Set("device.bluetooth", "true");
    OpenAndPlay("no-ticket");
    play->EndSong();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::Find<Dialog>(); }));
    StillTap(game, {Vector2(Scenes::Find<Dialog>()->object().Find("Screen/SafeArea/No")->WorldPosition())});
    EXPECT_TRUE(Scenes::Find<Dialog>());
}

// Also when the player sings the opponent's part: the words stay with those who say them.
TEST_F(Story, PointsAtWhoeverSpeaks) {
    const std::map<std::string, std::string> names{{"sol", "Sol"}, {"fizz", "Fizz"}, {"bf", "Mika"}};
    for (const bool isSwapped : {false, true}) {
        PlayerSaveData::heardTalk.clear();
        level.StartGame(GameMode::FreePlay, "spin-cycle", false);
        level.isSwapCharacter = isSwapped;
        game.Open("Game");
        play = GameController::THIS;
        game.StepUntil([&] { return play->musicController->CanStartGame(); });
        int lines = 0;
        for (; auto dialog = Scenes::Find<Dialog>(); ++lines) {
            const std::string& name = names.at(dialog->SpeakerName());
            game.Step(60);
            const auto& singer = *play->mapData->object().Find(name)->Get<Character>();
            EXPECT_NEAR(dialog->object().Find("Screen/SafeArea/Bubble/Tail")->WorldPosition().x,
                        play->mainCamera->WorldToScreen(singer.object().WorldPosition()).x, 1);
            EXPECT_TRUE(singer.isPlayingSpecial) << name;
            dialog->NextLine();
            dialog->NextLine();
            game.Step();
        }
        EXPECT_EQ(lines, 4);
    }
}

// They come on stage a few frames after the first line has begun.
TEST_F(Story, PointsAtSingersWhoAreStillOnTheirWay) {
    Preferences::SetText("InUseCharacter", "rook");
    Open("tutorial", GameMode::FreePlay);
    game.Step(60);
    ASSERT_EQ(Scenes::Find<Dialog>()->SpeakerName(), "juno");
    EXPECT_TRUE(Scenes::Find<Dialog>()->object().Find("Screen/SafeArea/Bubble/Tail")->IsActive());
    EXPECT_TRUE(play->mapData->opPlayer->isPlayingSpecial);
}

TEST_F(Story, GoesOnWithATapOnTheBubble) {
    Open("last-tram");
    auto& dialog = *Scenes::Find<Dialog>();
    game.Step(60);
    const std::string first = dialog.SpeakerName();
    const Vector2 words = dialog.object().Find("Screen/SafeArea/Bubble/Paper/Words")->WorldPosition();
    for (int tap = 0; tap < 2; ++tap) {  // the first one completes the line
        Input::FeedTouch(0, TouchPhase::Began, words);
        game.Step();
        Input::FeedTouch(0, TouchPhase::Ended, words);
        game.Step(30);
    }
    EXPECT_NE(dialog.SpeakerName(), first);
}

}  // namespace
