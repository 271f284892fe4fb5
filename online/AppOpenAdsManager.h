#pragma once

#include "core/Singleton.h"
#include "engine/base/Date.h"
#include "engine/services/Adverts.h"

namespace game {

// Adverts that greet players who open the game or come back to it. New players see none, and those who have paid for it
// neither. One is held ready; it is shown once, and only while it is fresh.
class AppOpenAdsManager : public Singleton<AppOpenAdsManager> {
public:
    void AppOpen_LoadAds(Action onLoaded, Action onFailed = {});  // in place of the one that is held; calls one of both

    bool MayGreet() const;  // this player, in this run
    // With `checkPacing`, only some time after the last advert of any kind.
    bool AppOpen_IsAdAvailable(bool checkPacing) const;
    void AppOpen_ShowAdIfAvailable(bool checkPacing);

    double lastTimeShowAppOpenAd = -1000000;  // real time; the next one keeps its distance from this

protected:
    void OnPause(bool paused) override;

private:
    Routine Load(Action onLoaded, Action onFailed);
    bool CanShowAppOpen() const;

    Shared<Advert> appOpenAd;  // perhaps still loading
    Date appOpenLoadTime;
    bool isShowingAppOpen = false;
    int appOpenShownCount = 0;  // in this run
};

}  // namespace game
