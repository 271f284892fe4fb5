#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// What an analyser has found in a clip so far. Done at the end of the clip, or when the analyser is destroyed.
class BeatAnalysis : public Operation {
public:
    std::vector<float> onsets;  // seconds at which a beat, a note or a word begins

    bool IsDone() const override { return work_.IsDone(); }

private:
    friend class BeatAnalyzer;
    Routine work_;
};

// Finds the beats of clips without playing them.
class BeatAnalyzer : public Component {
public:
    // Works through the clip over the next frames, some seconds of it in each.
    Shared<BeatAnalysis> Analyze(Shared<AudioClip> clip, float secondsPerFrame = 5);
};

}  // namespace engine
