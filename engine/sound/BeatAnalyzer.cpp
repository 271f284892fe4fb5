/*
 * Runs a clip through the onset detector in a routine that does a part of the work in each frame,
 * and adds what it finds to a result that the caller already holds.
 */
#include "engine/sound/BeatAnalyzer.h"

#include "engine/objects/Describe.h"
#include "engine/sound/Spectrum.h"

namespace engine {
namespace {

Routine Listen(Shared<AudioClip> clip, Shared<BeatAnalysis> analysis, float secondsPerFrame) {
    clip->Load();
    while (!clip->IsDecoded()) co_yield NextFrame();
    constexpr int step = OnsetDetector::step;
    Spectrum spectrum;
    OnsetDetector detector;
    const double rate = clip->SampleRate();
    double pauseAt = secondsPerFrame;
    // Begins a step early because the detector finds no change in the first spectrum it hears.
    for (int sample = -step; sample / rate < clip->Length(); sample += step) {
        if (detector.Hear(spectrum.At(*clip, sample))) {
            // Hear() judges the step before the newest, so the onset lies one step back.
            analysis->onsets.push_back(static_cast<float>((sample - step) / rate));
        }
        if (sample / rate < pauseAt) continue;
        pauseAt += secondsPerFrame;
        co_yield NextFrame();
    }
}

}  // namespace

Shared<BeatAnalysis> BeatAnalyzer::Analyze(Shared<AudioClip> clip, float secondsPerFrame) {
    auto analysis = std::make_shared<BeatAnalysis>();
    if (clip) analysis->work_ = StartRoutine(Listen(std::move(clip), analysis, secondsPerFrame));
    return analysis;
}

DESCRIBE(BeatAnalyzer, BASE(Component))

}  // namespace engine
