#pragma once

#include <functional>

#include "engine/objects/Asset.h"
#include "engine/time/MainThread.h"
#include "engine/time/Routine.h"

namespace engine {

// A value that is known some frames later:
//
//     const auto consent = AssetPacks::AskForMobileData();
//     co_yield consent;
//     if (consent->value == Consent::Accepted) …
template <class T>
class Later : public Operation {
public:
    T value{};  // valid once it is done

    bool IsDone() const override { return done_; }

    void Finish(T found) {
        value = std::move(found);
        done_ = true;
    }

    static Shared<Later> InTheNextFrame(std::function<T()> find) {
        const auto later = std::make_shared<Later>();
        MainThread::Post([later, find = std::move(find)] { later->Finish(find()); });
        return later;
    }

private:
    bool done_ = false;
};

}  // namespace engine
