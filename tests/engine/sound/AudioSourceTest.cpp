#include "engine/sound/AudioSource.h"

#include <functional>
#include <numbers>
#include <numeric>

#include "engine/sound/LoopedClip.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;

namespace {

constexpr double sample = 1.0 / Sound::sampleRate;

// A clip of which every sample tells its place: left counts whole seconds, right runs through each.
Shared<AudioClip> Ruler(int seconds, int rate) {
    std::vector<std::int16_t> samples;
    for (int i = 0; i < seconds * rate; ++i) {
        samples.push_back(static_cast<std::int16_t>((i / rate + 1) * 500));
        samples.push_back(static_cast<std::int16_t>(i % rate * 30000.0 / rate));
    }
    return std::make_shared<AudioClip>(std::move(samples), 2, rate);
}

// One channel only, so that two clips can be told apart in one picture of the sound.
Shared<AudioClip> Saw(bool right, int seconds) {
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * Sound::sampleRate * 2));
    for (std::size_t i = right; i < samples.size(); i += 2) samples[i] = static_cast<std::int16_t>(i / 2 % 20011);
    return std::make_shared<AudioClip>(std::move(samples), 2, Sound::sampleRate);
}

Shared<AudioClip> Level(float level, double seconds) {
    const auto count = static_cast<std::size_t>(seconds * Sound::sampleRate);
    return std::make_shared<AudioClip>(std::vector(count, static_cast<std::int16_t>(level * 32767)), 1,
                                       Sound::sampleRate);
}

float Loudness() { return Sound::Heard().empty() ? 0 : Sound::Heard().back(); }

// The place of a ruler that comes right after what was heard last.
double RulerPlace() {
    const auto heard = Sound::Heard();
    const double whole = std::round(heard[heard.size() - 2] * 32768 / 500) - 1;
    return whole + heard.back() * 32768 / 30000 + sample;
}

class AudioSources : public testing::Test {
protected:
    AudioSource& Make(Shared<AudioClip> clip) {
        AudioSource& source = Object::Create("source").Add<AudioSource>();
        source.clip = std::move(clip);
        return source;
    }
    World world;
};

TEST_F(AudioSources, ThePositionIsWhatIsHeard) {
    AudioSource& source = Make(nullptr);
    const auto expectTrue = [&](const char* when) {
        for (int frame = 0; frame < 20; ++frame) {
            world.Step(1, frame == 7 ? 0.25f : 0.017f);  // one of them stalls
            if (frame < 2) continue;                     // OpenAL fades a start in, which hides the ruler's marks
            ASSERT_NEAR(source.Position(), RulerPlace(), 0.0002) << when << ", frame " << frame;
        }
    };
    for (const int rate : {Sound::sampleRate, 44100}) {
        source.clip = Ruler(8, rate);
        source.pitch = 1;
        source.loop = false;
        source.Play();
        expectTrue("from the start");
        source.pitch = 1.5f;
        expectTrue("faster");
        source.SetPosition(7.2);
        EXPECT_NEAR(source.Position(), 7.2, sample);
        source.pitch = 0.5f;
        expectTrue("after a move");
        source.loop = true;
        source.pitch = 1;
        source.SetPosition(7.8);
        expectTrue("around the end of a loop");
        EXPECT_LT(source.Position(), 1);
    }
}

TEST_F(AudioSources, RepeatOnlyTheLoopOfALoopedClip) {
    std::vector<std::int16_t> places(9600);
    std::iota(places.begin(), places.end(), std::int16_t{0});
    constexpr LoopedClip::Loop loop{4000, 7003};
    AudioSource& source = Make(std::make_shared<LoopedClip>(places, 1, Sound::sampleRate, loop));
    source.loop = true;
    source.Play();
    world.Step();
    for (long next = 800, frame = 0; frame < 60; ++frame) {
        world.Step();
        for (std::size_t i = 0; i < Sound::Heard().size(); i += 2) {
            ASSERT_EQ(std::lround(Sound::Heard()[i] * 32768), next) << "frame " << frame;
            if (++next == loop.end) next = loop.start;
        }
        ASSERT_NEAR(source.Position(), static_cast<double>(next) * sample, sample);
    }
    source.loop = false;
    world.Step(12);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_DOUBLE_EQ(source.Position(), 0.2) << "then it plays to its end";
}

TEST_F(AudioSources, BeginAtOnceAndEndWhereTheClipEnds) {
    AudioSource& source = Make(Level(0.5f, 0.1));
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
    std::vector<float> heard;
    for (int frame = 0; frame < 10; ++frame) {
        world.Step();
        heard.insert(heard.end(), Sound::Heard().begin(), Sound::Heard().end());
    }
    const auto sounding =
        std::count_if(heard.begin(), heard.end(), [](float s) { return std::abs(s - 0.5f) < 0.001f; });
    EXPECT_NEAR(sounding, 2 * 4800, 2) << "as loud on both sides as it was recorded; newer devices fade its end out";
    EXPECT_NEAR(heard[0], 0.5f, 0.001f);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_DOUBLE_EQ(source.Position(), 0.1) << "it stays at the end, so that later frames still see it";

    source.Play();
    world.Step();
    EXPECT_NEAR(source.Position(), 1 / 60.0, sample) << "it starts again from the beginning";
    source.EndAt(0.05);
    world.Step(3);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_DOUBLE_EQ(source.Position(), 0.05);
}

TEST_F(AudioSources, TreatedAlikeStayTogetherToTheSample) {
    AudioSource& music = Make(Saw(false, 10));
    AudioSource& voice = Make(Saw(true, 10));
    const auto both = [&](auto treat) {
        treat(music);
        treat(voice);
        for (int frame = 0; frame < 10; ++frame) {
            world.Step(1, 0.0171f);
            const auto heard = Sound::Heard();
            for (std::size_t i = 0; i < heard.size(); i += 2) ASSERT_FLOAT_EQ(heard[i], heard[i + 1]);
        }
        ASSERT_EQ(music.Position(), voice.Position());
    };
    both([](AudioSource& source) { source.Play(); });
    EXPECT_NE(Loudness(), 0);
    both([](AudioSource& source) { source.pitch = 0.77f; });
    both([](AudioSource& source) { source.SetPosition(5.4321); });
    both([](AudioSource& source) { source.Pause(); });
    EXPECT_EQ(Loudness(), 0);
    const double paused = music.Position();
    both([](AudioSource& source) { source.pitch = 1; });
    EXPECT_EQ(music.Position(), paused);
    both([](AudioSource& source) { source.Play(); });
    EXPECT_NEAR(music.Position(), paused + 0.171, 2 * sample);
}

TEST_F(AudioSources, OneShotsMixOverTheClip) {
    AudioSource& source = Make(Level(0.25f, 10));
    source.PlayOneShot(Level(0.125f, 0.5));
    EXPECT_TRUE(source.IsPlaying()) << "a one-shot counts";
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.125f, 0.001f);
    source.Play();
    source.PlayOneShot(Level(0.5f, 0.2));
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.875f, 0.001f);
    source.volume = 0.5f;
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.4375f, 0.001f) << "they follow later volumes";
    world.Step(12);
    EXPECT_NEAR(Loudness(), 0.1875f, 0.001f) << "one has ended";
    source.Pause();
    world.Step(2);
    EXPECT_EQ(Loudness(), 0);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.1875f, 0.001f);
    source.Stop();
    world.Step(2);
    EXPECT_EQ(Loudness(), 0);
    EXPECT_EQ(source.Position(), 0);
}

TEST_F(AudioSources, StartAndEndWithTheirObject) {
    AudioSource& source = Make(nullptr);
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "there is no clip";
    source.object().SetActive(false);
    source.clip = Level(0.5f, 10);
    source.Play();
    world.Step();
    EXPECT_FALSE(source.IsPlaying()) << "an inactive object is silent";
    source.playOnEnable = true;
    source.object().SetActive(true);
    world.Step();
    EXPECT_NEAR(Loudness(), 0.5f, 0.001f);
    source.clip = Level(0.25f, 10);
    EXPECT_FALSE(source.IsPlaying()) << "another clip ends the old one";
    world.Step(2);
    EXPECT_EQ(Loudness(), 0);
    source.Play();
    world.Step();
    EXPECT_NEAR(Loudness(), 0.25f, 0.001f);
    source.object().DestroyNow();
    world.Step(2);
    EXPECT_EQ(Loudness(), 0);
}

TEST_F(AudioSources, EndWithoutAClick) {
    std::vector<std::int16_t> wave(Sound::sampleRate);
    for (std::size_t i = 0; i < wave.size(); ++i) {
        wave[i] =
            static_cast<std::int16_t>(20000 * std::sin(2 * std::numbers::pi * 100 * static_cast<double>(i) * sample));
    }
    const auto tone = std::make_shared<AudioClip>(wave, 1, Sound::sampleRate);
    const struct {
        const char* name;
        std::function<void(AudioSource&)> end;
    } ways[] = {{"pause", [](AudioSource& source) { source.Pause(); }},
                {"stop", [](AudioSource& source) { source.Stop(); }},
                {"another clip", [](AudioSource& source) { source.clip = nullptr; }},
                {"a jump", [](AudioSource& source) { source.SetPosition(0.5); }},
                {"the end of its object", [](AudioSource& source) { source.object().Destroy(); }}};
    for (const auto& [name, end] : ways) {
        for (int frame = 0; frame < 5; ++frame) {  // the wave stands elsewhere in each
            const Ref<AudioSource> source = Make(tone);
            source->Play();
            world.Step(3 + frame, 0.0171f);
            float last = Sound::Heard().back(), steepest = 0;
            end(*source);
            for (int after = 0; after < 5; ++after) {
                world.Step(1, 0.0171f);
                for (std::size_t i = 0; i < Sound::Heard().size(); i += 2) {
                    steepest = std::max(steepest, std::abs(Sound::Heard()[i] - std::exchange(last, Sound::Heard()[i])));
                }
            }
            EXPECT_LT(steepest, 0.03f) << name << ", frame " << frame << ": the tone itself changes by 0.008 a sample";
            if (source) source->object().DestroyNow();
            world.Step(2);
        }
    }
}

TEST_F(AudioSources, FollowTheirMixerAndTheApplication) {
    world.Write("audio/Main.xml", R"(<AudioMixer><channels><item name="Music Volume"/></channels></AudioMixer>)");
    AudioSource& music = Make(Level(0.5f, 10));
    music.mixer = Resources::Load<AudioMixer>("audio/Main");
    music.channel = "Music Volume";
    music.Play();
    world.Step();
    EXPECT_NEAR(Loudness(), 0.5f, 0.001f);
    music.mixer->SetVolume("Music Volume", -20);
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.05f, 0.001f);
    music.mixer->decibels = 24;
    world.Step(2);
    EXPECT_NEAR(Loudness(), 0.79f, 0.01f) << "louder than the sound itself";
    music.mixer->SetVolume("Music Volume", -80);
    world.Step(2);
    EXPECT_EQ(Loudness(), 0);
    EXPECT_TRUE(music.IsPlaying());
    music.mixer->SetVolume("Musik Volume", 0);
    EXPECT_THAT(world.problems, testing::ElementsAre(testing::HasSubstr("Musik Volume")));

    const double position = music.Position();
    Engine::Pause(true);
    world.Step(10);
    EXPECT_EQ(music.Position(), position);
    Engine::Pause(false);
    world.Step();
    EXPECT_NEAR(music.Position(), position + 1 / 60.0, sample);
}

TEST(Sound, AClipSoundsOnTheNextDeviceToo) {
    const auto clip = Level(0.5f, 1);
    for (int device = 0; device < 2; ++device) {
        World world;
        Object::Create("other").Add<AudioSource>().PlayOneShot(Level(0.25f, 0.01));  // would take the old place
        AudioSource& source = Object::Create("source").Add<AudioSource>();
        source.clip = clip;
        source.Play();
        world.Step(2);
        EXPECT_NEAR(Loudness(), 0.5f, 0.001f);
    }
}

}  // namespace
