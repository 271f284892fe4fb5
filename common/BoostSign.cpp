#include "common/BoostSign.h"

#include "content/ActiveBoosts.h"
#include "engine/objects/Describe.h"

namespace game {

void BoostSign::OnFrame() { sign->SetActive(ActiveBoosts::IsAnyOn()); }

DESCRIBE(BoostSign, BASE(Component) FIELDS(sign))

}  // namespace game
