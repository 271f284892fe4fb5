#include "engine/draw/Picture.h"

#include "tests/engine/World.h"

using namespace engine;

namespace {

const std::string square = R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">
    <rect width="100" height="100" fill="#ffffff"/></svg>)";

std::string At(const Pixels& pixels, int x, int y) { return pixels.At(x, pixels.height - 1 - y).Hex(); }

TEST(Picture, ShowsLayersMasksAndCanvases) {
    World world({{"square.svg", square}, {"scenes/S.xml", R"(<scene>
        <object name="Camera" position="0 0 10"><Camera orthographicSize="6.4" background="#000080"/></object>
        <object name="Red"><SpriteRenderer sprite="square" color="#FF0000" sortingOrder="2"/></object>
        <object name="Green" position="0.5 0"><SpriteRenderer sprite="square" color="#00FF00"/></object>
        <object name="Mask" position="0 3"><SpriteMask sprite="square"/></object>
        <object name="In" position="0.5 3"><SpriteRenderer sprite="square" maskInteraction="VisibleInside"/></object>
        <object name="Canvas"><Canvas/>
            <object name="View" anchor="0 0" position="100 100" size="100 100"><ClipArea/>
            </object>
        </object>
    </scene>)"}});
    world.Open("S");
    EXPECT_THAT(world.problems, testing::IsEmpty());
    const Pixels picture = Picture::Capture();
    ASSERT_EQ(picture.width, 720);
    EXPECT_EQ(At(picture, 360, 640), "FF0000");
    EXPECT_EQ(At(picture, 360 + 70, 640), "00FF00") << "half of it lies under the red one";
    EXPECT_EQ(At(picture, 360 + 110, 640), "000080");
    EXPECT_EQ(At(picture, 360 + 30, 940), "FFFFFF");
    EXPECT_EQ(At(picture, 360 + 70, 940), "000080") << "outside of the mask";
}

}  // namespace
