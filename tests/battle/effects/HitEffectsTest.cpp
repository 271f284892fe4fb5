#include "battle/effects/RoundRingEffect.h"
#include "battle/effects/TouchEffect.h"
#include "tests/Game.h"
#include "ui/LogicTrigger.h"

using namespace game;
using testing::AnyOf;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Splash : public testing::Test {
protected:
    Splash() {
        Object& object = Object::Create("splash");
        splash = object.Add<TouchEffect>();
        splash->particle = object.Add<Particles>();
        splash->particle->autoPlay = false;
    }
    void AddTriggers(int count) {
        for (; count > 0; --count) {
            auto& trigger = Object::Create("trigger").Add<LogicTrigger>();
            const int i = static_cast<int>(splash->listTrigger.size());
            trigger.onTrigger.Add(trigger, [this, i] { triggered.push_back(i); });
            splash->listTrigger.push_back(&trigger);
        }
    }

    Game world;
    Ref<TouchEffect> splash;
    std::vector<int> triggered;
};

TEST_F(Splash, HasTheColourOfItsLane) {
    splash->colorLane = {Color{1, 0, 0, 1}, Color{0, 1, 0, 1}};
    splash->Play(5);
    EXPECT_TRUE(splash->particle->IsPlaying());
    EXPECT_THAT(splash->particle->colors, ElementsAre(Color{0, 1, 0, 1}));
    splash->object().Send("Play", 2);
    EXPECT_THAT(splash->particle->colors, ElementsAre(Color{0, 1, 0, 1})) << "there is none for this lane";
}

TEST_F(Splash, SetsOffWhatBelongsToItsLane) {
    AddTriggers(3);
    splash->Play(3);
    EXPECT_THAT(triggered, IsEmpty());
    splash->Play(6);
    EXPECT_THAT(triggered, ElementsAre(2));

    AddTriggers(5);
    triggered.clear();
    for (int i = 0; i < 50; ++i) splash->Play(2);
    EXPECT_THAT(triggered, Each(AnyOf(2, 6)));
    EXPECT_THAT(triggered, testing::IsSupersetOf({2, 6}));
}

TEST(Ring, GrowsFadesAndGoesBackToItsPool) {
    Game game;
    Object& ring = Object::Create("ring");
    ring.Add<SpriteRenderer>();
    ring.Add<RoundRingEffect>().time = 1;
    ring.SetActive(false);
    Object& pools = Object::Create("pool");
    pools.SetActive(false);
    auto& pool = pools.Add<Pool>();
    pool.itemTemplate = ring;
    pools.SetActive(true);

    for (int use = 0; use < 2; ++use) {
        Object& copy = pool.GetItem();
        copy.Get<RoundRingEffect>()->Init(pool, Color{1, 0, 0, 1});
        EXPECT_EQ(copy.scale.x, 0);
        EXPECT_EQ(copy.Get<SpriteRenderer>()->color, (Color{1, 0, 0, 1}));
        game.Step(3, 0.25f);
        EXPECT_GT(copy.scale.x, 5);
        EXPECT_LT(copy.Get<SpriteRenderer>()->color.a, 0.2f);
        EXPECT_TRUE(copy.IsActive());
        game.Step(2, 0.25f);
        EXPECT_FALSE(copy.IsActive());
    }
    EXPECT_THAT(pools.Children(), SizeIs(1)) << "the same ring both times";
}

}  // namespace
