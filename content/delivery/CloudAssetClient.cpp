#include "content/delivery/CloudAssetClient.h"

#include <filesystem>

#include "core/storage/FileStore.h"
#include "engine/base/Log.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

std::size_t Megabytes(const std::string& bytes) { return bytes.size() / (1024 * 1024); }

// Empty when there is no file, or none that is worth keeping.
std::string ReadCached(const std::string& path) try {
    if (!Files::Exists(path)) return {};
    const auto bytes = Files::ReadBytes(path);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
} catch (const std::exception& error) {
    Log::Exception("A file is downloaded again", error);
    return {};
}

// Returns what is wrong with a bundle, or an empty text.
std::string FaultOf(const std::string& path, const CloudAssetClient::Check& isRight) {
    const Ref<Bundle> bundle = Bundle::Open(path);
    if (!bundle) return "The downloaded file is no bundle";
    const bool isWanted = !isRight || isRight(*bundle);
    bundle->Unload(true);
    return isWanted ? "" : "The downloaded file lacks what was asked for";
}

// Puts the answer into its place. Returns why that can't be done, or an empty text.
std::string Keep(const WebResponse& answer, const std::string& url, const std::string& path,
                 const CloudAssetClient::Check& isRight) {
    if (answer.status >= 400) {
        return Format("The server answers {0} with the status {1}", Uri::ForLog(url), answer.status);
    }
    if (answer.text.empty()) {
        Log::Error("Empty downloaded file: {0}", Uri::ForLog(url));
        return "Empty downloaded file!";
    }
    Log::Info("Downloaded file: {0} MB", Megabytes(answer.text));
    const std::string unchecked = path.empty() ? "" : path + ".unchecked";
    if (FileStore().Save(unchecked, answer.data()).empty()) return "The downloaded file can't be saved";
    if (const std::string fault = FaultOf(unchecked, isRight); !fault.empty()) {
        Files::Delete(unchecked);
        return fault;
    }
    std::error_code error;
    std::filesystem::rename(unchecked, path, error);
    if (error) {
        Files::Delete(unchecked);
        return "The downloaded file can't be saved";
    }
    Log::Info("WRITE FILE TO: {0}", path);
    return {};
}

Routine Report(Routine download, Action onSuccess, Action onFailed, std::function<void(float)> onProgress) {
    while (download.Advance()) {
        if (const auto* running = download.Current<WebProgress>()) {
            if (onProgress) onProgress(running->progress);
            co_yield NextFrame();
        } else if (const Action& tell = download.Current<WebResponse>() ? onSuccess : onFailed) {
            tell();
        }
    }
}

}  // namespace

void CloudAssetClient::Download(std::string fileUrl, std::string absoluteLocalFilePath, Action onSuccess,
                                Action onFailed, std::function<void(float)> onProgress, bool allowToCache,
                                std::size_t maxSize, Check isRight) {
    host_.StartRoutine(Report(
        Download(std::move(fileUrl), std::move(absoluteLocalFilePath), allowToCache, maxSize, std::move(isRight)),
        std::move(onSuccess), std::move(onFailed), std::move(onProgress)));
}

Routine CloudAssetClient::Download(std::string fileUrl, std::string absoluteLocalFilePath, bool allowToCache,
                                   std::size_t maxSize, Check isRight, int maxSilence) {
    Log::Info("START TO DOWNLOAD FILE: {0}, {1}", Uri::ForLog(fileUrl), absoluteLocalFilePath);
    if (allowToCache) {
        std::string cached = ReadCached(absoluteLocalFilePath);
        if (!cached.empty()) {
            Log::Info("LOAD FILE FROM CACHE: size :  {0} MB{1}", Megabytes(cached), absoluteLocalFilePath);
            co_yield WebResponse{200, std::move(cached)};
            co_return;
        }
    }
    WebRequestClient web({.maxSilence = maxSilence, .maxSize = maxSize});
    Routine request = web.Get(fileUrl);
    while (request.Advance() && request.Current<WebProgress>()) co_yield request.Current();
    const auto* answer = request.Current<WebResponse>();
    const std::string failure =
        answer ? Keep(*answer, fileUrl, absoluteLocalFilePath, isRight) : request.Current<WebError>()->message;
    if (failure.empty()) {
        co_yield request.Current();
    } else {
        Log::Error("A download failed: {0}", failure);
        co_yield WebError{failure};
    }
}

}  // namespace game
