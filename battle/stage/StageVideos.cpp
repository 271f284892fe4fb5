#include "battle/stage/StageVideos.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "engine/services/Device.h"
#include "engine/time/Time.h"

namespace game {
namespace {

// Before the song, with it or after it.
bool IsShownByItself(const MapData& stage, const Ref<Object>& video) {
    const auto isIn = [&](const std::vector<Ref<Object>>& list) { return std::ranges::count(list, video) > 0; };
    return isIn(stage.listStartAnimation) || isIn(stage.listEndAnimation) || isIn(stage.listLoseAnimation) ||
           (stage.videoPlayer && video == &stage.videoPlayer->object());
}

}  // namespace

Routine PreloadVideo(Ref<YoutubeVideoPlayer> video) {
    video->Preload();
    const double end = Time::RealNow() + GameConstants::VIDEO_LOAD_WAIT;
    co_yield Until(
        [=] { return !video || video->isYoutubeLoadError || video->IsPreloaded() || Time::RealNow() >= end; });
}

Routine PreloadVideosOf(const MapData& stage) {
    if (!Device::HasNetwork()) co_return;
    std::vector<Ref<YoutubeVideoPlayer>> videos;
    for (auto* each : stage.object().GetAllInChildren<YoutubeVideoPlayer>(Search::IncludeInactive)) {
        if (!IsShownByItself(stage, each->object())) videos.push_back(each);
    }
    for (const auto& video : videos) {
        if (!video || video->isPlayed) continue;
        const Vector3 scale = video->object().scale;
        video->object().SetActive(true);
        video->object().scale = Vector3(0);
        co_yield PreloadVideo(video);
        if (!video) continue;
        video->object().SetActive(video->isPlayed);  // perhaps an event of the song has started it meanwhile
        video->object().scale = scale;
    }
}

}  // namespace game
