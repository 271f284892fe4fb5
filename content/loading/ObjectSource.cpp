#include "content/loading/ObjectSource.h"

#include "engine/base/Text.h"
#include "engine/storage/Files.h"

namespace game {

LoadedObjectResult ObjectKind::FindIn(const Bundle& bundle, std::string_view name) const {
    const std::string part = LowerCase(name);
    for (const std::string& path : bundle.AssetNames()) {
        if (LowerCase(path).find(part) == std::string::npos) continue;
        if (const LoadedObjectResult found{bundle.Load(path, asset)}; fits(found)) return found;
    }
    return {};
}

Routine IObjectSource::Report(Routine load, OnLoaded onSuccess, Action onFailed) {
    while (load.Advance()) {
        const auto* loaded = load.Current<LoadedObjectResult>();
        if (loaded && onSuccess) onSuccess(*loaded);
        if (load.Current<LoadFailedResult>() && onFailed) onFailed();
        co_yield load.Current();
    }
}

bool IsSafeId(std::string_view id) { return Files::IsPlainName(id); }

bool IsSafeFolder(std::string_view folder) {
    const bool startsInside = !folder.empty() && !folder.starts_with('/');
    return startsInside && folder.find("..") == folder.npos && folder.find_first_of("\\:") == folder.npos;
}

}  // namespace game
