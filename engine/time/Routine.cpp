#include "engine/time/Routine.h"

namespace engine {

Routine::Routine(const Routine& other) noexcept : run_(other.run_) {
    if (run_) ++run_->references;
}

Routine::~Routine() {
    if (!run_ || --run_->references > 0) return;
    run_->End();
    delete run_;
}

bool Routine::Advance() {
    if (IsDone() || run_->running) return false;
    const Routine kept = *this;  // it may drop its own last copy
    Run& run = *run_;
    run.started = run.running = true;
    run.coroutine.resume();
    run.running = false;
    if (run.coroutine.done() || run.stopped) run.End();
    if (run.error) std::rethrow_exception(std::exchange(run.error, nullptr));
    return !IsDone();
}

const Yielded& Routine::Current() const {
    static const Yielded nothing;
    return run_ ? run_->current : nothing;
}

bool Routine::HasStarted() const { return run_ && run_->started; }
bool Routine::IsDone() const { return !run_ || !run_->coroutine; }

void Routine::Stop() {
    if (IsDone()) return;
    const Routine kept = *this;
    run_->stopped = true;
    if (!run_->running) run_->End();
}

void Routine::Run::End() {
    current = {};
    if (auto ending = std::exchange(coroutine, {})) ending.destroy();
}

}  // namespace engine
