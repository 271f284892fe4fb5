#include "core/storage/FileStore.h"

#include "engine/base/Log.h"
#include "engine/storage/Files.h"

namespace game {

bool FileStore::Exists(const std::string& path) const { return Files::Exists(path); }
void FileStore::Delete(const std::string& path) { Files::Delete(path); }
std::string FileStore::Load(const std::string& path) const { return Files::ReadText(path); }
std::vector<std::byte> FileStore::LoadBytes(const std::string& path) const { return Files::ReadBytes(path); }

std::string FileStore::Save(const std::string& path, std::string_view text) {
    return Save(path, std::as_bytes(std::span(text)));
}

std::string FileStore::Save(const std::string& path, std::span<const std::byte> bytes) try {
    Files::Write(path, bytes);
    return path;
} catch (const std::exception& error) {
    Log::Exception("A file can't be saved", error);
    return {};
}

}  // namespace game
