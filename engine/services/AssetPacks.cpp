#include "engine/services/AssetPacks.h"

#include <filesystem>

#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/services/TestQuestion.h"
#include "engine/storage/Files.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr std::string_view mobileData = "pack.mobileData";

std::string PathOf(const std::string& name) {
    return Files::IsPlainName(name) ? Files::Path(Files::DataFolder(), "packs/" + name) : std::string();
}

void Deliver(PackRequest& request, const std::string& name) {
    request.status = PackStatus::Done;
    if (!AssetPacks::IsDownloaded(name)) {
        request.error = PackError::NoSuchPack;
        return;
    }
    request.bundle = Bundle::Open(PathOf(name));
    if (!request.bundle) request.error = PackError::Unreadable;
}

// Goes on once a frame, until the request is done or dropped.
void GoOn(const std::weak_ptr<PackRequest>& waiting, const std::string& name) {
    MainThread::Post([waiting, name] {
        const auto request = waiting.lock();
        if (!request || request->IsDone()) return;
        const bool isAllowed = ServiceSettings::Text(mobileData).empty();
        request->status = isAllowed ? PackStatus::Downloading : PackStatus::WaitingForWifi;
        if (isAllowed) {
            const float loadTime = ServiceSettings::Get("pack.loadTime", 0.0f);
            request->progress = loadTime > 0 ? std::min(request->progress + Time::RealDelta() / loadTime, 1.0f) : 1;
            if (request->progress == 1) return Deliver(*request, name);
        }
        GoOn(waiting, name);
    });
}

}  // namespace

void PackRequest::Cancel() {
    if (IsDone()) return;
    status = PackStatus::Done;
    error = PackError::Canceled;
}

bool AssetPacks::IsDownloaded(const std::string& name) {
    std::error_code ignored;  // a name may be longer than the system allows
    return std::filesystem::exists(PathOf(name), ignored);
}

Shared<PackRequest> AssetPacks::Request(const std::string& name) {
    const auto request = std::make_shared<PackRequest>();
    GoOn(request, name);
    return request;
}

Shared<Later<Consent>> AssetPacks::AskForMobileData() {
    const auto consent = std::make_shared<Later<Consent>>();
    const auto answer = [consent](Consent chosen) {
        if (chosen == Consent::Accepted) ServiceSettings::Set(mobileData, "");  // from now on no pack waits
        consent->Finish(chosen);
    };
    if (ServiceSettings::Text(mobileData) == "Ask") {
        TestQuestion::Ask(answer);
    } else {
        MainThread::Post([answer] { answer(ServiceSettings::Get(mobileData, Consent::Unknown)); });
    }
    return consent;
}

DESCRIBE_ENUM(PackError, MEMBERS(None, NoSuchPack, Unreadable, Canceled))
DESCRIBE_ENUM(Consent, MEMBERS(Unknown, Accepted, Denied))

}  // namespace engine
