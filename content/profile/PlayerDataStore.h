#pragma once

#include <string>

#include "core/storage/PrefsStore.h"
#include "engine/base/Date.h"

namespace game {

// Small choices of the player: who sings, with which notes, on which stage, under which name.
class IPlayerDataStore {
public:
    virtual ~IPlayerDataStore() = default;
    virtual std::string GetPlayerName() const = 0;
};

}  // namespace game
