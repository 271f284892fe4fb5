#include "menus/looks/SongSelectCell.h"

#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "menus/looks/CharacterSelect.h"
#include "menus/looks/ListSongSelectController.h"
#include "ui/ImageUtil.h"

namespace game {

void SongSelectCell::SetInfo(CharacterSelect& list, const Song& song) {
    BGSelect = list;
    characterModel = song.id;
    characterName = song.songName;
    characterDescription =
        song.id == ListSongSelectController::DEFAULT_SONG
            ? Translated("Use default song!")
            : Format(Translated("The music of song <color=#FF9800>{0}</color> will be used for any other songs!"),
                     song.songName);
    image->sprite = song.opCharacterIcon;
    ImageUtil::FitHeightToSprite(*image);
    text->text = Format("Week {0}\n---------\n{1}", song.week, song.songName);
}

void SongSelectCellView::RefreshCellView() { songSelectCell->BGSelect->UpdateStateCell(*songSelectCell); }

DESCRIBE(SongSelectCell, BASE(CharacterSelectCell) FIELDS(text))
DESCRIBE(SongSelectCellView, BASE(CellView) FIELDS(songSelectCell))

}  // namespace game
