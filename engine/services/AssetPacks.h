#pragma once

#include <string>

#include "engine/services/Later.h"
#include "engine/storage/Bundle.h"

namespace engine {

enum class PackStatus { Downloading, WaitingForWifi, Done };
enum class PackError { None, NoSuchPack, Unreadable, Canceled };
enum class Consent { Unknown, Accepted, Denied };

// A pack on its way to the device.
class PackRequest : public Operation {
public:
    PackStatus status = PackStatus::Downloading;
    float progress = 0;  // 0 to 1

    // Valid once it is done.
    PackError error = PackError::None;
    Ref<Bundle> bundle;

    bool IsDone() const override { return status == PackStatus::Done; }
    void Cancel();
};

// Content that an app store delivers when the game asks for it. On a desktop, a pack is the bundle of that name in
// packs/ in the data folder. To try the wait for Wi-Fi, set pack.mobileData in the service settings: requests then wait
// until AskForMobileData has brought an Accepted.
class AssetPacks {
public:
    static bool IsDownloaded(const std::string& name);
    static Shared<PackRequest> Request(const std::string& name);
    static Shared<Later<Consent>> AskForMobileData();  // whether to load without Wi-Fi; over everything else
};

}  // namespace engine
