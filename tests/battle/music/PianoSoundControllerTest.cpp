#include "battle/music/PianoSoundController.h"

#include <numbers>

#include "battle/characters/Character.h"
#include "battle/charts/LevelData.h"
#include "battle/music/SoundFontData.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

constexpr int rate = Sound::sampleRate;
constexpr float loudness = 0.25f;

// Three tones of 0.2 seconds at 200, 300 and 400 Hertz. Before, between and behind them it is much louder.
Shared<AudioClip> Tones() {
    std::vector<std::int16_t> samples(rate, 32000);
    for (int tone = 0; tone < 3; ++tone) {
        for (int i = 0; i < rate / 5; ++i) {
            const double wave = std::sin(2 * std::numbers::pi * (200 + 100 * tone) * i / rate);
            samples[static_cast<std::size_t>((tone + 1) * rate / 4 - rate / 8 + i)] =
                static_cast<std::int16_t>(wave * loudness * 32767);
        }
    }
    return std::make_shared<AudioClip>(std::move(samples), 1, rate);
}

// Their regions, with places counted at some sample rate; the last half of each tone repeats.
std::string Regions(int sampleRate, std::array<int, 3> keys = {40, 52, 64}) {
    std::string regions;
    for (int tone = 0; tone < 3; ++tone) {
        const int offset = (tone + 1) * sampleRate / 4 - sampleRate / 8;
        regions +=
            Format(R"({"key": {0}, "offset": {1}, "end": {2}, "loop_start": {3}, "region_label": "a"},)",
                   keys[static_cast<std::size_t>(tone)], offset, offset + sampleRate / 5, offset + sampleRate / 10);
    }
    return "[" + regions + "]";
}

Shared<TextAsset> Text(const std::string& text) {
    const auto asset = std::make_shared<TextAsset>();
    asset->text = text;
    return asset;
}

class Sampler : public testing::Test {
protected:
    Sampler() {
        voices = Object::Create("Voices").Add<LevelData>();
        voices->averageBfMidi = 52;
        singer = MakeSinger(Regions(rate), rate);
        piano.Init();
        piano.minLength = 0.1f;
    }
    Ref<Character> MakeSinger(const std::string& regions, int sampleRate) {
        auto& character = Object::Create("Singer").Add<Character>();
        character.SoundFontClip = Tones();
        character.SoundFontTextAsset = Text(regions);
        character.soundFontSampleRate = sampleRate;
        character.InitSoundFont(*voices, true);
        return character;
    }
    std::vector<float> Listen(float seconds) {
        std::vector<float> heard;
        while (heard.size() < static_cast<std::size_t>(seconds * rate)) {
            game.Step();
            for (std::size_t i = 0; i < Sound::Heard().size(); i += 2) heard.push_back(Sound::Heard()[i]);
        }
        return heard;
    }
    static float Loudest(const std::vector<float>& heard) {
        float loudest = 0;
        for (const float sample : heard) loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
    static float Frequency(const std::vector<float>& heard) {
        int crossings = 0;
        for (std::size_t i = 1; i < heard.size(); ++i) crossings += heard[i - 1] < 0 && heard[i] >= 0;
        return static_cast<float>(crossings) * rate / static_cast<float>(heard.size());
    }

    Game game;
    PianoSoundController& piano = PianoSoundController::Instance();
    Ref<LevelData> voices;
    Ref<Character> singer;
};

TEST_F(Sampler, SingsEveryKeyAtItsPitch) {
    const struct {
        int key;
        float frequency;
    } cases[] = {
        {40, 200},    {52, 300},    {64, 400}, {76, 800},  // an octave above the highest tone
        {77, 423.8f},                                      // farther away, it comes back by an octave
        {53, 211.9f},                                      // the next tone above it
        {28, 100},    {27, 188.8f},
    };
    for (const auto& [key, frequency] : cases) {
        singer->Sing(BoxBaseData{.note_id = -1, .length = 0.6f, .midi = key});
        const auto heard = Listen(0.5f);
        EXPECT_NEAR(Frequency(heard), frequency, frequency * 0.02f + 2) << key;
        EXPECT_NEAR(Loudest(heard), loudness, 0.02f) << key << ": nothing around the tone is heard";
        Listen(0.3f);
    }
}

TEST_F(Sampler, HoldsALongNoteWithoutAClickAndFadesIt) {
    singer->Sing(BoxBaseData{.length = 1, .midi = 40});
    const auto held = Listen(1), fading = Listen(0.05f);
    float steepest = 0;
    for (std::size_t i = 1; i < held.size(); ++i) steepest = std::max(steepest, std::abs(held[i] - held[i - 1]));
    EXPECT_LT(steepest, loudness * 2 * std::numbers::pi_v<float> * 200 / rate * 1.1f);
    EXPECT_GT(Loudest({held.end() - rate / 100, held.end()}), loudness * 0.8f);
    EXPECT_GT(Loudest(fading), loudness * 0.4f);
    Listen(0.1f);
    EXPECT_EQ(Loudest(Listen(0.05f)), 0);
}

TEST_F(Sampler, ANewNoteIsNotFadedByTheOldOne) {
    singer->Sing(BoxBaseData{.length = 0.3f, .midi = 40});
    Listen(0.2f);
    piano.StopSound();
    Listen(0.02f);
    EXPECT_EQ(Loudest(Listen(0.02f)), 0);
    singer->Sing(BoxBaseData{.length = 1, .midi = 52});
    Listen(0.7f);
    EXPECT_NEAR(Loudest(Listen(0.1f)), loudness, 0.02f);
}

TEST_F(Sampler, StandsStillWithTheGame) {
    singer->Sing(BoxBaseData{.length = 0.5f, .midi = 40});
    Listen(0.1f);
    Time::SetScale(0);
    Listen(0.02f);
    EXPECT_EQ(Loudest(Listen(1)), 0);
    Time::SetScale(1);
    Listen(0.1f);
    EXPECT_NEAR(Loudest(Listen(0.1f)), loudness, 0.02f);
}

TEST_F(Sampler, EverySingerHasItsOwnRateAndRange) {
    const auto low = MakeSinger(Regions(rate / 2, {16, 28, 40}), rate / 2);
    low->Sing(BoxBaseData{.length = 0.5f, .midi = 52});
    EXPECT_NEAR(Frequency(Listen(0.4f)), 300, 8) << "two octaves below what is written";
    Listen(0.3f);
    singer->Sing(BoxBaseData{.length = 0.5f, .midi = 52});
    EXPECT_NEAR(Frequency(Listen(0.4f)), 300, 8);
}

TEST_F(Sampler, ABrokenFontIsSilent) {
    for (const std::string regions : {"[]", "nonsense", R"([{"lokey": 1, "hikey": 9}])", R"([{"key": 60}])"}) {
        MakeSinger(regions, rate)->Sing(BoxBaseData{.length = 0.2f, .midi = 60});
        EXPECT_EQ(Loudest(Listen(0.1f)), 0) << regions;
    }
}

TEST_F(Sampler, PlaysInstrumentsByLane) {
    const auto mute = Ref<Character>(Object::Create("Mute").Add<Character>());
    piano.Instrument1 = Tones();
    piano.SetInstOffsets({1, 2, 3});
    EXPECT_EQ(piano.InstOffsets, (std::vector{60, 62, 64, 66}));
    piano.PlaySound(BoxBaseData{.length = 0.1f, .midi = 62}, mute.Get(), -3);
    EXPECT_GT(Loudest(Listen(0.05f)), 0.9f) << "lane 1 at its own pitch, from the start of the clip";
    piano.StopSound();
    Listen(0.05f);
    piano.playSound(200, 0.1f, 0.5f);
    EXPECT_NEAR(Loudest(Listen(0.05f)), 0.5f, 0.05f);
    EXPECT_THAT(game.problems, testing::ElementsAre(testing::HasSubstr("PLAY UNWANT NOTE ID 200")));
}

TEST(SoundFont, MikaHoldsHighAndLowNotes) {
    Game game({}, World::Assets::OfTheGame);
    auto& mika = Instantiate(*Resources::Load<Template>("chars/default-bf")->Root().Get<Character>());
    auto& voices = Object::Create("Voices").Add<LevelData>();
    voices.averageBfMidi = 66;
    mika.InitSoundFont(voices, true);
    for (const int key : {46, 60, 71, 86}) {
        for (const float length : {0.9f, 2.0f}) {
            mika.Sing(BoxBaseData{.length = length, .midi = key});
            game.Step(5);
            for (int i = 5; i < static_cast<int>(length * 60); ++i) {
                game.Step();
                const auto heard = Sound::Heard();
                ASSERT_GT(*std::ranges::max_element(heard), 0.03f) << key << " in frame " << i << " of " << length;
            }
            PianoSoundController::Instance().StopSound();
        }
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
