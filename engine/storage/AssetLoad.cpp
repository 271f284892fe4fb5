#include "engine/storage/AssetLoad.h"

#include <chrono>
#include <deque>

#include "engine/storage/AssetStore.h"

namespace engine {
namespace {

std::deque<Shared<AssetLoad>> waiting;  // one after the other

}  // namespace

void AssetLoad::Start(const Shared<AssetLoad>& load) { waiting.push_back(load); }

void AssetLoad::GoOn() {
    const auto start = std::chrono::steady_clock::now();
    const std::chrono::duration<float> time(secondsPerFrame);
    while (!waiting.empty() && std::chrono::steady_clock::now() - start < time) {
        AssetLoad& load = *waiting.front();
        const auto store = load.store_.lock();
        if (!store) load.asset_ = nullptr;  // its bundle was unloaded meanwhile
        if (store && store->LoadMore(load.path_, load.kind_, load.asset_, load.progress_)) continue;
        load.done_ = true;
        waiting.pop_front();
    }
}

void AssetLoad::DropAll() { waiting.clear(); }

}  // namespace engine
