#include "online/CloudAdsBanner.h"

#include <cctype>

#include "content/delivery/ApplicationClient.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/base/Text.h"
#include "engine/services/Application.h"
#include "online/CloudAdsBannerStorage.h"
#include "online/clients/CloudAdsBannerClient.h"

namespace game {
namespace {

// A backslash that begins no escape stands for itself, and then all others do, too.
std::string Unescaped(const std::string& text) {
    std::string_view rest = text;
    for (std::size_t slash; (slash = rest.find('\\')) != rest.npos;) {
        rest.remove_prefix(slash + 1);
        const char name = rest.empty() ? 'x' : rest.front();
        const bool isNamed = std::isalnum(static_cast<unsigned char>(name)) != 0;
        if (rest.empty() || (TakeEscaped(rest) == static_cast<char32_t>(name) && isNamed)) return text;
    }
    return Unescape(text);
}

}  // namespace

CloudAdsBanner::CloudAdsBanner(const RawCloudAdsBanner& raw)
    : Id(raw.id),
      AdsId(raw.adsId),
      Content(Unescaped(raw.text)),
      GameUrl(raw.url),
      BackgroundUrl(raw.bgUrl),
      IconUrl(raw.imageUrl) {}

bool CloudAdsBanner::IsNew() const { return !ServiceRegistry::Instance().BannerStorage().IsClicked(Id); }

void CloudAdsBanner::OnClick() const {
    ServiceRegistry::Instance().BannerStorage().MarkClicked(Id);
    ReportClick();
}

void CloudAdsBanner::ReportClick() const {
    ApplicationClient::Instance().AdsBannerClient().OnAdsBannerClicked({.bannerId = Id});
}

ForceUpdateCloudBanner::ForceUpdateCloudBanner(const RawCloudAdsBanner& raw)
    : CloudAdsBanner(raw),
      GameVersion(raw.gameVersion),
      PackageId(raw.gamePackageIds.empty() ? "" : raw.gamePackageIds.front()) {}

bool ForceUpdateCloudBanner::NeedsUpdate() const {
    return !PackageId.empty() && PackageId == Application::Id() && GameVersion != Application::Version();
}

}  // namespace game
