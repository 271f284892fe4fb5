/*
 * Checks where canvases, layout groups and fitted content put their objects. Except for the last
 * test, which sets its layouts in code, each one opens a scene written as XML in a World and
 * compares sizes, positions or rectangles with known numbers. The tests of groups and fitted
 * content call Step before they read a result, and again after a change to a text or a size.
 */
#include "engine/draw/Camera.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Rectangles.h"
#include "engine/interface/Text.h"
#include "engine/window/Screen.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::IsEmpty;

namespace {

// Rounds to whole units, so one string compares a whole rectangle. Coordinates count from the
// parent's pivot: from the lower left corner in Column, whose pivot is 0 0, but from the centre in
// Row and Grid. The path must exist, as the result of the search is dereferenced unchecked.
std::string PlaceOf(const std::string& path) {
    const Rect rect = RectInParent(*Scenes::FindObject(path));
    return Format("{0:0} {1:0} {2:0} {3:0}", rect.x, rect.y, rect.width, rect.height);
}

TEST(Canvas, FitsADesignToTheScreen) {
    World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas referenceSize="640 1280"/>
        <object name="Corner" anchor="1 1"/></object></scene>)"}});
    world.Open("S");
    Object& canvas = *Scenes::FindObject("Canvas");
    Canvas& fitted = *canvas.Get<Canvas>();
    // The screen is 1.125 times as wide as the reference and exactly as high. Match 0 divides by
    // 1.125, so 1280 becomes 1138; match 1 divides by 1; 0.5 takes the geometric mean, about
    // 1.061, which gives 679 by 1207. Here -1 ends up the same as 1.
    for (const auto& [match, width, height] :
         {std::tuple{-1.0f, 720, 1280}, {0.0f, 640, 1138}, {1.0f, 720, 1280}, {0.5f, 679, 1207}}) {
        fitted.match = match;
        Canvas::UpdateAll();
        EXPECT_NEAR(canvas.Size().x, width, 1) << match;
        EXPECT_NEAR(canvas.Size().y, height, 1) << match;
        const Vector3 corner = canvas.Find("Corner")->WorldPosition();
        EXPECT_NEAR(corner.x, 720, 0.01f) << "the world of an overlay is the screen in pixels";
        EXPECT_NEAR(corner.y, 1280, 0.01f);
    }
}

TEST(Canvas, FillsTheViewOfItsCamera) {
    for (const std::string camera : {R"(orthographicSize="3")", R"(orthographic="false" fieldOfView="40")"}) {
        // The camera is moved and turned, and the canvas sits under a shifted parent of scale 2,
        // so the corner meets the screen's corner only if the canvas makes up for both.
        World world({{"scenes/S.xml", R"(<scene>
            <object name="Eye" position="5 1 -20" rotation="0 30 0"><Camera )" +
                                          camera + R"(/></object>
            <object name="Stage" position="3 0" scale="2"><object name="Canvas"><Canvas camera="Eye"/>
                <object name="Corner" anchor="1 1"/></object></object>
        </scene>)"}});
        world.Open("S");
        const Vector3 corner = Scenes::FindObject("Stage/Canvas/Corner")->WorldPosition();
        const Vector2 seen = Camera::Main()->WorldToScreen(corner);
        EXPECT_NEAR(seen.x, 720, 0.1f) << camera;
        EXPECT_NEAR(seen.y, 1280, 0.1f) << camera;
        // The way back from pixels must land on the same world point, which also checks the depth
        // of the canvas plane.
        const Vector3 back = Scenes::Find<Canvas>()->ScreenToWorld({720, 1280});
        EXPECT_NEAR(glm::distance(back, corner), 0, 0.01f) << camera;
    }
}

TEST(LayoutGroups, ArrangeNestedContentInOneFrame) {
    World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
        <object name="Column" size="400 500" pivot="0 0">
            <ColumnLayout padding="10 20" spacing="5" align="0.5 1"/>
            <object name="Title" size="100 50"/>
            <object name="Hidden" size="100 50" active="false"/>
            <object name="Row" stretch="1 0" size="0 60">
                <RowLayout spacing="10" align="0 0.5"/>
                <object name="Icon" size="60 40"/>
                <object name="Rest" stretch="1 1"/>
            </object>
            <object name="Grid" stretch="1 0">
                <GridLayout cellSize="100 30" spacing="10 10"/><FitContent width="false"/>
                <object name="1"/><object name="2" size="7 7"/><object name="3" size="1 1"/><object name="4" size="1 1"/>
                <object name="5" size="1 1"/>
            </object>
            <object name="Note" size="50 20"/>
        </object>
    </object></scene>)"}});
    world.Open("S");
    world.Step();
    EXPECT_THAT(world.problems, IsEmpty());
    // The top padding leaves 480, so a title 50 high starts at 430, centred at (400 - 100) / 2 =
    // 150. The row follows at 430 - 5 - 60 = 365: the inactive object takes neither room nor
    // spacing.
    EXPECT_EQ(PlaceOf("Canvas/Column/Title"), "150 430 100 50");
    EXPECT_EQ(PlaceOf("Canvas/Column/Row"), "10 365 380 60") << "stretched across, within the padding";
    EXPECT_EQ(PlaceOf("Canvas/Column/Row/Icon"), "-190 -20 60 40");
    // Starts after the icon and one gap, -190 + 60 + 10 = -120, and keeps 380 - 70 = 310 of the
    // width.
    EXPECT_EQ(PlaceOf("Canvas/Column/Row/Rest"), "-120 -30 310 60") << "takes what is left over";
    // Two cells of 30 and a gap of 10 make 70. The column needs this fitted height in the same
    // step, or the note below would be misplaced.
    EXPECT_EQ(PlaceOf("Canvas/Column/Grid"), "10 290 380 70") << "as high as its two rows";
    EXPECT_EQ(PlaceOf("Canvas/Column/Grid/5"), "-190 -35 100 30");
    EXPECT_EQ(PlaceOf("Canvas/Column/Note"), "175 265 50 20");
}

TEST(FitContent, FollowsATextThatWraps) {
    World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
        <object name="Toast" size="300 10"><Text text="Not enough coin!" size="30"/><FitContent/></object>
    </object></scene>)"}});
    world.Open("S");
    world.Step();
    Object& toast = *Scenes::FindObject("Canvas/Toast");
    // The height of 10 in the scene is replaced by that of one line, which serves as the measure
    // for two lines below.
    const float line = toast.Size().y;
    EXPECT_GT(toast.Size().x, 200);
    toast.Get<Text>()->text += "\nWatch an ad?";
    world.Step();
    EXPECT_NEAR(toast.Size().y, 2 * line, 0.1f);
}

TEST(FitContent, GrowsToItsLimit) {
    // A zero in "most" leaves that direction unlimited: the toast may grow in height but not past
    // 300 in width, and the page the other way round.
    World world({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
        <object name="Toast"><Text text="No ads or network is not available" size="30"/><FitContent most="300 0"/></object>
        <object name="Page" size="300 0"><ScrollArea/><FitContent width="false" most="0 200"/>
            <object name="Paper" size="300 120"/></object>
    </object></scene>)"}});
    world.Open("S");
    world.Step();
    const Object &toast = *Scenes::FindObject("Canvas/Toast"), &page = *Scenes::FindObject("Canvas/Page");
    EXPECT_LE(toast.Size().x, 300);
    EXPECT_GT(toast.Size().y, 60) << "two lines";
    EXPECT_EQ(page.Size(), Vector2(300, 120));
    page.Find("Paper")->layout->size.y = 900;
    world.Step();
    EXPECT_EQ(page.Size(), Vector2(300, 200)) << "the rest is scrolled";
}

TEST(Rectangles, MoveOneCornerAlone) {
    World world;
    Object& parent = Object::Create("parent");
    parent.layout = Layout{.size = {200, 100}};
    Object& panel = Object::Create("panel", &parent);
    // With the pivot at a quarter of the height, shrinking by 30 alone would raise the lower edge
    // by 7.5 and drop the upper one by 22.5. The position has to change along with the size to
    // keep the upper edge still.
    panel.layout = Layout{.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = {0.5f, 0.25f}};
    SetLowerOffset(panel, {0, 30});
    EXPECT_EQ(LowerOffset(panel), Vector2(0, 30));
    const Rect rect = RectInParent(panel);
    EXPECT_EQ(rect, (Rect{-100, -20, 200, 70})) << "a banner lifts the lower edge and leaves the others";
}

}  // namespace
