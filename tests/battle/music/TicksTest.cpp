#include "battle/music/AnimationTempo.h"
#include "battle/music/AnimationTick.h"
#include "battle/music/ImageScaleTick.h"
#include "core/settings/SettingController.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "ui/AnimationClipTrigger.h"

using namespace game;

namespace {

TEST(Beat, LetsAnObjectPulse) {
    Game world;
    Object& icon = Object::Create("Icon");
    icon.scale = {2, 2, 1};
    auto& pulse = icon.Add<ImageScaleTick>();
    pulse.scale = {3, 3};
    pulse.time = 0.1f;
    world.Step();
    EXPECT_EQ(icon.scale, Vector3(2, 2, 1));
    pulse.Tick(120);
    world.Step(5, 0.02f);
    EXPECT_NEAR(icon.scale.x, 3, 0.001f);
    pulse.Tick(120);  // a beat comes early
    world.Step(1, 0.02f);
    EXPECT_LT(icon.scale.x, 2.5f);
    world.Step(10, 0.02f);
    EXPECT_EQ(icon.scale, Vector3(2, 2, 0));
}

constexpr auto lampMoves = R"(<AnimatorController>
    <state name="Still"/> <state name="Lit" on="flash"/> <state name="Big" on="Flash"/>
</AnimatorController>)";

TEST(Beat, FlashesOnlyForThoseWhoWantIt) {
    Game world({{"lamp.xml", lampMoves}});
    Object& lamp = Object::Create("Lamp");
    auto& animator = lamp.Add<Animator>();
    animator.controller = Resources::Load<AnimatorController>("lamp");
    auto& flash = lamp.Add<AnimationTick>();
    flash.animators = {nullptr, animator};
    flash.triggerName = "flash";
    world.Step();

    SettingController::SetFlashLightEnable(0);
    flash.Tick(120);
    world.Step(2);
    EXPECT_EQ(animator.StateName(), "Still");
    SettingController::SetFlashLightEnable(1);
    flash.Tick(120);
    world.Step(2);
    EXPECT_EQ(animator.StateName(), "Lit");
}

constexpr auto ride = R"(<AnimatorController>
    <state name="Ride" length="40"><object position="0: 0 0, 40: 40 0 Linear"/></state>
</AnimatorController>)";

TEST(Beat, AnimationsArriveWithIt) {
    Game world({{"ride.xml", ride}});
    Object& stage = Object::Create("Stage");
    auto& animator = stage.Add<Animator>();
    animator.controller = Resources::Load<AnimatorController>("ride");
    auto& tempo = stage.Add<AnimationTempo>();
    const auto beat = [&] {
        tempo.Tick(150);
        world.Step(20, 0.02f);
    };
    world.Step(15, 0.02f);  // the first beat finds it on its way
    for (int i = 0; i < 8; ++i) beat();
    EXPECT_NEAR(stage.position.x, 8, 0.1f);

    animator.speed = 0;  // a paused play
    const float place = stage.position.x;
    beat();
    EXPECT_EQ(stage.position.x, place);
}

TEST(ClipTrigger, PlaysAllOrSomeByChance) {
    Game world(
        {{"hop.xml",
          R"(<AnimatorController><state name="Hop" length="1"><object position="0 0, 0 5"/></state></AnimatorController>)"}});
    Object& stage = Object::Create("Stage");
    auto& trigger = stage.Add<AnimationClipTrigger>();
    trigger.animations.push_back(nullptr);
    for (int i = 0; i < 3; ++i) {
        auto& player = Object::Create("Dancer", &stage).Add<ClipPlayer>();
        player.clips = {Resources::Load<AnimationClip>("hop#Hop")};
        trigger.animations.push_back(player);
    }
    world.Step();
    const auto playAndCount = [&](int chosen) {
        trigger.numAnimationRandom = chosen;
        trigger.Trigger();
        int playing = 0;
        for (const auto& player : trigger.animations) {
            if (!player) continue;
            playing += player->IsPlaying();
            player->Stop();
        }
        return playing;
    };
    EXPECT_EQ(playAndCount(0), 3);
    EXPECT_EQ(playAndCount(9), 3);
    const int some = playAndCount(2);  // the empty entry may be one of them
    EXPECT_TRUE(some == 1 || some == 2);
}

}  // namespace
