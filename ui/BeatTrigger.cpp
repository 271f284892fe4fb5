#include "ui/BeatTrigger.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void BeatTrigger::OnFrame() {
    const double position = AudioManager2::Instance().bgmSource().Position();
    const int beat = static_cast<int>(position * beatsPerMinute / 60);
    if (std::exchange(beat_, beat) == beat) return;
    for (Animator* animator : object().GetAllInChildren<Animator>()) animator->SetTrigger("Beat");
    onBeat.Raise();
}

DESCRIBE(BeatTrigger, BASE(Component) FIELDS(beatsPerMinute, onBeat))

}  // namespace game
