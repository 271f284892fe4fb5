#include "engine/tween/Tween.h"

#include <algorithm>

#include "engine/tween/TweenRun.h"
#include "engine/tween/Tweens.h"

namespace engine {

Tween::Tween(Shared<TweenRun> run) : run_(std::move(run)) { Tweens::Add(run_); }

Tween::Tween(Ref<Tracked> target, float seconds, std::function<void(float progress)> show)
    : Tween(std::make_shared<TweenRun>()) {
    run_->target = std::move(target);
    run_->seconds = seconds > 0 ? std::min(seconds, 1e9f) : 0;  // a beat of 0 bpm never ends
    run_->show = show ? std::move(show) : [](float) {};
}

Tween::~Tween() {
    constexpr long thisAndTheList = 2;
    if (run_.use_count() <= thisAndTheList) run_->Start();
}

Tween& Tween::After(float seconds) {
    run_->delay = std::max(seconds, 0.0f);
    return *this;
}

Tween& Tween::Eased(Ease ease) {
    run_->ease = ease;
    return *this;
}

Tween& Tween::Repeat(int times) {
    run_->times = times < 0 ? -1 : std::max(times, 1);
    return *this;
}

Tween& Tween::Id(TweenId id) {
    run_->id = std::move(id);
    return *this;
}

Tween& Tween::InRealTime() {
    run_->inRealTime = true;
    return *this;
}

Tween& Tween::Then(Tracked& owner, std::function<void()> handler) {
    run_->endings.push_back({owner, std::move(handler)});
    return *this;
}

Tween::operator Shared<const Operation>() const {
    run_->Start();
    return run_;
}

Sequence::Sequence() : Tween(std::make_shared<TweenRun>()) {}

Sequence& Sequence::Append(const Tween& tween) { return Add(run_->seconds, tween); }
Sequence& Sequence::Join(const Tween& tween) { return Add(run_->parts.empty() ? 0 : run_->parts.back().at, tween); }

Sequence& Sequence::Add(double at, const Tween& tween) {
    TweenRun& part = *tween.run_;
    part.BecomePart();
    run_->parts.push_back({at, tween.run_});
    run_->seconds = std::max(run_->seconds, at + part.TotalSeconds());
    return *this;
}

Sequence& Sequence::Wait(float seconds) {
    run_->seconds += std::max(seconds, 0.0f);
    return *this;
}

Sequence& Sequence::Call(Tracked& owner, std::function<void()> handler) {
    return Append(Tween(owner, 0, [](float) {}).Then(owner, std::move(handler)));
}

}  // namespace engine
