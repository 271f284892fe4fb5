#pragma once

#include <any>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

namespace engine {

// What a routine can wait for, beside another routine or an operation. Anything else that it yields waits one frame.
struct NextFrame {};
struct Seconds {  // of game time: stands still with Time::Scale 0
    float seconds;
    explicit Seconds(float s) : seconds(s) {}
};
struct RealSeconds {
    float seconds;
    explicit RealSeconds(float s) : seconds(s) {}
};
struct NextFixedStep {};
struct EndOfFrame {};  // after drawing
struct Until {         // asked once a frame, also while the game time stands still
    std::shared_ptr<const std::function<bool()>> condition;  // shared, since it may end its own routine while it runs
    explicit Until(std::function<bool()> c) : condition(std::make_shared<std::function<bool()>>(std::move(c))) {}
};

// Something that is done some frames later, such as a load or a web request. A routine that yields a Shared of it waits
// for its end.
class Operation {
public:
    virtual ~Operation() = default;
    virtual bool IsDone() const = 0;
};

// A value that a routine has yielded.
struct Yielded {
    std::any value;
    const Operation* operation = nullptr;  // the same value, if it is a Shared operation
};

// A sequence that takes time, written in the order in which it happens:
//
//     Routine HomeController::EnterGame() {
//         co_yield Fade(curtain, 1.0f, 0.3f);   // another routine, to its end
//         co_yield Seconds(0.5f);
//         Scenes::Load("ModeSelect");
//     }
//
// Nothing runs until it is started on a component, yielded by another routine, or advanced by hand. Copies are the same
// run. When the last one goes, or it is stopped, a half-run routine cleans up what it holds. Take parameters by value:
// a reference may be gone when the routine goes on.
class Routine {
public:
    struct promise_type;

    Routine() = default;
    Routine(const Routine& other) noexcept;
    Routine(Routine&& other) noexcept : run_(std::exchange(other.run_, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(run_, other.run_);
        return *this;
    }
    ~Routine();

    // Runs to the next yield; false once it has ended. An error inside ends it and comes out here.
    bool Advance();

    // What was yielded last, looked at by its type: if (auto* progress = work.Current<WebProgress>()) … Another routine
    // that advances this one yields the rest on, and so waits for it: co_yield work.Current();
    template <class T>
    const T* Current() const {
        return std::any_cast<T>(&Current().value);
    }
    const Yielded& Current() const;

    bool HasStarted() const;
    bool IsDone() const;  // ended, stopped or failed; also true of an empty Routine
    void Stop();          // ends it at its last yield

    explicit operator bool() const { return run_ != nullptr; }
    bool operator==(const Routine& other) const { return run_ == other.run_; }

private:
    // One run, shared by all copies of its routine; the coroutine itself goes as soon as it has ended.
    struct Run {
        std::coroutine_handle<promise_type> coroutine;
        Yielded current;
        std::exception_ptr error;
        int references = 1;
        bool started = false, running = false, stopped = false;

        void End();
    };

    explicit Routine(Run* run) : run_(run) {}

    Run* run_ = nullptr;
};

struct Routine::promise_type {
    Run* run = new Run;

    Routine get_return_object() {
        run->coroutine = std::coroutine_handle<promise_type>::from_promise(*this);
        return Routine(run);
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { run->error = std::current_exception(); }
    void return_void() {}

    template <class T>
    std::suspend_always yield_value(T&& value) {
        if constexpr (std::is_same_v<std::remove_cvref_t<T>, Yielded>) {
            run->current = std::forward<T>(value);
        } else {
            const Operation* operation = nullptr;
            if constexpr (std::is_convertible_v<T, std::shared_ptr<const Operation>>) {
                operation = std::shared_ptr<const Operation>(value).get();
            }
            run->current = {std::forward<T>(value), operation};
        }
        return {};
    }
};

}  // namespace engine
