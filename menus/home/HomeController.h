#pragma once

#include "common/SceneController.h"

namespace game {

// The first screen. While the player looks at it, it loads the next one, so that the play button leads there at once.
class HomeController : public SceneController {
public:
    Ref<Object> banners;  // come last, and not at the first start; may be absent

    void EnterGame();
    void LoadAndShowOpenAds();  // shows the advert only if it comes before the loading is over

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine HomeLoadingRoutine();
    void BeginRun();
    Routine LoadOpenAdRoutine();
    void OnOpenAdLoaded();
    Routine WaitForOpenAd();
    Routine WaitForSongData(double since);
    Routine ShowGameIntro();

    std::string nextScene_;  // the mode selection, or at the very first start the play of a song
    bool isAdWaitOver = false;
    bool skipAdWait = false;
    bool isEnterPressed = false;
};

}  // namespace game
