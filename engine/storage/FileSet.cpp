#include "engine/storage/FileSet.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view firstLine = "Bundle 1";

struct TemporaryFolder {
    std::string path = Files::TemporaryFolder() + "/bundle-XXXXXX";

    TemporaryFolder() {
        fs::create_directories(Files::TemporaryFolder());
        if (!mkdtemp(path.data())) throw std::runtime_error(path + ": a bundle can't be unpacked here");
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        fs::remove_all(path, ignored);
    }
};

// Whether a part of the path begins with the name, and it ends there: a hyphen may follow, but no letter.
bool IsNamed(const std::string& path, const std::string& name) {
    const std::string whole = "/" + path, start = "/" + name;
    for (std::size_t at = whole.find(start); at != std::string::npos; at = whole.find(start, at + 1)) {
        const std::size_t end = at + start.size();
        if (end == whole.size() || !std::isalnum(static_cast<unsigned char>(whole[end]))) return true;
    }
    return false;
}

}  // namespace

FileSet::FileSet(const std::string& path) : folder_(path) {
    if (fs::is_directory(path)) return;
    file_.open(path, std::ios::binary);
    std::string line;
    std::getline(file_, line);
    if (line != firstLine) throw std::runtime_error(path + ": this is no bundle");

    std::streamoff end = 0;
    while (std::getline(file_, line) && !line.empty()) {
        const std::size_t space = std::min(line.find(' '), line.size() - 1);
        const int size = ParseNumber<int>(line.substr(0, space)).value_or(-1);
        const std::string name = line.substr(space + 1);
        const bool isSound = size >= 0 && !name.empty() && !Files::Path(".", name).empty();
        if (!isSound) throw std::runtime_error(path + ": this bundle can't hold \"" + line + "\"");
        packed_.push_back({name, end, static_cast<std::size_t>(size)});
        end += size;
    }
    const std::streamoff start = file_.tellg();
    if (!file_ || start + end != static_cast<std::streamoff>(fs::file_size(path))) {
        throw std::runtime_error(path + ": this bundle is not whole");
    }
    for (Packed& each : packed_) each.start += start;
}

std::vector<std::string> FileSet::Names() const {
    std::vector<std::string> names;
    for (const Packed& each : packed_) names.push_back(each.name);
    if (IsPacked()) return names;
    for (const auto& entry : fs::recursive_directory_iterator(folder_)) {
        if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(folder_).generic_string());
    }
    std::sort(names.begin(), names.end());
    return names;
}

std::string FileSet::Find(const std::string& name) try {
    const auto packed =
        std::find_if(packed_.begin(), packed_.end(), [&](const Packed& each) { return each.name == name; });
    if (IsPacked() && packed == packed_.end()) return {};  // without a look at the disk, which takes long
    if (IsPacked() && !unpacked_) {
        const auto unpacked = std::make_shared<TemporaryFolder>();
        folder_ = unpacked->path;
        unpacked_ = unpacked;
    }
    const std::string path = Files::Path(folder_, name);
    if (Files::Exists(path)) return path;
    if (!IsPacked()) return {};
    std::vector<char> bytes(packed->size);
    file_.seekg(packed->start);
    file_.read(bytes.data(), std::ssize(bytes));
    if (!file_) throw std::runtime_error(path + ": the bundle can't be read");
    Files::Write(path, std::as_bytes(std::span(bytes)), false);
    return path;
} catch (const std::exception& error) {
    Log::Exception("A file of a bundle can't be unpacked", error);
    return {};
}

void FileSet::Pack(const std::string& folder, const std::string& file, const std::vector<std::string>& names) {
    if (!fs::is_directory(folder)) throw std::runtime_error(folder + ": there is no such folder");
    FileSet files(folder);
    std::vector<std::string> wanted = files.Names();
    for (const std::string& name : names) {
        const auto isIt = [&](const std::string& path) { return IsNamed(path, name); };
        if (std::ranges::none_of(wanted, isIt)) throw std::runtime_error(folder + ": nothing here is named " + name);
    }
    std::erase_if(wanted, [&](const std::string& path) {
        return !names.empty() && std::ranges::none_of(names, [&](const auto& name) { return IsNamed(path, name); });
    });
    if (wanted.empty()) throw std::runtime_error(folder + ": there is nothing in this folder");

    std::string list(firstLine), bytes;
    for (const std::string& name : wanted) {
        const auto content = Files::ReadBytes(files.Find(name));
        list += Format("\n{0} {1}", content.size(), name);
        bytes.append(reinterpret_cast<const char*>(content.data()), content.size());
    }
    Files::Write(file, list + "\n\n" + bytes);
}

}  // namespace engine
