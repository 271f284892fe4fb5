#include "online/GSHelper.h"

#include "content/delivery/ApplicationClient.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/storage/JsonRecord.h"
#include "online/GSRestAPI.h"

namespace game {
namespace {

// The service tells of an error in its own words, or with an object that has no list.
std::optional<BannerDataList> ReadBanners(const std::string& answer) try {
    if (answer.find("No have function") != std::string::npos) return std::nullopt;
    Json object = Json::ParseObject(answer);
    return object.Has("list") ? std::optional(FromJson<BannerDataList>(object)) : std::nullopt;
} catch (const std::exception&) {
    return std::nullopt;
}

}  // namespace

Json GSHelper::GetRequestBaseData() { return Json(Json::Type::Object); }

void GSHelper::RQGetAdsData(const std::string& gameId, const std::string& adsId,
                            std::function<void(const std::optional<BannerDataList>&)> callback) {
    if (!ApplicationClient::SendsMessages()) return;
    Json question = GetRequestBaseData();
    question["get_banner_ads"] = true;
    question["gameId"] = gameId;
    question["adsId"] = adsId;
    const auto onSuccess = [gameId, adsId, callback](const std::string& answer) {
        const auto banners = ReadBanners(answer);
        Log::Info("Banner + {0} - {1} : {2}", gameId, adsId, banners ? banners->list.size() : 0);
        callback(banners);
    };
    GSRestAPI& service = GSRestAPI::Instance();
    service.isUseBackupServer = GameConstants::USE_BACKUP_SERVER > 0;
    service.GetRequest(question.Write(), onSuccess, [callback] { callback(std::nullopt); }, "ads_master.json");
}

}  // namespace game
