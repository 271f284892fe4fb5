/*
 * Supplies the stages that can be chosen and fills a cell for one of them. Each stage travels as a
 * Song, even the default one, so that the code which builds the lists needs no special case. The
 * song's id becomes the cell's characterModel, by which MapSelect later finds the stage to load.
 */
#include "menus/looks/MapSelectCell.h"

#include "content/LevelController.h"
#include "content/profile/PlayerDataStore.h"
#include "core/text/TextTranslator.h"
#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "menus/looks/CharacterSelect.h"
#include "ui/ImageUtil.h"

namespace game {

Song MapSelectCell::DefaultMap() {
    Song song;
    song.id = IPlayerDataStore::DEFAULT_MAP;
    song.singer = "Default Map";
    song.opCharacterIcon = Resources::Load<Sprite>("menus/looks/icons/stage");
    song.isIncludeInBuild = song.isSelectBackground = true;
    return song;
}

SongList MapSelectCell::Maps() {
    SongList maps = SongsWhere(LevelController::ins->songData->Songs(),
                               [](const Song& song) { return song.isSelectBackground && !song.IsHeldBack(); });
    // Added after the filter, so the list has at least this entry even if no song qualifies.
    maps.insert(maps.begin(), std::make_shared<Song>(DefaultMap()));
    return maps;
}

void MapSelectCell::SetInfo(CharacterSelect& list, const Song& song) {
    BGSelect = list;
    characterModel = song.id;
    const bool isDefault = song.id == IPlayerDataStore::DEFAULT_MAP;
    // DefaultMap puts its title into singer, not into songName.
    characterName = isDefault ? song.singer : song.songName;
    characterDescription = isDefault ? "Every song is sung on its own stage." : "The next song is sung here.";
    // MapSelect::ShowCard reads this text back from the cell, and the sprite below too, so both
    // have to be filled before a card is shown.
    object().GetInChildren<Text>(Search::IncludeInactive)->text =
        Translated(song.singer) + "\n-----------\n" + song.songName;
    const std::string picture = "maps/icons/" + song.id;
    // A picture named after the id goes before the song's icon; if that is missing too, the image
    // is hidden.
    image->sprite = Resources::Exists<Sprite>(picture) ? Resources::Load<Sprite>(picture) : song.opCharacterIcon;
    image->object().SetActive(image->sprite != nullptr);
    ImageUtil::FitHeightToSprite(*image);
}

DESCRIBE(MapSelectCell, BASE(CharacterSelectCell))

}  // namespace game
