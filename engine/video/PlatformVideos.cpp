#include "engine/video/PlatformVideos.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/video/VideoClip.h"

namespace engine {

std::string PlatformVideos::FileOf(const std::string& link) {
    const auto list = Resources::Load<PlatformVideos>("PlatformVideos");
    if (!list) return "";
    const auto found = std::ranges::find(list->listVideo, link, &PlatformVideo::link);
    return found == list->listVideo.end() ? "" : Resources::FileOf(found->video, typeid(VideoClip));
}

DESCRIBE(PlatformVideo, FIELDS(link, video))
DESCRIBE(PlatformVideos, BASE(Asset) FIELDS(listVideo))

}  // namespace engine
