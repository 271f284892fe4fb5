#include "meta/filters/SongFilter.h"

#include "content/LevelController.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {

Shared<Song> SongFilter::GetSong() const {
    const LevelController& level = *LevelController::ins;
    if (targetSpecificSong) {
        const Shared<Song> song = level.GetSong(songId);
        return song ? song : level.GetSongOfAnyMode(songId);
    }
    const SongList& songs = level.listSong;
    if (songIndex >= 0 && songIndex < std::ssize(songs)) return songs[static_cast<std::size_t>(songIndex)];
    Log::Error("Song filter {0} has index is out of range{1}", name, songIndex);
    return songIndex < 0 || songs.empty() ? nullptr : songs.back();
}

bool SongFilter::IsMatch(const IFilterCondition* condition) {
    const Shared<Song> song = GetSong();
    const SongPlayRecord* record = PlayedRecord(condition);
    return song && record && record->songId == song->id;
}

std::string SongFilter::Description() const {
    const Shared<Song> song = GetSong();
    return song ? Format(Translated("Play {0} song"), song->songName) : "";
}

std::string SongFilter::ApplyKeywords(std::string text) const {
    const Shared<Song> song = GetSong();
    text = Replaced(text, "~songName~", song ? song->songName : "");
    text = Replaced(text, "~singer~", song ? song->singer : "");
    return Replaced(text, "~week~", song ? FormatValue(song->week).Text() : "");
}

Shared<Sprite> SongFilter::Icon() const {
    const Shared<Song> song = GetSong();
    return song ? song->opCharacterIcon : nullptr;
}

DESCRIBE(SongFilter, BASE(BaseAchievementFilter) FIELDS(targetSpecificSong, songIndex, songId))

}  // namespace game
