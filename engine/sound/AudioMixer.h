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

// Volumes that many sources share, such as "Music Volume". Each source names its mixer and a channel of it.
class AudioMixer : public Asset {
public:
    std::vector<MixerChannel> channels;
    float decibels = 0;  // added to all channels that are not silent

    void SetVolume(std::string_view channel, float decibels);
    float Gain(std::string_view channel) const;  // a factor: 1 for 0 decibels
    void Check(std::string_view channel) const;  // logs an error when there is no such channel
};

}  // namespace engine
