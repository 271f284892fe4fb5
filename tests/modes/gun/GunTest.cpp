#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/window/Screen.h"
#include "modes/gun/GunController.h"
#include "tests/Game.h"

using namespace game;

namespace {

struct Gun : testing::Test {
    Gun() {
        game.Open("Range");
        game.Step();
    }
    void Touch(int finger, TouchPhase phase, float x) {  // as a share of the screen
        Input::FeedTouch(finger, phase, {x * static_cast<float>(Screen::Width()), 100});
        game.Step();
    }
    float Sight() const { return gun().gunSightTrans->position.x; }
    static GunController& gun() { return *GunController::ins; }

    Game game{{{"scenes/Range.xml", R"(<scene><object template="Prefabs/Guns/gun-1"/></scene>)"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(Gun, IsDraggedByHalfTheScreenFromOneSideToTheOther) {
    const struct {
        float limit, from, to, sight, yaw;
    } cases[] = {
        {3, 0.5f, 0.6f, 1.2f, -2.8f}, {3, 0, 0.5f, 3, 23},      {3, 0.5f, 0.25f, -3, -63},
        {2.5f, 0, 0.5f, 2.5f, 23},    {2.5f, 1, 0, -2.5f, -63},
    };
    for (const auto& c : cases) {
        gun().SetGunPosXConfig(-c.limit, c.limit);
        gun().gunSightTrans->position.x = 0;
        Touch(0, TouchPhase::Began, c.from);
        EXPECT_EQ(Sight(), 0) << "it waits for a movement";
        Touch(0, TouchPhase::Moved, c.to);
        EXPECT_NEAR(Sight(), c.sight, 0.01f) << c.from << " to " << c.to;
        EXPECT_NEAR(gun().gunTrans->rotation.y, c.yaw, 0.1f) << c.from << " to " << c.to;
        Touch(0, TouchPhase::Ended, c.to);
    }
}

TEST_F(Gun, ComesBackFromTheEdgeAsSoonAsTheFingerDoes) {
    Touch(0, TouchPhase::Began, 0.1f);
    Touch(0, TouchPhase::Moved, 0.9f);
    Touch(0, TouchPhase::Moved, 0.8f);
    EXPECT_NEAR(Sight(), 1.8f, 0.01f);
}

TEST_F(Gun, DoesNotJumpWhenAnotherFingerTakesOver) {
    Touch(0, TouchPhase::Began, 0.2f);
    Touch(1, TouchPhase::Began, 0.9f);
    Touch(0, TouchPhase::Ended, 0.2f);
    game.Step();
    EXPECT_EQ(Sight(), 0);
    Touch(1, TouchPhase::Moved, 0.8f);
    EXPECT_NEAR(Sight(), -1.2f, 0.01f);
}

TEST_F(Gun, IsDraggedOnFromWhereItHasDrifted) {
    Touch(0, TouchPhase::Began, 0.5f);
    for (int i = 0; i < 60; ++i) {
        gun().DriftTo(0.8f);
        game.Step();
    }
    EXPECT_NEAR(Sight(), 0.8f, 0.001f);
    Touch(0, TouchPhase::Moved, 0.6f);
    EXPECT_NEAR(Sight(), 2, 0.01f);
}

TEST_F(Gun, FiresUntilItIsStoppedAndRestsThen) {
    const auto isHeard = [&] { return gun().audioSource->IsPlaying(); };
    gun().PlayShotEffLoop();
    game.Step(90);
    EXPECT_TRUE(isHeard()) << "a single shot would have ended long ago";
    EXPECT_TRUE(gun().gunShotEff->IsPlaying());
    gun().StopShotEffLoop();
    game.Step(90);
    EXPECT_FALSE(isHeard());
    EXPECT_EQ(gun().crosshair->scale, Vector3(1));
    EXPECT_EQ(gun().gunTrans->rotation.x, gun().gunLocalEuler.x);

    SettingController::SetGunSFXOn(0);
    gun().PlayShotEff();
    game.Step();
    EXPECT_FALSE(isHeard());
    EXPECT_TRUE(gun().gunShotEff->IsPlaying());
}

}  // namespace
