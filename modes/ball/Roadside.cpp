#include "modes/ball/Roadside.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "modes/ball/SkylaneGameController.h"

namespace game {

void Roadside::OnFrame() {
    const float step = beats * player->gameController->musicController->timePerBeat * player->SpeedMoving;
    const int count = static_cast<int>(object().Children().size());
    if (!(step > 0) || count == 0) return;
    const float start = player->PlaceAt(player->gameController->GetNoteTimeOffset());
    constexpr float behind = 12;  // the ball, where they are still seen
    const int first = static_cast<int>(std::floor((player->object().position.z - behind - start) / step));
    for (int i = first; i < first + count; ++i) {
        Object& thing = *object().Children()[static_cast<std::size_t>((i % count + count) % count)];
        thing.position.z = start + static_cast<float>(i) * step;
    }
}

DESCRIBE(Roadside, BASE(Component) FIELDS(player, beats))

}  // namespace game
