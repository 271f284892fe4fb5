#include "content/loading/AssetBundleFileSource.h"

#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/services/AssetPacks.h"

namespace game {
namespace {

bool CanBeAskedFor(const std::string& bundleFilePath, const std::string& packName) {
    return GameConstants::USE_ASSET_DELIVERY != 0 && !bundleFilePath.empty() && !packName.empty();
}

Routine LoadFromPack(std::string bundleFilePath, std::string packName, ObjectKind kind) {
    DevLog::Log("START LOAD BUNDLE FROM GG DELIVERY: ", packName, ", ", bundleFilePath);
    if (!CanBeAskedFor(bundleFilePath, packName)) {
        co_yield LoadFailedResult{};
        co_return;
    }
    const auto request = AssetPacks::Request(packName);
    while (!request->IsDone()) {
        if (request->status == PackStatus::WaitingForWifi) {
            const auto consent = AssetPacks::AskForMobileData();
            while (!consent->IsDone()) co_yield NextFrame{};
            if (consent->value != Consent::Accepted) {
                co_yield LoadFailedResult{};
                co_return;
            }
        }
        co_yield NextFrame{};
    }
    if (!request->bundle && request->error == PackError::None) {  // another load of this pack has just closed it
        Routine again = LoadFromPack(bundleFilePath, packName, kind);
        while (again.Advance()) co_yield again.Current();
        co_return;
    }

    const bool isOnlyBrought = GameConstants::ASSET_DELIVERY_END_WHEN_IDLE >= 1;  // onto the device
    LoadedObjectResult found;
    if (request->bundle) {
        if (!isOnlyBrought) found = kind.FindIn(*request->bundle, bundleFilePath);
        request->bundle->Unload(false);
    }
    if (isOnlyBrought) co_return;
    if (kind.fits(found)) {
        co_yield found;
    } else {
        Log::Error("Couldn't load pack {0} : {1}", packName, bundleFilePath);
        co_yield LoadFailedResult{};
    }
}

}  // namespace

Routine AssetBundleFileSource::Load(ObjectKind kind) const { return LoadFromPack(bundleFilePath, packName, kind); }

bool AssetBundleFileSource::IsPackDownloaded(const std::string& bundleFilePath, const std::string& packName) {
    return CanBeAskedFor(bundleFilePath, packName) && AssetPacks::IsDownloaded(packName);
}

}  // namespace game
