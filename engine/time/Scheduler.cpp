#include "engine/time/Scheduler.h"

#include "engine/base/Log.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

// A started routine, the one that it yielded and waits for, the one that this waits for, and so on: the last one runs.
struct Task {
    const Component* owner;
    std::vector<Routine> nested;
    int frame = 0;          // when it last yielded
    double waitsUntil = 0;  // on the clock that its wait names
};

std::deque<Task> tasks;  // a deque, since a running routine may start others
bool hasEnded = false;

bool IsOver(const Task& task) { return task.nested.empty(); }

// Whether the wait ends at this moment. A yielded value that is no wait lasts until the next frame.
bool IsDue(const Task& task, Scheduler::Moment moment) {
    const Routine& routine = task.nested.back();
    if (routine.Current<EndOfFrame>()) return moment == Scheduler::Moment::EndOfFrame;
    if (routine.Current<NextFixedStep>()) return moment == Scheduler::Moment::FixedStep;
    if (moment != Scheduler::Moment::Frame || task.frame == Time::Frame()) return false;
    if (routine.Current<Seconds>()) return Time::Now() >= task.waitsUntil;
    if (routine.Current<RealSeconds>()) return Time::RealNow() >= task.waitsUntil;
    if (const auto* until = routine.Current<Until>()) {
        const auto condition = until->condition;
        return (*condition)();
    }
    if (const auto* other = routine.Current<Routine>()) return other->IsDone();
    if (const Operation* operation = routine.Current().operation) return operation->IsDone();
    return true;
}

// Runs until the task waits for something, or has ended.
void Resume(Task& task) {
    while (!IsOver(task)) {
        const Routine routine = task.nested.back();
        bool goesOn = false;
        try {
            goesOn = routine.IsDone() ? false : Routine(routine).Advance();
        } catch (const std::exception& error) {
            Log::Exception("A routine ended with an error", error);
        }
        if (IsOver(task)) return;  // stopped from inside
        if (!goesOn) {
            task.nested.pop_back();  // the routine that yielded it goes on at once
            continue;
        }
        if (const auto* inner = routine.Current<Routine>(); inner && !inner->HasStarted() && !inner->IsDone()) {
            task.nested.push_back(*inner);
            continue;
        }
        task.frame = Time::Frame();
        if (const auto* wait = routine.Current<Seconds>()) task.waitsUntil = Time::Now() + wait->seconds;
        if (const auto* wait = routine.Current<RealSeconds>()) task.waitsUntil = Time::RealNow() + wait->seconds;
        return;
    }
}

void End(Task& task) {
    hasEnded = true;
    const auto ending = std::exchange(task.nested, {});
    for (auto routine = ending.rbegin(); routine != ending.rend(); ++routine) Routine(*routine).Stop();
}

}  // namespace

void Scheduler::Start(Component& owner, const Routine& routine) {
    if (routine.IsDone()) return;
    Task& task = tasks.emplace_back(Task{.owner = &owner, .nested = {routine}});
    Resume(task);
    hasEnded |= IsOver(task);
}

void Scheduler::Stop(const Component& owner, const Routine& routine) {
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        if (tasks[i].owner == &owner && !IsOver(tasks[i]) && tasks[i].nested.front() == routine) End(tasks[i]);
    }
}

void Scheduler::StopAllOf(const Component& owner) {
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        if (tasks[i].owner == &owner && !IsOver(tasks[i])) End(tasks[i]);
    }
}

void Scheduler::Run(Moment moment) {
    for (std::size_t i = 0, count = tasks.size(); i < count; ++i) {
        Task& task = tasks[i];
        try {
            if (IsOver(task) || !IsDue(task, moment)) continue;
        } catch (const std::exception& error) {
            Log::Exception("A routine's condition ended with an error", error);
            End(task);
            continue;
        }
        Resume(task);
        hasEnded |= IsOver(task);
    }
    if (std::exchange(hasEnded, false)) std::erase_if(tasks, IsOver);
}

void Scheduler::Reset() {
    for (std::size_t i = 0; i < tasks.size(); ++i) End(tasks[i]);
    tasks.clear();
}

}  // namespace engine
