/*
 * Draws small scenes, captures them as pixels and compares single colours at chosen points. Both
 * tests place a box of 200 by 100 around the point 200 200, so it covers 100 to 300 across and 150
 * to 250 upwards, with black around it. Points are given from the lower left corner, as in the
 * layout, and At turns them into picture rows.
 */
#include "engine/draw/Picture.h"
#include "engine/interface/Image.h"
#include "engine/interface/RawImage.h"
#include "engine/interface/Text.h"
#include "tests/engine/World.h"

using namespace engine;

namespace {

// Picture rows run from the top, so y = 0 reads the last row, height - 1.
std::string At(const Pixels& pixels, int x, int y) { return pixels.At(x, pixels.height - 1 - y).Hex(); }

// Whether any pixel of a colour is in a rectangle, from its lower left corner.
bool Shows(const Pixels& pixels, const std::string& color, int x, int y, int width, int height) {
    // One counter walks the area row by row: the remainder is the column, the quotient the row.
    for (int i = 0; i < width * height; ++i) {
        if (At(pixels, x + i % width, y + i / width) == color) return true;
    }
    return false;
}

TEST(Interface, LooksTheSameInEveryRun) {
    for (int run = 0; run < 2; ++run) {  // the second engine must not use textures of the first one
        World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
            <object name="Card" anchor="0 0" position="200 200" size="200 100"><Image color="#FF0000" roundness="40"/>
                <object name="Bar" size="100 20" position="0 -30"><Image color="#00FF00" fill="Horizontal" fillAmount="0.5"/></object>
                <object name="Text" size="200 50"><Text text="I&lt;color=#0000FF&gt;I&lt;/color&gt;" size="40"/></object>
            </object></object></scene>)"}});
        world.Open("S");
        world.Step();
        Pixels picture = Picture::Capture();
        EXPECT_EQ(At(picture, 200, 240), "FF0000");
        EXPECT_EQ(At(picture, 102, 248), "000000") << "round corners";
        // The bar spans 150 to 250, so half a fill ends at 200: 175 is filled, while 225 shows the
        // card behind it.
        EXPECT_EQ(At(picture, 175, 170), "00FF00");
        EXPECT_EQ(At(picture, 225, 170), "FF0000") << "the empty half of the bar";
        EXPECT_TRUE(Shows(picture, "FFFFFF", 180, 185, 20, 30));
        EXPECT_TRUE(Shows(picture, "0000FF", 200, 185, 20, 30));

        Scenes::Find<Text>()->visibleCharacters = 1;
        picture = Picture::Capture();
        EXPECT_TRUE(Shows(picture, "FFFFFF", 180, 185, 20, 30));
        // Searches both halves, so a blue letter that had merely moved would be found too.
        EXPECT_FALSE(Shows(picture, "0000FF", 180, 185, 40, 30)) << "not typed yet";
        EXPECT_THAT(world.problems, testing::IsEmpty());
    }
}

TEST(RawImage, FitsPicturesOfAnyProportions) {
    World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
        <object name="Photo" anchor="0 0" position="200 200" size="200 100"><RawImage/></object></object></scene>)"}});
    world.Open("S");
    auto& image = *Scenes::Find<RawImage>();
    // Rows are appended from the top, four bytes a pixel, so the first 100 rows are the red half.
    Pixels flag{100, 200, {}};  // red above, green below
    for (int y = 0; y < 200; ++y) {
        for (int x = 0; x < 100; ++x) {
            const bool isUpper = y < 100;
            flag.rgba.insert(flag.rgba.end(),
                             {std::uint8_t(isUpper ? 255 : 0), std::uint8_t(isUpper ? 0 : 255), 0, 255});
        }
    }
    image.texture = std::make_shared<Texture>(flag);
    const struct {
        PictureFit fit;
        std::string side, top;
    } cases[] = {{PictureFit::Stretch, "FF0000", "FF0000"},
                 {PictureFit::Inside, "000000", "FF0000"},
                 {PictureFit::Cover, "FF0000", "FF0000"}};
    for (const auto& [fit, side, top] : cases) {
        image.fit = fit;
        const Pixels picture = Picture::Capture();
        EXPECT_EQ(At(picture, 105, 245), side);
        EXPECT_EQ(At(picture, 200, 245), top);
        EXPECT_EQ(At(picture, 200, 155), "00FF00");
        EXPECT_EQ(At(picture, 200, 255), "000000");
    }
}

}  // namespace
