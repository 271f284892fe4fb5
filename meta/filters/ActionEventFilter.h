#pragma once

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// The player did something that has a name: see ActionEvent.
class ActionEventFilter : public BaseAchievementFilter {
public:
    std::string eventId;

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
};

}  // namespace game
