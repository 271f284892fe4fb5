// The first song of the story, played by people who see the game for the first time.
#include "battle/tutorial/TutorialController.h"

#include <map>

#include "battle/hud/GameUI.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "tests/Fingers.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

using Hints = std::vector<std::string>;

struct Lesson : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    Ref<GameController> play;
    std::map<std::string, int> seen;  // hints, and how often each came
    std::function<void()> act = [] {};

    Lesson() {
        game.Open("Game");
        LevelController::ins->SetGameMode(GameMode::StoryMode);
        game.Open("Game");
        play = GameController::THIS;
    }

    static Hints Shown() {
        Hints hints;
        for (const auto& root : Scenes::Roots().back()->Children()) {
            if (root->name.starts_with("tutorial-")) hints.push_back(root->name.substr(9, root->name.find('(') - 9));
        }
        return hints;
    }
    bool IsStopped() const { return play && play->gameState == GameState::PAUSE_TUTORIAL; }

    void Frame() {
        const bool wasStopped = IsStopped();
        act();
        if (const auto hud = Scenes::Find<GameUI>(); hud && hud->gButtonSkip->IsActive()) play->SkipAnimation();
        game.Step();
        if (!IsStopped()) EXPECT_THAT(Shown(), IsEmpty());
        if (play && (play->isPlaying() || IsStopped())) {
            EXPECT_NE(play->gameUI->gButtonSkipTutorial->IsActive(), IsStopped()) << "a tap beside a note hits it";
        }
        if (wasStopped) return;
        for (const std::string& hint : Shown()) ++seen[hint];
    }
    void StepUntil(const std::function<bool()>& condition, float seconds = 200) {
        for (int i = 0; i < static_cast<int>(seconds * 60); ++i) {
            if (condition()) return;
            Frame();
        }
        FAIL() << "it never came";
    }

    Vector2 OnLine(float x) const { return play->mainCamera->WorldToScreen({x, play->tTapArea->WorldPosition().y, 0}); }
    void Tap(Vector2 place) {
        Input::FeedTouch(0, TouchPhase::Began, place);
        game.Step(3);
        Input::FeedTouch(0, TouchPhase::Ended, place);
        game.Step(3);
    }
};

TEST_F(Lesson, LeadsSomebodyThroughWhoOnlyDoesWhatItSays) {
    act = [this] {
        if (!IsStopped()) return;
        game.Step(50);
        const Object* hand = Scenes::FindObject("tutorial-hand(Clone)");
        Tap(hand ? OnLine(hand->position.x) : Vector2(360, 700));
    };
    StepUntil([&] { return !play; });
    EXPECT_EQ(Scenes::ActiveName(), sceneNames().SCENE_GAME_RESULT);
    EXPECT_THAT(game.problems, IsEmpty());
    EXPECT_EQ(seen["opponent-note"], 1);
    EXPECT_EQ(seen["long-note"], 1);
    EXPECT_GT(seen["hand"], 10);
}

TEST_F(Lesson, BeginsWithTappingAlsoWhenRemoteValuesArriveInIt) {
    act = [] { GameConstants::Reset(); };
    StepUntil([this] { return IsStopped(); });
    EXPECT_THAT(Shown(), ElementsAre("hand"));
}

TEST_F(Lesson, IsCalledOutInFullView) {
    StepUntil([this] { return play->isPlaying(); });
    const Object* call = play->mapData->object().Find("Listen");
    ASSERT_TRUE(call);
    StepUntil([&] { return call->IsActiveInHierarchy(); }, 10);
    const Object& words = *call->Find("Words");
    for (int frames = 0; frames < 60; ++frames) {
        const float halfWidth = words.layout->size.x * words.scale.x * call->scale.x / 2;
        const Vector3 left = call->WorldPosition() - Vector3(halfWidth, 0, 0);
        ASSERT_GE(play->mainCamera->WorldToScreen(left).x, 0) << "frame " << frames;
        Frame();
    }
}

TEST_F(Lesson, HoldsNobodyUpWhoCanPlay) {
    Fingers fingers;
    fingers.plan = [this](const BoxBase&) { return Fingers::Hit{.late = IsStopped() ? -0.2f : 0}; };
    act = [&] {
        if (auto words = Scenes::Find<Dialog>(); words && Scenes::FindObject("tutorial-warning(Clone)")) words->End();
        if (IsStopped() || play->isPlaying()) fingers.Move(*play);
    };
    StepUntil([&] { return !play; });
    EXPECT_THAT(seen, ElementsAre(Pair("hand", 1), Pair("long-note", 1), Pair("opponent-note", 1), Pair("warning", 1)));
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100) << "whoever follows the hint at once is in time";
}

TEST_F(Lesson, ForgivesTheTapsOfReaders) {
    StepUntil([this] {
        bool isNear = false;
        play->notes.ForEach([&](const BoxBase& note) { isNear |= !note.isOpponent && note.IsBoxOverLine(-3); });
        return isNear;
    });
    const Vector2 beside = OnLine(2.4f);
    Tap(beside);
    ASSERT_THAT(Shown(), ElementsAre("warning", "wrong-tap"));
    game.Step(20);
    EXPECT_EQ(play->mapData->myPlayer->spriteRenderer->color.r, 1) << "the singer has stopped looking ashamed";
    Tap(beside);  // in the heat of the play
    game.Step(50);
    Tap(beside);
    EXPECT_TRUE(IsStopped()) << "there is more to read";
    Tap(beside);
    EXPECT_TRUE(play->isPlaying());
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(play->missCount, 1);
    Tap(beside);
    EXPECT_EQ(play->missCount, 2);
    EXPECT_TRUE(play->isPlaying()) << "it has been said";
}

TEST_F(Lesson, CanBePaused) {
    StepUntil([this] { return IsStopped(); });
    const auto press = [](std::string_view button) {
        Scenes::Find<GameUI>()->object().Find(button)->Get<Button>()->onClick.Raise();
    };
    press("Screen/SafeArea/Pause");
    const Vector2 note = OnLine(Scenes::FindObject("tutorial-hand(Clone)")->position.x);
    Tap(note);
    EXPECT_TRUE(IsStopped()) << "the pause screen lies over the note";
    press("Screen/PauseScreen/Panel/Buttons/Play");
    Tap(note);
    EXPECT_TRUE(play->isPlaying());
}

TEST_F(Lesson, ForgetsAHintWhenAMakerJumpsAway) {
    StepUntil([this] { return IsStopped(); });
    play->SkipTime(5);
    Frame();
    EXPECT_TRUE(play->isPlaying());
}

}  // namespace
