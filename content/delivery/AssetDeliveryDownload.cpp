#include "content/delivery/AssetDeliveryDownload.h"

#include "engine/objects/Describe.h"

namespace game {

// Only stages that come with the game exist so far.
Routine AssetDeliveryDownload::CheckAndDownloadMap(Shared<Song>, bool, bool) { co_return; }
bool AssetDeliveryDownload::IsLoaded(const Song& song) const { return song.isIncludeInBuild; }

DESCRIBE(AssetDeliveryDownload, BASE(Component))

}  // namespace game
