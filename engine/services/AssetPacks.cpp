#include "engine/services/AssetPacks.h"

#include <filesystem>

#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

constexpr std::string_view mobileData = "pack.mobileData";

std::string PathOf(const std::string& name) { return Files::Path(Files::Path(Files::DataFolder(), "packs"), name); }

void Deliver(PackRequest& request, const std::string& name) {
    request.status = PackStatus::Done;
    if (!AssetPacks::IsDownloaded(name)) {
        request.error = PackError::NoSuchPack;
        return;
    }
    request.progress = 1;
    request.bundle = Bundle::Open(PathOf(name));
    if (!request.bundle) request.error = PackError::Unreadable;
}

// Checks once a frame whether the pack can be delivered, until the request is done or dropped.
void DeliverWhenAllowed(const std::weak_ptr<PackRequest>& waiting, const std::string& name) {
    MainThread::Post([waiting, name] {
        const auto request = waiting.lock();
        if (!request || request->IsDone()) return;
        if (ServiceSettings::Text(mobileData).empty()) return Deliver(*request, name);
        request->status = PackStatus::WaitingForWifi;
        DeliverWhenAllowed(waiting, name);
    });
}

}  // namespace

void PackRequest::Cancel() {
    if (IsDone()) return;
    status = PackStatus::Done;
    error = PackError::Canceled;
}

bool AssetPacks::IsDownloaded(const std::string& name) {
    return !name.empty() && std::filesystem::exists(PathOf(name));
}

Shared<PackRequest> AssetPacks::Request(const std::string& name) {
    const auto request = std::make_shared<PackRequest>();
    DeliverWhenAllowed(request, name);
    return request;
}

Shared<Later<Consent>> AssetPacks::AskForMobileData() {
    return Later<Consent>::InTheNextFrame([] {
        const auto answer = ServiceSettings::Get(mobileData, Consent::Unknown);
        if (answer == Consent::Accepted) ServiceSettings::Set(mobileData, "");  // from now on no pack waits
        return answer;
    });
}

DESCRIBE_ENUM(PackError, MEMBERS(None, NoSuchPack, Unreadable, Canceled))
DESCRIBE_ENUM(Consent, MEMBERS(Unknown, Accepted, Denied))

}  // namespace engine
