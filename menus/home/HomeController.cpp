#include "menus/home/HomeController.h"

#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/AssetCacheTimeStore.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "content/songs/SongDataLoaderController.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/settings/SettingController.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "menus/home/GameIntroController.h"
#include "meta/achievements/AchievementNotificationItemController.h"
#include "online/AdsManager.h"
#include "online/AppOpenAdsManager.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

bool CountLaunch() {
    PlayerSaveData::IncreaseNumberTimePlayGame();
    return PlayerSaveData::GetNumberTimePlayGame() == 1;
}

// The configuration can choose the song of the first start. Else it is the first one of the story.
void ChooseFirstSong(LevelController& level) {
    if (GameConstants::TUTORIAL_SONG_ID.empty()) return;
    const int song = level.GetCurrentSongIndex(GameConstants::TUTORIAL_SONG_ID);
    if (song < 0) return;
    level.currentSongId = song;
    level.gameMode = GameMode::FreePlay;
    PlayerSaveData::isTutorialPlay = true;
}

// Nothing at the first start, which is short, and while the game asks no servers.
Ref<SongDataLoaderController> SongDataToWaitFor() {
    const bool isFirstStart = PlayerSaveData::GetNumberTimePlayGame() <= 1 && GameConstants::FIRST_LAUNCH_TO_GAME != 0;
    if (isFirstStart || GameConstants::IS_CALL_API_REQUEST < 1) return {};
    return Scenes::Find<SongDataLoaderController>(Search::IncludeInactive);
}

void ShowLoadingText(std::string_view text) { SceneLoading::Instance().ShowCustomLoadingText(Translated(text)); }

void BeginVersion() {
    if (PlayerSaveData::IsCurrentVersionLogged()) return;
    // The last downloads of lists may lack what has come with it.
    ServiceRegistry::Instance().UserDataStorage().SetSongDataCacheTime({});
    for (const std::string* list :
         {&GameConstants::RESOURCE_MANAGER_BUNDLE_URL, &GameConstants::NOTE_COLLECTION_URL,
          &GameConstants::HEALTH_BAR_COLLECTION_URL, &GameConstants::COMBO_TEXT_COLLECTION_URL,
          &GameConstants::TOUCH_EFFECT_COLLECTION_URL}) {
        if (!list->empty()) ServiceRegistry::Instance().CachedAssetStorage().SetCacheTime({}, *list);
    }
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("Application:Version:" + GameConstants::GAME_VERSION);
}

}  // namespace

void HomeController::OnCreate() {
    SceneController::OnCreate();
    SettingController::SettingDefaultLanguage();
}

void HomeController::OnStart() {
    SceneController::OnStart();
    SettingController::ApplySetting();
    StartRoutine(HomeLoadingRoutine());
}

Routine HomeController::HomeLoadingRoutine() {
    ShowLoadingText("Loading Config");
    const double start = Time::RealNow();
    nextScene_ = sceneNames().SCENE_MODE_SELECT;
    const bool isStart = std::exchange(PlayerSaveData::isFirstHomeEntry, false);
    if (isStart) {
        BeginRun();
    } else {
        skipAdWait = true;
        PlayerSaveData::isTutorialPlay = false;  // its song may have been left, or never come
    }
    const auto load = Scenes::LoadInBackground(nextScene_);
    load->activate = false;  // until the player wants it
    co_yield Until([load] { return load->IsDone() || load->Progress() >= 0.9f; });
    co_yield WaitForOpenAd();
    if (isStart) co_yield WaitForSongData(start);  // a server that is silent now would hold up every way home
    SceneLoading::Instance().EndLoading();
    co_yield ShowGameIntro();
    if (!banners || PlayerSaveData::GetNumberTimePlayGame() <= 1) co_return;
    co_yield Until([] { return !Scenes::Find<AchievementNotificationItemController>(); });  // they lie over all screens
    banners->SetActive(true);
}

void HomeController::BeginRun() {
    LevelController* level = LevelController::ins.Get();
    if (CountLaunch() && GameConstants::FIRST_LAUNCH_TO_GAME == 1 && level) {
        ChooseFirstSong(*level);
        const std::string play = LevelController::GetSceneGameName();
        if (Scenes::Exists(play)) nextScene_ = play;
    } else if (level) {  // later, the story opens where the player has got
        level->currentWeek = LevelController::noWeek;
    }
    BeginVersion();
    LoadAndShowOpenAds();
    SelectedCharacterResource::Instance().Init();
    SelectedHealthBarResource::Instance().Init();
    SelectedNoteResource::Instance().Init();
    SelectedTouchEffectResource::Instance().Init();
    SelectedComboTextResource::Instance().Init();
    if (GameIntroController::ins) GameIntroController::ins->PreloadGameIntro();
}

// --- An advert for the start

void HomeController::LoadAndShowOpenAds() { StartRoutine(LoadOpenAdRoutine()); }

Routine HomeController::LoadOpenAdRoutine() {
    co_yield Until([] { return AdsManager::ins && AdsManager::ins->isInitAds; });
    AppOpenAdsManager::Instance().AppOpen_LoadAds(
        [self = Ref(*this)] {
            if (self) self->OnOpenAdLoaded();
        },
        [self = Ref(*this)] {
            if (self) self->skipAdWait = true;
        });
}

void HomeController::OnOpenAdLoaded() {
    skipAdWait = true;
    if (!isAdWaitOver) AppOpenAdsManager::Instance().AppOpen_ShowAdIfAvailable(false);
}

Routine HomeController::WaitForOpenAd() {
    if (!AppOpenAdsManager::Instance().MayGreet()) skipAdWait = true;
    const auto limit = static_cast<float>(GameConstants::APP_OPEN_AD_WAIT);
    for (float waited = 0; waited < limit && !skipAdWait; waited += Time::FixedStep()) co_yield NextFixedStep{};
    isAdWaitOver = true;
}

// --- What else the screen waits for

Routine HomeController::WaitForSongData(double since) {
    const Ref loader = SongDataToWaitFor();
    if (!loader) co_return;
    ShowLoadingText("Loading Song Data");
    co_yield Until([=] {
        const double waited = Time::RealNow() - since;
        return !loader || loader->isDownloadedSongData || waited > GameConstants::SONG_DATA_WAIT_TIME;
    });
}

// The player can go on without it, and then sees it another time.
Routine HomeController::ShowGameIntro() {
    const Ref intro = GameIntroController::ins;
    if (!intro || !intro->HasGameIntroAvailable()) co_return;
    co_yield Until([=, this] { return !intro || intro->IsPreloaded() || isEnterPressed; });
    if (intro && !isEnterPressed) intro->PlayGameIntro();
}

void HomeController::EnterGame() {
    isEnterPressed = true;
    const auto way = TakeWayOut();
    if (!way) return;
    AudioManager2::Instance().PlaySFX("clickText");
    // For the first song, which this may lead to.
    if (LevelController* level = LevelController::ins.Get()) level->gameDifficultMode = level->chosenDifficulty;
    way->Open(nextScene_);
}

DESCRIBE(HomeController, BASE(SceneController) FIELDS(banners) HANDLERS(EnterGame, LoadAndShowOpenAds))

}  // namespace game
