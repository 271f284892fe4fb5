#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// What an analyser finds in a clip. Done when all of it was listened to, or its analyser is gone.
class BeatAnalysis : public Operation {
public:
    std::vector<float> onsets;  // seconds at which something new sets in

    bool IsDone() const override { return work_.IsDone(); }

private:
    friend class BeatAnalyzer;
    Routine work_;
};

// Listens through clips without playing them.
class BeatAnalyzer : public Component {
public:
    // Fills the analysis over the next frames, so many seconds of the clip in each.
    Shared<BeatAnalysis> Analyze(Shared<AudioClip> clip, float secondsPerFrame = 5);
};

}  // namespace engine
