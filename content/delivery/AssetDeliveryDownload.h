#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/delivery/SongFiles.h"
#include "content/songs/Song.h"
#include "core/Singleton.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Template.h"

namespace game {

// Brings the stage of a song onto the device: it comes with the game, as a download of its own, or in the pack of its
// week. A stage for the difficulty of the play is meant, where nothing else is said.
class AssetDeliveryDownload : public Singleton<AssetDeliveryDownload> {
public:
    bool useLocalTestBundles = false;  // packs are read from the installation

    bool IsDownloaded(const Song& song) const;  // it can be played without a network, with the chosen difficulty
    bool IsLoaded(const Song& song) const;
    Shared<Template> GetMap(const Song& song) const;                      // the stage, once it is loaded; or nothing
    Shared<Template> GetMapAssetFromBunlde(std::string_view name) const;  // what else comes with the stage

    // Loads the stage, with the progress on the loading overlay. IsLoaded tells afterwards whether that worked. If a
    // pack is needed for it, `autoUnloadAsset` closes the bundle of the last stage, and `unloadAllLoadedObjects` frees
    // what was loaded from that.
    Routine CheckAndDownloadMap(Shared<Song> song, bool autoUnloadAsset, bool unloadAllLoadedObjects);

    // The same within a play. A stage that is too old serves once more, and so does the one of the game when the song
    // was corrected since: the newer one is downloaded beside it, for the next play.
    Routine LoadMapForPlay(Shared<Song> song);

    // Downloads it for later, for the difficulty that the player has chosen, and calls one of the first two.
    Routine DownloadMap(Shared<Song> song, bool autoUnloadAsset, Action onSuccess, Action onFail,
                        std::function<void(float)> onProgress);

    // Gets the pack of a song's week. One comes at a time: the others wait, and all who want the same get it together.
    void LoadPack(Shared<Song> song, Action success, Action failure, bool autoUnloadAsset, bool unloadAllLoadedObjects);
    bool IsPackLoadDone() const { return packLoad_.IsDone(); }  // none is on its way

    void UnloadAllCurrentAssets();

private:
    bool IsOpen(const std::string& source) const;
    bool IsInOpenPack(const Song& song) const;
    Shared<Template> GetDownloadedMap(const Song& song) const;
    void SetCurrent(Ref<Bundle> bundle, std::string source);
    Routine WaitForPack(Shared<Song> song, Action success, Action failure, bool autoUnloadAsset,
                        bool unloadAllLoadedObjects);
    Routine LoadPackRoutine(Shared<Song> song, bool autoUnloadAsset, bool unloadAllLoadedObjects);

    Ref<Bundle> currentBundle_;
    std::string currentSource_;  // its pack, or the path of its file
    std::vector<Ref<Bundle>> loadedBundles_;

    SongFiles files_{*this};
    Routine packLoad_;
    std::string packOnItsWay_;
};

}  // namespace game
