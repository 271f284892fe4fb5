/*
 * Describes the parts of note themes, and loads a theme by the way that characters take.
 */
#include "content/cosmetics/NoteThemes.h"

#include "engine/objects/Describe.h"

namespace game {

// Asks for a NoteThemeData in place of the bare Template that the base class wants.
Routine NoteThemeDataResource::LoadModel(Component& host) {
    return CharacterResource::LoadModel(host, ObjectKind::Of<NoteThemeData>());
}

// The three templates may be missing after reading; IsWhole tells whether all are there.
DESCRIBE(NoteThemeData, BASE(Component) FIELDS(tapArea, shortNote, longNote))
DESCRIBE(SpriteListData, FIELDS(sprites))
DESCRIBE(NoteSpriteList, BASE(Component) FIELDS(iconSpriteList, iconSpriteListOpponent, lineSpriteList,
                                                lineSpriteListOpponent, lineEndSpriteList, lineEndSpriteListOpponent))
DESCRIBE(NoteThemeDataResource, BASE(CustomObjectResource))
DESCRIBE(ListNoteResourceCollection, BASE(Asset) FIELDS(listNotesThemeData, cloudAssetUrl, cloudAssetItems))

}  // namespace game
