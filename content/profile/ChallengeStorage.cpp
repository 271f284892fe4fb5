/*
 * Keeps the state of challenge goals as separate flags in the preferences, 1 for set, with keys
 * made of the challenge id and the goal id. The flag for passing a goal and the one for passing it
 * by an advert do not touch each other. UnlockAll sets one flag for everything; IsGotOver does not
 * look at it, so callers have to ask IsAllUnlocked too.
 */
#include "content/profile/ChallengeStorage.h"

#include "content/profile/ServiceRegistry.h"
#include "core/storage/PrefsStore.h"

namespace game {
namespace {

class ChallengeStorage : public IChallengeStorage, PrefsStore {
public:
    void SetGotOver(const std::string& challengeId, const std::string& goalId) override {
        SetValue(GotOverKey(challengeId, goalId), 1);
    }
    bool IsGotOver(const std::string& challengeId, const std::string& goalId) const override {
        return GetValue(GotOverKey(challengeId, goalId), 0) == 1;
    }
    // Does not mark the goal as passed by itself; that takes a call of SetGotOver as well.
    void SetGotOverByAds(const std::string& challengeId, const std::string& goalId) override {
        SetValue(ByAdsKey(challengeId, goalId), 1);
    }
    bool IsGotOverByAds(const std::string& challengeId, const std::string& goalId) const override {
        return GetValue(ByAdsKey(challengeId, goalId), 0) == 1;
    }
    void ClearGotOverByAds(const std::string& challengeId, const std::string& goalId) override {
        SetValue(ByAdsKey(challengeId, goalId), 0);
    }

    void UnlockAll() override { SetValue("UnlockAllChallengeKey", 1); }
    bool IsAllUnlocked() const override { return GetValue("UnlockAllChallengeKey", 0) == 1; }

private:
    static std::string GotOverKey(const std::string& challengeId, const std::string& goalId) {
        return "ChallengeStorage_GetOver_" + challengeId + "_" + goalId;
    }
    static std::string ByAdsKey(const std::string& challengeId, const std::string& goalId) {
        return "ChallengeStorage_GetOverByAds_" + challengeId + "_" + goalId;
    }
};

}  // namespace

IChallengeStorage& ServiceRegistry::ChallengeStorage() {
    // The namespace is needed: inside this method the plain name means the method, not the class.
    static game::ChallengeStorage store;
    return store;
}

}  // namespace game
