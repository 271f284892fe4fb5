#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/storage/JsonRecord.h"

namespace game {

// Keeps what the makers of the game record while it runs, such as the beats of a song.
class DataFileSaver {
public:
    // Writes a described record as JSON into Files::DownloadFolder, in `name`.dat. Throws when the name leads into
    // another folder, or when the file can't be written.
    template <class T>
    static void SaveToFile(const T& data, std::string_view name = "gamedata") {
        Write(ToJson(data), name);
    }

private:
    static void Write(const std::string& text, std::string_view name);
};

}  // namespace game
