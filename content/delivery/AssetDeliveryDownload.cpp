#include "content/delivery/AssetDeliveryDownload.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/delivery/PackagedAssets.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/services/AssetPacks.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

std::string FileOf(const Song& song) { return song.GetLocalAssetPath(song.gameDifficultMode()); }
DifficultMode DifficultyForLater() {
    return LevelController::ins ? LevelController::ins->chosenDifficulty : DifficultMode::normal;
}
std::string TestedPackKey(const std::string& pack) { return "IsDownloaded" + pack; }

void ShowProgress(const std::string& what, float progress) {
    SceneLoading::Instance().ShowCustomLoadingText(Format("{0}...{1}%", what, static_cast<int>(progress * 100)));
}

// Shows how much of a pack has come, and asks the player when it waits for Wi-Fi.
Routine Accompany(Shared<PackRequest> request) {
    const std::string what = Translated("Downloading data");
    while (!request->IsDone()) {
        ShowProgress(what, request->progress);
        if (request->status == PackStatus::WaitingForWifi) {
            const auto answer = AssetPacks::AskForMobileData();
            co_yield answer;
            if (answer->value != Consent::Accepted) request->Cancel();
        }
        co_yield NextFrame();
    }
}

Shared<PackRequest> OpenTestPack(const std::string& name) {
    const auto request = std::make_shared<PackRequest>();
    request->status = PackStatus::Done;
    request->bundle = Bundle::Open(PackagedAssets::FileOf(PackagedAssets::GetPackagedAssetPath(name)));
    if (request->bundle) Preferences::SetInt(TestedPackKey(name), 1);
    return request;
}

}  // namespace

bool AssetDeliveryDownload::IsDownloaded(const Song& song) const {
    if (song.IsInGame()) return true;
    const DifficultMode difficulty = DifficultyForLater();
    if (song.NeedToDownloadAsset(difficulty)) return Files::Exists(song.GetLocalAssetPath(difficulty));
    if (useLocalTestBundles) return Preferences::GetInt(TestedPackKey(song.weekId)) > 0;
    return AssetPacks::IsDownloaded(song.weekId);
}

bool AssetDeliveryDownload::IsLoaded(const Song& song) const {
    if (song.IsInGame() || IsInOpenPack(song)) return true;
    return song.NeedToDownloadAsset() && Files::Exists(FileOf(song));
}

Shared<Template> AssetDeliveryDownload::GetMap(const Song& song) const {
    if (!Files::IsPlainName(song.id)) return nullptr;
    if (const auto downloaded = GetDownloadedMap(song)) return downloaded;
    const auto map = Resources::Load<Template>("maps/" + song.GetMapName());
    return map ? map : Resources::Load<Template>("maps/" + song.id);
}

Shared<Template> AssetDeliveryDownload::GetDownloadedMap(const Song& song) const {
    const bool isOfSong = currentSource_ == song.weekId || currentSource_ == FileOf(song);
    if (song.isIncludeInBuild || !isOfSong) return nullptr;
    const auto map = GetMapAssetFromBunlde(song.GetMapName());
    return map ? map : GetMapAssetFromBunlde(song.id);
}

Shared<Template> AssetDeliveryDownload::GetMapAssetFromBunlde(std::string_view name) const {
    return currentBundle_ ? currentBundle_->Load<Template>(name) : nullptr;
}

Routine AssetDeliveryDownload::CheckAndDownloadMap(Shared<Song> song, bool autoUnloadAsset,
                                                   bool unloadAllLoadedObjects) {
    if (song->isIncludeInBuild) co_return;
    const DifficultMode difficulty = song->gameDifficultMode();
    const bool hasOwnFile = song->NeedToDownloadAsset(difficulty), isInGame = song->IsInGame();
    const std::string file = song->GetLocalAssetPath(difficulty);
    if (hasOwnFile) {
        if (IsOpen(file)) co_return;
        const std::string what = Format("{0}\n{1}", Translated("Downloading map"), song->songName);
        if (!isInGame) {
            co_yield files_.Download(song, difficulty, [what](float progress) { ShowProgress(what, progress); });
        }
        if (const auto bundle = SongFiles::Open(*song, difficulty)) co_return SetCurrent(bundle, file);
    }
    if (isInGame || IsInOpenPack(*song)) co_return;
    co_yield WaitForPack(song, {}, {}, autoUnloadAsset, unloadAllLoadedObjects);
}

Routine AssetDeliveryDownload::LoadMapForPlay(Shared<Song> song) {
    co_yield CheckAndDownloadMap(song, false, false);
    if (song->isIncludeInBuild) co_return;
    const bool isOfNoUse = IsOpen(FileOf(*song)) && !GetDownloadedMap(*song);
    if (isOfNoUse) ServiceRegistry::Instance().UserDataStorage().ClearSongAssetTime(song->id);
    files_.Renew(song);
}

Routine AssetDeliveryDownload::DownloadMap(Shared<Song> song, bool autoUnloadAsset, Action onSuccess, Action onFail,
                                           std::function<void(float)> onProgress) {
    bool isThere = song->isIncludeInBuild;
    const DifficultMode difficulty = DifficultyForLater();
    if (song->NeedToDownloadAsset(difficulty)) {
        co_yield files_.Download(song, difficulty, onProgress);
        const Ref<Bundle> bundle = SongFiles::Open(*song, difficulty);
        isThere = bool(bundle);
        const bool isInUse = std::ranges::find(loadedBundles_, bundle) != loadedBundles_.end();
        if (isThere && !isInUse) bundle->Unload(true);
    }
    if (!isThere && !IsInOpenPack(*song)) {
        co_yield WaitForPack(song, onSuccess, onFail, autoUnloadAsset, true);
    } else if (onSuccess) {
        onSuccess();
    }
}

void AssetDeliveryDownload::LoadPack(Shared<Song> song, Action success, Action failure, bool autoUnloadAsset,
                                     bool unloadAllLoadedObjects) {
    StartRoutine(WaitForPack(song, success, failure, autoUnloadAsset, unloadAllLoadedObjects));
}

Routine AssetDeliveryDownload::WaitForPack(Shared<Song> song, Action success, Action failure, bool autoUnloadAsset,
                                           bool unloadAllLoadedObjects) {
    while (!IsPackLoadDone() && packOnItsWay_ != song->weekId) co_yield packLoad_;
    if (IsPackLoadDone()) {
        packOnItsWay_ = song->weekId;
        packLoad_ = StartRoutine(LoadPackRoutine(song, autoUnloadAsset, unloadAllLoadedObjects));
    }
    co_yield packLoad_;
    if (const Action& tell = IsOpen(song->weekId) ? success : failure) tell();
}

// Runs on this component: it goes on when those who wait for it are gone.
Routine AssetDeliveryDownload::LoadPackRoutine(Shared<Song> song, bool autoUnloadAsset, bool unloadAllLoadedObjects) {
    const std::string& name = song->weekId;
    const auto request = useLocalTestBundles ? OpenTestPack(name) : AssetPacks::Request(name);
    const Ref<Bundle> last = currentBundle_;
    co_yield Accompany(request);
    if (!request->bundle) {
        const std::string reason = useLocalTestBundles ? "TEST_GAME : Error loading asset bundle : " +
                                                             PackagedAssets::GetPackagedAssetPath(name)
                                                       : std::string(EnumName(request->error));
        Log::Error("Couldn't load pack {0} : {1}", name, reason);
        co_return;
    }
    // Not before, so that whoever asked for the last stage has had time to take it; and never one that came meanwhile,
    // since a song may be played on it.
    if (autoUnloadAsset && last && last != request->bundle) last->Unload(unloadAllLoadedObjects);
    SetCurrent(request->bundle, name);
}

bool AssetDeliveryDownload::IsOpen(const std::string& source) const {
    return currentBundle_ && currentSource_ == source;
}

bool AssetDeliveryDownload::IsInOpenPack(const Song& song) const {
    return IsOpen(song.weekId) &&
           (currentBundle_->Has<Template>(song.GetMapName()) || currentBundle_->Has<Template>(song.id));
}

void AssetDeliveryDownload::SetCurrent(Ref<Bundle> bundle, std::string source) {
    currentBundle_ = bundle;
    currentSource_ = std::move(source);
    loadedBundles_.push_back(bundle);
}

void AssetDeliveryDownload::UnloadAllCurrentAssets() {
    for (const Ref<Bundle>& bundle : loadedBundles_) {
        if (bundle) bundle->Unload(true);
    }
    loadedBundles_.clear();
}

DESCRIBE(AssetDeliveryDownload, BASE(Component) FIELDS(useLocalTestBundles))

}  // namespace game
