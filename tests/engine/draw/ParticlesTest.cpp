#include "engine/draw/Particles.h"

#include "engine/base/Random.h"
#include "engine/draw/Picture.h"
#include "tests/engine/World.h"

using namespace engine;

namespace {

const World::Files splash = {{"scenes/S.xml", R"(<scene>
    <object name="Camera"><Camera/></object>
    <object name="Splash"><Particles autoPlay="false" burst="30" lifetime="0.5" variety="0.2" size="1"/>
        <object name="Sparks"><Particles autoPlay="false" burst="0" rate="100" duration="0.2" lifetime="0.1"/></object>
    </object>
</scene>)"}};

int Lit(const Pixels& picture) {
    int lit = 0;
    for (std::size_t i = 0; i < picture.rgba.size(); i += 4) lit += picture.rgba[i] > 0;
    return lit;
}

TEST(Particles, FlyWhenPlayedAndAreGoneInTime) {
    World world(splash);
    world.Open("S");
    auto& effect = *Scenes::FindObject("Splash")->Get<Particles>();
    auto& sparks = *Scenes::FindObject("Splash/Sparks")->Get<Particles>();
    world.Step();
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_EQ(Lit(Picture::Capture()), 0);

    effect.Play();
    world.Step(10);
    EXPECT_GT(Lit(Picture::Capture()), 1000);
    EXPECT_TRUE(sparks.IsPlaying()) << "what is below belongs to it";
    world.Step(30);
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_FALSE(sparks.IsPlaying());
    EXPECT_EQ(Lit(Picture::Capture()), 0);

    effect.Play();
    effect.object().SetActive(false);
    effect.object().SetActive(true);
    EXPECT_FALSE(effect.IsPlaying()) << "a splash from a pool starts empty";
}

TEST(Particles, RepeatThemselvesWithTheSameSeed) {
    const auto picture = [] {
        Random::Seed(7);
        World world(splash);
        world.Open("S");
        Scenes::FindObject("Splash")->Get<Particles>()->Play();
        world.Step(10);
        return Picture::Capture().rgba;
    };
    EXPECT_EQ(picture(), picture());
}

}  // namespace
