#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/songs/Song.h"
#include "core/Singleton.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Template.h"

namespace game {

// Brings the stage of a song onto the device: it comes with the game, as a download of its own, or in the pack of its
// week. Whether it is there is seen from IsLoaded and GetMap, not from the routine.
class AssetDeliveryDownload : public Singleton<AssetDeliveryDownload> {
public:
    bool useLocalTestBundles = false;  // packs are read from the installation

    bool IsDownloaded(const Song& song) const;
    bool IsLoaded(const Song& song) const;
    Shared<Template> GetMap(const Song& song) const;  // the stage, or nothing
    Shared<Template> GetMapAssetFromBunlde(std::string_view name) const;

    Routine CheckAndDownloadMap(Shared<Song> song, bool autoUnloadAsset, bool unloadAllLoadedObjects);
    Routine DownloadMap(Shared<Song> song, bool autoUnloadAsset, Action onSuccess, Action onFail,
                        std::function<void(float)> onProgress);
    void LoadPack(Shared<Song> song, Action success, Action failure, bool autoUnloadAsset, bool unloadAllLoadedObjects);
    bool IsPackLoadDone() const;
    void UnloadAllCurrentAssets();

private:
    Ref<Bundle> currentBundle;
    std::vector<Ref<Bundle>> loadedBundles;
    std::string currentPackName;
    Shared<Song> currentSong;
};

}  // namespace game
