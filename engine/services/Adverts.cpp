#include "engine/services/Adverts.h"

#include "engine/Engine.h"
#include "engine/animation/Animated.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/services/AdvertPage.h"
#include "engine/services/ServiceSettings.h"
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
    Ref<AdvertPage> page;  // not for one that ends at once
    bool holdsGame = false;
    bool isOpen = false;
};
Shown shown;

Shared<Template> FindLook(const std::string& path, std::string& error) {
    auto look = Resources::Load<Template>(path);
    if (!look) error = "There is no " + path;
    return look;
}

// Read only when it is shown: it has large pictures. Nothing for an advert that ends at once.
Shared<Template> FindPage(AdvertEnding ending, std::string& error) {
    if (ending == AdvertEnding::Watch) return FindLook("ui/Intermission", error);
    if (ending == AdvertEnding::Ask) return FindLook("ui/TestAdvert", error);
    return nullptr;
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
    const AdvertEnding usual = advert->hasReward_ ? AdvertEnding::Watch : AdvertEnding::None;
    advert->ending_ = ServiceSettings::Get(Format("advert.{0}", EnumName(kind)), usual);
    if (advert->ending_ == AdvertEnding::None) advert->error = noNetwork;
    FinishLoad(advert, Time::RealNow() + ServiceSettings::Get("advert.loadTime", 0.0f));
    return advert;
}

void Adverts::FinishLoad(const Shared<Advert>& advert, double time) {
    MainThread::Post([advert, time] {
        if (Time::RealNow() < time) return FinishLoad(advert, time);
        advert->done_ = true;
    });
}

void Advert::Show() {
    std::string reason;
    Shared<Template> look;
    if (!CanShow()) {
        reason = "It is not ready";
    } else if (shown.advert) {
        reason = "Another advert is on the screen";
    } else if (ending_ == AdvertEnding::Fail) {
        reason = "The test advert is set to fail";
    } else {
        look = FindPage(ending_, reason);
    }
    spent_ = true;
    if (!reason.empty()) {
        MainThread::Post([self = shared_from_this(), reason] { self->onFailedToShow.Raise(reason); });
        return;
    }
    shown.advert = shared_from_this();
    if (look) {
        AdvertPage& page = *(shown.page = Place(*look).Get<AdvertPage>());
        if (page.about) page.about->text = Format("{0}\nvolume {1:0.0}", about_, volume);
        if (page.earnPart) page.earnPart->SetActive(hasReward_);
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
    if (shown.page) {
        if (Input::IsKeyDown("Escape")) shown.page->Close();
        Animated::StepOn(shown.page->object());
    }
    const std::optional<AdvertEnding> ending = shown.page ? shown.page->ending : advert->ending_;
    if (!ending) return;

    if (shown.page) shown.page->object().DestroyNow();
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
DESCRIBE_ENUM(AdvertEnding, MEMBERS(None, Watch, Ask, Earn, EarnLate, Close, Fail))

}  // namespace engine
