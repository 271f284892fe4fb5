#include "content/delivery/SongFiles.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/delivery/AssetBundleCenter.h"
#include "content/delivery/CloudAssetClient.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/storage/Files.h"
#include "engine/storage/Template.h"

namespace game {
namespace {

constexpr DifficultMode difficulties[] = {DifficultMode::easy, DifficultMode::normal, DifficultMode::hard,
                                          DifficultMode::hell};

bool HasStage(const Bundle& bundle, const Song& song) {
    return std::ranges::any_of(difficulties, [&](DifficultMode difficulty) {
        return bundle.Has<Template>(song.id + LevelController::GetDifficultyText(difficulty));
    });
}

// Those that are on the device, each with a difficulty that it serves.
std::map<std::string, DifficultMode> FilesOf(const Song& song) {
    std::map<std::string, DifficultMode> files;
    for (const DifficultMode difficulty : difficulties) {
        const std::string file = song.GetLocalAssetPath(difficulty);
        if (song.NeedToDownloadAsset(difficulty) && Files::Exists(file)) files.emplace(file, difficulty);
    }
    return files;
}

Routine Fetch(Shared<Song> song, DifficultMode difficulty) {
    return CloudAssetClient::Download(song->songUrlCollection.GetAssetUrl(difficulty),
                                      song->GetLocalAssetPath(difficulty), false, WebRequest().maxSize,
                                      [song](const Bundle& bundle) { return HasStage(bundle, *song); });
}

void NoteTime(const Song& song) {
    ServiceRegistry::Instance().UserDataStorage().SetSongAssetTime(song.id, Date::Now());
}

Routine RenewFiles(Shared<Song> song) {
    const bool isOld = song->IsAssetExpired();
    std::map<std::string, DifficultMode> files;
    if (isOld) files = FilesOf(*song);
    const DifficultMode played = song->gameDifficultMode();
    const std::string file = song->GetLocalAssetPath(played);
    const bool isCorrected = song->IsInGame() && song->NeedToDownloadAsset(played);
    if (isCorrected && !Files::Exists(file)) files.emplace(file, played);
    std::size_t count = 0;
    for (const auto& [path, difficulty] : files) {
        Routine download = Fetch(song, difficulty);
        while (download.Advance()) {
            if (download.Current<WebResponse>()) ++count;
            co_yield NextFrame();
        }
    }
    if (isOld && count > 0 && count == files.size()) NoteTime(*song);
}

}  // namespace

Ref<Bundle> SongFiles::Open(const Song& song, DifficultMode difficulty) {
    const std::string path = song.GetLocalAssetPath(difficulty);
    if (!Files::Exists(path)) return {};
    const Ref<Bundle> bundle = AssetBundleCenter::Instance().LoadLocalAssetBundle(path, false);
    if (!bundle || HasStage(*bundle, song)) return bundle;
    Log::Error("{0}: this download has no stage", path);
    bundle->Unload(true);
    Files::Delete(path);
    return {};
}

Routine SongFiles::Download(Shared<Song> song, DifficultMode difficulty, std::function<void(float)> onProgress) {
    if (Open(*song, difficulty)) co_return;
    std::weak_ptr<Routine>& running = downloads_[song->GetLocalAssetPath(difficulty)];
    Shared<Routine> download = running.lock();
    if (!download) running = download = std::make_shared<Routine>(Fetch(song, difficulty));
    while (download->Advance()) {
        const auto* progress = download->Current<WebProgress>();
        if (progress && onProgress) onProgress(progress->progress);
        if (!download->Current<WebResponse>()) {
            co_yield download->Current();
        } else if (FilesOf(*song).size() == 1) {
            NoteTime(*song);  // else it stays that of the older ones
        }
    }
}

void SongFiles::Renew(Shared<Song> song) {
    Routine& renewal = renewals_[song->id];
    if (renewal.IsDone()) renewal = host_.StartRoutine(RenewFiles(song));
}

}  // namespace game
