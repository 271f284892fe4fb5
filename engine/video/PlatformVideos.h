#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"

namespace engine {

struct PlatformVideo {
    std::string link;
    std::string video;  // a video in assets/, by its path there
};

// Stands in for a video platform, whose links lead to pages and not to files: assets/PlatformVideos.xml has a video
// for each link.
class PlatformVideos : public Asset {
public:
    std::vector<PlatformVideo> listVideo;

    static std::string FileOf(const std::string& link);  // empty for a link that isn't listed
};

}  // namespace engine
