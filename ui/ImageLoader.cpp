#include "ui/ImageLoader.h"

#include "core/storage/ImageDownloader.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/time/Workers.h"
#include "engine/web/Web.h"

namespace game {

void ImageLoader::LoadFromUrlWithoutCache(std::string url) {
    StopRoutine(download_);
    object().SetActive(true);                   // which it is not after a failure
    if (rawImage) rawImage->texture = nullptr;  // it belongs to something else
    download_ = StartRoutine(DownloadImageRoutine(std::move(url)));
}

Routine ImageLoader::DownloadImageRoutine(std::string url) {
    std::shared_ptr<Pixels> picture;
    if (!url.empty()) {
        const auto answer = Web::Send({.url = url, .maxSize = ImageDownloader::LARGEST_PICTURE});
        co_yield answer;
        if (answer->result == WebResult::Success) {
            auto work = Workers::Start([answer] { return Pixels::Decode(answer->Bytes()); });
            co_yield Until([&work] { return Workers::HasFinished(work); });
            picture = work.get();
        } else {
            Log::Warning("A picture can't be had: {0}", answer->error);
        }
    }
    if (picture) {
        Log::Info("Download {0} succes", Uri::ForLog(url));
        if (rawImage) rawImage->texture = std::make_shared<Texture>(std::move(*picture));
    }
    object().SetActive(picture != nullptr);
}

DESCRIBE(ImageLoader, BASE(Component) FIELDS(rawImage) HANDLERS(LoadFromUrlWithoutCache))

}  // namespace game
