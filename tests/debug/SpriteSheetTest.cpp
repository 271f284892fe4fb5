#include "debug/ZrbSpriteConverter.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> Cut(const std::string& frames) {
    const auto sheet = std::make_shared<Texture>(600, 512);
    std::vector<std::string> areas;
    for (const auto& sprite : ZrbSpriteConverter::Convert(sheet, "<Atlas><Group>" + frames + "</Group></Atlas>")) {
        const Rect& area = sprite->area;
        areas.push_back(Format("{0} {1} {2} {3}", area.x, area.y, area.width, area.height));
    }
    return areas;
}

TEST(SpriteSheet, IsCutIntoItsFrames) {
    const World world;
    EXPECT_THAT(Cut(R"(<SubTexture name="A" x="10.2" width="40" height="50"/><Other x="5"/>
                       <SubTexture name="B" x="10.9" width="99" height="50"/><SubTexture x="60" y="462" width="7.5" height="50"/>)"),
                ElementsAre("10.2 462 40 50", "60 0 7.5 50"))
        << "B begins at the same pixel as A";
    EXPECT_THAT(Cut(""), IsEmpty());
    EXPECT_THROW(Cut("<SubTexture"), std::exception);
    EXPECT_THROW(Cut(R"(<SubTexture x="ten"/>)"), std::exception);
}

TEST(SpriteSheet, IsShownFrameByFrame) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("TestSheet");
    const auto& renderer = *Scenes::Find<SpriteRenderer>();
    std::vector<float> frames;
    for (int i = 0; i < 10; ++i) {
        game.Step(6);
        frames.push_back(renderer.sprite->area.x / 160);
    }
    EXPECT_THAT(frames, ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 7, 7)) << "the last one stays";
}

}  // namespace
