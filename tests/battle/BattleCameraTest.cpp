/*
 * Tries the battle camera in a silent play: how it shakes, zooms, and turns to singers and
 * objects. To look at something, the camera moves the background the opposite way, so the tests
 * read the position of the background or expect the target at the world's origin. Zooms show in
 * the scale of the stage and in the camera's orthographic size. Most changes take time, so a test
 * gives an order, waits, and then looks; where it looks without waiting, the change must come at
 * once.
 */
#include "engine/window/Screen.h"
#include "tests/battle/SilentPlay.h"

using namespace game;

namespace {

class BattleCameraTest : public SilentPlayTest {
protected:
    float StageX() const { return play->background->position.x; }

    // The base class is built first, so play is already there when this is set.
    BattleCamera* camera = play->mainCamera.Get();
};

TEST_F(BattleCameraTest, ComesToRestAfterEveryShake) {
    Object& eye = camera->object();
    // Away from zero, so that coming back to this place differs from being reset to the origin.
    eye.position = {1, 2, -10};
    for (int i = 0; i < 3; ++i) {
        // Each shake begins while the one before is still running. If it took the shaken place for
        // its place of rest, the errors would add up. The blanks differ on purpose within the two
        // texts, as both forms must be read.
        camera->ScreenShake("0.5, 1", " 0.5 ,1", true, true, true);
        game.Step(7);
        EXPECT_NE(eye.position, Vector3(1, 2, -10));
    }
    camera->SetMapZoom(0.5f, 0.1f);  // in the middle of it
    Wait(1);
    EXPECT_EQ(eye.position, Vector3(1, 2, -10));
    EXPECT_EQ(eye.rotation, Vector3(0));
    EXPECT_EQ(eye.scale, Vector3(1));
    EXPECT_EQ(stage->object().position, Vector3(0));
    EXPECT_EQ(stage->object().scale, Vector3(1.5f));
    camera->ScreenShake("0.5, 1", "0.5, 1", true, true, true);
    game.Step(7);
    play->PauseGame();
    // No frame has passed since the pause began, so PauseGame itself must put everything back.
    EXPECT_EQ(eye.position, Vector3(1, 2, -10)) << "nothing shakes in a pause";
    EXPECT_EQ(stage->object().rotation, Vector3(0));
    camera->ScreenShakePosition("0.5", "");
    game.Step(3);
    EXPECT_EQ(stage->object().position, Vector3(0)) << "without a strength there is none";
}

TEST_F(BattleCameraTest, TurnsToWhoSings) {
    camera->FocusCharacter(stage->myPlayer.Get());  // at 3, with the other one on his left
    Wait(0.5f);
    // Without a point of its own to look at, a singer at 3 is shown from 2, one step towards the
    // other, so the background goes to -2.
    EXPECT_FLOAT_EQ(StageX(), -2);
    camera->FocusCharacter(stage->opPlayer.Get());
    Wait(0.5f);
    EXPECT_FLOAT_EQ(StageX(), 1);
    camera->LockFocusCharacter();
    camera->FocusCharacter(stage->myPlayer.Get());
    Wait(0.5f);
    // The lock brings the view back to the middle, and the singer asked for meanwhile doesn't
    // replace the focused one.
    EXPECT_FLOAT_EQ(StageX(), 0);
    EXPECT_EQ(camera->focusedCharacter, stage->opPlayer);

    camera->UnlockFocusCharacter();
    // With such a point the camera aims at it exactly: 2 above a singer at 3 gives -3 and -2.
    stage->myPlayer->focusCameraTranform = Object::Create("Face", &stage->myPlayer->object());
    stage->myPlayer->focusCameraTranform->position.y = 2;
    camera->FocusCharacter(stage->myPlayer.Get());
    Wait(0.5f);
    EXPECT_EQ(play->background->position, Vector3(-3, -2, 0));
}

TEST_F(BattleCameraTest, TurnsFromSingerToSingerAtMostOnceASecond) {
    auto& note = Object::Create("Note").Add<BoxBase>();
    const auto turn = [&](bool isOpponent) {
        note.isOpponent = isOpponent;
        camera->CheckFocusCharacterChange(note);
        return camera->focusedCharacter;
    };
    Wait(1);
    EXPECT_EQ(turn(true), stage->opPlayer);
    Wait(0.5f);
    // Only half a second after the last turn, so the camera stays with the opponent. The same
    // request succeeds half a second later.
    EXPECT_EQ(turn(false), stage->opPlayer);
    Wait(0.5f);
    EXPECT_EQ(turn(false), stage->myPlayer);
}

TEST_F(BattleCameraTest, FollowsAnObjectForAWhile) {
    Object& ball = Object::Create("Ball", &stage->object());
    ball.position = {4, 1, 0};
    camera->SetTimeCameraFocusObject(1);
    camera->FocusObject(&ball);
    Wait(0.6f);
    ball.position = {5, 3, 0};
    game.Step();
    EXPECT_EQ(ball.WorldPosition(), Vector3(0));
    // About 0.6 of the 1 second has passed, and nine frames more don't use it up, so the ball
    // still has the camera.
    camera->FocusCharacter(stage->myPlayer.Get());
    game.Step(9);
    EXPECT_EQ(ball.WorldPosition(), Vector3(0)) << "singers wait";
    Wait(1.5f);
    // The singer who was turned down isn't made up for later, or the background would be at -2.
    EXPECT_EQ(play->background->position, Vector3(0));

    camera->FocusObject(&ball);  // and one that disappears frees the camera, too
    Wait(0.2f);
    ball.Destroy();
    Wait(1);
    camera->FocusCharacter(stage->myPlayer.Get());
    Wait(0.5f);
    EXPECT_FLOAT_EQ(StageX(), -2);
}

TEST_F(BattleCameraTest, ZoomsInOnceBeforeTheSong) {
    const auto size = [&] { return camera->orthographicSize; };
    play->StartRoutine(camera->PlayIntroZoom(0.5f));
    EXPECT_FLOAT_EQ(size(), 5 / 1.4f);
    // The size was already changed when StartRoutine returned. A second intro must leave it at 5
    // from the start.
    Wait(1.3f);
    EXPECT_FLOAT_EQ(size(), 5);
    play->StartRoutine(camera->PlayIntroZoom(0.5f));
    EXPECT_FLOAT_EQ(size(), 5);
}

TEST_F(BattleCameraTest, ASingerStaysInTheMiddleWhenTheScreenGetsAnotherShape) {
    stage->myPlayer->focusCameraTranform = Object::Create("Face", &stage->myPlayer->object());
    const auto faceX = [&] { return stage->myPlayer->focusCameraTranform->WorldPosition().x; };
    camera->FocusCharacter(stage->myPlayer.Get());
    // The screen turns while the camera is still moving, so the rest of the way must lead to a
    // target that fits the new shape.
    game.Step(10);  // on the way
    Screen::SetOrientation(Orientation::LandscapeLeft);
    EXPECT_TRUE(camera->HasNewShape());
    camera->FitWidth(3.2f);
    Wait(0.5f);
    EXPECT_NEAR(faceX(), 0, 0.001f);
    Screen::SetOrientation(Orientation::Portrait);
    // This time the camera has arrived, and FitWidth must keep the singer in the middle without a
    // frame in between. It also settles HasNewShape.
    camera->FitWidth(3.2f);  // and there
    EXPECT_NEAR(faceX(), 0, 0.001f);
    EXPECT_FALSE(camera->HasNewShape());
}

TEST_F(BattleCameraTest, ShowsTheSameSingerTwiceAtTheSamePlace) {
    stage->myPlayer->focusCameraTranform = Object::Create("Face", &stage->myPlayer->object());
    stage->myPlayer->focusCameraTranform->position.y = 2;
    // The face moves along with the background. A target taken from its present place without
    // allowing for that would be right the first time and wrong the second.
    for (int i = 0; i < 3; ++i) {
        camera->FocusCharacter(stage->myPlayer.Get());
        Wait(0.5f);
        EXPECT_NEAR(play->background->position.y, -2, 0.001f) << i;
    }
}

TEST_F(BattleCameraTest, AModeChoosesWhatItShowsOfASinger) {
    Object& feet = Object::Create("Feet", &stage->myPlayer->object());
    feet.position.y = -1.5f;
    stage->myPlayer->footTranform = feet;
    stage->myPlayer->object().position.y = 0.5f;
    // The singer stands at 0.5 and the feet 1.5 lower, at -1. The background takes the opposite: 1
    // for the feet, -0.5 for the centre, and 0 when the height of the singer is ignored.
    const struct {
        FocusHeight height;
        float y;
    } cases[] = {{FocusHeight::Feet, 1}, {FocusHeight::Centre, -0.5f}, {FocusHeight::Stage, 0}};
    for (const auto& [height, y] : cases) {
        camera->focusHeight = height;
        camera->FocusCharacter(stage->myPlayer.Get());
        Wait(0.5f);
        EXPECT_NEAR(play->background->position.y, y, 0.001f) << EnumName(height);
    }
    // With both switched off, neither call may move the view or change the focused singer.
    camera->canFocusCharacter = camera->canFocusObject = false;
    camera->FocusCharacter(stage->opPlayer.Get());
    camera->FocusObject(&feet);
    Wait(0.5f);
    EXPECT_FLOAT_EQ(StageX(), -2);
    EXPECT_EQ(camera->focusedCharacter, stage->myPlayer);
}

TEST_F(BattleCameraTest, TheSongBeginsWithoutTheZoomOfAnIntroThatWasCutOff) {
    camera->stageScale = 2;  // that of a mode
    camera->UseStage(*stage);
    // The zoom is added to 1 and multiplied by the scale of the mode: 2 * 1.5 = 3. ResetZoom must
    // go back to 2, not to 1.
    camera->SetMapZoom(0.5f, 0);
    camera->SetCameraZoom(1, 0);
    EXPECT_EQ(stage->object().scale, Vector3(3));
    camera->ResetZoom();
    Wait(0.5f);
    EXPECT_EQ(stage->object().scale, Vector3(2));
    EXPECT_FLOAT_EQ(camera->orthographicSize, 5);
}

}  // namespace
