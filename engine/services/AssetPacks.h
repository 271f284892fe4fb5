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

    // Known once it is done.
    PackError error = PackError::None;
    Ref<Bundle> bundle;

    bool IsDone() const override { return status == PackStatus::Done; }
    void Cancel();
};

// Content that an app store delivers when it is first wanted. Here a pack is the bundle of its name in the folder packs
// of the data folder. With the service setting pack.mobileData they wait for Wi-Fi, until that is the player's answer.
class AssetPacks {
public:
    static bool IsDownloaded(const std::string& name);
    static Shared<PackRequest> Request(const std::string& name);
    static Shared<Later<Consent>> AskForMobileData();  // whether to go on without Wi-Fi
};

}  // namespace engine
