#pragma once

#include <functional>
#include <string>

#include "core/web/WebRequestClient.h"
#include "engine/objects/Component.h"
#include "engine/storage/Bundle.h"

namespace game {

// Downloads bundles to a place of the caller's choice, where they then count as cached. An older file is replaced by a
// whole bundle only: it is still there after a failure, or when a network answers with its login page.
class CloudAssetClient {
public:
    using Check = std::function<bool(const Bundle&)>;  // whether this is what was asked for; else it is a failure

    explicit CloudAssetClient(Component& host) : host_(host) {}

    // Goes on whatever scene opens meanwhile: the callbacks have to test whether their objects still exist.
    void Download(std::string fileUrl, std::string absoluteLocalFilePath, Action onSuccess, Action onFailed,
                  std::function<void(float)> onProgress, bool allowToCache,
                  std::size_t maxSize = WebRequest().maxSize,  // bytes; a larger file is a failure
                  Check isRight = {});

    // The same for a routine that looks on: yields WebProgress, then one WebResponse when the file is there, or one
    // WebError.
    static Routine Download(std::string fileUrl, std::string absoluteLocalFilePath, bool allowToCache,
                            std::size_t maxSize = WebRequest().maxSize, Check isRight = {},
                            int maxSilence = WebRequest().maxSilence);

private:
    Component& host_;
};

}  // namespace game
