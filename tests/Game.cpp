#include "tests/Game.h"

#include <algorithm>

#include "battle/GameController.h"
#include "content/ActiveBoosts.h"
#include "content/profile/GamePlayer.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/interface/Button.h"
#include "engine/scenes/Scenes.h"
#include "engine/services/ServiceSettings.h"
#include "online/AdsManager.h"
#include "online/BannerAds.h"
#include "online/leaderboards/GameModeLeaderboardRegistry.h"
#include "ui/CanvasHelper.h"

using namespace game;

namespace fs = std::filesystem;

std::vector<std::string> Songs() {
    std::vector<std::string> songs;
    const std::string ending = "_Voices.ogg";
    const fs::path assets = fs::path(__FILE__).parent_path().parent_path() / "assets";
    for (const auto& entry : fs::directory_iterator(assets / "Level")) {
        const std::string file = entry.path().filename();
        if (file.ends_with(ending)) songs.push_back(file.substr(0, file.size() - ending.size()));
    }
    return songs;
}

void ResetGame() {
    GameConstants::Reset();
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 0;  // free songs begin and end at once
    ActiveBoosts::ResetAll();
    Health::notDie = false;
    PlayerSaveData::isFirstHomeEntry = true;
    PlayerSaveData::isTutorialPlay = false;
    PlayerSaveData::isFreeReplayShown = false;
    PlayerSaveData::isLoginBonusPopupShown = false;
    PlayerSaveData::isRatingAskedFor = false;
    PlayerSaveData::heardTalk.clear();
    GamePlayer::CurrentPlayer() = GamePlayer();
    BannerAds::listBanner.reset();
    BannerAds::bannerFetchStarted = BannerAds::homeFullscreenShown = false;
    BannerAds::listWeekBanner.clear();
    GameModeLeaderboardRegistry::Instance() = GameModeLeaderboardRegistry();
    SettingController::CurrentAudioOutputDeviceSelected.clear();
    CanvasHelper::isLandscape = false;
    CanvasHelper::lastScreen.reset();
}

void PrepareAdverts(const std::string& ending) {
    if (AdsManager::ins) AdsManager::ins->object().DestroyNow();
    for (const char* kind : {"advert.Rewarded", "advert.RewardedInterstitial"}) ServiceSettings::Set(kind, ending);
    Object& ads = Object::Create("Ads");
    ads.KeepAcrossScenes();
    ads.Add<AdsManager>().Init(true);
}

Button* FindButton(std::string_view name) {
    const auto buttons = Scenes::FindAll<Button>();
    const auto found = std::ranges::find(buttons, name, [](const Button* button) { return button->object().name; });
    return found == buttons.end() ? nullptr : *found;
}
