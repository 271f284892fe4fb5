#pragma once

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// The player did something that has a name: see ActionEvent.
class ActionEventFilter : public BaseAchievementFilter {
public:
    std::string eventId;
    std::string songId;  // on whose stage it can be done; empty: on others, too

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool CanBeMet() const override;
};

}  // namespace game
