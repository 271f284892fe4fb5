#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Asset.h"

namespace engine {

struct MixerChannel {
    std::string name;
    float decibels = 0;  // 0 as recorded, -80 silent
};

// Volumes that many sources follow, such as "Music Volume": a source names its mixer and its channel.
class AudioMixer : public Asset {
public:
    std::vector<MixerChannel> channels;

    void SetVolume(std::string_view channel, float decibels);
    float Gain(std::string_view channel) const;  // from 0 to 1
    void Check(std::string_view channel) const;  // logs one that is not there
};

}  // namespace engine
