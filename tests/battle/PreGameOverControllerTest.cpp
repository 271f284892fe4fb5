#include "battle/hud/PreGameOverController.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "tests/battle/SilentPlay.h"

using namespace game;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

class DeathReplay : public SilentPlayTest {
protected:
    DeathReplay()
        : SilentPlayTest({{"note.xml", R"(<object name="Note"><BoxBase icon="Icon"/>
                        <object name="Icon"><SpriteRenderer sprite="ui/star"/></object></object>)"}}) {
        play->boxSquarePrefab = Resources::Load<Template>("note");
        play->gameState = GameState::GAME_OVER;
        replay = Object::Create("Replay").Add<PreGameOverController>();
    }

    // What the replay shows, above the notes of the play.
    static std::vector<Vector3> Shown() {
        std::vector<Vector3> places;
        for (const auto* picture : Scenes::FindAll<SpriteRenderer>()) {
            if (picture->sortingOrder >= 100) places.push_back(picture->object().WorldPosition());
        }
        return places;
    }

    Ref<PreGameOverController> replay;
};

TEST_F(DeathReplay, ShowsWhatWasDoneWrongAndThenGoesOnOnce) {
    BoxBase& note = Instantiate(*play->boxSquarePrefab->Root().Get<BoxBase>(), play->boxsContainer.Get());
    note.lane = 1;
    note.object().position = {1.5f, -4, 0};
    note.object().SetActive(false);  // back in its pool
    struct Case {
        GameOverReason reason;
        BoxBase* note;
        std::vector<Vector3> shown;
        float seconds;  // slow ones take twice as long
    };
    using enum GameOverReason;
    const Case cases[] = {{MISS_NOTE, &note, {{1.5f, -3, 0}}, 2 * (0.2f + 0.8f) + 1}, {MISS_NOTE, nullptr, {}, 1},
                          {HURT_NOTE, &note, {{1.5f, -4, 0}}, 2 * 0.8f + 1},          {HURT_NOTE, nullptr, {}, 1},
                          {WRONG_NOTE, nullptr, {{1.5f, -3, 0}}, 2 * 0.8f + 1},       {OP_DAMAGE, &note, {}, 2.5f}};
    for (const auto& [reason, target, shown, seconds] : cases) {
        replay->gameOverReason = reason;
        replay->missNoteTarget = replay->touchNoteTarget = target;
        replay->wrongTouchedLane = 1;
        int ends = 0;
        replay->PreGameOver([&] { ++ends; });
        Wait(0.6f);
        EXPECT_EQ(Shown(), shown) << EnumName(reason);
        EXPECT_EQ(Time::Scale(), 0.5f);
        int frames = 37;
        for (; ends == 0 && frames < 600; ++frames) game.Step();
        EXPECT_THAT(frames / 60.0f, FloatNear(seconds, 0.4f)) << EnumName(reason);
        EXPECT_THAT(Shown(), IsEmpty());
        EXPECT_EQ(Time::Scale(), 1);
        Wait(3);
        EXPECT_EQ(ends, 1);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(DeathReplay, EndsWithATapUnlessThatWasMeantForANote) {
    BoxBase& note = Instantiate(*play->boxSquarePrefab->Root().Get<BoxBase>(), play->boxsContainer.Get());
    replay->gameOverReason = GameOverReason::HURT_NOTE;
    replay->touchNoteTarget = note;
    int ends = 0;
    Input::FeedTouch(0, TouchPhase::Began, {100, 200});  // still holds a note
    game.Step();
    replay->PreGameOver([&] { ++ends; });
    const auto tap = [&] {
        Input::FeedTouch(1, TouchPhase::Began, {360, 200});
        Input::FeedTouch(1, TouchPhase::Ended, {360, 200});
        game.Step(3);
    };
    Wait(0.2f);
    tap();
    EXPECT_EQ(ends, 0);
    Wait(0.7f);
    EXPECT_EQ(Shown().size(), 1);
    tap();
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(Time::Scale(), 1);
    Wait(3);
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(DeathReplay, BlamesTheOpponentForTheDamageOfItsNotes) {
    BoxBase& note = Instantiate(*play->boxSquarePrefab->Root().Get<BoxBase>());
    note.isOpponent = true;
    stage->enemyDamage = 1;
    replay->gameOverReason = GameOverReason::MISS_NOTE;  // an earlier one, which may be another note by now
    play->HandleTouchSuccessNote(note);
    EXPECT_EQ(replay->gameOverReason, GameOverReason::OP_DAMAGE);
}

TEST_F(DeathReplay, LeavesNoSlowMotionBehind) {
    replay->PreGameOver({});
    EXPECT_EQ(Time::Scale(), 0.5f);
    Open();
    EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
