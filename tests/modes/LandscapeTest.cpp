/*
 * Plays the landscape modes and checks which touches count for a lane, which of the two rows
 * stands out, where targets and tappable things lie, and how the screen turns between scenes. Most
 * tests start a play through WholePlay, feed input, step the game by hand and then look at the
 * objects. Places are given in world units and turned into screen positions by the camera of the
 * play. The choice of the row lies in LevelController, and has to be made before the scene of the
 * game is opened.
 */
#include "battle/hud/TapAreaController.h"
#include "battle/notes/OnTapSprite.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/physics/Collider.h"
#include "engine/storage/Resources.h"
#include "engine/window/Screen.h"
#include "menus/home/ModeSelectController.h"
#include "modes/landscape/LandscapeGameController.h"
#include "modes/landscape/SelectTapAreaControlMode.h"
#include "modes/landscape/TapAreaGroupButton.h"
#include "tests/WholePlay.h"
#include "ui/Dialog.h"
#include "ui/SceneLoading.h"

using namespace game;

namespace {

class Landscape : public WholePlay {
protected:
    // Once the player has something to do.
    void StartWith(GameMode mode, bool isFirstRow) {
        // Start opens a play before the row is chosen. The scene is therefore opened once more,
        // and play has to be fetched again, since the old one belonged to the scene that was left.
        Start(mode);
        LevelController::ins->isSelectTapArea1 = isFirstRow;
        game.Open(LevelController::GetSceneGameName());
        play = GameController::THIS;
        TakeStarsAway();
        StepUntil([&] { return play->isPlaying() && play->musicController->GetCurrentTimePlay() > 7; });
    }
    // Asked anew at each call, so it also holds after the screen has been turned. Lanes count from
    // 0.
    float X(int lane) const { return play->GetDefaultBoxPos(false, 0)[static_cast<std::size_t>(lane)]->position.x; }
    void Tap(float x, float y) {
        // The finger stays down for two steps, and the step after the lift lets the game take note
        // of it before the next tap.
        Input::FeedTouch(9, TouchPhase::Began, play->mainCamera->WorldToScreen({x, y, 0}));
        game.Step(2);
        Input::FeedTouch(9, TouchPhase::Ended, {});
        game.Step();
    }
};

TEST_F(Landscape, AFingerPlaysTheLaneThatItIsOn) {
    for (const GameMode mode : {GameMode::FreePlayLandscape, GameMode::FreePlayNoteUpLandscape}) {
        for (const bool isFirstRow : {true, false}) {
            SCOPED_TRACE(testing::Message() << EnumName(mode) << isFirstRow);
            StartWith(mode, isFirstRow);
            const auto isWrong = [&](float x, float y) {
                // A tap is judged by whether the count of misses grows within the three steps of
                // Tap, so no other note may be missed in that time.
                const int before = play->missCount;
                Tap(x, y);
                return play->missCount > before;
            };
            // The player is still to sing a note in the last lane, and nothing in the others.
            EXPECT_TRUE(isWrong(X(1) + 0.5f, -2));
            // Together with the check at 0.85 this encloses the left edge of the first lane: 0.7
            // beside its middle still counts, 0.85 no longer does.
            EXPECT_TRUE(isWrong(X(0) - 0.7f, -5));
            EXPECT_FALSE(isWrong(X(0) - 0.85f, -2)) << "beside all lanes";
            EXPECT_FALSE(isWrong(X(1), 1)) << "that is no place for thumbs";
            EXPECT_FALSE(isWrong(isFirstRow ? 0.0f : 6.0f, -2)) << "the row of the opponent";
        }
    }
}

TEST_F(Landscape, OnlyTheChosenRowStandsOut) {
    SettingController::SetTapAreaTransparentEnabled(0);
    for (const bool isFirstRow : {true, false}) {
        StartWith(GameMode::FreePlayLandscape, isFirstRow);
        // The choice decides which controller is the player's, so both rounds make the same checks
        // with the roles exchanged.
        const auto& mine = isFirstRow ? play->tapAreaController : play->tapAreaController2;
        const auto& other = isFirstRow ? play->tapAreaController2 : play->tapAreaController;
        EXPECT_EQ(mine->sNotesLayer1[0]->color.a, 1);
        EXPECT_EQ(other->sNotesLayer1[0]->color.a, 0.5f);
        EXPECT_TRUE(mine->sNotesLayer2[0]->IsEnabled());
        EXPECT_FALSE(other->sNotesLayer2[0]->IsEnabled());
        EXPECT_EQ(mine->object().position.y, other->object().position.y);
        const auto& hands = *TapAreaGroupButton::ins;
        // The light must be off beforehand, or its being on below would prove nothing about the
        // finger.
        EXPECT_FALSE(hands.lights[2]->IsActive());
        Input::FeedTouch(9, TouchPhase::Began, play->mainCamera->WorldToScreen({X(2), -2, 0}));
        game.Step();
        EXPECT_TRUE(hands.lights[2]->IsActiveInHierarchy()) << "below the finger";
        EXPECT_FALSE(hands.lights[1]->IsActive());
        // The finger is still down here, and would otherwise reach into the play of the next
        // round.
        Input::CancelAll();
    }
}

TEST_F(Landscape, TargetsStandInTheirLanesOnEveryScreen) {
    Start(GameMode::FreePlayLandscape);
    for (const auto orientation : {Orientation::Portrait, Orientation::LandscapeLeft}) {
        Screen::SetOrientation(orientation);
        game.Step(2);
        const auto place = [](const TapAreaController& row, const char* lane) {
            return row.object().Find(lane)->position.x;
        };
        // X follows the lanes of the notes, so target and notes are compared with each other and
        // not with a fixed number. They must be exactly equal.
        EXPECT_EQ(place(*play->tapAreaController, "Lane0"), X(0));
        EXPECT_EQ(place(*play->tapAreaController, "Lane3"), X(3));
        EXPECT_EQ(place(*play->tapAreaController2, "Lane1"), -0.8f);
    }
}

// The stage is seen through a window, which must not cut off what is said on it.
TEST_F(Landscape, WhatIsSaidBeforeTheSongCanBeRead) {
    // Set before the scene opens, as the words come at the start, outside the story.
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    game.Open("GameLandscape");
    const auto countDarkPixels = [](const Object& words) {
        const Rect area = words.LocalRect();
        // The corner has a fourth component of 1 and is moved and scaled, the size below has 0 and
        // is only scaled. With a scale of 2 and a shift of 10, a corner at 3 comes to 16 and a
        // width of 5 to 10.
        const Vector2 corner(words.ToWorld() * Vector4(area.x, area.y, 0, 1));
        const Vector2 size(words.ToWorld() * Vector4(area.width, area.height, 0, 0));
        const Pixels paper = Picture::Capture({corner.x, corner.y, size.x, size.y});
        int dark = 0;
        for (int x = 0; x < paper.width; ++x) {
            // Red alone decides what is dark, which suits dark letters on light paper.
            for (int y = 0; y < paper.height; ++y) dark += paper.At(x, y).r < 0.5f;
        }
        return dark;
    };
    // An assertion, because the lines below use the dialog without asking whether it exists.
    ASSERT_TRUE(game.StepUntil([] { return Scenes::Find<Dialog>() != nullptr; }));
    game.Step(120);
    EXPECT_GT(countDarkPixels(Scenes::Find<Dialog>()->dialogText->object()), 100);
}

// What can be tapped on a stage would take the fingers from the notes.
TEST_F(Landscape, NothingToTapLiesOnTheTargets) {
    // The signs are added to the loaded template before Start, so the stage of the play comes with
    // them. One hangs low, among the targets, the other well above.
    const auto stage = Resources::Load<Template>("maps/tutorial");
    for (const float y : {-4.0f, 1.0f}) {
        Object& sign = Object::Create("Sign");
        sign.position = {0, y, 0};
        sign.Add<Collider>();
        sign.Add<OnTapSprite>();
        sign.SetParent(&stage->Root());
    }
    Start(GameMode::FreePlayLandscape);
    game.Step(60);  // until the targets are there
    const auto signs = play->mapData->object().GetAllInChildren<OnTapSprite>();
    const auto above = [&](std::size_t i) {
        // Measured from the lower edge of the sign to the height of the row of targets, so a
        // positive number means that the sign is clear of their middle.
        return signs[i]->object().Get<Collider>()->WorldBounds().y - play->tTapArea->position.y;
    };
    ASSERT_EQ(signs.size(), 2u);
    // The low sign must have been lifted to a fixed distance, while the high one only has to be
    // far enough away.
    EXPECT_NEAR(above(0), 0.9f, 0.001f);
    EXPECT_GT(above(1), 2);
}

TEST_F(Landscape, TheStageIsNotSeenOnTheScreenThatIsTurnedBackForTheResult) {
    Start(GameMode::FreePlayLandscape);
    play->gameOver();
    EXPECT_EQ(Screen::GetOrientation(), Orientation::Portrait);
    EXPECT_TRUE(SceneLoading::IsShown());
    // The reference to the play becomes empty once its scene is gone, and until then the loading
    // screen has to hide the stage.
    ASSERT_TRUE(game.StepUntil([&] { return !play; }));
    EXPECT_TRUE(game.StepUntil([] { return !SceneLoading::IsShown(); })) << "the result is";
}

// From the card to the play, and back to where the song was chosen.
TEST_F(Landscape, ThePlayerIsAskedHowThePhoneIsHeld) {
    game.Open("ModeSelect4");
    game.Step(5);
    ModeSelectController::ins->OnClickFreePlayLandscape();
    game.Step(5);
    auto& row = *Scenes::Find<GameLandscapeSongUI>();
    const auto& popup = *SelectTapAreaControlMode::ins;
    row.Play();
    game.Step(5);
    ASSERT_TRUE(popup.container->IsActive());
    // The question comes before any loading: the scene is still that of the menu.
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");

    // The event is raised directly, so this checks what a button does and not whether a finger
    // reaches it.
    const auto press = [&](const char* path) { popup.object().Find(path)->Get<Button>()->onClick.Raise(); };
    press("Container/Opening/Panel/Fingers/Picture");
    // The picture of the fingers stands for the second row: its image gets the plain colour and
    // the first one the disabled colour.
    EXPECT_FALSE(LevelController::ins->isSelectTapArea1);
    EXPECT_EQ(popup.left2->color, Color());
    EXPECT_EQ(popup.left1->color, popup.disabledColor);
    press("Container/Opening/Panel/Play");
    game.StepUntil([] { return GameController::THIS && GameController::THIS->isPlaying(); });
    EXPECT_EQ(Scenes::ActiveName(), "GameLandscape");
    EXPECT_EQ(Screen::GetOrientation(), Orientation::LandscapeLeft);

    GameController::THIS->GoToHome();
    game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; });
    game.Step(5);
    EXPECT_EQ(Screen::GetOrientation(), Orientation::Portrait);
    EXPECT_TRUE(Scenes::Find<GameLandscapeSongUI>()) << "the list of songs is open again";
    // The popup is looked up again, because the one from above belonged to the scene that was left
    // for the game.
    EXPECT_NE(SelectTapAreaControlMode::ins->left1->color, Color()) << "the answer stands";
}

}  // namespace
