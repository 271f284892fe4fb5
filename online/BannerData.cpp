#include "online/BannerData.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(BannerData, FIELDS(gameId, adsId, url, imageUrl, bgUrl, text, week))
DESCRIBE(BannerDataList, FIELDS(list))

}  // namespace game
