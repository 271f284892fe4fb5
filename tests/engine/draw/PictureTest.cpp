#include "engine/draw/Picture.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/window/Screen.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::IsEmpty;

namespace {

// One unit of the world is 100 pixels, and 0 0 the middle of the screen.
const std::string camera = R"(<object name="Camera" tag="MainCamera"><Camera background="#000080"/></object>)";

const World::Files art = {
    {"square.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">
        <rect width="100" height="100" fill="#ffffff"/></svg>)"},
    {"left.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">
        <rect width="50" height="100" fill="#ffffff"/></svg>)"},
    {"tall.xml", R"(<Sprite texture="square" area="0 0 50 100" pivot="0.5 0"/>)"},
    {"glass.xml", R"(<Material color="#00FF0080" lit="false"/>)"},
    {"inked.xml", R"(<Material color="#FF0000" lit="false" outline="0.3" outlineColor="#00FF00"/>)"},
};

class Stage {
public:
    explicit Stage(const std::string& objects) : world(art) {
        world.Write("scenes/S.xml", "<scene>" + objects + "</scene>");
        world.Open("S");
        EXPECT_THAT(world.problems, IsEmpty());
    }

    std::string At(float x, float y) const {
        const Pixels picture = Picture::Capture();
        const Vector2 pixel = Vector2(picture.width, picture.height) / 2.0f + Vector2(x, y) * 100.0f;
        return picture.At(static_cast<int>(pixel.x), picture.height - 1 - static_cast<int>(pixel.y)).Hex();
    }

    World world;
};

TEST(Picture, HasARoomForEachCamera) {
    const Stage stage(R"(
        <object name="Lower"><Camera part="0 0 1 0.5" background="#000080"/></object>
        <object name="Upper" rotation="180"><Camera part="0 0.5 1 0.5" background="#800000"/></object>
        <object name="Square" position="1 1" scale="2 2"><SpriteRenderer sprite="square"/></object>)");
    EXPECT_EQ(stage.At(0.5f, -2.7f), "FFFFFF") << "half as large, and in the middle of the lower half";
    EXPECT_EQ(stage.At(-0.5f, -3.7f), "000080");
    EXPECT_EQ(stage.At(-0.5f, 2.7f), "FFFFFF") << "turned";
    EXPECT_EQ(stage.At(0.5f, 3.7f), "800000");
}

TEST(Picture, ShowsLayersMasksAndCanvases) {
    const Stage stage(camera + R"(
        <object name="Red"><SpriteRenderer sprite="square" color="#FF0000" sortingOrder="2"/></object>
        <object name="Green" position="0.5 0"><SpriteRenderer sprite="square" color="#00FF00"/></object>
        <object name="Mask" position="0 3"><SpriteMask sprite="square"/></object>
        <object name="In" position="0.5 3"><SpriteRenderer sprite="square" maskInteraction="VisibleInside"/></object>
        <object name="Out" position="-0.5 3"><SpriteRenderer sprite="square" color="#FF0000" maskInteraction="VisibleOutside"/></object>
        <object name="Canvas"><Canvas/>
            <object name="View" anchor="0 0" position="100 100" size="100 100"><ClipArea/>
            </object>
        </object>)");
    EXPECT_EQ(stage.At(0, 0), "FF0000");
    EXPECT_EQ(stage.At(0.7f, 0), "00FF00") << "half of it lies under the red one";
    EXPECT_EQ(stage.At(1.1f, 0), "000080");
    EXPECT_EQ(stage.At(0.3f, 3), "FFFFFF");
    EXPECT_EQ(stage.At(0.7f, 3), "000080") << "outside of the mask";
    EXPECT_EQ(stage.At(-0.7f, 3), "FF0000");
    EXPECT_EQ(stage.At(-0.3f, 3), "000080") << "inside of the mask";
}

TEST(Picture, PlacesSpritesAsTheirObjectsStand) {
    const Stage stage(camera + R"(
        <object name="Flat" position="0 5" scale="1 1 0"><SpriteRenderer sprite="left"/></object>
        <object name="Below" position="0 3" scale="1 1 0"><object name="Child"><SpriteRenderer sprite="left"/></object></object>
        <object name="Flipped" position="0 1"><SpriteRenderer sprite="left" flipX="true"/></object>
        <object name="Mirrored" position="0 -1" scale="-1 1 1"><SpriteRenderer sprite="left"/></object>
        <object name="Turned" position="0 -3" rotation="-90"><SpriteRenderer sprite="left"/></object>
        <object name="Part" position="-3 -3"><SpriteRenderer sprite="tall"/></object>
        <object name="Body" position="3 -3" size="0.5 1" pivot="0.5 1" scale="1 3 0"><SpriteRenderer sprite="square"/></object>)");
    for (const float y : {5.0f, 3.0f}) {
        EXPECT_EQ(stage.At(-0.3f, y), "FFFFFF") << "a thing without depth is seen, and not inverted: " << y;
        EXPECT_EQ(stage.At(0.3f, y), "000080") << y;
    }
    for (const float y : {1.0f, -1.0f}) {
        EXPECT_EQ(stage.At(0.3f, y), "FFFFFF") << y;
        EXPECT_EQ(stage.At(-0.3f, y), "000080") << y;
    }
    EXPECT_EQ(stage.At(0, -2.7f), "FFFFFF");
    EXPECT_EQ(stage.At(0, -3.3f), "000080");
    EXPECT_EQ(stage.At(-3, -2.1f), "FFFFFF") << "it stands on its object";
    EXPECT_EQ(stage.At(-3.3f, -2.5f), "000080") << "half as wide as its picture";
    EXPECT_EQ(stage.At(3, -5.9f), "FFFFFF") << "a stretched one fills its layout, and hangs from its pivot";
    EXPECT_EQ(stage.At(3, -2.9f), "000080");

    const Rect bounds = Scenes::FindObject("Turned")->Get<SpriteRenderer>()->WorldBounds();
    EXPECT_NEAR(bounds.x, -0.5f, 1e-5f);
    EXPECT_NEAR(bounds.y, -3.5f, 1e-5f);
    EXPECT_NEAR(bounds.width, 1, 1e-5f);
}

TEST(Picture, PassesColoursOn) {
    const Stage stage(camera + R"(
        <object name="Half" position="0 2"><SpriteRenderer sprite="square" color="#FF000080"/></object>
        <object name="Added" position="0 -2"><SpriteRenderer sprite="square" color="#FF0000" blend="Add"/></object>
        <object name="Bright"><SpriteRenderer sprite="square"/></object>
        <object name="Cover"><SpriteRenderer sprite="square" color="#00000080" sortingOrder="1"/></object>)");
    Scenes::FindObject("Bright")->Get<SpriteRenderer>()->color = {2, 0.5f, 0, 1};
    EXPECT_EQ(stage.At(0, 2), "800040");
    EXPECT_EQ(stage.At(0, -2), "FF0080");
    EXPECT_EQ(stage.At(0, 0).substr(0, 2), "7F") << "what is brighter than white stays white under a shadow";
}

TEST(Picture, ShowsWhatEachCameraSelects) {
    const Stage stage(R"(
        <object name="Far"><Camera layers="Stars, Moon" background="#000080"/></object>
        <object name="Near" position="1 0"><Camera depth="1" clears="false" layers="Default"/></object>
        <object name="Star" layer="Stars"><SpriteRenderer sprite="square" sortingOrder="9"/></object>
        <object name="Ship" position="1 0"><SpriteRenderer sprite="left" color="#FF0000"/></object>)");
    EXPECT_EQ(stage.At(-0.3f, 0), "FF0000") << "the later camera draws over the earlier one, in its own place";
    EXPECT_EQ(stage.At(0.3f, 0), "FFFFFF");
    EXPECT_EQ(stage.At(1.2f, 0), "000080");
}

TEST(Picture, SolidThingsHideEachOther) {
    const Stage stage(R"(
        <object name="Camera" tag="MainCamera" position="0 0 -10"><Camera orthographic="false" background="#000080"/></object>
        <object name="Wall"><MeshRenderer size="4 4 0.2" material="glass"/></object>
        <object name="Post" position="0 0 -1"><MeshRenderer size="1 1 1" color="#FF0000"/></object>
        <object name="Behind" position="0 0 3"><MeshRenderer shape="Ball" size="30 30 1" color="#FF0000"/></object>
        <object name="Label" position="1.2 0 5"><SpriteRenderer sprite="square" sortingOrder="1"/></object>
        <object name="Gone" position="0 0 -3"><MeshRenderer size="3 3 0.2" color="#FFFFFF00"/></object>)");
    const auto red = [](const std::string& hex) { return std::stoi(hex.substr(0, 2), nullptr, 16); };
    const auto green = [](const std::string& hex) { return std::stoi(hex.substr(2, 2), nullptr, 16); };
    EXPECT_GT(red(stage.At(0, 0)), 200) << "the nearest";
    EXPECT_LT(green(stage.At(0, 0)), 100);
    EXPECT_NEAR(green(stage.At(0, 1.5f)), 128, 40) << "glass over what is farther, though that comes later in the tree";
    EXPECT_GT(red(stage.At(0, 1.5f)), 80);
    EXPECT_EQ(stage.At(0.9f, 0), "FFFFFF") << "a flat picture goes by its order, not by its distance";
}

TEST(Picture, SolidThingsFadeWithDistanceAndCanHaveALineAroundThem) {
    const Stage stage(R"(
        <object name="Camera" tag="MainCamera" position="0 0 -10"><Camera orthographic="false" background="#000080" fadeStart="12" fadeEnd="20"/></object>
        <object name="Near" position="-1.5 0"><MeshRenderer size="1 1 1" material="inked"/></object>
        <object name="Half" position="0 3 6"><MeshRenderer size="2 2 0.1" material="inked"/></object>
        <object name="Gone" position="4 -5 11"><MeshRenderer size="9 9 0.1" material="inked"/></object>)");
    EXPECT_EQ(stage.At(-1.7f, 0), "FF0000");
    EXPECT_EQ(stage.At(-2.48f, 0), "00FF00") << "its line";
    EXPECT_EQ(stage.At(-2.9f, 0), "000080");
    EXPECT_NEAR(std::stoi(stage.At(0, 2.1f).substr(0, 2), nullptr, 16), 128, 6);
    EXPECT_EQ(stage.At(1.5f, -2), "000080");
}

TEST(Picture, IsTakenOfAnyPartOfTheScreen) {
    const Stage stage(camera +
                      R"(<object name="Corner" position="3.1 5.9"><SpriteRenderer sprite="square"/></object>)");
    const Pixels part = Picture::Capture({660, 1260, 120, 40});
    ASSERT_EQ(part.width, 120);
    ASSERT_EQ(part.height, 40);
    EXPECT_EQ(part.At(0, 39), (Color{1, 1, 1})) << "its lower left corner is that of the rectangle";
    EXPECT_EQ(part.At(59, 20), (Color{1, 1, 1}));
    EXPECT_EQ(part.At(0, 19), (Color{0, 0, 0, 0})) << "above the screen there is nothing";
    EXPECT_EQ(part.At(60, 39), (Color{0, 0, 0, 0}));
}

TEST(Picture, FollowsTheScreen) {
    const Stage stage(camera + R"(<object name="A"><SpriteRenderer sprite="square"/></object>)");
    EXPECT_EQ(stage.At(0, 0), "FFFFFF");
    Screen::SetOrientation(Orientation::LandscapeRight);
    EXPECT_EQ(Screen::GetOrientation(), Orientation::LandscapeRight);
    const Pixels picture = Picture::Capture();
    EXPECT_EQ(picture.width, 1280);
    EXPECT_EQ(picture.At(640, 360), (Color{1, 1, 1}));
    EXPECT_EQ(picture.At(1279, 0).Hex(), "000080") << "all of it is drawn";
}

}  // namespace
