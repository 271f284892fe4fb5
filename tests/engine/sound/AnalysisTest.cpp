#include "engine/objects/Describe.h"
#include "engine/sound/AudioProcessor.h"
#include "engine/sound/BeatAnalyzer.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

constexpr int rate = 44100;

// A held tone, over which a plucked one sets in at the given seconds.
Shared<AudioClip> Plucked(const std::vector<float>& seconds, float length) {
    std::vector<std::int16_t> samples;
    for (int i = 0; i < static_cast<int>(length * rate); ++i) {
        const float now = static_cast<float>(i) / rate;
        float sum = 0.1f * std::sin(now * 1382);
        for (const float begin : seconds) {
            if (now >= begin) sum += 0.5f * std::exp((begin - now) * 12) * std::sin((now - begin) * 2765);
        }
        samples.push_back(static_cast<std::int16_t>(sum * 20000));
    }
    return std::make_shared<AudioClip>(std::move(samples), 1, rate);
}

class Listener : public Component {};
DESCRIBE(Listener, BASE(Component))

TEST(BeatAnalyzer, FindsWhereNewTonesSetIn) {
    World world;
    BeatAnalyzer& analyzer = Object::Create("analyzer").Add<BeatAnalyzer>();
    const auto analysis = analyzer.Analyze(Plucked({0.5f, 0.8f, 1.63f, 2.5f}, 3), 1);
    EXPECT_FALSE(analysis->IsDone());
    world.Step(4);
    EXPECT_TRUE(analysis->IsDone());
    EXPECT_THAT(analysis->onsets, ElementsAre(0, FloatNear(0.5f, 0.01f), FloatNear(0.8f, 0.01f),
                                              FloatNear(1.63f, 0.01f), FloatNear(2.5f, 0.01f)));

    const auto dropped = analyzer.Analyze(Plucked({}, 3), 1);
    analyzer.object().DestroyNow();
    EXPECT_TRUE(dropped->IsDone()) << "a routine that waits for it goes on";
}

TEST(AudioProcessor, TellsBeatsAndBandsOfThePlayingSource) {
    World world;
    Object& object = Object::Create("music");
    AudioSource& source = object.Add<AudioSource>();
    AudioProcessor& processor = object.Add<AudioProcessor>();
    std::vector<float> beats, bands;
    processor.onBeat.Add(object, [&] { beats.push_back(static_cast<float>(source.Position())); });
    processor.onSpectrum.Add(object,
                             [&](std::span<const float> values) { bands.assign(values.begin(), values.end()); });
    world.Step(10);
    EXPECT_TRUE(bands.empty()) << "nothing plays";

    source.clip = Plucked({0.5f, 0.8f, 1.63f}, 3);
    source.Play();
    world.Step(80);
    source.SetPosition(0.7);
    world.Step(30);
    EXPECT_THAT(beats, ElementsAre(FloatNear(0, 0.04f), FloatNear(0.5f, 0.04f), FloatNear(0.8f, 0.04f),
                                   FloatNear(0.8f, 0.04f)));
    ASSERT_EQ(bands.size(), 12u);
    const auto loudest = std::max_element(bands.begin(), bands.end()) - bands.begin();
    EXPECT_EQ(loudest, 3) << "220 Hz";

    processor.onBeat.Add(object, [&] {
        source.Stop();
        source.clip = nullptr;
    });
    source.SetPosition(0.4);
    world.Step(30);
    EXPECT_FALSE(source.clip) << "a listener may take the clip away";
}

}  // namespace
