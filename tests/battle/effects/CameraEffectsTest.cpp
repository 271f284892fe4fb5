#include "battle/effects/CameraFollow.h"
#include "battle/effects/CameraShake.h"
#include "battle/effects/ECCameraShake.h"
#include "battle/effects/ShakeRandom.h"
#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;

namespace {

float Away(const Object& object, Vector3 place) { return glm::length(object.position - place); }

TEST(Cameras, ShakeAndComeToRestWhereTheyStood) {
    const Vector3 place(1, 2, -10);
    Game world;
    Object& camera = Object::Create("Camera");
    camera.SetActive(false);
    camera.position = place;
    camera.Add<CameraShake>().camTransform = camera;
    camera.SetActive(true);
    world.Step();

    camera.Get<CameraShake>()->Shake(1);
    world.Step(20);
    EXPECT_GT(Away(camera, place), 0);
    EXPECT_LT(Away(camera, place), 0.7f);
    world.Step(45);
    EXPECT_EQ(camera.position, place);
}

TEST(Cameras, StandStraightWhenTheirShakingIsCutOff) {
    const Vector3 place(1, 2, -10);
    Game world;
    Object &camera = Object::Create("Camera"), &shaker = Object::Create("Stage");
    camera.position = place;
    shaker.SetActive(false);
    shaker.Add<CameraShake>().camTransform = camera;
    shaker.Add<ECCameraShake>().camTransform = camera;
    shaker.SetActive(true);
    shaker.Get<CameraShake>()->Shake(1);
    world.Step(5);
    shaker.DestroyNow();
    EXPECT_EQ(camera.position, place);
}

TEST(Cameras, StandStillInAPauseAndMayBeGone) {
    Game world;
    Object &camera = Object::Create("Camera"), &shaker = Object::Create("Stage");
    shaker.SetActive(false);
    shaker.Add<CameraShake>().camTransform = camera;
    auto& together = shaker.Add<ECCameraShake>();
    together.camTransform = Object::Create("Other");
    shaker.SetActive(true);
    shaker.Get<CameraShake>()->Shake(1);
    Object::Create("Effect").Add<ECCameraShakeCaller>().ProjectileShakeDuration = 1;
    world.Step(3);
    const Vector3 first = camera.position, second = together.camTransform->position;
    EXPECT_NE(second, Vector3(0));
    Time::SetScale(0);
    world.Step(3);
    EXPECT_EQ(camera.position, first);
    EXPECT_EQ(together.camTransform->position, second);
    Time::SetScale(1);
    together.camTransform->DestroyNow();
    world.Step();
    shaker.SetActive(false);
    shaker.SetActive(true);
    world.Step();
}

TEST(Cameras, ShakeTogetherWhenAnEffectAppears) {
    const Vector3 place(1, 2, -10);
    Game world;
    Object &first = Object::Create("First"), &second = Object::Create("Second");
    for (Object* camera : {&first, &second}) {
        camera->position = place;
        camera->Add<ECCameraShake>();
    }
    world.Step(30);
    EXPECT_EQ(first.position, place);

    auto& caller = Object::Create("Effect").Add<ECCameraShakeCaller>();
    caller.ProjectileShakeDuration = 1;
    caller.ProjectileShakeAmount = 1;
    world.Step(5);
    EXPECT_GT(Away(first, place), 0);
    EXPECT_GT(Away(second, place), 0);
    world.Step(60);
    EXPECT_EQ(first.position, place);
    EXPECT_EQ(second.position, place);
}

TEST(Things, WobbleAfterPausesOfTheSameLength) {
    Game world;
    Object& sign = Object::Create("Sign");
    sign.SetActive(false);
    auto& shake = sign.Add<ShakeRandom>();
    shake.minTime = shake.maxTime = 2;
    sign.SetActive(true);
    for (int round = 0; round < 2; ++round) {
        world.Step(19, 0.1f);
        EXPECT_EQ(sign.rotation.z, 0);
        world.Step(5, 0.1f);
        EXPECT_NE(sign.rotation.z, 0);
        world.Step(6, 0.1f);
    }
    shake.DestroyNow();
    const Vector3 left = sign.rotation;
    world.Step(30, 0.1f);
    EXPECT_EQ(sign.rotation, left);
}

TEST(Cameras, FollowAtTheirDistance) {
    Game world;
    Object &runner = Object::Create("Runner"), &camera = Object::Create("Camera");
    camera.position = {0, 1, -10};
    camera.SetActive(false);
    camera.Add<CameraFollow>().target = runner;
    camera.SetActive(true);
    runner.position = {5, 0, 0};
    world.Step(10);
    EXPECT_GT(camera.position.x, 0);
    EXPECT_LT(camera.position.x, 5);
    world.Step(300);
    EXPECT_NEAR(camera.position.x, 5, 0.01f);
    EXPECT_NEAR(camera.position.y, 1, 0.01f);
}

}  // namespace
