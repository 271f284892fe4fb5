#pragma once

#include <string>
#include <vector>

namespace game {

// An announcement, as it is sent.
struct BannerData {
    std::string gameId;  // the game that it is for; "Android" for all of them
    std::string adsId;   // the place that shows it, by its id
    std::string url;     // opened by a tap
    std::string imageUrl;
    std::string bgUrl;
    std::string text;
    std::string week;  // the name of the week that it is about, if it is about one
};

struct BannerDataList {
    std::vector<BannerData> list;
};

}  // namespace game
