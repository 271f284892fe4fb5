/*
 * Fills a cell with a song, both for the rows of the list and for the hidden cell that stands for
 * the selection. The name is kept untranslated and translated whenever it is shown, so a refresh
 * can follow a change of language.
 */
#include "menus/looks/SongSelectCell.h"

#include "content/profile/PlayerDataStore.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "menus/looks/CharacterSelect.h"
#include "ui/ImageUtil.h"

namespace game {

void SongSelectCell::SetInfo(CharacterSelect& list, const Song& song) {
    BGSelect = list;
    characterModel = song.id;
    characterName = song.songName;
    const bool isDefault = song.id == IPlayerDataStore::DEFAULT_SONG;
    characterDescription =
        isDefault ? Translated("Use default song!")
                  : Format(Translated("The music of song <color=#FF9800>{0}</color> will be used for any other songs!"),
                           song.songName);
    image->sprite = isDefault ? Resources::Load<Sprite>("menus/looks/icons/music") : song.opCharacterIcon;
    ImageUtil::FitHeightToSprite(*image);
    // Reads characterName, which therefore has to be set first.
    ShowName();
    // Whatever a cell without this label needs as well has to be done above this line.
    if (!singer) return;
    singer->text = song.singer;
    // The default entry is a copy of another song and still carries its singer, so the label is
    // hidden there.
    singer->object().SetActive(!isDefault);
}

void SongSelectCell::ShowName() { text->text = Translated(characterName); }

void SongSelectCellView::RefreshCellView() {
    songSelectCell->ShowName();  // the language may be another one
    songSelectCell->BGSelect->UpdateStateCell(*songSelectCell);
}

DESCRIBE(SongSelectCell, BASE(CharacterSelectCell) FIELDS(text, singer))
DESCRIBE(SongSelectCellView, BASE(CellView) FIELDS(songSelectCell))

}  // namespace game
