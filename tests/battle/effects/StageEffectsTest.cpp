// What decorates a stage while a song is played.
#include "battle/effects/EchoFX.h"
#include "battle/effects/ParallaxBackground.h"
#include "battle/effects/SpectrumEffects.h"
#include "battle/effects/Star.h"
#include "core/settings/SettingController.h"
#include "engine/animation/Animator.h"
#include "engine/animation/PosedFigure.h"
#include "engine/physics/Collider.h"
#include "engine/sound/AudioProcessor.h"
#include "engine/storage/Resources.h"
#include "tests/battle/Play.h"

using namespace game;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

struct Echoes : testing::Test {
    Game game{
        {{"wave.svg",
          R"(<svg width="40" height="40"><g id="Arm" data-joint="20 20"><rect width="40" height="9"/></g></svg>)"},
         {"wave.xml", R"(<AnimatorController figure="wave">
                    <state name="Wave" length="4" loops="true"><Arm turn="0: 0 Linear, 4: 360 Linear"/></state>
                </AnimatorController>)"}}};
    Object& stage = Object::Create("stage");
    Object& singer = Object::Create("singer", &stage);
    SpriteRenderer& picture = singer.Add<SpriteRenderer>();
    EchoFX& trail = singer.Add<EchoFX>();  // on the subject itself

    Echoes() {
        trail.subject = singer;
        trail.timeBtwSpawns = 0.5f;
        trail.timeExist = 1;
        trail.colorChange = {0, 1, 1, 0.5f};
        picture.sortingOrder = 7;
    }
    void Step(int frames) { game.Step(frames, 0.25f); }
    std::vector<SpriteRenderer*> All() const {
        std::vector<SpriteRenderer*> all = stage.GetAllInChildren<SpriteRenderer>();
        std::erase(all, &picture);
        return all;
    }
};

TEST_F(Echoes, StayBehindAndFade) {
    Step(2);
    EXPECT_TRUE(All().empty()) << "the time has to be exceeded";
    singer.position = {3, 0, 0};
    Step(1);
    ASSERT_EQ(All().size(), 1u);
    const Ref<SpriteRenderer> first = All().front();
    EXPECT_EQ(first->sortingOrder, 6);
    EXPECT_FALSE(first->object().Get<EchoFX>()) << "else it would have echoes of its own";

    singer.position = {5, 0, 0};
    Step(2);
    EXPECT_EQ(first->object().position.x, 3);
    EXPECT_NEAR(first->color.a, 0.25f, 0.13f);

    Step(40);
    const std::size_t count = stage.GetAllInChildren<SpriteRenderer>(Search::IncludeInactive).size();
    Step(40);
    EXPECT_EQ(stage.GetAllInChildren<SpriteRenderer>(Search::IncludeInactive).size(), count) << "they are used again";
    EXPECT_LE(count, 4u);

    trail.SetEnabled(false);
    Step(5);
    EXPECT_TRUE(All().empty());
}

TEST_F(Echoes, GlowOnlyForThoseWhoWantFlashingLights) {
    for (const auto [blend, lights, areSeen] :
         {std::tuple(Blend::Add, 0, false), {Blend::Alpha, 0, true}, {Blend::Add, 1, true}}) {
        trail.blend = blend;
        SettingController::SetFlashLightEnable(lights);
        Step(10);
        EXPECT_EQ(!All().empty(), areSeen);
    }
}

TEST_F(Echoes, OfAFigureKeepThePoseOfTheirMoment) {
    singer.Add<Animator>().controller = Resources::Load<AnimatorController>("wave");
    const auto turn = [](const SpriteRenderer& shown) {
        return std::dynamic_pointer_cast<PosedFigure>(shown.sprite)->Find("Arm")->turn;
    };
    Step(3);
    ASSERT_EQ(All().size(), 1u);
    const float then = turn(*All().front());
    Step(1);
    EXPECT_EQ(turn(*All().front()), then);
    EXPECT_NE(turn(picture), then);
}

TEST(ParallaxBackground, GoesItsShareOfTheWayWhateverTheFrames) {
    Game game;
    Play& play = Play::OnStage();
    play.background = Object::Create("background");
    Object& sky = Object::Create("sky", play.background.Get());
    sky.Add<ParallaxBackground>().SetValue(-0.5f);
    game.Step();
    for (const float seconds : {0.01f, 0.2f, 0.004f, 0.05f}) {
        play.background->position += Vector3(1, -2, 0);
        game.Step(1, seconds);
    }
    EXPECT_NEAR(sky.WorldPosition().x, 2, 0.001f);
    EXPECT_NEAR(sky.WorldPosition().y, -4, 0.001f);
}

TEST(SpectrumEffects, MoveAsManyBarsAsThereAre) {
    Game game;
    auto& ears = Object::Create("ears").Add<AudioProcessor>();
    auto& bars = Object::Create("bars").Add<SpectrumEffects>();
    bars.height = 11;
    bars.width = 2;
    for (int i = 0; i < 2; ++i) bars.cubeList.emplace_back(Object::Create("bar"));
    game.Step();
    const std::vector<float> bands{1, 0, 1};
    ears.onSpectrum.Raise(bands);
    EXPECT_EQ(bars.cubeList[0]->scale, (Vector3{2, 3, 2}));
    EXPECT_EQ(bars.cubeList[1]->scale, (Vector3{2, 0.8f, 2}));
}

TEST(Star, IsCollectedByThePlayerOnly) {
    Game game{{{"glow.xml", "<object name='glow'/>"}}};
    const auto touch = [&](const std::string& tag) {
        const Ref<Star> star = Object::Create("star").Add<Star>();
        star->collectedEffect = Resources::Load<Template>("glow");
        for (Object* each : {&star->object(), &Object::Create(tag)}) {
            auto& collider = each->Add<Collider>();
            collider.shape = ColliderShape::Sphere;
            collider.isTrigger = each == &star->object();
            each->tag = tag;
        }
        game.Step(2, 0.02f);
        const bool isCollected = !star;
        if (star) star->object().DestroyNow();
        return isCollected;
    };
    EXPECT_FALSE(touch("Enemy"));
    EXPECT_TRUE(touch("Player"));
    const Ref<Object> glow = Scenes::FindObject("glow(Clone)");
    ASSERT_TRUE(glow);
    EXPECT_EQ(glow->rotation.x, -90);
    game.Step(31, 0.1f);
    EXPECT_FALSE(glow);
}

}  // namespace
