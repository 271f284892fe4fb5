#include "content/loading/CloudAssetItem.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(CloudAssetItem, FIELDS(propertyName, downloadUrl, assetFilePath))

}  // namespace game
