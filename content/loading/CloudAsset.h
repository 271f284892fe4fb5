#pragma once

#include <string>
#include <vector>

#include "content/loading/CloudAssetItem.h"

namespace game {

// A record or a list that may be downloaded.
class ICloudAsset {
public:
    virtual ~ICloudAsset() = default;
    virtual std::string Id() const = 0;
    virtual const std::string& CloudAssetUrl() const = 0;  // empty when it comes with the game
    virtual const std::vector<CloudAssetItem>& CloudAssetItems() const = 0;

    void DeleteDownloadedFile() const;  // what its download has left on the device
};

}  // namespace game
