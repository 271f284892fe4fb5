#include "core/storage/ImageDownloader.h"

#include "core/routines/StandaloneRoutineRunner.h"
#include "core/storage/FileStore.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "engine/time/Workers.h"
#include "engine/web/Web.h"

namespace game {
namespace {

// Empty for a name that is none, such as an id from a server that would lead to another folder.
std::string PathOf(std::string_view name) {
    if (name.starts_with('/')) name.remove_prefix(1);
    return Files::IsPlainName(name) ? Files::Path(Files::DownloadFolder(), name) : std::string();
}

// Networks that want a login answer every address with a page of theirs.
bool IsJson(std::string_view text) try {
    const Json::Type type = Json::Parse(text).GetType();
    return type == Json::Type::Object || type == Json::Type::Array;
} catch (const std::exception&) {
    return false;
}

// Empty when the server has sent something else than a picture.
std::vector<std::byte> ToPng(std::span<const std::byte> picture) {
    const auto pixels = Pixels::Decode(picture);
    return pixels ? pixels->EncodePng() : std::vector<std::byte>();
}

Routine SaveDownload(std::string url, std::string path, std::string type, std::function<void(bool)> callback) {
    WebRequest request{.url = std::move(url)};
    if (type == "image") request.maxSize = ImageDownloader::LARGEST_PICTURE;
    const auto answer = Web::Send(std::move(request));
    co_yield answer;
    std::string saved;
    if (answer->result != WebResult::Success) {
        Log::Error("A download failed: {0}", answer->error);
    } else if (type == "json") {
        if (IsJson(answer->body)) {
            saved = FileStore().Save(path, answer->body);
        } else {
            Log::Error("A download is no JSON");
        }
    } else if (type == "image") {
        auto work = Workers::Start([answer] { return ToPng(answer->Bytes()); });
        co_yield Until([&work] { return Workers::HasFinished(work); });
        const auto png = work.get();
        if (png.empty()) {
            Log::Error("A download is no picture that can be shown");
        } else {
            saved = FileStore().Save(path, png);
        }
    }
    if (!saved.empty()) Log::Info("Downloaded finish {0}", saved);
    if (callback) callback(!saved.empty());
}

}  // namespace

bool ImageDownloader::isFileExist(std::string_view name) { return Files::Exists(PathOf(name)); }

std::string ImageDownloader::loadText(std::string_view name) try {
    return Files::ReadText(PathOf(name));
} catch (const std::exception& error) {
    Log::Warning("The file \"{0}\" can't be read: {1}", name, error.what());
    return {};
}

bool ImageDownloader::writeText(std::string_view name, std::string_view text) {
    return !FileStore().Save(PathOf(name), text).empty();
}

Shared<Sprite> ImageDownloader::loadSprite(std::string_view name) try {
    return Sprite::Decode(Files::ReadBytes(PathOf(name)));
} catch (const std::exception& error) {
    Log::Warning("The file \"{0}\" can't be read: {1}", name, error.what());
    return nullptr;
}

void ImageDownloader::download(std::string url, std::string fileName, std::string type,
                               std::function<void(bool)> callback) {
    Log::Info("Downloading... URL :: {0}", Uri::ForLog(url));
    StandaloneRoutineRunner::Run(SaveDownload(std::move(url), PathOf(fileName), std::move(type), std::move(callback)));
}

}  // namespace game
