#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"

namespace game {

// Whole files by their absolute paths.
class IFileStore {
public:
    virtual ~IFileStore() = default;
    virtual bool Exists(const std::string& path) const = 0;
    virtual void Delete(const std::string& path) = 0;  // fine when there is none

    // These throw when the file can't be read.
    virtual std::string Load(const std::string& path) const = 0;
    virtual std::vector<std::byte> LoadBytes(const std::string& path) const = 0;

    // Returns the path, or an empty text after a failure, which is logged; an older file then stays.
    virtual std::string Save(const std::string& path, std::string_view text) = 0;
    virtual std::string Save(const std::string& path, std::span<const std::byte> bytes) = 0;
};

class FileStore : public IFileStore {
public:
    bool Exists(const std::string& path) const override;
    void Delete(const std::string& path) override;
    std::string Load(const std::string& path) const override;
    std::vector<std::byte> LoadBytes(const std::string& path) const override;
    std::string Save(const std::string& path, std::string_view text) override;
    std::string Save(const std::string& path, std::span<const std::byte> bytes) override;
};

}  // namespace game
