#include "engine/video/VideoClip.h"

#include "engine/storage/Resources.h"
#include "engine/video/VideoFile.h"

namespace engine {

Shared<VideoClip> VideoClip::FromFile(const std::string& path) {
    const VideoFile opened(path);
    auto clip = std::make_shared<VideoClip>();
    clip->file = path;
    clip->length = opened.Length();
    return clip;
}

[[maybe_unused]] static const bool known =
    Resources::AddKind(typeid(VideoClip), {".mp4", ".webm", ".mkv"}, &VideoClip::FromFile);

}  // namespace engine
