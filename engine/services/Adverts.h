#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/objects/Event.h"
#include "engine/objects/Object.h"
#include "engine/services/Later.h"

namespace engine {

class Template;

enum class AdvertKind { Interstitial, Rewarded, RewardedInterstitial, AppOpen };

// What takes the place of an advert, and how it ends. The service settings choose it for each kind, as in
// "advert.Rewarded  Ask".
enum class AdvertEnding {
    None,      // there is no advert
    Watch,     // a page of the game's own, which closes by itself: who closes it before doesn't earn its reward
    Ask,       // a page on which one chooses whether the reward is earned
    Earn,      // it closes at once and gives its reward
    EarnLate,  // the same, but the reward is told after the end, as some networks do
    Close,     // it closes at once without a reward
    Fail       // it loads, but showing it fails
};

struct AdvertPayment {
    std::string currency;
    std::int64_t value = 0;  // in millionths
};

// An advert that fills the screen and can be shown once. Done when it is ready to be shown or has an error.
class Advert : public Operation, public std::enable_shared_from_this<Advert> {
public:
    std::string error;    // why there is no advert; else empty
    std::string network;  // the advertising network that it comes from

    bool IsDone() const override { return done_; }
    bool CanShow() const { return done_ && error.empty() && !spent_; }

    // The game stands still until the advert is closed, as on a phone: components get OnPause, and then no frames.
    void Show();
    void Destroy() { spent_ = true; }  // it can't be shown any more; one on the screen stays until it is closed

    Event<> onOpened, onImpression, onRewarded, onClosed;
    Event<AdvertPayment> onPaid;        // test adverts never raise it
    Event<std::string> onFailedToShow;  // with the reason, in a later frame

private:
    friend class Adverts;
    std::string about_;
    bool hasReward_ = false;
    AdvertEnding ending_ = AdvertEnding::None;
    bool done_ = false;
    bool spent_ = false;
};

// A strip along the lower edge of the screen, over everything else. It is removed when it is dropped. The
// service setting "advert.Banner  true" gives a test banner.
class AdvertBanner : public Operation {
public:
    std::string error;  // why there is no banner; else empty

    ~AdvertBanner() override { Hide(); }
    bool IsDone() const override { return done_; }
    void Show();
    void Hide();
    Vector2 Size() const;  // in pixels

private:
    friend class Adverts;
    Shared<Template> look_;
    Ref<Object> strip_;
    bool done_ = false;
};

// Loads adverts. A desktop has no advertising network. What an advert pays for is to be had all the same: pages of the
// game's own take the place of rewarded ones. The others end with an error, unless the service settings ask for a test
// advert.
class Adverts {
public:
    static Shared<Operation> Initialise();  // wait for it before loading the first advert
    static void SetVolume(float volume);    // 0 to 1
    static Shared<Advert> Load(AdvertKind kind, const std::string& unitId);
    static Shared<AdvertBanner> LoadBanner(const std::string& unitId);

private:
    friend class Engine;
    static bool HoldTheGame();  // asked once a frame; true while an advert fills the screen
    static void Step();         // replaces the game's frame then
    static void Close();
    static void FinishLoad(const Shared<Advert>& advert, double time);
};

}  // namespace engine
