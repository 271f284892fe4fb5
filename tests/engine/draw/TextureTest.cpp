#include "engine/draw/Texture.h"

#include <SDL_image.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::HasSubstr;

namespace {

Pixels Filled(int width, int height, std::array<std::uint8_t, 4> color) {
    Pixels pixels{width, height, {}};
    for (int i = 0; i < width * height; ++i) pixels.rgba.insert(pixels.rgba.end(), color.begin(), color.end());
    return pixels;
}

TEST(Texture, ShowsTheFramesOfAVideo) {
    World world;
    Object::Create("camera").Add<Camera>();
    const auto texture = std::make_shared<Texture>(Filled(2, 2, {255, 0, 0, 255}));
    Object::Create("screen").Add<SpriteRenderer>().sprite = Sprite::Create(texture, {0.5f, 0.5f}, 1);
    const auto middle = [] { return Picture::Capture().At(360, 640).Hex(); };
    EXPECT_EQ(middle(), "FF0000");
    texture->Replace(Filled(16, 9, {0, 255, 0, 255}));
    EXPECT_EQ(middle(), "00FF00");
    EXPECT_EQ(texture->Width(), 16);
    const Pixels earlier = texture->Replace(Filled(16, 9, {0, 0, 255, 255}));
    EXPECT_EQ(earlier.At(0, 0).Hex(), "00FF00") << "its memory can be filled again";
    EXPECT_EQ(middle(), "0000FF");
}

TEST(Texture, CanBeWrittenInParts) {
    World world;
    Object::Create("camera").Add<Camera>();
    const auto texture = std::make_shared<Texture>(400, 400);
    Object::Create("page").Add<SpriteRenderer>().sprite = Sprite::Create(texture);
    EXPECT_EQ(Picture::Capture().At(300, 600).Hex(), "000000");
    texture->Write(100, 0, Filled(50, 200, {0, 255, 0, 255}));
    texture->Write(100, 100, Filled(50, 50, {255, 0, 0, 255}));
    const Pixels picture = Picture::Capture();
    EXPECT_EQ(picture.At(280, 460).Hex(), "00FF00") << "from the upper left corner of the page, at 160 440";
    EXPECT_EQ(picture.At(280, 560).Hex(), "FF0000");
    EXPECT_EQ(picture.At(330, 460).Hex(), "000000");
}

TEST(Texture, SurvivesAsPng) {
    Pixels pixels = Filled(31, 7, {200, 100, 50, 128});
    pixels.rgba[0] = 0;
    const auto file = pixels.EncodePng();
    const auto decoded = Pixels::Decode(file);
    ASSERT_TRUE(decoded);
    EXPECT_EQ(decoded->width, 31);
    EXPECT_EQ(decoded->rgba, pixels.rgba);
    EXPECT_EQ(Pixels::Decode(std::span(file).first(file.size() / 2)), nullptr) << "half a download is no picture";
    EXPECT_EQ(Pixels::Decode({}), nullptr);
}

std::vector<std::byte> Jpeg(Pixels pixels) {
    std::vector<std::byte> file(100'000);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32,
                                                              pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_RWops* bytes = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    EXPECT_EQ(IMG_SaveJPG_RW(surface, bytes, 0, 90), 0);
    file.resize(static_cast<std::size_t>(SDL_RWtell(bytes)));
    SDL_RWclose(bytes);
    SDL_FreeSurface(surface);
    return file;
}

TEST(Texture, APictureFromOutsideCanNotFillTheMemory) {
    for (const auto& [width, height, isRead] : {std::tuple(4096, 1, true), {4097, 1, false}, {1, 4097, false}}) {
        const Pixels pixels = Filled(width, height, {200, 100, 50, 255});
        EXPECT_EQ(Pixels::Decode(pixels.EncodePng()) != nullptr, isRead) << width << " x " << height;
        EXPECT_EQ(Pixels::Decode(Jpeg(pixels)) != nullptr, isRead) << width << " x " << height;
    }
}

TEST(Sprite, IsNotSeenWithoutItsPicture) {
    const std::string sprite = "<sprite><Sprite texture='missing'/></sprite>";
    World world({{"scenes/S.xml",
                  "<scene><object name='Camera'><Camera/></object>"
                  "<object name='Lamp'><SpriteRenderer>" +
                      sprite +
                      "</SpriteRenderer></object>"
                      "<object name='Canvas'><Canvas/><object name='Icon' size='90 90'>"
                      "<Image keepAspect='true'>" +
                      sprite + "</Image><FitContent/></object></object></scene>"}});
    world.Open("S");
    world.Step();
    EXPECT_EQ(Picture::Capture().At(360, 640).Hex(), "000000");
    EXPECT_THAT(world.problems, testing::ElementsAre(HasSubstr("missing"), HasSubstr("missing")));
}

TEST(Texture, NamesTheFileOfABrokenPicture) {
    World world({{"open.svg", "<svg width='10' height='10'><rect></svg>"},
                 {"endless.svg", "<svg width='100%' height='100%'/>"},
                 {"boxed.svg", "<svg viewBox='0 0 30 20'/>"},
                 {"photo.png", "no picture"}});
    for (const std::string name : {"open", "endless", "photo"}) {
        world.problems.clear();
        EXPECT_EQ(Resources::Load<Sprite>(name), nullptr);
        EXPECT_THAT(world.problems, testing::ElementsAre(HasSubstr(name + ".")));
    }
    EXPECT_EQ(Resources::Load<Sprite>("boxed")->Size(), Vector2(30, 20));
}

}  // namespace
