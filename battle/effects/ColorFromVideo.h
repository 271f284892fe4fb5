#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// Lights the stage with a video: gives a sprite the average colours of its pictures. They stand in the stage file.
// While there are none, a game in development (see ServiceSettings) records them from the playing video, and at its end
// logs the two lists as they have to stand there.
class ColorFromVideo : public Component {
public:
    Ref<VideoPlayer> videoPlayer;
    Ref<SpriteRenderer> targetSpriteRenderer;
    std::vector<Color> Colors;
    std::vector<double> ColorTimes;  // seconds of the video; the last only says when it is over
    int deltaColorChange = 5;        // of 255: colours that are nearer to the last one are not recorded

protected:
    void OnStart() override;

private:
    Routine Record();
    void RecordPicture(const Pixels& picture);
    Routine Replay();

    Color lastColor{0, 0, 0, 0};
};

}  // namespace game
