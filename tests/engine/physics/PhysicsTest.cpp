#include "engine/physics/Physics.h"

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Layers.h"
#include "engine/physics/RigidBody.h"
#include "engine/services/Adverts.h"
#include "engine/services/ServiceSettings.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Sentry : public Component {
public:
    std::vector<std::string> events;
    bool dies = false;
    void Tap() { events.push_back("tap"); }

protected:
    void OnTriggerEnter(Collider& other) override {
        events.push_back("+" + other.object().name);
        if (dies) object().DestroyNow();
    }
    void OnTriggerExit(Collider& other) override { events.push_back("-" + other.object().name); }
};
DESCRIBE(Sentry, BASE(Component) HANDLERS(Tap))

class PhysicsTest : public testing::Test {
protected:
    Collider& Make(const std::string& name, ColliderShape shape, Vector3 position, Vector3 size,
                   Vector3 rotation = {}) {
        Object& object = Object::Create(name);
        object.position = position;
        object.rotation = rotation;
        Collider& collider = object.Add<Collider>();
        collider.shape = shape;
        collider.size = size;
        return collider;
    }
    static std::vector<std::string> Names(const std::vector<RayHit>& hits) {
        std::vector<std::string> names;
        for (const RayHit& hit : hits) names.push_back(hit.collider->object().name);
        return names;
    }
    World world;
};

TEST_F(PhysicsTest, FlatShapesKnowTheirPlaceAndBounds) {
    Collider& button = Make("button", ColliderShape::Rectangle, {10, 0, 7}, {2, 1, 1});
    button.object().scale = {2, 2, 0};
    button.offset = {0, 0.5f, 0};
    EXPECT_EQ(button.WorldBounds(), (Rect{8, 0, 4, 2}));
    EXPECT_TRUE(button.Contains({8.01f, 1.99f, 0})) << "z is ignored";
    EXPECT_FALSE(button.Contains({8, 1, 0})) << "the edge is outside";
    EXPECT_TRUE(button.WorldBounds().Contains({8, 1})) << "and belongs to the bounds";
    button.object().rotation = {0, 0, 90};
    EXPECT_TRUE(button.Contains({8.5f, -1.9f, 0}));

    const Collider& coin = Make("coin", ColliderShape::Circle, {0, 0, 0}, {2, 2, 2});
    EXPECT_TRUE(coin.Contains({0.7f, 0.7f, 0}));
    EXPECT_FALSE(coin.Contains({0.75f, 0.75f, 0}));
}

TEST_F(PhysicsTest, RaysMeetWhatIsInTheirWay) {
    Make("far", ColliderShape::Rectangle, {0, 0, -5}, {2, 2, 1});
    Make("ball", ColliderShape::Sphere, {0.5f, 0, 0}, {2, 0, 0});
    Make("ground", ColliderShape::Box, {0, -1, -20}, {100, 0, 100}).object().layer = Layers::Index("Ground");
    Make("aside", ColliderShape::Circle, {1, 1, 0}, {2, 0, 0});
    const Ray ahead{{0, 0, 10}, {0, 0, -1}};
    EXPECT_THAT(Names(Physics::CastAll(ahead)), ElementsAre("ball", "far"));
    EXPECT_NEAR(Physics::Cast(ahead)->distance, 10 - std::sqrt(0.75f), 1e-4);
    EXPECT_THAT(Names(Physics::CastAll(ahead, 10)), ElementsAre("ball"));

    const Ray down{{0, 3, 10}, {0, -1, -1}};
    const auto ground = Physics::Cast(down, 100, Layers::Mask("Ground"));
    ASSERT_TRUE(ground);
    EXPECT_NEAR(ground->point.y, -1, 1e-4);
    EXPECT_NEAR(ground->point.z, 6, 1e-4);
    EXPECT_FALSE(Physics::Cast(down, 5, Layers::Mask("Ground")));
}

TEST_F(PhysicsTest, ASphereFindsThePlatformUnderTheBall) {
    Make("platform", ColliderShape::Box, {0, -0.5f, 0}, {2, 1, 2}, {0, 45, 0});
    Make("picture", ColliderShape::Rectangle, {0, 0, 0}, {9, 9, 9});
    const auto finds = [](Vector3 center) { return Physics::InSphere(center, 0.5f).size(); };
    EXPECT_EQ(finds({0, 0.49f, 0}), 1u);
    EXPECT_EQ(finds({0, 0.51f, 0}), 0u);
    EXPECT_EQ(finds({1.8f, 0, 0}), 1u) << "its corner points here";
    EXPECT_EQ(finds({1.3f, 0, 1.3f}), 0u);
}

TEST_F(PhysicsTest, TriggersTellBothWhoMeets) {
    struct Case {
        ColliderShape mine, others;
        float apart;  // two shapes of width 2 just touch at this distance, the other one turned by 45 degrees
    };
    const Case cases[] = {
        {ColliderShape::Rectangle, ColliderShape::Rectangle, 1 + std::sqrt(2.0f)},
        {ColliderShape::Rectangle, ColliderShape::Circle, 2},
        {ColliderShape::Circle, ColliderShape::Rectangle, 1 + std::sqrt(2.0f)},
        {ColliderShape::Box, ColliderShape::Box, 1 + std::sqrt(2.0f)},
        {ColliderShape::Sphere, ColliderShape::Box, 1 + std::sqrt(2.0f)},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(static_cast<int>(each.mine) * 10 + static_cast<int>(each.others));
        Collider& gate = Make("gate", each.mine, {0, 0, 0}, {2, 2, 2});
        gate.isTrigger = true;
        Collider& guest = Make("guest", each.others, {each.apart + 0.01f, 0, 0}, {2, 2, 2}, {0, 0, 45});
        Sentry& atGate = gate.object().Add<Sentry>();
        Sentry& atGuest = guest.object().Add<Sentry>();
        world.Step(3);
        EXPECT_THAT(atGate.events, IsEmpty());
        guest.object().position.x = each.apart - 0.01f;
        world.Step(6);
        EXPECT_THAT(atGate.events, ElementsAre("+guest")) << "once";
        guest.object().SetActive(false);
        world.Step(3);
        EXPECT_THAT(atGate.events, ElementsAre("+guest", "-guest"));
        EXPECT_THAT(atGuest.events, ElementsAre("+gate"));
        gate.object().DestroyNow();
        guest.object().DestroyNow();
    }
}

TEST_F(PhysicsTest, AStarMayVanishWhenItIsPickedUp) {
    Collider& star = Make("star", ColliderShape::Sphere, {0, 0, 0}, {1, 0, 0});
    star.isTrigger = true;
    star.object().Add<Sentry>().dies = true;
    Sentry& player = Make("player", ColliderShape::Sphere, {0, 0, 0}, {1, 0, 0}).object().Add<Sentry>();
    world.Step(6);
    EXPECT_THAT(player.events, IsEmpty()) << "there is no event for a destroyed object";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(PhysicsTest, ABodyFliesOnAndFalls) {
    RigidBody& ball = Object::Create("ball").Add<RigidBody>();
    ball.velocity = {0, 0, 10};
    world.Step();
    EXPECT_EQ(ball.object().position, Vector3(0, 0, 0)) << "a kinematic body doesn't move by itself";
    ball.isKinematic = false;
    world.Step(7, 0.05f);
    world.Step(65, 0.01f);
    EXPECT_NEAR(ball.object().position.z, 10, 1e-3);
    EXPECT_NEAR(ball.object().position.y, -9.81f / 2, 1e-3) << "for any frame times";
}

TEST_F(PhysicsTest, ATapGoesToWhatIsInFront) {
    world.Write("scenes/S.xml", R"(<scene>
        <object name="Camera" position="0 0 10"><Camera orthographicSize="6.4" layers="Default"/></object>
        <object name="Unseen" layer="Elsewhere" position="0 0 3"><Collider size="9 9" onTap="Unseen/Tap"/><Sentry/></object>
        <object name="Box"><Collider onTap="Box/Tap"/><SpriteRenderer sortingOrder="2"/><Sentry/></object>
        <object name="Back"><Collider size="3 3" onTap="Back/Tap"/><SpriteRenderer/><Sentry/></object>
        <object name="Curtain" position="0 0 2"><Collider size="9 9"/></object>
        <object name="Canvas"><Canvas/><object name="Panel" active="false" stretch="1 1"><Image/></object></object>
    </scene>)");
    world.Open("S");
    const auto tap = [&](Vector2 from, TouchPhase end) {
        Input::FeedTouch(0, TouchPhase::Began, from);
        Input::FeedTouch(0, end, {0, 0});
        world.Step(2);
    };
    tap({360, 640}, TouchPhase::Ended);
    tap({360, 640}, TouchPhase::Canceled);
    tap({460, 640}, TouchPhase::Ended);
    tap({460, 640}, TouchPhase::Ended);
    tap({700, 640}, TouchPhase::Ended);
    Scenes::FindObject("Canvas")->Find("Panel")->SetActive(true);
    tap({360, 640}, TouchPhase::Ended);
    EXPECT_THAT(Scenes::FindObject("Box")->Get<Sentry>()->events, ElementsAre("tap"));
    EXPECT_THAT(Scenes::FindObject("Back")->Get<Sentry>()->events, ElementsAre("tap", "tap"));
    EXPECT_THAT(Scenes::FindObject("Unseen")->Get<Sentry>()->events, IsEmpty());
}

TEST_F(PhysicsTest, ATapThatEndsDuringAnAdvertIsForgotten) {
    world.Write("scenes/S.xml", R"(<scene>
        <object name="Camera" position="0 0 10"><Camera orthographicSize="6.4"/></object>
        <object name="Left" position="-2 0 0"><Collider onTap="Left/Tap"/><Sentry/></object>
        <object name="Right" position="2 0 0"><Collider onTap="Right/Tap"/><Sentry/></object>
    </scene>)");
    world.Open("S");
    ServiceSettings::Set("advert.Rewarded", "Earn");
    const auto advert = Adverts::Load(AdvertKind::Rewarded, "unit");
    world.Step();
    advert->Show();
    Input::FeedTouch(0, TouchPhase::Began, {160, 640});
    Input::FeedTouch(0, TouchPhase::Ended, {160, 640});
    world.Step(2);
    Input::FeedTouch(0, TouchPhase::Began, {560, 640});
    Input::FeedTouch(0, TouchPhase::Ended, {560, 640});
    world.Step(2);
    EXPECT_THAT(Scenes::FindObject("Left")->Get<Sentry>()->events, IsEmpty());
    EXPECT_THAT(Scenes::FindObject("Right")->Get<Sentry>()->events, ElementsAre("tap"));
}

}  // namespace
