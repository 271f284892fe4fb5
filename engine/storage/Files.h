#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Whole files, read and written at once.
class Files {
public:
    static const std::string& DataFolder();  // the player's own: what is saved and recorded
    static std::string DownloadFolder();  // in it, for files whose names come from outside: none replaces one of ours

    static std::string TemporaryFolder();  // in it, too; whatever is called "bundle-…" there goes with the next start

    // The path of a file in a folder. The name may come from a server: one that leads out of the folder gives an empty
    // path, which no file has.
    static std::string Path(std::string_view folder, std::string_view name);

    // Whether a name is that of one file, in no other folder.
    static bool IsPlainName(std::string_view name);

    static bool Exists(const std::string& path);  // a folder is no file

    // These throw when the system refuses, with the path and the reason.
    static void Delete(const std::string& path);           // fine when there is none
    static std::string ReadText(const std::string& path);  // in UTF-8, whatever a byte-order mark says it is written in
    static std::vector<std::byte> ReadBytes(const std::string& path);

    // Makes missing folders. If the program or the device fails meanwhile, the file has its old content or the new one.
    // One that nobody needs after that is written faster, when it isn't `lasting`.
    static void Write(const std::string& path, std::string_view text);
    static void Write(const std::string& path, std::span<const std::byte> bytes, bool lasting = true);

    // True once when the last write has failed, most likely since the disk is full.
    static bool TakeWriteFailure();

private:
    friend class Engine;
    // Throws when the game already runs on this data folder: two of them would overwrite each other's progress.
    static void Open(const std::string& dataFolder, const std::string& game);
    static void Close();
};

}  // namespace engine
