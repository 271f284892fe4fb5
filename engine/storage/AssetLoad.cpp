#include "engine/storage/AssetLoad.h"

#include <deque>

#include "engine/storage/AssetStore.h"
#include "engine/time/TimeLimit.h"

namespace engine {
namespace {

std::deque<Shared<AssetLoad>> waiting;  // one after the other

}  // namespace

void AssetLoad::Start(const Shared<AssetLoad>& load) { waiting.push_back(load); }

void AssetLoad::GoOn() {
    const TimeLimit limit(secondsPerFrame);
    while (!waiting.empty() && !limit.IsReached()) {
        AssetLoad& load = *waiting.front();
        const auto store = load.store_.lock();
        const auto part = store ? store->LoadMore(load.path_, load.kind_) : AssetStore::Part();
        load.asset_ = part.asset;
        load.progress_ = part.progress;
        if (load.IsDone()) waiting.pop_front();
    }
}

void AssetLoad::DropAll() { waiting.clear(); }

}  // namespace engine
