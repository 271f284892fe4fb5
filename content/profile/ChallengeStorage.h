#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// Which goals of the challenges are passed, and whether an advert did it. See ServiceRegistry::ChallengeStorage.
class IChallengeStorage {
public:
    virtual ~IChallengeStorage() = default;
    virtual void SetGotOver(const std::string& challengeId, const std::string& goalId) = 0;
    virtual bool IsGotOver(const std::string& challengeId, const std::string& goalId) const = 0;
    virtual void SetGotOverByAds(const std::string& challengeId, const std::string& goalId) = 0;
    virtual bool IsGotOverByAds(const std::string& challengeId, const std::string& goalId) const = 0;
    virtual void ClearGotOverByAds(const std::string& challengeId, const std::string& goalId) = 0;

    // All challenges count as passed; what is stored for each goal stays.
    virtual void UnlockAll() = 0;
    virtual bool IsAllUnlocked() const = 0;
};

}  // namespace game
