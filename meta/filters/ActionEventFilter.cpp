#include "meta/filters/ActionEventFilter.h"

#include "content/LevelController.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

bool ActionEventFilter::IsMatch(const IFilterCondition* condition) {
    const auto* action = dynamic_cast<const ActionEventCondition*>(condition);
    return action && action->actionEvent && action->actionEvent->eventId == eventId;
}

std::string ActionEventFilter::Description() const { return Translated("Hit") + " " + eventId; }

bool ActionEventFilter::CanBeMet() const {
    return songId.empty() || LevelController::ins->GetSongOfAnyMode(songId) != nullptr;
}

DESCRIBE(ActionEventFilter, BASE(BaseAchievementFilter) FIELDS(eventId, songId))

}  // namespace game
