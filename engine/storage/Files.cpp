#include "engine/storage/Files.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <system_error>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string dataFolder;
int lockedFolder = -1;  // unlocked by the system when the game ends, also when it is killed
std::atomic<bool> lastWriteFailed = false;

// Where the system keeps a game's files.
std::string SystemFolder(const std::string& game) {
    if (char* found = SDL_GetPrefPath(nullptr, game.c_str())) {
        const std::string folder = found;
        SDL_free(found);
        return folder;
    }
    const std::string folder = fs::temp_directory_path() / game;
    Log::Error("The system gives no place for the player's files: they go to {0}", folder);
    return folder;
}

// False when another program has done so. A folder that can't be locked at all is used like any other.
bool LockDataFolder() {
    std::error_code ignored;  // the first file that is written reports it better
    fs::create_directories(dataFolder, ignored);
    lockedFolder = open(dataFolder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    return flock(lockedFolder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

// Those that were left when the system ended the game. The player may have chosen a folder with files of others.
void DeleteUnpackedBundles() {
    std::error_code ignored;
    for (const auto& entry : fs::directory_iterator(Files::TemporaryFolder(), ignored)) {
        if (entry.path().filename().string().starts_with("bundle-")) fs::remove_all(entry, ignored);
    }
}

template <class Content>
Content Read(const std::string& path) {
    if (!Files::Exists(path)) throw std::runtime_error(path + ": there is no such file");
    Content content(fs::file_size(path), {});
    std::ifstream file(path, std::ios::binary);
    if (!file.read(reinterpret_cast<char*>(content.data()), std::ssize(content))) {
        throw std::runtime_error(path + ": can't be read");
    }
    return content;
}

// The bytes as the units of a wider encoding.
template <class Unit>
std::basic_string<Unit> Widen(std::string_view bytes, bool bigEndian) {
    std::basic_string<Unit> wide(bytes.size() / sizeof(Unit), 0);
    for (std::size_t i = 0; i < wide.size() * sizeof(Unit); ++i) {
        const std::size_t place = bigEndian ? sizeof(Unit) - 1 - i % sizeof(Unit) : i % sizeof(Unit);
        const std::uint32_t byte = static_cast<unsigned char>(bytes[i]);
        wide[i / sizeof(Unit)] |= static_cast<Unit>(byte << 8 * place);
    }
    return wide;
}

std::string FromUtf16(std::string_view bytes, bool bigEndian) {
    const std::u16string units = Widen<char16_t>(bytes, bigEndian);
    std::string text;
    for (std::u16string_view rest = units; !rest.empty();) AppendCharacter(text, TakeCharacter(rest));
    return text;
}

std::string FromUtf32(std::string_view bytes, bool bigEndian) {
    std::string text;
    for (const char32_t character : Widen<char32_t>(bytes, bigEndian)) AppendCharacter(text, character);
    return text;
}

}  // namespace

const std::string& Files::DataFolder() { return dataFolder; }
std::string Files::DownloadFolder() { return dataFolder + "/downloads"; }
std::string Files::TemporaryFolder() { return dataFolder + "/temporary"; }

std::string Files::Path(std::string_view folder, std::string_view name) {
    if (name.find('\0') != std::string_view::npos) return {};
    const fs::path relative = fs::path(name).relative_path();
    for (const fs::path& part : relative) {
        if (part == "..") return {};
    }
    return (fs::path(folder) / relative).string();
}

bool Files::IsPlainName(std::string_view name) {
    constexpr std::string_view separators("/\\\0", 3);  // those of every system, and the end of a path
    return !name.empty() && name != "." && name != ".." && name.find_first_of(separators) == std::string_view::npos;
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}

void Files::Delete(const std::string& path) {
    if (Exists(path)) fs::remove(path);
}

std::string Files::ReadText(const std::string& path) {
    using namespace std::string_view_literals;
    std::string text = Read<std::string>(path);
    const std::string_view bytes = text;
    if (bytes.starts_with("\xEF\xBB\xBF")) return text.substr(3);
    if (bytes.starts_with("\xFF\xFE\0\0"sv)) return FromUtf32(bytes.substr(4), false);
    if (bytes.starts_with("\0\0\xFE\xFF"sv)) return FromUtf32(bytes.substr(4), true);
    if (bytes.starts_with("\xFF\xFE")) return FromUtf16(bytes.substr(2), false);
    if (bytes.starts_with("\xFE\xFF")) return FromUtf16(bytes.substr(2), true);
    return text;
}

std::vector<std::byte> Files::ReadBytes(const std::string& path) { return Read<std::vector<std::byte>>(path); }

void Files::Write(const std::string& path, std::string_view text) { Write(path, std::as_bytes(std::span(text))); }

void Files::Write(const std::string& path, std::span<const std::byte> bytes, bool lasting) {
    if (path.empty()) throw std::runtime_error("A file without a path can't be written");
    std::error_code ignored;  // without its folder, the file can't be opened
    if (const fs::path folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder, ignored);
    const std::string beside = path + ".new";
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    bool written = file >= 0;
    while (written && !bytes.empty()) {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        written = count > 0 || (count < 0 && errno == EINTR);
        if (count > 0) bytes = bytes.subspan(static_cast<std::size_t>(count));
    }
    written = written && (!lasting || fsync(file) == 0);  // on the disk before it takes the other's place
    written = written && std::rename(beside.c_str(), path.c_str()) == 0;
    const std::error_code reason(errno, std::generic_category());
    if (file >= 0) close(file);
    lastWriteFailed = !written;
    if (written) return;
    unlink(beside.c_str());
    throw std::system_error(reason, path);
}

bool Files::TakeWriteFailure() { return lastWriteFailed.exchange(false); }

void Files::Open(const std::string& chosen, const std::string& game) {
    dataFolder = chosen.empty() ? SystemFolder(game) : chosen;
    if (!LockDataFolder()) {
        Close();
        throw std::runtime_error(Format("{0} is already running, and keeps its files in {1}", game, dataFolder));
    }
    DeleteUnpackedBundles();
}

void Files::Close() { close(std::exchange(lockedFolder, -1)); }

}  // namespace engine
