#include "engine/tween/TweenRun.h"

#include <limits>

#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr double wholeTime = std::numeric_limits<double>::infinity();

}  // namespace

void TweenRun::Start() {
    if (started_) return;
    started_ = true;
    if (TotalSeconds() == 0) Finish();
}

void TweenRun::BecomePart() {
    started_ = isPart_ = true;
    times = std::max(times, 1);  // an endless one would let nothing follow
}

void TweenRun::Advance(double by) {
    if (done_ || madeInFrame_ == Time::Frame()) return;  // its time begins with the next frame
    time_ += by;
    Seek(time_);
}

void TweenRun::Finish() {
    if (std::exchange(finishing_, true)) return;  // called by its own last step
    if (times < 0 && seconds > 0) return Kill();  // it has no end to jump to
    Seek(wholeTime);
}

void TweenRun::Seek(double time) {
    try {
        if (done_) return;
        if (HasLostTarget()) return Kill();
        time -= delay;
        if (time < 0) return;
        while (!done_ && time - begin_ >= seconds) {
            Show(seconds);
            begin_ += seconds;
            if (++round_ == times || seconds == 0) return End();
            for (auto part = parts.rbegin(); part != parts.rend(); ++part) part->run->Rewind();
        }
        if (!done_) Show(time - begin_);
    } catch (const std::exception& error) {
        Log::Exception("A tween ended with an error", error);
        Kill();
    }
}

void TweenRun::Show(double time) {
    if (show) {
        begun_ = true;
        show(time == seconds ? 1 : Eased(ease, static_cast<float>(time / seconds)));
    }
    for (const Part& part : parts) {
        if (part.run->done_ || time < part.at) continue;
        const bool isOver = time >= part.at + part.run->TotalSeconds();
        part.run->Seek(isOver ? wholeTime : time - part.at);
    }
}

// Back to where it began, for the next repetition of the sequence that it is part of.
void TweenRun::Rewind() {
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) part->run->Rewind();
    if (show && begun_ && target) show(0);
    begin_ = 0;
    round_ = 0;
    done_ = false;
}

void TweenRun::End() {
    if (done_) return;
    done_ = true;
    for (const Ending& ending : endings) {
        if (ending.owner) ending.call();
    }
}

bool TweenRun::HasLostTarget() const {
    if (show) return !target;
    return !parts.empty() && std::all_of(parts.begin(), parts.end(), [](auto& p) { return p.run->HasLostTarget(); });
}

double TweenRun::TotalSeconds() const { return delay + seconds * std::max(times, 1); }

bool TweenRun::Concerns(const TweenId& wanted) const {
    if (wanted.thing && (wanted.thing == target || wanted.thing == id.thing)) return true;
    if (!wanted.text.empty() && wanted.text == id.text) return true;
    return std::any_of(parts.begin(), parts.end(), [&](auto& part) { return part.run->Concerns(wanted); });
}

}  // namespace engine
