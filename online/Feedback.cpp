#include "online/Feedback.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE_ENUM(FeedbackType, MEMBERS(Others, Bug, NewFeature))
DESCRIBE(Feedback, FIELDS(userId, type, gamePackageId, email, content))

}  // namespace game
