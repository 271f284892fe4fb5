#pragma once

#include <functional>

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Downloads what the player asks for in the lists, one after the other. So far only how a song is asked for.
class DownloadManager : public Component {
public:
    static inline Ref<DownloadManager> instance;  // in scenes that offer downloads

    virtual void DownloadSong(Shared<Song> song, std::function<void(Shared<Song>)> onSuccess,
                              std::function<void(Shared<Song>)> onFailure) = 0;
    virtual bool IsDownloadingSong(const Song& song) const = 0;
};

}  // namespace game
