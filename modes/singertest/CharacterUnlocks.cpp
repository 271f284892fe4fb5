#include "modes/singertest/CharacterUnlocks.h"

#include <algorithm>

#include "common/SongUnlocks.h"
#include "content/profile/PlayerSaveData.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/base/Format.h"

namespace game {

void CharacterUnlocks::Unlock(const CharacterData& character) {
    PlayerSaveData::SetCharUnlocked(character.characterID, true);
    if (character.songIds.empty()) return;
    PlayerSaveData::SetCharacterTestSongUnlocked(character.songIds.front(), character.characterID, 1);
}

bool CharacterUnlocks::IsOpen(const Song& song, const CharacterData& character) {
    return song.unlock || (song.IsOnline && song.costAds == 0) ||
           PlayerSaveData::IsCharacterTestSongUnlocked(song.id, character.characterID);
}

int CharacterUnlocks::AdvertsRemaining(const Song& song, const CharacterData& character) {
    if (song.unlock) return 0;
    const int watched = PlayerSaveData::GetCharacterTestSongAdsWatched(song.id, character.characterID);
    return std::max(SongUnlocks::AdvertPrice(song) - watched, 1);
}

void CharacterUnlocks::CountAdvert(const Song& song, const CharacterData& character) {
    const std::string& id = character.characterID;
    const int watched = PlayerSaveData::GetCharacterTestSongAdsWatched(song.id, id) + 1;
    PlayerSaveData::SetCharacterTestSongAdsWatched(song.id, id, watched);
    if (watched >= SongUnlocks::AdvertPrice(song)) {
        PlayerSaveData::SetCharacterTestSongUnlocked(song.id, id, 1);
        SongUnlocks::OnOpened(song);
    }
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent(Format("CharacterTest:WatchAds:{0}:{1}", id, song.id));
}

}  // namespace game
