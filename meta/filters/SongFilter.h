#pragma once

#include "content/songs/Song.h"
#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// A play of one song. Fills in "~songName~", "~singer~" and "~week~".
class SongFilter : public BaseAchievementFilter, public IKeywordFilter, public IAvatarFilter {
public:
    bool targetSpecificSong = false;  // by songId, which names the same song in every mode; else by songIndex
    int songIndex = 0;                // in the list of the current mode
    std::string songId;

    Shared<Song> GetSong() const;  // nothing when there is no such song

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool CanBeMet() const override { return GetSong() != nullptr; }
    std::string ApplyKeywords(std::string text) const override;
    Shared<Sprite> Icon() const override;
};

}  // namespace game
