#pragma once

#include <deque>
#include <functional>
#include <variant>

#include "content/characters/CharacterResource.h"
#include "content/songs/Song.h"

namespace game {

// Downloads what the player asks for in the lists, one after the other, and tells how each of it ends. With its scene
// goes what still waits.
class DownloadManager : public Component {
public:
    static inline Ref<DownloadManager> instance;  // in scenes that offer downloads

    template <class T>
    using Callback = std::function<void(Shared<T>)>;

    // Calls one of the first two at the end; all may be empty. Does nothing for what is already waiting or on its way.
    void DownloadSong(Shared<Song> song, Callback<Song> onSuccess, Callback<Song> onFailure,
                      std::function<void(float)> onProgress = {});
    void DownloadCharacter(Shared<CharacterResource> character, Callback<CharacterResource> onSuccess,
                           Callback<CharacterResource> onFailure);

    bool IsDownloadingSong(const Song& song) const;
    bool IsDownloadingCharacter(const CharacterResource& character) const;

protected:
    void OnCreate() override { instance = this; }

private:
    struct ItemDownloadInfo {
        std::variant<Shared<Song>, Shared<CharacterResource>> item;
        std::function<void(bool isThere)> onEnd;
        std::function<void(float)> onProgress;
    };

    template <class T>
    bool IsInQueue(const std::string& id) const;
    template <class T>
    void Add(Shared<T> item, Callback<T> onSuccess, Callback<T> onFailure, std::function<void(float)> onProgress);
    Routine DownloadAll();
    Routine Download(Shared<Song> song, std::function<void(float)> onProgress);
    Routine Download(Shared<CharacterResource> character, std::function<void(float)> onProgress);

    std::deque<ItemDownloadInfo> listItemDownloads_;  // the first is on its way
    bool isThere_ = false;                            // what the last download has brought
    Routine downloads_;
};

}  // namespace game
