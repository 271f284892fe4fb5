/*
 * Loads cosmetics through the same sources as characters, but asks for another kind of object.
 */
#include "content/cosmetics/CustomObjectResource.h"

#include "engine/objects/Describe.h"

namespace game {

Routine CustomObjectResource::LoadModel(Component& host) {
    // Asks for a Template, since these things needn't have an ISinger.
    return CharacterResource::LoadModel(host, ObjectKind::Of<Template>());
}

DESCRIBE(CustomObjectResource, BASE(CharacterResource))
DESCRIBE(TouchEffectResource, BASE(CustomObjectResource))
DESCRIBE(ComboTextResource, BASE(CustomObjectResource))

}  // namespace game
