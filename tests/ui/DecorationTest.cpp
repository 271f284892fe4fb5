// Small things that decorate stages and menus by themselves.
#include <set>

#include "engine/draw/Camera.h"
#include "engine/interface/Slider.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "tests/Game.h"
#include "ui/ColorPicker.h"
#include "ui/ECdestroyMe.h"
#include "ui/FitLeftPointToScreen.h"
#include "ui/MovingLoop.h"
#include "ui/RandomEnable.h"
#include "ui/RotationLoop.h"
#include "ui/WorldObjectPositionController.h"

using namespace game;
using testing::Each;
using testing::IsEmpty;

namespace {

// An object whose component gets its fields before it is created.
template <class T>
T& Make(Vector3 position, const std::function<void(T&)>& fill) {
    Object& object = Object::Create("thing");
    object.SetActive(false);
    object.position = position;
    T& component = object.Add<T>();
    fill(component);
    object.SetActive(true);
    return component;
}

TEST(MovingLoop, SwaysWithinItsRange) {
    Game game;
    const auto& cloud = Make<MovingLoop>({20, 5, 1}, [](auto& loop) { loop.range = 3; });
    float least = 9, most = -9;
    for (int i = 0; i < 240; ++i) {
        game.Step();
        least = std::min(least, cloud.object().position.x);
        most = std::max(most, cloud.object().position.x);
    }
    EXPECT_NEAR(least, -3, 0.01f);
    EXPECT_NEAR(most, 3, 0.01f);
    EXPECT_EQ(cloud.object().position.y, 5);
}

TEST(MovingLoop, SwaysOnSmoothlyWhenTheGameIsOpenForDays) {
    Game game;
    Time::SetScale(1e7f);
    game.Step(1, 0.1f);
    Time::SetScale(1);
    const auto& cloud = Make<MovingLoop>({}, [](auto& loop) { loop.speed = 0.5f; });
    std::set<float> places;
    for (int i = 0; i < 30; ++i) {
        game.Step();
        places.insert(cloud.object().position.x);
    }
    EXPECT_GT(places.size(), 25);  // where it turns, two can be the same
}

TEST(RotationLoop, GoesRoundAndRound) {
    Game game;
    auto& wheel = Make<RotationLoop>({}, [](auto& loop) { loop.timePerLoop = 2; });
    wheel.object().rotation.z = 10;
    game.Step(1, 0);
    for (const float angle : {100, 190, 280, 10, 100}) {
        game.Step(30);
        EXPECT_NEAR(std::fmod(wheel.object().rotation.z, 360.0f), angle, 4);
    }
}

TEST(WorldObjectPositionController, PutsThingsAtTheEdgesOfTheScreen) {
    Game game;  // 720 by 1280
    Object::Create("camera").Add<Camera>().orthographicSize = 6.4f;
    struct Case {
        ScreenAnchor anchor;
        float x, y;
    };
    using enum ScreenAnchor;
    const Case cases[] = {{TOP_LEFT, -4.6f, 4.4f},     {TOP_CENTER, 9, 4.4f},     {TOP_RIGHT, 2.6f, 4.4f},
                          {MIDDLE_LEFT, -4.6f, 8},     {MIDDLE_CENTER, 9, 8},     {MIDDLE_RIGHT, 2.6f, 8},
                          {BOTTOM_LEFT, -4.6f, -8.4f}, {BOTTOM_CENTER, 9, -8.4f}, {BOTTOM_RIGHT, 2.6f, -8.4f}};
    for (const auto& [anchor, x, y] : cases) {
        const auto& lamp = Make<WorldObjectPositionController>({9, 8, 7}, [&](auto& place) {
            place.anchor = anchor;
            place.SetOffsetPosition({1, 2, 3});
        });
        const Vector3 place = lamp.object().position;
        EXPECT_NEAR(place.x, x, 0.01f) << static_cast<int>(anchor);
        EXPECT_NEAR(place.y, y, 0.01f) << static_cast<int>(anchor);
        EXPECT_EQ(place.z, 7);
    }
}

TEST(FitLeftPointToScreen, MakesAStageAsWideAsTheScreen) {
    Game game;
    Object::Create("camera").Add<Camera>().orthographicSize = 6.4f;
    Object& stage = Object::Create("stage");
    Object& edge = Object::Create("edge", &stage);
    edge.position.x = -9;
    stage.Add<FitLeftPointToScreen>().leftPoint = edge;
    game.Step();
    EXPECT_NEAR(edge.WorldPosition().x, -3.6f, 0.01f);
}

TEST(RandomEnable, ShowsOneOfAll) {
    Game game;
    auto& signs = Object::Create("signs").Add<RandomEnable>();
    signs.RandomEnableObject();
    signs.RandomEnableObjectDelay();  // of nothing

    for (int i = 0; i < 3; ++i) signs.objects.emplace_back(Object::Create("sign"));
    signs.timeDelays = {0.5f, 0.5f};
    const auto shown = [&] {
        return std::ranges::count_if(signs.objects, [](auto& sign) { return sign->IsActive(); });
    };
    std::array<int, 3> times{};
    for (int i = 0; i < 60; ++i) {
        signs.RandomEnableObject();
        ASSERT_EQ(shown(), 1);
        for (std::size_t k = 0; k < 3; ++k) times.at(k) += signs.objects[k]->IsActive();
    }
    EXPECT_THAT(times, Each(testing::Gt(5)));

    for (const auto& sign : signs.objects) sign->SetActive(false);
    signs.RandomEnableObjectDelay();
    game.Step(31);
    EXPECT_EQ(shown(), 1);

    auto& none = Make<RadomParticles>({}, [](auto&) {});
    EXPECT_TRUE(none.object().IsActive());
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST(ECdestroyMe, EndsItsObjectInTime) {
    Game game;
    const Ref<ECdestroyMe> spark = Object::Create("spark").Add<ECdestroyMe>();
    game.Step(39, 0.25f);
    EXPECT_TRUE(spark);
    game.Step(1, 0.25f);
    EXPECT_FALSE(spark);
}

TEST(ColorPicker, ReportsWhatItsSlidersMix) {
    Game game{{{"picker.xml", R"(<object name="picker">
        <Canvas/><ColorPicker rSlider="R" gSlider="G" bSlider="B"/>
        <object name="R"><Slider onChange="picker/OnColorRChanged"/></object>
        <object name="G"><Slider onChange="picker/OnColorGChanged"/></object>
        <object name="B"><Slider onChange="picker/OnColorBChanged"/></object>
    </object>)"}}};
    Object& object = Instantiate(Resources::Load<Template>("picker")->Root());
    Color chosen;
    object.Get<ColorPicker>()->OnColorChanged = [&](Color color) { chosen = color; };
    object.Get<ColorPicker>()->SetDefaultColor({0.25f, 0.5f, 0.75f, 0.5f});
    game.Step(2);
    EXPECT_EQ(chosen, (Color{0.25f, 0.5f, 0.75f, 1}));
    object.Find("G")->Get<Slider>()->value = 1;
    game.Step(2);
    EXPECT_EQ(chosen.g, 1);
}

}  // namespace
