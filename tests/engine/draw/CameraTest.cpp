#include "engine/draw/Camera.h"

#include "engine/objects/Describe.h"
#include "tests/engine/World.h"

using namespace engine;

namespace {

class Viewer : public Component {
public:
    Ref<Camera> camera;

protected:
    void OnCreate() override { camera = Camera::Main(); }
};
DESCRIBE(Viewer, BASE(Component))

void ExpectNear(Vector3 a, Vector3 b, const std::string& hint) {
    for (int axis = 0; axis < 3; ++axis) EXPECT_NEAR(a[axis], b[axis], 1e-3f) << hint << ", axis " << axis;
}

TEST(Camera, LeadsFromTheScreenIntoTheWorldAndBack) {
    World world;
    struct Case {
        std::string name;
        bool orthographic;
        Vector3 position, rotation;
        float z;
        Vector2 pixel;
        Vector3 expected;
        Rect part{0, 0, 1, 1};
    };
    const Case cases[] = {
        {"middle", true, {0, 0, -10}, {}, 0, {360, 640}, {0, 0, 0}},
        {"corner", true, {1, 2, -10}, {}, 0, {720, 1280}, {4.6f, 8.4f, 0}},
        {"wherever it stands", true, {0, 0, 0}, {}, 110, {0, 0}, {-3.6f, -6.4f, 110}},
        {"shaken", true, {0, 0, 0}, {0, 0, 90}, 0, {360, 1280}, {-6.4f, 0, 0}},
        {"deep", false, {0, 0, -10}, {}, 0, {360, 1280}, {0, 5.7735f, 0}},
        {"from above", false, {0, 10, 0}, {45, 0, 0}, 10, {360, 640}, {0, 0, 10}},
        {"on the upper half", true, {0, 0, 0}, {}, 0, {720, 960}, {7.2f, 0, 0}, {0, 0.5f, 1, 0.5f}},
        {"deep on the right half", false, {0, 0, -10}, {}, 0, {540, 1280}, {0, 5.7735f, 0}, {0.5f, 0, 0.5f, 1}},
    };
    for (const Case& each : cases) {
        auto& camera = Object::Create(each.name).Add<Camera>();
        camera.orthographic = each.orthographic;
        camera.part = each.part;
        camera.object().position = each.position;
        camera.object().rotation = each.rotation;
        const Vector3 point = camera.ScreenToWorld(each.pixel, each.z);
        ExpectNear(point, each.expected, each.name);
        ExpectNear(Vector3(camera.WorldToScreen(point), 0), Vector3(each.pixel, 0), each.name);

        const Ray ray = camera.ScreenRay(each.pixel);
        ExpectNear(ray.origin + ray.direction * glm::length(point - ray.origin), point, each.name);
        EXPECT_LT(glm::length(point - ray.origin), 120) << each.name << ": rays begin at the camera";
    }
}

TEST(Camera, SeesMoreHeightOnANarrowerScreenIfItsWidthMatters) {
    World world;  // 720 x 1280
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.orthographic = false;
    camera.fieldOfView = 90;
    EXPECT_NEAR(camera.ScreenToWorld({720, 640}, 1).x, 720 / 1280.0f, 1e-3f);
    camera.minAspect = 1.5f;
    EXPECT_NEAR(camera.ScreenToWorld({720, 640}, 1).x, 1.5f, 1e-3f);
    EXPECT_NEAR(camera.WorldToScreen({1.5f, 0, 1}).x, 720, 1e-2f);
    camera.minAspect = 0.5f;
    EXPECT_NEAR(camera.ScreenToWorld({360, 1280}, 1).y, 1, 1e-3f) << "this one is wide enough";
}

TEST(Camera, TheMainOneHasTheTag) {
    World world;
    EXPECT_EQ(Camera::Main(), nullptr);
    auto& first = Object::Create("first").Add<Camera>();
    auto& second = Object::Create("second").Add<Camera>();
    EXPECT_EQ(Camera::Main(), &first);
    second.object().tag = "MainCamera";
    EXPECT_EQ(Camera::Main(), &second);
    second.object().SetActive(false);
    EXPECT_EQ(Camera::Main(), &first);
    first.object().DestroyNow();
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST(Camera, IsThereForWhoeverIsCreatedBeforeIt) {
    World world({{"scenes/S.xml", R"(<scene>
        <object name="Viewer"><Viewer/></object>
        <object name="Map"><Camera/></object>
        <object name="Stage" tag="MainCamera"><Camera/></object>
    </scene>)"}});
    world.Open("S");
    const Ref<Camera> seen = Scenes::Find<Viewer>()->camera;
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->object().name, "Stage");
}

}  // namespace
