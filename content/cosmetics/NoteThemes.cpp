#include "content/cosmetics/NoteThemes.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(NoteThemeData, BASE(Component) FIELDS(tapArea, shortNote, longNote))
DESCRIBE(SpriteListData, FIELDS(sprites))
DESCRIBE(NoteSpriteList, BASE(Component) FIELDS(iconSpriteList, iconSpriteListOpponent, lineSpriteList,
                                                lineSpriteListOpponent, lineEndSpriteList, lineEndSpriteListOpponent))
DESCRIBE(NoteThemeDataResource, FIELDS(id, iconSprite, canUnlockByAds, eventId, displayName, description, coin,
                                       cloudAssetUrl, cloudAssetItems))
DESCRIBE(ListNoteResourceCollection, BASE(Asset) FIELDS(listNotesThemeData, cloudAssetUrl, cloudAssetItems))

}  // namespace game
