#include "engine/services/Adverts.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/services/TestAdvert.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

const std::string noNetwork = "There is no advertising network here";

float volume = 1;

// What fills the screen, if anything.
struct Shown {
    Shared<Advert> advert;
    Ref<TestAdvert> picture;  // only when the player is asked
    bool holdsGame = false;
    bool isOpen = false;
};
Shown shown;

Shared<Template> FindLook(const std::string& path, std::string& error) {
    auto look = Resources::Load<Template>(path);
    if (!look) error = "There is no " + path;
    return look;
}

Object& Place(const Template& look) {
    Object& picture = Instantiate(look.Root());
    picture.KeepAcrossScenes();
    return picture;
}

}  // namespace

Shared<Operation> Adverts::Initialise() {
    return Later<bool>::InTheNextFrame([] { return true; });
}

void Adverts::SetVolume(float chosen) { volume = chosen; }

Shared<Advert> Adverts::Load(AdvertKind kind, const std::string& unitId) {
    const auto advert = std::make_shared<Advert>();
    advert->network = "Test";
    advert->hasReward_ = kind == AdvertKind::Rewarded || kind == AdvertKind::RewardedInterstitial;
    advert->about_ = Format("{0}: {1}", EnumName(kind), unitId);
    advert->ending_ = ServiceSettings::Get(Format("advert.{0}", EnumName(kind)), AdvertEnding::None);
    if (advert->ending_ == AdvertEnding::None) advert->error = noNetwork;
    if (advert->ending_ == AdvertEnding::Ask) advert->look_ = FindLook("ui/TestAdvert", advert->error);
    FinishLoad(advert, Time::RealNow() + ServiceSettings::Get("advert.loadTime", 0.0f));
    return advert;
}

void Adverts::FinishLoad(const Shared<Advert>& advert, float time) {
    MainThread::Post([advert, time] {
        if (Time::RealNow() < time) return FinishLoad(advert, time);
        advert->done_ = true;
    });
}

void Advert::Show() {
    std::string reason;
    if (!CanShow()) {
        reason = "It is not ready";
    } else if (shown.advert) {
        reason = "Another advert is on the screen";
    } else if (ending_ == AdvertEnding::Fail) {
        reason = "The test advert is set to fail";
    }
    spent_ = true;
    if (!reason.empty()) {
        MainThread::Post([self = shared_from_this(), reason] { self->onFailedToShow.Raise(reason); });
        return;
    }
    shown.advert = shared_from_this();
    if (look_) {
        shown.picture = Place(*look_).Get<TestAdvert>();
        shown.picture->about->text = Format("{0}\nvolume {1:0.0}", about_, volume);
        shown.picture->earnPart->SetActive(hasReward_);
    }
    Input::CancelAll();
}

// The game still gets the frame after Show, in which its touches are cancelled and the advert is laid out.
bool Adverts::HoldTheGame() { return shown.advert && std::exchange(shown.holdsGame, true); }

void Adverts::Step() {
    const Shared<Advert> advert = shown.advert;
    if (!std::exchange(shown.isOpen, true)) {
        Engine::Pause(true);
        advert->onOpened.Raise();
        advert->onImpression.Raise();
    }
    const AdvertEnding ending = shown.picture ? shown.picture->ending : advert->ending_;
    if (ending == AdvertEnding::Ask) return;

    if (shown.picture) shown.picture->object().DestroyNow();
    shown = {};
    if (ending == AdvertEnding::Earn && advert->hasReward_) advert->onRewarded.Raise();
    Engine::Pause(false);
    advert->onClosed.Raise();
    if (ending == AdvertEnding::EarnLate && advert->hasReward_) advert->onRewarded.Raise();
}

void Adverts::Close() {
    shown = {};
    volume = 1;
}

Shared<AdvertBanner> Adverts::LoadBanner(const std::string& unitId) {
    const auto banner = std::make_shared<AdvertBanner>();
    if (ServiceSettings::Get("advert.Banner", false)) {
        banner->look_ = FindLook("ui/TestBanner", banner->error);
    } else {
        banner->error = noNetwork;
    }
    MainThread::Post([banner] { banner->done_ = true; });
    return banner;
}

void AdvertBanner::Show() {
    if (look_ && !strip_) strip_ = Place(*look_);
}

void AdvertBanner::Hide() {
    if (strip_) strip_->DestroyNow();
}

Vector2 AdvertBanner::Size() const {
    if (!look_) return {};
    const float height = look_->Root().Find("Strip")->layout->size.y;
    return {Screen::Width(), std::round(height * look_->Root().Get<Canvas>()->ScaleFactor())};
}

DESCRIBE_ENUM(AdvertKind, MEMBERS(Interstitial, Rewarded, RewardedInterstitial, AppOpen))
DESCRIBE_ENUM(AdvertEnding, MEMBERS(None, Ask, Earn, EarnLate, Close, Fail))

}  // namespace engine
