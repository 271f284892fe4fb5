#include "content/delivery/DownloadManager.h"

#include <algorithm>

#include "content/delivery/AssetDeliveryDownload.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void DownloadManager::DownloadSong(Shared<Song> song, Callback<Song> onSuccess, Callback<Song> onFailure,
                                   std::function<void(float)> onProgress) {
    Add(std::move(song), std::move(onSuccess), std::move(onFailure), std::move(onProgress));
}

void DownloadManager::DownloadCharacter(Shared<CharacterResource> character, Callback<CharacterResource> onSuccess,
                                        Callback<CharacterResource> onFailure) {
    Add(std::move(character), std::move(onSuccess), std::move(onFailure), {});
}

bool DownloadManager::IsDownloadingSong(const Song& song) const { return IsInQueue<Song>(song.id); }
bool DownloadManager::IsDownloadingCharacter(const CharacterResource& character) const {
    return IsInQueue<CharacterResource>(character.id);
}

// By id: a newer catalogue has new records of the same things.
template <class T>
bool DownloadManager::IsInQueue(const std::string& id) const {
    return std::ranges::any_of(listItemDownloads_, [&](const ItemDownloadInfo& info) {
        const auto* item = std::get_if<Shared<T>>(&info.item);
        return item && (*item)->id == id;
    });
}

template <class T>
void DownloadManager::Add(Shared<T> item, Callback<T> onSuccess, Callback<T> onFailure,
                          std::function<void(float)> onProgress) {
    if (IsInQueue<T>(item->id)) return;
    const auto tell = [=](bool isThere) {
        if (const Callback<T>& callback = isThere ? onSuccess : onFailure) callback(item);
    };
    listItemDownloads_.push_back({item, tell, std::move(onProgress)});
    if (downloads_.IsDone()) downloads_ = StartRoutine(DownloadAll());
}

Routine DownloadManager::DownloadAll() {
    while (!listItemDownloads_.empty()) {
        const ItemDownloadInfo& next = listItemDownloads_.front();
        isThere_ = false;
        co_yield std::visit([&](const auto& item) { return Download(item, next.onProgress); }, next.item);
        ToastManager::Tell(isThere_ ? "Downloaded successfully" : "Download failed");
        next.onEnd(isThere_);
        listItemDownloads_.pop_front();
    }
}

Routine DownloadManager::Download(Shared<Song> song, std::function<void(float)> onProgress) {
    const auto onSuccess = [this] { isThere_ = true; };
    co_yield AssetDeliveryDownload::Instance().DownloadMap(song, true, onSuccess, {}, onProgress);
}

Routine DownloadManager::Download(Shared<CharacterResource> character, std::function<void(float)>) {
    Routine load = character->LoadModel(*this);
    while (load.Advance()) {
        if (load.Current<LoadedObjectResult>()) isThere_ = true;
        co_yield load.Current();
    }
}

DESCRIBE(DownloadManager, BASE(Component))

}  // namespace game
