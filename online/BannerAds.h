#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/interface/RawImage.h"
#include "engine/interface/Text.h"
#include "online/BannerData.h"

namespace game {

// A place for an announcement, such as a week that is still to come. There is one list of them for the whole game,
// which the first place on a screen fetches, once a run; each place takes what is meant for it. A tap opens a web
// address, and is counted for its day.
//
// The hosted service is asked (see GSHelper), or the remote values. These lines of services.txt name the others:
//
//     remote.environment   …                     # which remote values
//     time.address         https://example.org   # tells the day; without it, the device does
//     counter.address      https://example.org   # counts the taps
class BannerAds : public Component {
public:
    // --- Of this run
    static inline std::optional<std::vector<BannerData>> listBanner;  // once it has come
    static inline bool bannerFetchStarted = false;
    static inline bool homeFullscreenShown = false;        // which is enough
    static inline std::vector<BannerData> listWeekBanner;  // one for each week that is still to come

    std::string id;                // by which announcements name this place
    bool isLoadFromServer = true;  // it may fetch the list
    Ref<Object> gShow;             // what is seen of it: hidden until there is something to show
    Ref<RawImage> image, imageBg;  // hidden while they have no picture
    Ref<Text> text;

    void SetData(const BannerData& banner);  // of several, the last one counts
    void OnClick();
    void Close();  // once the player has closed it

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void FetchBannerList();
    void TakeBanner();
    const BannerData* ChooseBanner() const;
    void LoadPicture(const std::string& address, const std::string& file, Ref<RawImage> into);

    std::string url;
    bool isDataSet = false;  // it has decided what to show, if anything
    std::string gameKey;     // this game; only the place that has fetched the list knows it
    int banners_ = 0;        // how many it was given so far
    bool hidesAdvert_ = false;
};

}  // namespace game
