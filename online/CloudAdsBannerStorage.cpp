#include "online/CloudAdsBannerStorage.h"

#include "content/profile/ServiceRegistry.h"
#include "core/storage/PrefsStore.h"
#include "engine/storage/JsonRecord.h"

namespace game {
namespace {

class CloudAdsBannerStorage : public ICloudAdsBannerStorage, PrefsStore {
public:
    void MarkClicked(const std::string& bannerId) override { SetValue(ClickedKey(bannerId), 1); }
    bool IsClicked(const std::string& bannerId) const override { return GetValue(ClickedKey(bannerId), 0) > 0; }

    Shared<CloudAdsBannerCollection> LoadCollection() const override {
        const std::string json = GetValue<std::string>(collectionKey, "");
        if (json.empty()) return std::make_shared<EmptyCloudAdsBannerCollection>();
        try {
            return std::make_shared<CloudAdsBannerCollection>(FromJson<CloudAdsBannerCollection>(json));
        } catch (const std::exception& error) {
            Log::Exception("The stored banners can't be read", error);
            return std::make_shared<EmptyCloudAdsBannerCollection>();
        }
    }
    void SaveCollection(const CloudAdsBannerCollection& collection) override {
        SetValue(collectionKey, ToJson(collection));
    }

private:
    static constexpr auto collectionKey = "AdsBannersCacheKey";
    static std::string ClickedKey(const std::string& bannerId) { return "BannerClickedKey_" + bannerId; }
};

}  // namespace

ICloudAdsBannerStorage& ServiceRegistry::BannerStorage() {
    static CloudAdsBannerStorage store;
    return store;
}

}  // namespace game
