/*
 * Describes the collections of cosmetics and the manager that names one of each kind.
 */
#include "content/cosmetics/CustomObjectCollections.h"

#include "engine/objects/Describe.h"

namespace game {

// The template base has no description of its own, so its fields are listed here.
// HealthBarCollection gets them through this class.
DESCRIBE(CustomObjectCollection, BASE(Asset) FIELDS(collection, _cloudAssetUrl, cloudAssetItems))
DESCRIBE(HealthBarCollection, BASE(CustomObjectCollection))
DESCRIBE(TouchEffectCollection, BASE(Asset) FIELDS(collection, _cloudAssetUrl, cloudAssetItems))
DESCRIBE(ComboTextCollection, BASE(Asset) FIELDS(collection, _cloudAssetUrl, cloudAssetItems))
DESCRIBE(CustomObjectCollectionManager,
         BASE(Asset) FIELDS(healthbarsCollection, touchEffectsCollection, comboTextCollection))

}  // namespace game
