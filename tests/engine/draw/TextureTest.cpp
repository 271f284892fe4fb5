#include "engine/draw/Texture.h"

#include <SDL_image.h>

#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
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

TEST(Texture, CanBeAPageOfLetters) {
    World world;
    Object::Create("camera").Add<Camera>();
    const auto page = std::make_shared<Texture>(400, 400);
    Object::Create("page").Add<SpriteRenderer>().sprite = Sprite::Create(page);
    EXPECT_EQ(Picture::Capture().At(300, 600).Hex(), "000000");
    page->Write(100, 0, Filled(51, 200, {0, 0, 0, 255}));
    page->Write(100, 100, Filled(51, 50, {0, 0, 0, 128}));
    const Pixels picture = Picture::Capture();
    EXPECT_EQ(picture.At(280, 460).Hex(), "FFFFFF") << "from the upper left corner of the page, at 160 440";
    EXPECT_EQ(picture.At(280, 560).Hex(), "808080");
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

std::vector<std::byte> With(std::vector<std::byte> file, std::size_t at, std::initializer_list<int> inserted) {
    for (const int byte : inserted) file.insert(file.begin() + static_cast<std::ptrdiff_t>(at++), std::byte(byte));
    return file;
}

TEST(Texture, APictureFromOutsideCanNotFillTheMemory) {
    for (const auto& [width, height, isRead] : {std::tuple(4096, 1, true), {4097, 1, false}, {1, 4097, false}}) {
        const Pixels pixels = Filled(width, height, {200, 100, 50, 255});
        EXPECT_EQ(Pixels::Decode(pixels.EncodePng()) != nullptr, isRead) << width << " x " << height;
        EXPECT_EQ(Pixels::Decode(Jpeg(pixels)) != nullptr, isRead) << width << " x " << height;
    }
    // Decoders skip what stands before the real header here, and looks as if it told of one pixel.
    const Pixels large = Filled(4097, 1, {200, 100, 50, 255});
    const auto png = With(large.EncodePng(), 8, {0, 0, 0, 8, 'a', 'b', 'C', 'd', 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0});
    EXPECT_EQ(Pixels::Decode(png), nullptr);
    const auto jpeg = With(Jpeg(large), 2, {0xFF, 0, 0, 6, 0xFF, 0xFE, 0, 11, 0xFF, 0xC0, 0, 7, 8, 0, 1, 0, 1});
    EXPECT_EQ(Pixels::Decode(jpeg), nullptr);

    World world;
    world.Write("wide.png", "");
    Files::Write(Resources::Folder() + "/wide.png", Filled(4097, 1, {200, 100, 50, 255}).EncodePng());
    EXPECT_EQ(Resources::Load<Sprite>("wide"), nullptr);
    EXPECT_THAT(world.problems, testing::ElementsAre(HasSubstr("wide.png")));

    const Pixels tower =
        Pixels::FromSvg("<svg width='10' height='1000000'><rect width='10' height='9'/></svg>", 100, 10'000'000);
    EXPECT_EQ(tower.height, 4096) << "drawn smaller";
}

TEST(Texture, OfAnSvgIsSmallInATinyWindow) {
    const Pixels dot = Pixels::FromSvg("<svg width='30' height='5'><rect width='30' height='5'/></svg>", 0, 0);
    EXPECT_EQ(dot.width, 1);
    EXPECT_EQ(dot.height, 1);
}

TEST(Texture, OfAnSvgIsOpaqueUpToItsEdges) {
    for (int size = 100; size < 200; ++size) {
        const Pixels square =
            Pixels::FromSvg("<svg width='100' height='100'><rect width='100' height='100'/></svg>", size, size);
        ASSERT_EQ(square.width, size);
        EXPECT_GT(square.At(size - 1, size - 1).a, 0.9f) << size;
    }
}

// Blocks of 100 pixels in a row of 6,000, each in a colour of its own.
struct WideStage {
    World world;
    Object& camera = Object::Create("camera");
    Object& row = Object::Create("row");

    WideStage() {
        std::string blocks;
        for (int i = 0; i < 60; ++i) {
            blocks += Format("<rect x='{0}' width='100' height='800' fill='#{1}'/>", i * 100, ColorOf(i));
        }
        world.Write("row.svg", "<svg width='6000' height='800' viewBox='0 0 6000 800'>" + blocks + "</svg>");
        camera.Add<Camera>();
        row.Add<SpriteRenderer>().sprite = Resources::Load<Sprite>("row");
    }
    static std::string ColorOf(int block) {
        return Color{static_cast<float>(block) / 60, static_cast<float>(block % 7) / 7, 1}.Hex();
    }
    // The colours along the middle of the screen, from left to right.
    static std::vector<std::string> Seen() {
        std::vector<std::string> seen;
        const Pixels picture = Picture::Capture();
        for (int x = 110; x < 720; x += 100) seen.push_back(picture.At(x, 640).Hex());
        return seen;
    }
    static std::vector<std::string> Blocks(int first, int step = 1) {
        std::vector<std::string> colors;
        for (int i = 0; i < 7; ++i) colors.push_back(ColorOf(first + i * step));
        return colors;
    }
};

TEST(Texture, OfAWideStageOnlyWhatIsSeenIsMade) {
    WideStage stage;
    for (const float x : {0.0f, 0.2f, 1.0f, 3.0f, 20.0f, -25.0f}) {
        stage.camera.position.x = x;
        const int first = static_cast<int>(27 + x);
        EXPECT_EQ(stage.Seen(), stage.Blocks(first)) << x;
        if (x == 3) {
            EXPECT_LT(Texture::Memory(), 6000u * 800 * 4 / 3);
        }
    }
    stage.camera.position.x = 0;
    stage.row.scale.x = -1;
    EXPECT_EQ(stage.Seen(), stage.Blocks(32, -1)) << "mirrored";
    stage.row.scale.x = 1;
    stage.row.rotation.z = 180;
    EXPECT_EQ(stage.Seen(), stage.Blocks(32, -1)) << "upside down";
}

TEST(Texture, OfAWideStageIsNotMadeAgainWhenTheCameraTurnsToWhoSings) {
    WideStage stage;
    stage.Seen();
    const std::size_t before = Texture::Memory();
    for (const float x : {0.85f, -0.85f}) {  // an eighth of the screen, as in the first song of a week
        stage.camera.position.x = x;
        for (int i = 0; i < 3; ++i) stage.Seen();
        EXPECT_EQ(Texture::Memory(), before) << x;
    }
}

TEST(Texture, OfAWideStageIsGoneFiveSecondsAfterItWasSeen) {
    WideStage stage;
    EXPECT_EQ(stage.Seen(), stage.Blocks(27));
    stage.row.SetActive(false);
    for (int i = 0; i < 302; ++i) Picture::Capture({0, 0, 1, 1});
    EXPECT_EQ(Texture::Memory(), 0);
    stage.row.SetActive(true);
    EXPECT_EQ(stage.Seen(), stage.Blocks(27)) << "and is made again";
}

TEST(Texture, OfASmallPictureStaysOnceItWasSeen) {
    World world({{"dot.svg", "<svg width='90' height='90'><rect width='90' height='90' fill='#FF0000'/></svg>"}});
    Object::Create("camera").Add<Camera>();
    Object& dot = Object::Create("dot");
    dot.Add<SpriteRenderer>().sprite = Resources::Load<Sprite>("dot");
    dot.SetActive(false);
    const auto wait = [] {
        for (int i = 0; i < 1210; ++i) Picture::Capture({0, 0, 1, 1});
    };
    Picture::SetCovered(true);  // all that is loaded is made ready
    for (int i = 0; i < 1000 && Texture::Memory() == 0; ++i) {
        Picture::Draw();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Picture::SetCovered(false);
    const std::size_t ready = Texture::Memory();
    EXPECT_GT(ready, 0u);
    wait();
    EXPECT_EQ(Texture::Memory(), 0u) << "nobody needed it for 20 seconds";
    dot.SetActive(true);
    EXPECT_EQ(Picture::Capture().At(360, 640).Hex(), "FF0000") << "now somebody does";
    dot.SetActive(false);
    wait();
    EXPECT_EQ(Texture::Memory(), ready);
}

class Curtain : public Component {
public:
    Routine Go() { co_yield Picture::UntilWhole(); }
};
DESCRIBE(Curtain, BASE(Component))

TEST(Picture, IsMadeReadyBehindACurtain) {
    WideStage stage;
    stage.world.Step();
    Picture::SetCovered(true);
    Picture::Draw();
    const std::size_t before = Texture::Memory();
    EXPECT_GT(before, 0) << "the curtain itself is never without its pictures";
    stage.row.Add<Curtain>();
    stage.camera.position.x = 25;
    const Routine going = stage.row.Get<Curtain>()->StartRoutine(stage.row.Get<Curtain>()->Go());
    int pictures = 0;
    for (; !going.IsDone() && pictures < 100; ++pictures) {
        stage.world.Step();
        Picture::Draw();
    }
    EXPECT_GT(pictures, 1) << "what is behind it has to be made";
    EXPECT_LT(pictures, 10);
    EXPECT_GT(Texture::Memory(), before);
}

TEST(Picture, BehindACurtainIsDrawnAgainForSmoothEdgesWithoutWhatIsMissing) {
    World world;
    Object::Create("camera").Add<Camera>();
    Picture::SetCovered(true);
    Picture::Draw();
    const auto show = [](const Pixels& pixels) {
        const auto texture = std::make_shared<Texture>(pixels);
        Object::Create("poster").Add<SpriteRenderer>().sprite = Sprite::Create(texture);
    };
    show(Filled(4096, 4096, {255, 0, 0, 255}));  // takes all the time that there is for sending pictures
    show(Filled(100, 100, {0, 255, 0, 255}));
    Object& solid = Object::Create("solid");
    solid.Add<MeshRenderer>();
    solid.position.x = 2;
    Picture::Draw();
    Picture::SetCovered(false);
    EXPECT_EQ(Picture::Capture().At(360, 640).Hex(), "00FF00");
}

TEST(Picture, IsMadeReadyForWhatIsExpected) {
    WideStage stage;
    stage.row.SetActive(false);
    Picture::Draw();
    const std::size_t before = Texture::Memory();
    for (int i = 0; i < 100 && Texture::Memory() == before; ++i) {
        Picture::Expect(stage.row);
        Picture::Draw();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // workers make it
    }
    const std::size_t ready = Texture::Memory();
    EXPECT_GT(ready, before);
    EXPECT_EQ(Picture::Capture().At(360, 640).Hex(), "000000") << "it is not seen yet";
    stage.row.SetActive(true);
    EXPECT_EQ(stage.Seen(), stage.Blocks(27));
    EXPECT_EQ(Texture::Memory(), ready) << "nothing was left to be made";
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
