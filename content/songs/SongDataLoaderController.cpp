#include "content/songs/SongDataLoaderController.h"

#include <algorithm>
#include <set>

#include "content/LevelController.h"
#include "content/delivery/ApplicationClient.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

// The main catalogue and that of advertised songs are loaded in the same way. In this they differ.
struct CloudCatalogue {
    std::string_view name;
    bool mayBeEmpty;  // once no song is advertised any more
    std::string url;  // empty: it isn't wanted
    Shared<SongData> builtIn;
    Shared<SongData> LevelController::* inUse;
    std::string file;  // where its download is kept
    bool isExpired;
    void (IPlayerDataStore::*setTime)(const Date&);
    void (LevelController::*take)(Shared<SongData>);
    Ref<SongDataLoaderController> title;  // which waits for it
    bool SongDataLoaderController::* isSettled;
};

// The names of files and folders are made of these ids. Only the song's own has to be there.
bool HasSafeIds(const Song& song) {
    const auto isSafe = [](const std::string& id) { return id.empty() || Files::IsPlainName(id); };
    if (Files::IsPlainName(song.id) && isSafe(song.fileId) && isSafe(song.weekId)) return true;
    Log::Error("The song \"{0}\" is left out: its ids can't be names of files", song.id);
    return false;
}

// The story would find its way back to the first song with an id.
void LeaveOutRepeated(std::vector<Song>& songs) {
    std::set<std::string> ids;
    std::erase_if(songs, [&](const Song& song) {
        if (ids.insert(song.id).second) return false;
        Log::Error("The song \"{0}\" is left out: the catalogue has it twice", song.id);
        return true;
    });
}

// Under the name that the list has in assets/. An advertised one can be called SongData, too.
Shared<SongData> FindIn(const Bundle& bundle, std::string_view list) {
    const std::vector<std::string> names = bundle.AssetNames();
    const auto name =
        std::ranges::find_if(names, [](const std::string& each) { return each.find(".asset") != std::string::npos; });
    if (name != names.end()) return bundle.Load<SongData>(*name);
    return bundle.Load<SongData>(bundle.Has<SongData>(list) ? list : "SongData");
}

bool IsOfUse(const Shared<SongData>& songs, bool mayBeEmpty) {
    return songs && (mayBeEmpty || !songs->listSong.empty());
}

// Nothing when the file is of no use.
Shared<SongData> ReadDownload(const CloudCatalogue& catalogue) {
    const Ref<Bundle> bundle = Bundle::Open(catalogue.file);
    if (!bundle) return nullptr;
    const Shared<SongData> songs = FindIn(*bundle, catalogue.name);
    bundle->Unload(false);
    if (songs) {
        std::erase_if(songs->listSong, [](const Song& song) { return !HasSafeIds(song); });
        LeaveOutRepeated(songs->listSong);
    }
    if (IsOfUse(songs, catalogue.mayBeEmpty)) return songs;
    Log::Error("{0}: there are no songs in this download", catalogue.file);
    return nullptr;
}

// Hands over what was downloaded, if anything.
bool HandOver(const CloudCatalogue& catalogue, bool isOutdated) {
    if (!Files::Exists(catalogue.file)) return false;
    const Shared<SongData> songs = ReadDownload(catalogue);
    if (!songs) return false;
    songs->isOutdated = isOutdated;
    if (LevelController::ins) std::invoke(catalogue.take, *LevelController::ins, songs);
    return true;
}

std::string UrlOf(const Shared<SongData>& builtIn, std::string (SongData::*url)() const, int isWanted) {
    const bool isAskedFor = GameConstants::IS_CALL_API_REQUEST > 0 && isWanted > 0 && builtIn;
    return isAskedFor ? std::invoke(url, *builtIn) : "";
}

// The last download serves at once, however old it is: nobody waits for a newer one. False when none is asked for.
bool StartDownload(const CloudCatalogue& catalogue) {
    const auto settle = [=] {
        if (catalogue.title) std::invoke(catalogue.isSettled, *catalogue.title) = true;
    };
    const Shared<SongData> current = LevelController::ins ? LevelController::ins.Get()->*catalogue.inUse : nullptr;
    const bool isReplaced = current && catalogue.builtIn && current != catalogue.builtIn;
    const bool isWanted = !catalogue.url.empty();
    if (isReplaced && !isWanted) std::invoke(catalogue.take, *LevelController::ins, catalogue.builtIn);
    if (!isWanted || (isReplaced && !current->isOutdated)) {
        settle();
        return false;
    }
    Log::Info("{0} Expired: {1}", catalogue.name, catalogue.isExpired);
    const bool isThere = HandOver(catalogue, catalogue.isExpired);
    if (isThere) settle();
    if (isThere && !catalogue.isExpired) return false;
    if (!RemoteConfig::ins->isLoad) return true;  // begins when they come, maybe from another address

    // Once the player has left the title, it waits in its file for the next visit: a song that is played or chosen
    // meanwhile may not be in it.
    const auto onSuccess = [=] {
        const bool isGood = !catalogue.title || HandOver(catalogue, false);
        if (isGood && catalogue.isExpired) {
            std::invoke(catalogue.setTime, ServiceRegistry::Instance().UserDataStorage(), Date::Now());
        }
        settle();
    };
    ApplicationClient::Instance().AssetClient().Download(
        catalogue.url, catalogue.file, onSuccess, settle, {}, false, WebRequest().maxSize,
        [list = catalogue.name, mayBeEmpty = catalogue.mayBeEmpty](const Bundle& bundle) {
            return IsOfUse(FindIn(bundle, list), mayBeEmpty);
        });
    return true;
}

}  // namespace

void SongDataLoaderController::OnStart() {
    if (RemoteConfig::ins) RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &SongDataLoaderController::BeginAnew);
}

void SongDataLoaderController::BeginAnew() {
    isStartDownloadSongData = isStartDownloadSongDataAds = false;
    isDownloadedSongData = isDownloadedSongDataAds = false;
}

void SongDataLoaderController::OnFrame() {
    if (!RemoteConfig::ins) return;
    if (!isStartDownloadSongData && !isDownloadedSongData) LoadSongData();
    if (isDownloadedSongData && !isStartDownloadSongDataAds && !isDownloadedSongDataAds) LoadSongDataAds();
}

void SongDataLoaderController::LoadSongData() {
    isStartDownloadSongData = StartDownload(
        {.name = "SongData",
         .mayBeEmpty = false,
         .url = UrlOf(defaultSongData, &SongData::CloudSongDataUrl, GameConstants::DOWNLOAD_CLOUD_SONG_DATA),
         .builtIn = defaultSongData,
         .inUse = &LevelController::songData,
         .file = SongData::AbsoluteCachedSongDataAssetPath(),
         .isExpired = SongData::IsExpired(),
         .setTime = &IPlayerDataStore::SetSongDataCacheTime,
         .take = &LevelController::PrepareListSong,
         .title = *this,
         .isSettled = &SongDataLoaderController::isDownloadedSongData});
}

void SongDataLoaderController::LoadSongDataAds() {
    isStartDownloadSongDataAds = StartDownload(
        {.name = "SongDataAds",
         .mayBeEmpty = true,
         .url = UrlOf(defaultSongDataAds, &SongData::CloudSongDataAdsUrl, GameConstants::DOWNLOAD_CLOUD_SONG_DATA_ADS),
         .builtIn = defaultSongDataAds,
         .inUse = &LevelController::songDataAds,
         .file = SongData::AbsoluteCachedSongDataAdsAssetPath(),
         .isExpired = SongData::IsSongDataAdsExpired(),
         .setTime = &IPlayerDataStore::SetAdsSongDataCacheTime,
         .take = &LevelController::UpdateSongDataAds,
         .title = *this,
         .isSettled = &SongDataLoaderController::isDownloadedSongDataAds});
}

DESCRIBE(SongDataLoaderController, BASE(Component) FIELDS(defaultSongData, defaultSongDataAds))

}  // namespace game
