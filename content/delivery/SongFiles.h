#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "content/songs/Song.h"
#include "engine/storage/Bundle.h"

namespace game {

// The stages of songs that are downloaded one by one. Each difficulty may have an address, and so a file, of its own.
class SongFiles {
public:
    explicit SongFiles(Component& host) : host_(host) {}

    // Absent when the file isn't there. One that is of no use is deleted, so that it is downloaded again.
    static Ref<Bundle> Open(const Song& song, DifficultMode difficulty);

    // Afterwards the file can be opened, or the download has failed. All who want the same file wait for one download,
    // and each of them keeps it going: the others may give up.
    Routine Download(Shared<Song> song, DifficultMode difficulty, std::function<void(float)> onProgress);

    // Gets newer files for those that are too old, and the correction of a stage that came with the game. It takes its
    // time: each file is replaced when the newer one is there, and what is open goes on reading the old one.
    void Renew(Shared<Song> song);

private:
    Component& host_;
    std::map<std::string, std::weak_ptr<Routine>> downloads_;  // by the paths of their files
    std::map<std::string, Routine> renewals_;                  // by the ids of their songs
};

}  // namespace game
