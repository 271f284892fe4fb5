#include "tests/SongCopy.h"

#include <regex>

#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

using namespace engine;
namespace fs = std::filesystem;

std::string BundleOfCopy(const std::string& song, const std::string& newId, const World::Files& more) {
    const fs::path assets = Resources::Folder(), folder = fs::path(Files::DataFolder()) / newId;
    const std::regex ownPath("^(maps|Level)/" + song), ownName("\\b" + song + "(?![a-z])");
    for (const auto& entry : fs::recursive_directory_iterator(assets)) {
        const std::string path = entry.path().lexically_relative(assets);
        if (!entry.is_regular_file() || !std::regex_search(path, ownPath)) continue;
        std::string content = Files::ReadText(entry.path());
        if (path.ends_with(".xml")) content = std::regex_replace(content, ownName, newId);
        Files::Write(folder / std::regex_replace(path, ownPath, "$1/" + newId), content);
    }
    for (const auto& [path, text] : more) Files::Write(folder / path, text);
    const std::string bundle = folder.string() + ".bundle";
    Bundle::Pack(folder, bundle);
    return Files::ReadText(bundle);
}
