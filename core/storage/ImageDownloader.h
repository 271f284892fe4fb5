#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/draw/Sprite.h"

namespace game {

// Small files in Files::DownloadFolder, by name, and their downloads.
class ImageDownloader {
public:
    static constexpr std::size_t LARGEST_PICTURE = 16 * 1024 * 1024;  // bytes of one from the web

    static bool isFileExist(std::string_view name);
    static std::string loadText(std::string_view name);  // empty when it can't be read
    static bool writeText(std::string_view name, std::string_view text);
    static Shared<Sprite> loadSprite(std::string_view name);  // nothing when it is no picture

    // Writes what an address gives into a file: an "image" or a "json". The callback hears whether that worked, and has
    // to test whether its objects still exist.
    static void download(std::string url, std::string fileName, std::string type, std::function<void(bool)> callback);
};

}  // namespace game
