#pragma once

#include "content/loading/ObjectSource.h"
#include "tests/Game.h"

inline std::string NameOfRoot(const game::LoadedObjectResult& loaded) {
    return dynamic_cast<const engine::Template&>(*loaded.Object).Root().name;
}

// What comes of a load while a component waits for it: the name of the thing, "failed" or "nothing".
inline std::string OutcomeOf(engine::Routine load, engine::Component& host, World& world,
                             std::string (*nameOf)(const game::LoadedObjectResult&) = NameOfRoot) {
    std::string outcomes;  // one at most
    const auto wait = [](engine::Routine load, auto nameOf, std::string& outcomes) -> engine::Routine {
        while (load.Advance()) {
            if (const auto* loaded = load.Current<game::LoadedObjectResult>()) outcomes += nameOf(*loaded);
            if (load.Current<game::LoadFailedResult>()) outcomes += "failed";
            co_yield load.Current();
        }
    };
    const engine::Routine waiting = host.StartRoutine(wait(std::move(load), nameOf, outcomes));
    if (!world.StepUntil([&] { return waiting.IsDone(); })) return "endless";
    return outcomes.empty() ? "nothing" : outcomes;
}
