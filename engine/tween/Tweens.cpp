#include "engine/tween/Tweens.h"

#include <vector>

#include "engine/time/Time.h"
#include "engine/tween/TweenRun.h"

namespace engine {
namespace {

std::vector<Shared<TweenRun>> running;  // ended ones are removed after each step

// Visits may start other tweens. Those are added to the end of the list, and not visited this time.
template <class Visit>
void Each(Visit visit) {
    for (std::size_t i = 0, count = running.size(); i < count; ++i) {
        TweenRun& run = *running[i];
        if (!run.IsPart() && !run.IsDone()) visit(run);
    }
}

}  // namespace

void Tweens::Kill(const TweenId& id) {
    Each([&](TweenRun& run) {
        if (run.Concerns(id)) run.Kill();
    });
}

void Tweens::Finish(const TweenId& id) {
    Each([&](TweenRun& run) {
        if (run.Concerns(id)) run.Finish();
    });
}

bool Tweens::AreRunning(const TweenId& id) {
    bool found = false;
    Each([&](const TweenRun& run) { found |= run.Concerns(id); });
    return found;
}

void Tweens::Add(const Shared<TweenRun>& run) { running.push_back(run); }

void Tweens::Step() {
    Each([](TweenRun& run) {
        run.Start();  // for one whose statement has not ended
        run.Advance(run.inRealTime ? Time::RealDelta() : Time::Delta());
    });
    std::erase_if(running, [](const auto& run) { return run->IsPart() || run->IsDone(); });
}

void Tweens::Reset() { running.clear(); }

}  // namespace engine
