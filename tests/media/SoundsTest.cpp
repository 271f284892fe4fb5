#include "core/Game.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;

namespace {

// The game's code and scenes ask for these by name.
constexpr std::array names = {"confirmMenu", "clickText", "gameOverEnd",  "intro1",     "intro2",
                              "intro3",      "intro4",    "cheeringppl",  "se_bt",      "se_bt_ok",
                              "pixelText",   "missnote1", "se_bt_cancel", "menuTheme",  "Cartoon Effects Bell Hit",
                              "victory",     "defeat",    "weekOpens",    "recordStops"};

class Sounds : public testing::TestWithParam<const char*> {
protected:
    static Shared<AudioClip> Clip(std::string_view name) {
        return Resources::Load<AudioClip>(Format("Audio/{0}", name));
    }
    Game game{{}, World::Assets::OfTheGame};
};
INSTANTIATE_TEST_SUITE_P(Every, Sounds, testing::ValuesIn(names));

TEST_P(Sounds, AreHeardAtOnceAndNotDistorted) {
    const auto clip = Clip(GetParam());
    ASSERT_TRUE(clip);
    const auto samples = clip->Samples();
    int loudest = 0;
    for (const int sample : samples) loudest = std::max(loudest, std::abs(sample));
    EXPECT_GT(loudest, 2000);
    EXPECT_LT(loudest, 32767);
    const auto begin = std::ranges::find_if(samples, [](int sample) { return std::abs(sample) > 100; });
    EXPECT_LT(begin - samples.begin(), clip->Channels() * clip->SampleRate() / 50)
        << "a late sound feels like a slow game";
}

TEST_F(Sounds, TheMenuThemeStartsAgainWithoutAClick) {
    const auto clip = Clip("menuTheme");
    const auto samples = clip->Samples();
    const auto step = [&](std::size_t i) { return std::abs(samples[(i + 2) % samples.size()] - samples[i]); };
    int usual = 0;
    for (std::size_t i = 0; i < 4000; ++i) usual = std::max({usual, step(i), step(samples.size() - 4004 + i)});
    EXPECT_LE(std::max(step(samples.size() - 2), step(samples.size() - 1)), usual);
}

}  // namespace
