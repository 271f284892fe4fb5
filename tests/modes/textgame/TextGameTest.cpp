#include "battle/GameController.h"
#include "core/settings/SettingController.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/window/Screen.h"
#include "modes/textgame/TextGameController.h"
#include "tests/WholePlay.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class StillPlay : public GameController {
public:
    bool isPlaying() const override { return false; }

protected:
    void OnStart() override {}
    void OnFrame() override {}
    void OnLateFrame() override {}
};
DESCRIBE(StillPlay, BASE(GameController))

// The puzzle of the game, with a finger on the screen.
class WordPuzzle : public testing::Test {
protected:
    WordPuzzle() {
        Object& camera = Object::Create("camera");
        camera.tag = "MainCamera";
        camera.position.z = -10;
        camera.Add<Camera>();
        puzzle = Instantiate(Resources::Load<Template>("modes/textgame/TextGame")->Root()).Get<TextGameController>();
        const auto note = [this](Event<>& event, const char* what) {
            event.Add(*puzzle, [this, what] { seen.emplace_back(what); });
        };
        note(puzzle->onTrueText, "right");
        note(puzzle->onCompleteText, "solved");
        note(puzzle->onWrongText, "wrong");
        note(puzzle->onOutOfTime, "late");
        note(puzzle->onClose, "closed");
        game.Step();
    }
    void Begin(const std::string& word, float time = 9) {
        seen.clear();
        puzzle->dataConfig = {{time, 1, {word}}};
        puzzle->Play(20);
        game.Step(30);  // it has opened
    }
    void Tap(const std::string& letter) {
        const auto button = std::ranges::find_if(
            puzzle->textList, [&](const Ref<Text>& each) { return each->object().IsActive() && each->text == letter; });
        ASSERT_NE(button, puzzle->textList.end()) << letter;
        const Vector2 place = Camera::Main()->WorldToScreen((*button)->object().WorldPosition());
        Input::FeedTouch(0, TouchPhase::Began, place);
        game.Step(2);
        Input::FeedTouch(0, TouchPhase::Ended, place);
        game.Step(2);
    }

    Game game{{}, World::Assets::OfTheGameButScenes};
    Ref<TextGameController> puzzle;
    std::vector<std::string> seen;
};

TEST_F(WordPuzzle, IsSolvedByTheLettersInTheirOrder) {
    Begin("SO LO");
    for (const char* letter : {"S", "O", "L", "O"}) Tap(letter);
    EXPECT_THAT(seen, ElementsAre("right", "right", "right", "right", "closed", "solved"));
    game.Step(60 * 10);
    EXPECT_EQ(seen.size(), 6u) << "the time has stopped";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(WordPuzzle, IsOverAfterAWrongLetter) {
    Begin("DISCO");
    Tap("D");
    Tap("S");
    EXPECT_THAT(seen, ElementsAre("right", "wrong", "closed"));
    Begin("SOLO");
    Tap("S");
    EXPECT_THAT(seen, ElementsAre("right")) << "a new word begins afresh";
}

TEST_F(WordPuzzle, WaitsForAPausedPlayOnly) {
    Begin("TEMPO", 4.9f);
    GameController& play = Object::Create("play").Add<StillPlay>();
    EXPECT_EQ(puzzle->countdownSeconds, 4);
    game.Step(60 * 2);
    play.gameState = GameState::PAUSE;
    game.Step(60 * 10);
    play.gameState = GameState::PLAYING;
    game.Step(60);
    EXPECT_THAT(seen, IsEmpty());
    game.Step(60 * 3);
    EXPECT_THAT(seen, ElementsAre("late", "closed"));
}

TEST_F(WordPuzzle, DrawsWordsForWhichTheTimeIsEnough) {
    puzzle->dataConfig = {{8, 1, {"SHORT"}}, {12.9f, 1, {"LONG"}}, {10, 0, {"NEVER"}}};
    EXPECT_EQ(puzzle->RandomText(7), "HAHA");
    EXPECT_EQ(puzzle->countdownSeconds, 12);
    Random::Seed(1);
    std::map<std::string, int> drawn;
    for (int i = 0; i < 2000; ++i) ++drawn[puzzle->RandomText(13)];
    EXPECT_NEAR(drawn["SHORT"], 1000, 150);
    EXPECT_NEAR(drawn["LONG"], 1000, 150);
    EXPECT_EQ(drawn.size(), 2u);
    Begin("SYNTHESIZER");
    EXPECT_EQ(puzzle->word.size(), 6u) << "as many as there is room for";
    Begin("ÄÖ");
    Tap("Ä");
    EXPECT_THAT(seen, ElementsAre("right")) << "a letter without a picture";
}

// Cold Wash begins with a word, where the player has time for it.
struct Row {
    GameMode mode;
    DifficultMode difficulty = DifficultMode::normal;
    bool comes = true;
};
using enum GameMode;
const Row rows[] = {{StoryMode, DifficultMode::easy},
                    {FreePlay, DifficultMode::hard},
                    {FreePlayNoteUp},
                    {FreePlayLandscape},
                    {TwoBopster, DifficultMode::normal, false},
                    {SkylaneFreePlay, DifficultMode::normal, false},
                    {FreePlayShottingGame, DifficultMode::normal, false}};

class WordInASong : public WholePlay, public testing::WithParamInterface<Row> {
protected:
    bool IsShown() const {
        const auto puzzle = Scenes::Find<TextGameController>();
        return puzzle && puzzle->object().Children().front()->IsActive();
    }
    bool IsAnyNoteInSight() const {
        bool found = false;
        play->notes.ForEach([&](const BoxBase& note) {
            const float y = play->mainCamera->WorldToScreen(note.object().WorldPosition()).y;
            found |= !note.isOpponent && y > 0 && y < Screen::Height();
        });
        return found;
    }
    // Whether it came.
    bool PlayFor(float seconds) {
        bool hasCome = false;
        StepUntil([&] {
            hasCome |= IsShown();
            EXPECT_FALSE(IsShown() && IsAnyNoteInSight());
            return play->musicController->GetCurrentTimePlay() > seconds;
        });
        return hasCome;
    }
};

TEST_P(WordInASong, CoversNoNoteOfThePlayer) {
    Start(GetParam().mode, GetParam().difficulty, "cold-wash");
    EXPECT_EQ(PlayFor(12), GetParam().comes);
}

TEST_F(WordInASong, IsANameThatTheStoryHasSaidAndTellsWhatItBrings) {
    std::string said;
    for (const char* talk : {"tutorial/talk/opening", "tutorial/talk/ending", "laundromat/talk/opening"}) {
        said += Resources::Load<TextAsset>(Format("maps/{0}", talk))->text;
    }
    for (int language = 0; language < std::ssize(GameConstants::LANGUAGE_CODES); ++language) {
        SCOPED_TRACE(GameConstants::LANGUAGE_CODES[static_cast<std::size_t>(language)]);
        SettingController::SetCurrentLanguage(language);
        Start(StoryMode, DifficultMode::easy, "cold-wash");
        StepUntil([&] { return IsShown(); });
        game.Step(30);
        const auto& puzzle = *Scenes::Find<TextGameController>();
        for (const TextGameTextList& list : puzzle.dataConfig) {
            for (const std::string& name : list.listText) {
                EXPECT_THAT(said, testing::HasSubstr(name.substr(0, 1) + LowerCase(name.substr(1))));
            }
        }
        const Object& hint = *puzzle.object().Find("Panel/Hint");
        EXPECT_NE(hint.Get<Text>()->text, "");
        EXPECT_GT(hint.scale.x, 0.9f) << "it has room";
    }
}

TEST_F(WordInASong, EndsWhenTheMusicJumpsToTheFirstNote) {
    Start(FreePlay, DifficultMode::normal, "cold-wash");
    EXPECT_TRUE(PlayFor(2));
    EXPECT_TRUE(IsShown());
    play->SkipTime(5);
    PlayFor(9);
}

TEST_F(WordInASong, LeavesWhoSingsFirstAlone) {
    Start(FreePlay, DifficultMode::normal, "cold-wash");
    LevelController::ins->isSwapCharacter = true;
    Open(FreePlay);
    EXPECT_FALSE(PlayFor(12));
}

INSTANTIATE_TEST_SUITE_P(In, WordInASong, testing::ValuesIn(rows),
                         [](const auto& test) { return std::string(EnumName(test.param.mode)); });

}  // namespace
