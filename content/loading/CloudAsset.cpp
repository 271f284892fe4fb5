#include "content/loading/CloudAsset.h"

#include "content/delivery/ApplicationClient.h"

namespace game {

void ICloudAsset::DeleteDownloadedFile() const {
    ApplicationClient::Instance().FileDownloaderClient().Delete(CloudAssetUrl());
}

}  // namespace game
