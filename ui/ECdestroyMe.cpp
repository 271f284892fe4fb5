#include "ui/ECdestroyMe.h"

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"

namespace game {

void ECdestroyMe::OnFrame() {
    timer += Time::Delta();
    if (timer >= deathtimer) object().Destroy();
}

DESCRIBE(ECdestroyMe, BASE(Component) FIELDS(deathtimer, timer))

}  // namespace game
