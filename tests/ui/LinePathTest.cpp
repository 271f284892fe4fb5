/*
 * Checks two helpers that work out sizes: a path that lays a stretched copy of a line prefab
 * between neighbouring points, and a fit that gives an image the proportions of its sprite.
 */
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "ui/ImageUtil.h"
#include "ui/LinePathUI.h"

using namespace game;

TEST(LinePathUI, DrawsAPieceFromPointToPoint) {
    Game game({{"line.xml", "<object><Image/></object>"},
               {"scenes/A.xml",
                "<scene><object name=\"Path\" size=\"10 10\"><LinePathUI linePrefab=\"/line\" "
                "container=\".\"/></object></scene>"}});
    game.Open("A");
    auto& path = *Scenes::Find<LinePathUI>();
    path.AddPoint({0, 0});
    path.DrawLines();
    // A single point has no neighbour to reach, so there is nothing to draw.
    EXPECT_TRUE(path.object().Children().empty());
    path.AddPoint({100, 0});
    path.AddPoint({100, 2});
    path.DrawLines();
    path.SetColor({1, 0, 0, 1});
    ASSERT_EQ(path.object().Children().size(), 2);
    // A piece lies at the middle of its two points, (0 + 100) / 2 = 50. It is as long as their
    // distance, but not shorter than its height of 5, as the last two points show, which are 2
    // apart.
    for (const auto& [index, position, size] :
         {std::tuple(0, Vector3(50, 0, 0), Vector2(100, 5)), {1, {100, 1, 0}, {5, 5}}}) {
        const Object& piece = *path.object().Children()[index];
        EXPECT_EQ(piece.LocalPosition(), position);
        EXPECT_EQ(piece.Size(), size);
        EXPECT_EQ(piece.Get<Image>()->color, Color(1, 0, 0, 1));
    }
}

TEST(ImageUtil, GivesAnImageTheProportionsOfItsSprite) {
    Game game({{"wide.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"40\" height=\"10\"/>"},
               {"scenes/A.xml",
                "<scene><object name=\"Canvas\"><Canvas/><object stretch=\"1 1\" size=\"-620 "
                "0\"><Image/></object></object></scene>"}});
    game.Open("A");
    auto& image = *Scenes::Find<Image>();
    const Vector2 before = image.object().Size();
    // Without a sprite there are no proportions to take, so the size has to stay.
    ImageUtil::FitHeightToSprite(image);
    EXPECT_EQ(image.object().Size(), before);
    image.sprite = Resources::Load<Sprite>("wide");
    ImageUtil::FitHeightToSprite(image);
    // The width of 100 is kept and the height follows from the sprite's 40 by 10: 100 * 10 / 40 =
    // 25.
    EXPECT_EQ(image.object().Size(), Vector2(100, 25));
}
