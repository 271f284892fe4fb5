/*
 * Relays the player's started and end-reached events to two events of its own; videoPlayer must be
 * set before OnStart.
 */
#include "ui/VideoPlayerListener.h"

#include "engine/objects/Describe.h"

namespace game {

void VideoPlayerListener::OnStart() {
    videoPlayer->onStarted.Add(*this, [this] { OnVideoStart.Raise(); });
    videoPlayer->onEndReached.Add(*this, [this] { OnVideoStop.Raise(); });
}

DESCRIBE(VideoPlayerListener, BASE(Component) FIELDS(videoPlayer, OnVideoStart, OnVideoStop))

}  // namespace game
