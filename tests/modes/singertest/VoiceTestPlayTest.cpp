#include "battle/music/PianoSoundController.h"
#include "battle/music/PianoVoice.h"
#include "content/characters/CharacterConfig.h"
#include "content/profile/PlayerSaveData.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "menus/results/ZrbGameResult.h"
#include "modes/singertest/CharacterTestSimulatorGameController.h"
#include "modes/singertest/CharacterTestSimulatorGameControllerV2.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

class PlaysThatWait : public WholePlay {
protected:
    const WaitingController& waiting() const { return static_cast<WaitingController&>(*play); }
    float Time() const { return play->musicController->GetCurrentTimePlay(); }
    BoxBase& Next() const { return *waiting().NextNote(); }
    void TapLane(int lane) {
        const float x = play->defaulBoxPos[static_cast<std::size_t>(lane)]->WorldPosition().x;
        const Vector2 place = play->mainCamera->WorldToScreen({x, -3, 0});
        Input::FeedTouch(0, TouchPhase::Began, place);
        game.Step();
        Input::FeedTouch(0, TouchPhase::Ended, place);
        game.Step();
    }
    static int VoicesHeard() {
        const auto voices = Scenes::FindAll<PianoVoice>();
        return static_cast<int>(std::ranges::count_if(
            voices, [](auto* voice) { return voice->object().template Get<AudioSource>()->IsPlaying(); }));
    }
    void WaitForNote() {
        game.Step(1000);
        ASSERT_EQ(play->gameState, GameState::PAUSE_TUTORIAL);
    }
    void ExpectToWait(GameMode mode) {
        Start(mode);
        WaitForNote();
        const float time = Time();
        game.Step(100);
        EXPECT_EQ(Time(), time);
        EXPECT_TRUE(waiting().hand->IsActive());
        Input::FeedKey("Escape", true);  // its finger presses the button, and sings nothing
        game.Step(10);
        Pause(60);
        EXPECT_EQ(play->gameState, GameState::PAUSE_TUTORIAL) << "it still waits after a pause";

        BoxBase& note = Next();
        TapLane(note.lane);
        EXPECT_TRUE(note.isTouched);
        EXPECT_FALSE(waiting().hand->IsActive());
        game.Step(2);
        EXPECT_GT(Time(), time);
        EXPECT_EQ(play->missCount, 0);
        EXPECT_THAT(game.problems, testing::IsEmpty());
    }
};

TEST_F(PlaysThatWait, LeaveTheChosenSongToARealPlay) {
    Preferences::SetText("SONG-InUseCharacter", "last-tram");
    Start(GameMode::CharacterTest);
    EXPECT_EQ(play->musicController->currentSong->id, "tutorial");
    EXPECT_EQ(Preferences::GetText("SONG-InUseCharacter"), "last-tram");
}

TEST_F(PlaysThatWait, GoOnEvenlyAfterDaysWithoutClosingTheGame) {
    engine::Time::SetScale(3 * 24 * 60 * 60);
    game.Step(60);
    engine::Time::SetScale(1);
    Start(GameMode::CharacterTest);
    StepUntil([&] { return Time() > 0.1f; });
    for (int frame = 0; frame < 10; ++frame) {
        const float before = Time();
        game.Step();
        EXPECT_NEAR(Time() - before, 1.0f / 60, 0.001f);
    }
}

TEST_F(PlaysThatWait, ShowWhereToTapAndGoOnWithATouch) { ExpectToWait(GameMode::CharacterTest); }
TEST_F(PlaysThatWait, ShowWhereToTapAndGoOnWithATouchInASolo) { ExpectToWait(GameMode::CharacterTestV2); }

TEST_F(PlaysThatWait, AnotherLaneSingsHigherOrLowerAndCountsLess) {
    Start(GameMode::CharacterTest);
    EXPECT_EQ(VoicesHeard(), 0);
    for (const int way : {2, -1, 0, 1}) {
        WaitForNote();
        const BoxBase& note = Next();
        const int lane = std::clamp(note.lane + way, 0, 3), written = note.midi, from = note.lane;
        TapLane(lane);
        EXPECT_EQ(note.midi - written, (lane - from) * 6);
        EXPECT_EQ(note.boxBaseData.midi, note.midi) << "this is what is heard";
        EXPECT_GT(VoicesHeard(), 0);
        EXPECT_EQ(note.boxState == BonusTextState::PERFECT, lane == from);
    }
}

TEST_F(PlaysThatWait, LightTheLanesOnlyForThoseWhoWantFlashes) {
    Start(GameMode::CharacterTest);
    const auto& light = *static_cast<CharacterTestSimulatorGameController&>(*play).lights[1];
    for (const bool isWanted : {true, false}) {
        SettingController::SetFlashLightEnable(isWanted);
        TapLane(1);
        EXPECT_EQ(light.color.a > 0, isWanted);
        game.Step(30);
    }
}

TEST_F(PlaysThatWait, TakeTheSongAlongWhenATouchIsEarly) {
    Start(GameMode::CharacterTest);
    WaitForNote();
    for (int i = 0; i < 3; ++i) {
        const BoxBase& note = Next();
        const float start = note.noteStartTime;
        TapLane(note.lane);
        EXPECT_NEAR(Time(), start, 0.05);
    }
}

// Eight taps a second are through with a song of 70 seconds in ten.
TEST_F(PlaysThatWait, PayWhoDrumsForTheTimeThatItTook) {
    Start();
    for (const auto& [mode, whole] : {std::pair(GameMode::CharacterTest, 5), {GameMode::CharacterTestV2, 15}}) {
        LevelController::ins->StartGame(mode, "last-tram", false);
        Open(mode);
        const int coins = PlayerSaveData::GetCoin();
        for (int i = 0; i < 2000 && play; ++i) {
            if (play->HasEnded()) {
                game.Step();
            } else {
                TapLane(i % 4);
                game.Step(5);
            }
        }
        ASSERT_FALSE(play);
        EXPECT_LE(PlayerSaveData::GetCoin() - coins, whole / 2);
    }
}

TEST_F(PlaysThatWait, GoOnWhereAMakerJumps) {
    Start(GameMode::CharacterTest);
    WaitForNote();
    for (const float time : {20.0f, 5.0f}) {
        play->SeekToTime(time);
        WaitForNote();
        ASSERT_TRUE(waiting().NextNote());
        EXPECT_NEAR(Next().noteStartTime, time, 4);
    }
}

TEST_F(PlaysThatWait, EachSingerHasItsOwnVoiceAndBest) {
    const auto config = Resources::Load<CharacterConfig>("CharacterConfig");
    PlayerSaveData::SetHighScore(GameMode::CharacterTest, "tutorial", 987654);  // of all of them
    Start(GameMode::CharacterTest);
    for (const int index : {3, 4}) {
        fingers = Fingers::For(GameMode::CharacterTest);
        LevelController::ins->currentCharacterIndex = index;
        game.Open("GameCharTestSimulator");
        play = GameController::THIS;
        StepUntil([&] { return play->isPlaying(); });
        const CharacterData& character = config->characterData[static_cast<std::size_t>(index)];
        EXPECT_EQ(PianoSoundController::Instance().customInstruments, character.voices);
        EXPECT_EQ(play->mapData->myPlayer->icon, character.characterIcon);
        PlayToTheEnd();
        EXPECT_GT(PlayerSaveData::GetHighScore(GameMode::CharacterTest, character.characterID + "_tutorial"), 0);
        game.Step(150);
        EXPECT_THAT(Scenes::Find<ZrbGameResult>()->txtResult->text,
                    testing::AllOf(testing::HasSubstr("High score"), testing::Not(testing::HasSubstr("987,654"))));
    }
}

TEST_F(PlaysThatWait, TheSoloLeavesNothingBehind) {
    Start(GameMode::CharacterTestV2, DifficultMode::easy, "tumble-dry");
    EXPECT_EQ(LevelController::ins->gameDifficultMode, DifficultMode::hard);
    EXPECT_FALSE(play->mapData->object().IsActive());
    EXPECT_TRUE(play->mapData->myPlayer->object().IsActiveInHierarchy());
    const float part = play->musicController->currentSong->endTime - play->musicController->currentSong->startTime;
    EXPECT_GT(part, 30);
    EXPECT_LT(part, 60);
    play->GoToHome();
    StepUntil([&] { return !play; }, 10);
    EXPECT_EQ(Scenes::ActiveName(), "LevelSelectCharTestSimulatorV2");
    EXPECT_EQ(LevelController::ins->chosenDifficulty, DifficultMode::easy);
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(PlaysThatWait, TheResultTellsTheDifficultyOfTheSoloNotThatOfTheMenus) {
    Start(GameMode::CharacterTestV2, DifficultMode::easy);
    play->EndSong();
    StepUntil([] { return Scenes::ActiveName() == "GameResult1"; }, 10);
    game.Step(90);
    EXPECT_THAT(Scenes::Find<ZrbGameResult>()->txtResult->text, testing::EndsWith(" - HARD"));
}

TEST_F(PlaysThatWait, TheSoloIsHeardOnlyWhileThePlayerSings) {
    Start(GameMode::CharacterTestV2);
    const auto listen = [&](int frames) {
        float loudest = 0;
        for (int i = 0; i < frames; ++i) {
            game.Step();
            for (const float sample : Sound::Heard()) loudest = std::max(loudest, std::abs(sample));
        }
        return loudest;
    };
    WaitForNote();
    EXPECT_LT(listen(30), 0.001f);
    TapLane(Next().lane);
    EXPECT_GT(listen(10), 0.02f);
    WaitForNote();
    EXPECT_LT(listen(30), 0.001f);
}

struct OpenSolo : CharacterTestSimulatorGameControllerV2 {
    using CharacterTestSimulatorGameControllerV2::OnMapReady;
};

TEST_F(PlaysThatWait, TheSoloHasUsualNotesAndLeavesThoseOfTheStageToOthers) {
    Start(GameMode::CharacterTestV2);
    const auto looks = std::make_shared<NoteMappingData>();
    looks->listNotePrefab.resize(1);
    auto& stage = Object::Create("Stage").Add<MapData>();
    stage.noteMappingData = looks;
    (static_cast<CharacterTestSimulatorGameControllerV2&>(*play).*&OpenSolo::OnMapReady)(stage);
    EXPECT_TRUE(stage.noteMappingData->listNotePrefab.empty());
    EXPECT_EQ(looks->listNotePrefab.size(), 1u);
}

// Of a song that goes from stage to stage, only the first one is used.
TEST_F(PlaysThatWait, TheSoloNeedsNoStage) {
    Start(GameMode::CharacterTestV2, DifficultMode::hard, "going-up");
    EXPECT_TRUE(play->mapData->myPlayer->object().IsActiveInHierarchy());
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
