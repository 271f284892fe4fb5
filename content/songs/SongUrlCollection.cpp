#include "content/songs/SongUrlCollection.h"

#include <algorithm>

#include "content/profile/ServiceRegistry.h"
#include "core/CommonUtils.h"
#include "core/storage/FileStore.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace game {

std::string SongUrl::GetLocalPath(const std::string& songId, DifficultMode difficulty) {
    if (!Files::IsPlainName(songId)) return {};
    return Files::DataFolder() + "/bundles/" + songId + CommonUtils::DifficultySuffix(difficulty);
}

void SongUrl::DeleteLocalFile(const std::string& songId) const try {
    ServiceRegistry::Instance().FileStorage().Delete(GetLocalPath(songId, difficultMode));
} catch (const std::exception& error) {
    Log::Exception("A downloaded stage can't be deleted", error);
}

std::string SongUrlCollection::GetAssetUrl(DifficultMode difficulty) const {
    const SongUrl* url = Find(difficulty);
    return url ? url->assetUrl : "";
}

std::string SongUrlCollection::GetLocalPath(const std::string& songId, DifficultMode difficulty) const {
    const SongUrl* url = Find(difficulty);
    return url ? SongUrl::GetLocalPath(songId, url->difficultMode) : "";
}

void SongUrlCollection::DeleteLocalFiles(const std::string& songId) const {
    for (const SongUrl& url : songUrls) {
        if (url.IsValid()) url.DeleteLocalFile(songId);
    }
}

const SongUrl* SongUrlCollection::Find(DifficultMode difficulty) const {
    const auto first = [this](DifficultMode wanted) {
        const auto found = std::ranges::find(songUrls, wanted, &SongUrl::difficultMode);
        return found == songUrls.end() ? nullptr : &*found;
    };
    const SongUrl* own = first(difficulty);
    return own && own->IsValid() ? own : first(DifficultMode::normal);
}

DESCRIBE(SongUrl, FIELDS(difficultMode, assetUrl))
DESCRIBE(SongUrlCollection, FIELDS(songUrls))

}  // namespace game
