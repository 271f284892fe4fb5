#pragma once

#include "content/Song.h"
#include "core/Singleton.h"

namespace game {

// Brings the stage of a song onto the device. Whether it is there is seen from IsLoaded, not from the routine.
class AssetDeliveryDownload : public Singleton<AssetDeliveryDownload> {
public:
    Routine CheckAndDownloadMap(Shared<Song> song, bool autoUnload, bool unloadAllLoadedObjects);
    bool IsLoaded(const Song& song) const;
};

}  // namespace game
