/*
 * Turns each game event into one analytics call: level events become progression events with a
 * status, the others design events whose text carries the ids. The trackers hold no data of their
 * own. One object of each class is bound to the references in GameEventTrackers, through which
 * callers reach them.
 */
#include "core/analytics/GameEventTrackers.h"

#include "engine/services/Analytics.h"

namespace game {
namespace {

class CustomGameEventTracker : public ICustomGameEvent {
public:
    // The text goes out as it is, without a prefix, so the caller chooses the whole event name.
    void OnCustomEvent(std::string_view event) override { Analytics::Design(event); }
    void OnCollectedAchievement(std::string_view achievementId) override {
        Analytics::Design(Format("ICustomGameEvent:OnCollectedAchievement:{0}", achievementId));
    }
    // A start carries no score, unlike the two ways a level can end.
    void OnLevelStarted(std::string_view progression) override {
        Analytics::Progression(ProgressionStatus::Start, progression);
    }
    void OnLevelCompleted(std::string_view progression, int score) override {
        Analytics::Progression(ProgressionStatus::Complete, progression, score);
    }
    void OnLevelFailed(std::string_view progression, int score) override {
        Analytics::Progression(ProgressionStatus::Fail, progression, score);
    }
};

class BannerAdsEventTracker : public IBannerAdsEvent {
public:
    // A hyphen joins the id here, not a colon: "top" gives BannerAds:Click-top.
    void OnBannerClicked(std::string_view adsId) override { Analytics::Design(Format("BannerAds:Click-{0}", adsId)); }
};

class ChallengeEventTracker : public IChallengeEvent {
public:
    void OnStartedChallenge(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnStartedChallenge:{0}:{1}", challengeId, achievementId));
    }
    void OnChallengeCollected(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnChallengeCollected:{0}:{1}", challengeId, achievementId));
    }
    void OnWatchAdsToGetOver(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnWatchAdsToGetOver:{0}:{1}", challengeId, achievementId));
    }
    void OnWatchAdsToPlay(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnWatchAdsToPlay:{0}:{1}", challengeId, achievementId));
    }
    // Both ways of breaking a challenge share one event name and differ in the last part: ids c1
    // and a1 give IChallengeEvent:OnBrokeChallenge:c1:a1:playing here and end in endGame below.
    void OnBrokeChallengeWhilePlaying(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnBrokeChallenge:{0}:{1}:playing", challengeId, achievementId));
    }
    void OnBrokeChallengeAtEndGame(std::string_view challengeId, std::string_view achievementId) override {
        Analytics::Design(Format("IChallengeEvent:OnBrokeChallenge:{0}:{1}:endGame", challengeId, achievementId));
    }
};

class NavigationMenuTracker : public INavigationMenu {
public:
    void Click(std::string_view menu) override { Analytics::Design(Format("INavigationMenu:click:{0}", menu)); }
};

// These have static storage because GameEventTrackers keeps only references to them.
CustomGameEventTracker customGame;
BannerAdsEventTracker bannerAds;
ChallengeEventTracker challenge;
NavigationMenuTracker navigation;

}  // namespace

GameEventTrackers::GameEventTrackers()
    : customGameEvent(customGame), bannerAdsEvent(bannerAds), challengeEvent(challenge), navigationMenu(navigation) {}

GameEventTrackers& GameEventTrackers::Instance() {
    // Made on the first call; the language guarantees that this happens once, even when several
    // threads ask together.
    static GameEventTrackers trackers;
    return trackers;
}

}  // namespace game
