#pragma once

#include <string>
#include <vector>

#include "core/GameMode.h"

namespace game {

// Where the stage of a song can be downloaded, for one difficulty.
struct SongUrl {
    DifficultMode difficultMode = DifficultMode::normal;
    std::string assetUrl;  // may be empty

    bool IsValid() const { return !assetUrl.empty(); }

    // The file of a downloaded stage. Ids come from outside: one that is no plain name has no file, and an empty path.
    static std::string GetLocalPath(const std::string& songId, DifficultMode difficulty);
    void DeleteLocalFile(const std::string& songId) const;  // one that stays is logged
};

// The addresses of one song. A difficulty without one has that of normal.
struct SongUrlCollection {
    std::vector<SongUrl> songUrls = {
        {DifficultMode::easy}, {DifficultMode::normal}, {DifficultMode::hard}, {DifficultMode::hell}};

    std::string GetAssetUrl(DifficultMode difficulty) const;  // empty when there is none
    std::string GetLocalPath(const std::string& songId, DifficultMode difficulty) const;
    void DeleteLocalFiles(const std::string& songId) const;

private:
    const SongUrl* Find(DifficultMode difficulty) const;
};

}  // namespace game
