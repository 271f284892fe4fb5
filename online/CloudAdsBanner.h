#pragma once

#include <string>

#include "core/Game.h"

namespace game {

struct RawCloudAdsBanner;

// A banner for something of our own, ready to be shown. Where it belongs is its kind: see RawCloudAdsBanner::ToBanner.
class CloudAdsBanner {
public:
    explicit CloudAdsBanner(const RawCloudAdsBanner& raw);
    virtual ~CloudAdsBanner() = default;

    const std::string Id, AdsId, Content;
    const std::string GameUrl;  // opened by a tap
    const std::string BackgroundUrl, IconUrl;

    bool IsNew() const;            // the player hasn't tapped it yet
    virtual void OnClick() const;  // remembers and reports the tap

protected:
    CloudAdsBanner() = default;
    void ReportClick() const;
};

class FullscreenAdsBanner : public CloudAdsBanner {
    using CloudAdsBanner::CloudAdsBanner;
};
class HomeAdsBanner : public CloudAdsBanner {
    using CloudAdsBanner::CloudAdsBanner;
};
class SupportAdsBanner : public CloudAdsBanner {
    using CloudAdsBanner::CloudAdsBanner;
};

// Leads to a newer version of the game. It stays new, however often it is tapped.
class ForceUpdateCloudBanner : public CloudAdsBanner {
public:
    explicit ForceUpdateCloudBanner(const RawCloudAdsBanner& raw);

    const std::string GameVersion, PackageId;

    bool NeedsUpdate() const;  // it is for this game, in another version than the installed one
    void OnClick() const override { ReportClick(); }
};

// Belongs to a place that this version of the game doesn't have.
class EmptyBanner : public CloudAdsBanner {};

}  // namespace game
