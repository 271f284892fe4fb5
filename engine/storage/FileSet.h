#pragma once

#include <fstream>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// Files by their names, "maps/tutorial.xml": those of a folder, or those that were packed into one file. Such a file
// starts with a line that says what it is; then comes a line "size name" for each of its files, an empty line, and all
// their bytes in the same order.
class FileSet {
public:
    explicit FileSet(const std::string& path);  // throws when it is neither

    std::vector<std::string> Names() const;  // as they were packed; those of a folder are sorted

    // The path where the file can be read; empty when there is none, or no room to unpack it. A packed file is written
    // to a temporary folder when it is first asked for, which is deleted with this set and all that Lease has returned.
    std::string Find(const std::string& name);
    std::shared_ptr<const void> Lease() const { return unpacked_; }

    // Packs a folder, or only what has one of these names there: "rook" is chars/rook.xml, all in characters/rook, and
    // Level/rook-easy.json; "chars/rook" is the first of them. Throws when there is nothing to pack.
    static void Pack(const std::string& folder, const std::string& file, const std::vector<std::string>& names = {});

private:
    struct Packed {
        std::string name;
        std::streamoff start;
        std::size_t size;
    };

    bool IsPacked() const { return file_.is_open(); }

    std::string folder_;  // the files themselves, or the temporary folder
    std::shared_ptr<const void> unpacked_;
    std::ifstream file_;  // kept open, since another download may replace the file
    std::vector<Packed> packed_;
};

}  // namespace engine
