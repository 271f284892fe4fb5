#include "online/BannerAds.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/delivery/ApplicationClient.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/remote/RemoteConfig.h"
#include "core/routines/StandaloneRoutineRunner.h"
#include "core/storage/ImageDownloader.h"
#include "core/web/WebRequestClient.h"
#include "engine/base/Date.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/ServiceSettings.h"
#include "online/AdsManager.h"
#include "online/GSHelper.h"
#include "online/TimeData.h"

namespace game {
namespace {

constexpr std::string_view fullscreenId = "home-fullscreen";

// The first one for each week that the game doesn't have yet.
void ListWeeks() {
    LevelController* level = LevelController::ins.Get();
    if (!level) return;
    const std::vector<std::string> here = level->GetListWeekName();
    auto& weeks = BannerAds::listWeekBanner;
    weeks.clear();
    for (const BannerData& banner : *BannerAds::listBanner) {
        const bool isForUs = LowerCase(banner.gameId).find("android") != std::string::npos;
        if (banner.week.empty() || !isForUs || std::ranges::count(here, banner.week) > 0) continue;
        if (std::ranges::count(weeks, banner.week, &BannerData::week) == 0) weeks.push_back(banner);
    }
    // The first page belongs to the last week that is here, wherever it is named: an owner may hold back others.
    const std::vector<WeekInfo> infos = level->GetWeekInfos();
    const auto last = infos.empty() ? weeks.end() : std::ranges::find(weeks, infos.back().weekName, &BannerData::week);
    if (last != weeks.end()) std::rotate(weeks.begin(), last, last + 1);
    level->weekBannerCount = static_cast<int>(weeks.size());
}

void Receive(const BannerDataList& banners) {
    BannerAds::listBanner = banners.list;
    ListWeeks();
}

void ReadRemoteBanners() try {
    const std::string value = RemoteValues::Get("banner").value_or("{}");
    Log::Info("Banners: {0}", value);
    Json banners = Json::ParseObject(value);
    if (banners.Has("list")) Receive(FromJson<BannerDataList>(banners));
} catch (const std::exception& error) {
    Log::Exception("The remote banners can't be read", error);
}

Routine FetchRemoteBanners(std::string gameKey) {
    const auto fetch = RemoteValues::Fetch(ServiceSettings::Text("remote.environment"), {{"gameKey", gameKey}});
    co_yield fetch;
    switch (fetch->value) {
        case ValueOrigin::Default:
            Log::Info("No settings loaded this session; using default values.");
            break;
        case ValueOrigin::Cached:
            Log::Info("No settings loaded this session; using cached values from a previous session.");
            break;
        case ValueOrigin::Remote:
            ReadRemoteBanners();
            break;
    }
}

TimeData DayOfDevice() {
    const Date now = Date::Now();
    return {now.year, now.month, now.day};
}

TimeData ReadDay(const WebAnswer& answer) try {
    return answer.result == WebResult::Success ? FromJson<TimeData>(answer.body) : DayOfDevice();
} catch (const std::exception&) {
    return DayOfDevice();
}

Routine CountClick(std::string id) {
    if (!ApplicationClient::SendsMessages()) co_return;
    WebRequest question = MessageRequest();
    question.url = Uri::WithQuery(ServiceSettings::Text("time.address") + "/api/Time/current/zone",
                                  {{"timeZone", "Europe/Amsterdam"}});
    const auto answer = Web::Send(std::move(question));
    co_yield answer;
    const TimeData today = ReadDay(*answer);
    const std::string key = Format("{0}-{1}-{2}-{3}", id, today.year, today.month, today.day);
    WebRequest hit = MessageRequest();
    hit.url = Format("{0}/hit/corvane/{1}", ServiceSettings::Text("counter.address"), Uri::Escape(key));
    co_yield Web::Send(std::move(hit));  // which would be cancelled if nobody waited
}

}  // namespace

void BannerAds::OnFrame() {
    FetchBannerList();
    if (!isDataSet && listBanner) TakeBanner();
}

// A new screen needn't leave the network's banner away any more.
void BannerAds::OnDestroy() {
    if (hidesAdvert_) Close();
}

void BannerAds::FetchBannerList() {
    const bool isWanted = GameConstants::BANNERS_FROM_SERVER != 0 && GameConstants::SHOW_CLOUD_BANNERS > 0;
    if (!isWanted || !isLoadFromServer || bannerFetchStarted || !RemoteConfig::ins || !RemoteConfig::ins->isLoad)
        return;
    bannerFetchStarted = true;
    gameKey = Application::Id() + ".Android";
    if (GameConstants::BANNERS_FROM_REMOTE_CONFIG > 0 && ApplicationClient::SendsMessages()) {
        StandaloneRoutineRunner::Run(FetchRemoteBanners(gameKey));
    } else {
        GSHelper::RQGetAdsData(gameKey, id, [](const auto& banners) {
            if (banners) Receive(*banners);
        });
    }
}

// --- Which one it shows

void BannerAds::TakeBanner() {
    isDataSet = true;
    ListWeeks();
    if (listBanner->empty()) return;
    const BannerData* banner = ChooseBanner();
    if (!banner) return gShow->SetActive(false);
    if (id == fullscreenId) {
        if (std::exchange(homeFullscreenShown, true)) return;
        hidesAdvert_ = true;
        if (AdsManager::ins) AdsManager::ins->hideBannerView(true);
    }
    gShow->SetActive(true);
    SetData(*banner);
}

const BannerData* BannerAds::ChooseBanner() const {
    const auto find = [](auto isMeant) {
        const auto found = std::ranges::find_if(*listBanner, isMeant);
        return found == listBanner->end() ? nullptr : &*found;
    };
    const auto isHere = [this](const BannerData& banner) { return banner.adsId == id; };
    const BannerData* banner =
        find([&](const BannerData& each) { return !gameKey.empty() && each.gameId == gameKey && isHere(each); });
    if (!banner)
        banner = find([&](const BannerData& each) { return LowerCase("result-" + each.week) == LowerCase(id); });
    if (!banner) banner = find([&](const BannerData& each) { return each.gameId == "Android" && isHere(each); });
    return banner;
}

// --- What is seen of it

void BannerAds::SetData(const BannerData& banner) {
    isDataSet = true;
    ++banners_;
    url = banner.url;
    LoadPicture(banner.imageUrl, id, image);
    LoadPicture(banner.bgUrl, id + "bg", imageBg);
    text->text = banner.text;
}

// The picture of the banner before would tell of something else.
void BannerAds::LoadPicture(const std::string& address, const std::string& file, Ref<RawImage> into) {
    if (into) into->object().SetActive(false);
    if (address.empty()) return;
    ImageDownloader::download(address, file, "image", [=, self = Ref(this), banner = banners_](bool isThere) {
        if (!isThere || !self || self->banners_ != banner || !into) return;
        const Shared<Sprite> picture = ImageDownloader::loadSprite(file);
        if (picture) into->texture = picture->texture;
        into->object().SetActive(picture != nullptr);
    });
}

// --- What the player does with it

void BannerAds::OnClick() {
    Application::OpenAddress(url);
    GameEventTrackers::Instance().bannerAdsEvent.OnBannerClicked(id);
    StandaloneRoutineRunner::Run(CountClick(id));
}

void BannerAds::Close() {
    hidesAdvert_ = false;
    if (isDataSet && id == fullscreenId && AdsManager::ins) AdsManager::ins->showBannerView(false);
}

DESCRIBE(TimeData, FIELDS(year, month, day))
DESCRIBE(BannerAds, BASE(Component) FIELDS(id, isLoadFromServer, gShow, image, imageBg, text) HANDLERS(OnClick, Close))

}  // namespace game
