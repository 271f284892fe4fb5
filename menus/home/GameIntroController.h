#pragma once

#include <vector>

#include "battle/music/YoutubeVideoPlayer.h"
#include "content/profile/GameIntroStore.h"

namespace game {

// Films over the home screen, each of which the player sees once. The next one is loaded with the screen, which is
// hidden for it from the start. On an object that stays active.
class GameIntroController : public Component {
public:
    static inline Ref<GameIntroController> ins;  // in scenes that have one

    Shared<GameIntroDataConfig> gameIntroDataConfig;
    Ref<Object> gameIntroContainer;              // what is shown of a film
    Ref<YoutubeVideoPlayer> youtubeVideoPlayer;  // in that container, so that nothing is heard without it
    std::vector<Ref<Object>> objectsDisableWhenPlay;

    // --- What the home screen asks for, in this order
    void PreloadGameIntro();  // of the first film that the player hasn't seen
    bool HasGameIntroAvailable() const { return currentIntro.has_value(); }
    bool IsPreloaded();    // also when there is nothing to wait for any more: not every film comes
    void PlayGameIntro();  // one that didn't come is tried again another time

    void SkipGameIntro();  // also before it plays

protected:
    void OnCreate() override;
    void OnPause(bool paused) override;

private:
    std::optional<GameIntroData> FindUnwatchedIntro() const;
    Routine FinishGameIntro();
    void ShowIntro(bool isShown);  // or else the screen

    std::optional<GameIntroData> currentIntro;
    Routine finishRoutine;
    std::optional<double> askedSince;  // Time::RealNow
};

}  // namespace game
