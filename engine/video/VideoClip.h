#pragma once

#include "engine/objects/Asset.h"

namespace engine {

// A video file, to be played by a VideoPlayer.
class VideoClip : public Asset {
public:
    std::string file;
    double length = 0;  // seconds

    static Shared<VideoClip> FromFile(const std::string& path);  // throws when it can't be played
};

}  // namespace engine
