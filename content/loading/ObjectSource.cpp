#include "content/loading/ObjectSource.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace game {

LoadedObjectResult ObjectKind::FindIn(const Bundle& bundle, std::string_view name) const {
    const std::string lower = LowerCase(name);
    for (const std::string& part : {"/" + lower + ".", lower}) {
        for (const std::string& path : bundle.AssetNames()) {
            if (LowerCase("/" + path + ".").find(part) == std::string::npos) continue;
            if (const LoadedObjectResult found{bundle.Load(path, asset)}; fits(found)) return found;
        }
    }
    return {};
}

bool ObjectKind::MayBeIn(const Bundle& bundle, std::string_view name) const {
    return std::ranges::any_of(bundle.AssetNames(), [&](const std::string& path) {
        return LowerCase("/" + path + ".").find(LowerCase(name)) != std::string::npos && bundle.Has(path, asset);
    });
}

Routine IObjectSource::Report(Routine load, OnLoaded onSuccess, Action onFailed) {
    while (load.Advance()) {
        const auto* loaded = load.Current<LoadedObjectResult>();
        if (loaded && onSuccess) onSuccess(*loaded);
        if (load.Current<LoadFailedResult>() && onFailed) onFailed();
        co_yield load.Current();
    }
}

}  // namespace game
