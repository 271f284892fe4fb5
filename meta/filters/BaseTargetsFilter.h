#pragma once

#include <vector>

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// Judges by other filters, and speaks for those of them that are about a song, a week or a mode.
class BaseTargetsFilter : public BaseAchievementFilter, public IKeywordFilter {
public:
    std::vector<Shared<BaseAchievementFilter>> targets;  // with none, nothing matches

    bool CanBeMet() const override;
    bool IsAvatarAchievementFilter() const override;
    std::string ApplyKeywords(std::string text) const override;
    Shared<Sprite> Icon() const;  // of the first target with a song or week
};

}  // namespace game
