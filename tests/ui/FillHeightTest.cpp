#include "ui/FillHeight.h"

#include "engine/interface/Canvas.h"
#include "tests/Game.h"

using namespace game;

namespace {

// A page with a picture that fills it, as the room for it grows from a small tablet to a tall phone.
TEST(FillHeight, UsesTheRoomAndThePictureGrowsWithIt) {
    Game game{{{"scenes/A.xml", R"(<scene><object name="Screen"><Canvas/><object name="Room" size="200 0">
        <object name="Page" size="200 0"><FillHeight least="200" most="300"/><ShrinkToFit/>
            <object name="Window" stretch="1 1"><object name="Picture" size="100 100"><CoverParent/></object></object>
        </object></object></object></scene>)"}}};
    game.Open("A");
    Object& room = *Scenes::FindObject("Screen/Room");
    Object& page = *room.Find("Page");
    struct Case {
        float room, page, scale, picture;
    };
    for (const Case& c : {Case{100, 200, 0.5f, 2}, {250, 250, 1, 2.5f}, {400, 300, 1, 3}, {150, 200, 0.75f, 2}}) {
        room.layout->size.y = c.room;
        Canvas::UpdateAll();
        EXPECT_FLOAT_EQ(page.Size().y, c.page) << c.room;
        EXPECT_FLOAT_EQ(page.scale.x, c.scale) << c.room;
        EXPECT_FLOAT_EQ(page.Find("Window/Picture")->scale.x, c.picture) << c.room;
    }
}

}  // namespace
