#include "content/loading/ResourcesSource.h"

#include "core/DevLog.h"
#include "engine/base/Log.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

Routine LoadFromResources(std::string path, ObjectKind kind) {
    DevLog::Log("START LOAD OBJECT FROM RESOUCE: ", path);
    if (const LoadedObjectResult found{Resources::Load(path, kind.asset)}; kind.fits(found)) {
        co_yield found;
    } else {
        Log::Error("Couldn't not load object from {0}", path);
        co_yield LoadFailedResult{};
    }
}

}  // namespace

Routine ResourcesSource::Load(ObjectKind kind) const { return LoadFromResources(path, kind); }

bool ResourcesSource::IsSafeFolder(std::string_view folder) {
    const bool startsInside = !folder.empty() && !folder.starts_with('/');
    return startsInside && folder.find("..") == folder.npos && folder.find_first_of("\\:") == folder.npos;
}

}  // namespace game
