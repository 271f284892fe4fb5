#pragma once

#include "content/cosmetics/CustomObjectResource.h"
#include "content/loading/CloudBundleLoader.h"
#include "core/Singleton.h"
#include "core/remote/RemoteConfig.h"
#include "engine/base/Log.h"
#include "engine/storage/Resources.h"
#include "engine/web/Uri.h"

namespace game {

// Where the lists of one kind of cosmetics are found.
struct CosmeticsSource {
    std::string folder;             // in assets/, ends with a "/"
    std::string listName;           // there, and in the bundle of a newer list
    const std::string& newListUrl;  // a remote value; while it is empty, the address in the list itself counts
    std::string downloadLog;        // begins the log line about a download, if there is to be one
};

// Holds what the player can choose of one kind: first the list that comes with the game, and a newer one as soon as it
// is downloaded. Who works on the old one finishes with it.
template <class Service, class List>
class CosmeticsService : public Singleton<Service> {
public:
    void Init() {}  // Instance().Init() makes the service, and so begins the download

    void DeleteAllDownloadedAssetFiles() const {
        for (const auto& item : list_->Collection()) Delete(item);
    }

protected:
    CosmeticsService(Shared<List>& list, CosmeticsSource source) : list_(list), source_(std::move(source)) {}

    void OnInstanceCreated() override { Adopt(Resources::Load<List>(source_.folder + source_.listName)); }

    void OnStart() override {
        DownloadCollection();
        if (RemoteConfig::ins) RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &CosmeticsService::DownloadCollection);
    }

private:
    void Adopt(Shared<List> newer) {
        if (!newer) return;
        if constexpr (requires { std::erase(newer->collection, nullptr); }) {
            std::erase(newer->collection, nullptr);  // a record that can't be read was logged, and has left a gap
        }
        list_ = std::move(newer);
    }

    void DownloadCollection() {
        this->StopRoutine(download_);  // its address may be out of date
        const std::string url = source_.newListUrl.empty() ? list_->CloudAssetUrl() : source_.newListUrl;
        if (!source_.downloadLog.empty()) Log::Info("{0}{1}", source_.downloadLog, Uri::ForLog(url));
        if (url.empty()) return;
        const CloudBundleLoader loader(url, source_.listName, CloudBundleLoader::largestList);
        download_ = this->StartRoutine(loader.template Load<List>(
            [this](const LoadedObjectResult& loaded) { Adopt(std::dynamic_pointer_cast<List>(loaded.Object)); }));
    }

    static void Delete(const ICloudAsset& item) { item.DeleteDownloadedFile(); }
    static void Delete(const Shared<CustomObjectResource>& item) { item->DeleteDownloadedFile(); }

    Shared<List>& list_;  // a field of the service
    const CosmeticsSource source_;
    Routine download_;
};

}  // namespace game
