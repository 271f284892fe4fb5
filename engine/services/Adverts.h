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

// What becomes of a test advert. The service settings choose it for each kind: "advert.Rewarded  Ask".
enum class AdvertEnding {
    None,   // it can't be had
    Ask,    // the player sees it, and closes it or earns its reward
    Earn,   // it is over at once, with its reward
    Close,  // it is over at once, without
    Fail    // it is there, but can't be shown
};

struct AdvertPayment {
    std::string currency;
    std::int64_t value = 0;  // in millionths
};

// An advert that fills the screen, one time. It is done when it is ready to be shown, or has an error.
class Advert : public Operation, public std::enable_shared_from_this<Advert> {
public:
    std::string error;    // why there is none
    std::string network;  // whose advert it is

    bool IsDone() const override { return done_; }
    bool CanShow() const { return done_ && error.empty() && !spent_; }

    // Until it is closed the game stands still, as on a phone: its components get OnPause, but no frames.
    void Show();
    void Destroy() { spent_ = true; }  // one that is on the screen stays there to its end

    Event<> onOpened, onImpression, onRewarded, onClosed;
    Event<AdvertPayment> onPaid;        // never by a test advert
    Event<std::string> onFailedToShow;  // with the reason, in a later frame

private:
    friend class Adverts;
    std::string about_;
    bool hasReward_ = false;
    AdvertEnding ending_ = AdvertEnding::None;
    Shared<Template> look_;
    bool done_ = false;
    bool spent_ = false;
};

// A strip along the lower edge of the screen, over everything. With "advert.Banner  true" there is one for tests.
class AdvertBanner : public Operation {
public:
    std::string error;  // why there is none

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

// The advertising network. Here there is none: what is loaded ends with an error, or is a test advert.
class Adverts {
public:
    static Shared<Operation> Initialise();  // to be waited for before the first is loaded
    static void SetVolume(float volume);    // 0 to 1
    static Shared<Advert> Load(AdvertKind kind, const std::string& unitId);
    static Shared<AdvertBanner> LoadBanner(const std::string& unitId);

private:
    friend class Engine;
    static bool HoldTheGame();  // asked at the beginning of every frame
    static void Step();         // in a frame in which they hold it
    static void Close();
};

}  // namespace engine
