#include "battle/effects/ColorFromVideo.h"

#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

class VideoLight : public testing::Test {
protected:
    ColorFromVideo& Make() {
        const std::string file = Resources::Folder() + "/film.mkv";
        MakeVideo(file, 25, false);
        auto& object = Object::Create("Film");
        object.SetActive(false);
        auto& video = object.Add<VideoPlayer>();
        video.link = file;
        auto& light = object.Add<ColorFromVideo>();
        light.videoPlayer = video;
        light.targetSpriteRenderer = Object::Create("Light").Add<SpriteRenderer>();
        return light;
    }

    Game game;
};

TEST_F(VideoLight, IsRecordedInDevelopmentOnly) {
    for (const bool isInDevelopment : {false, true}) {
        ServiceSettings::Set("application.development", isInDevelopment ? "true" : "false");
        ColorFromVideo& light = Make();
        light.deltaColorChange = 13;  // three pictures make one of 14
        light.object().SetActive(true);
        game.Step(70);
        EXPECT_THAT(light.Colors, SizeIs(isInDevelopment ? 8 : 0));
        if (!isInDevelopment) continue;
        EXPECT_EQ(light.ColorTimes.size(), light.Colors.size());
        EXPECT_NEAR(light.ColorTimes[0], 0.12, 0.02);
        EXPECT_EQ(light.targetSpriteRenderer->color, light.Colors.back());
    }
}

TEST_F(VideoLight, GoesThroughItsColoursAndBackWithTheVideo) {
    const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};
    for (const bool loops : {false, true}) {
        ColorFromVideo& light = Make();
        light.videoPlayer->loop = loops;
        light.Colors = {red, green, blue};
        light.ColorTimes = {0, 0.4, 0.8};
        light.object().SetActive(true);
        const auto colorAfter = [&](int frames) {
            game.Step(frames);
            return light.targetSpriteRenderer->color;
        };
        EXPECT_EQ(colorAfter(15), red);
        EXPECT_EQ(colorAfter(20), green);
        light.videoPlayer->Seek(0.1);
        EXPECT_EQ(colorAfter(6), red) << "as after a revival";
        EXPECT_EQ(colorAfter(44), loops ? blue : green) << "the last one only says when it is over";
        EXPECT_EQ(colorAfter(20), loops ? red : green);
    }
}

}  // namespace
