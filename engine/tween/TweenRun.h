#pragma once

#include <functional>
#include <vector>

#include "engine/time/Routine.h"
#include "engine/time/Time.h"
#include "engine/tween/Tween.h"

namespace engine {

// The running change behind a Tween, or behind a Sequence of others.
class TweenRun : public Operation {
public:
    double delay = 0;
    double seconds = 0;  // of one repetition
    int times = 1;       // -1 for ever
    bool inRealTime = false;
    TweenId id;

    Ref<Tracked> target;
    std::function<void(float progress)> show;  // absent for a sequence
    Ease ease = usualEase;

    struct Part {
        double at;
        Shared<TweenRun> run;
    };
    std::vector<Part> parts;  // by their times

    struct Ending {
        Ref<Tracked> owner;
        std::function<void()> call;
    };
    std::vector<Ending> endings;

    void Start();  // what takes no time is over at once
    void Advance(double by);
    void Finish();  // as if all its time had passed
    void Kill() { done_ = true; }
    void BecomePart();

    bool IsPart() const { return isPart_; }
    bool IsDone() const override { return done_; }
    double TotalSeconds() const;
    bool Concerns(const TweenId& wanted) const;

private:
    void Seek(double time);  // since its start
    void Show(double time);  // within a repetition
    void Rewind();
    void End();
    bool HasLostTarget() const;

    double time_ = 0, begin_ = 0;  // since its start, and when the present repetition began
    int round_ = 0;
    int madeInFrame_ = Time::Frame();
    bool started_ = false, begun_ = false, finishing_ = false, done_ = false, isPart_ = false;
};

}  // namespace engine
