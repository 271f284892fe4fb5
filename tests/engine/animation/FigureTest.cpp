#include "engine/animation/Figure.h"

#include "engine/animation/PosedFigure.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Resources.h"
#include "tests/engine/animation/Lumi.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The share of pixels in which two pictures clearly differ.
double Difference(const Pixels& a, const Pixels& b) {
    int different = 0;
    for (std::size_t i = 0; i < a.rgba.size(); i += 4) {
        int distance = 0;
        for (std::size_t c = i; c < i + 3; ++c) distance += std::abs(a.rgba[c] - b.rgba[c]);
        if (distance > 100) ++different;
    }
    return 4.0 * different / static_cast<double>(a.rgba.size());
}

TEST(Figure, LooksLikeItsPictureUntilAPartMoves) {
    World world(LumiFiles());
    world.Write("scenes/S.xml", R"(<scene>
        <object name="Camera" position="0 0 10"><Camera orthographicSize="3.2" background="#6FA8DC"/></object>
        <object name="Lumi"><SpriteRenderer sprite="lumi/lumi"/></object>
    </scene>)");
    world.Open("S");
    auto& renderer = *Scenes::FindObject("Lumi")->Get<SpriteRenderer>();
    const Pixels picture = Picture::Capture();
    const auto posed = std::make_shared<PosedFigure>(Resources::Load<Figure>("lumi/lumi"));
    renderer.sprite = posed;
    const double still = Difference(picture, Picture::Capture());
    EXPECT_LT(still, 0.005) << "edges may be a little sharper or softer";

    posed->Find("MouthOpen")->shown = true;
    const double mouth = Difference(picture, Picture::Capture()) - still;
    EXPECT_THAT(mouth, testing::AllOf(testing::Gt(0.004), testing::Lt(0.02)));
    posed->Find("Head")->turn = 90;
    EXPECT_GT(Difference(picture, Picture::Capture()), 0.05) << "what is on the head goes along";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(Figure, IsMeasuredAtRest) {
    World world({{"box.svg", R"(<svg width="200" height="100">
        <g id="Lid" data-joint="100 50"><rect x="100" y="0" width="100" height="50"/></g></svg>)"}});
    PosedFigure box(Resources::Load<Figure>("box"));
    box.Find("Lid")->turn = 180;
    const Rect bounds = box.Bounds();
    constexpr double rim = 0.08;  // that every piece has
    EXPECT_NEAR(bounds.x, 0, rim);
    EXPECT_NEAR(bounds.y, 0, rim);
    EXPECT_NEAR(bounds.width, 1, 2 * rim);
    EXPECT_NEAR(bounds.height, 0.5, 2 * rim);
    EXPECT_EQ(box.Find("Hinge"), nullptr);
}

TEST(Figure, SaysWhatIsWrongWithAPicture) {
    World world({{"a.svg", "<svg width='9' height='9'>\n<g data-joint='1'><rect width='9' height='9'/></g></svg>"},
                 {"b.svg", "<svg/>"},
                 {"c.svg", "<svg width='9' height='9'><rect width='9' height='9' fill='none'/></svg>"}});
    EXPECT_FALSE(Resources::Load<Figure>("a"));
    EXPECT_FALSE(Resources::Load<Figure>("b"));
    EXPECT_EQ(PosedFigure(Resources::Load<Figure>("c")).Size(), Vector2(1, 1)) << "a game can go on with it";
    EXPECT_THAT(world.problems,
                ElementsAre(HasSubstr("a.svg:2"), HasSubstr("no size"), HasSubstr("nothing to be seen")));
}

}  // namespace
