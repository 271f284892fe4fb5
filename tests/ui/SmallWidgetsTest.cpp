/*
 * Checks three small components on their own: a warning that comes up with its latest message, a
 * spinner that follows the scaled time and an object that stays hidden once its panel was closed.
 */
#include "engine/time/Time.h"
#include "tests/Game.h"
#include "ui/HideOnDisable.h"
#include "ui/SomethingWentWrong.h"
#include "ui/Spinner.h"

using namespace game;

namespace {

struct SmallWidgets : testing::Test {
    Game game;
};

TEST_F(SmallWidgets, WarningIsShownWithItsNewestMessage) {
    auto& warning = Object::Create("Warning").Add<SomethingWentWrong>();
    warning.txtContent = Object::Create("Text", &warning.object()).Add<Text>();
    // Hidden first, so that the first round sees ShowWarning bring it up. In the second it is
    // already open and only the text has to change.
    warning.Hide();
    for (const char* message : {"Clear the first week", "Could not load"}) {
        warning.ShowWarning(message);
        EXPECT_TRUE(warning.object().IsActive());
        EXPECT_EQ(warning.txtContent->text, message);
    }
}

TEST_F(SmallWidgets, SpinnerTurnsWithTheGameTime) {
    auto& spinner = Object::Create("Busy").Add<Spinner>();
    spinner.Progress = Object::Create("Wheel", &spinner.object());
    game.Step(18, 0.1f);
    // 18 steps of 0.1 seconds make 1.8 seconds, in which 100 degrees a second give 180.
    EXPECT_NEAR(spinner.Progress->rotation.z, 180, 0.1f);
    Time::SetScale(0);
    game.Step(18, 0.1f);
    EXPECT_NEAR(spinner.Progress->rotation.z, 180, 0.1f);
    Time::SetScale(1);
}

TEST_F(SmallWidgets, WhatHidesOnDisableStaysHiddenWhenItsPanelOpensAgain) {
    Object& panel = Object::Create("Panel");
    Object& hint = Object::Create("Hint", &panel);
    hint.Add<HideOnDisable>();
    // Closing the panel disables the hint, which then switches itself off, so opening the panel
    // again is not enough to bring it back. Activating the hint itself is.
    panel.SetActive(false);
    panel.SetActive(true);
    EXPECT_FALSE(hint.IsActive());
    hint.SetActive(true);
    EXPECT_TRUE(hint.IsActive());
}

}  // namespace
