/*
 * Declares the events that the game reports as abstract interfaces, grouped by subject, and
 * bundles a reference to each in GameEventTrackers. Callers depend on the interfaces alone, so the
 * way an event is sent can change without touching them.
 */
#pragma once

#include <string_view>

#include "core/Game.h"

namespace game {

// What all trackers have in common.
class IGameEvent {
public:
    // Virtual, so that deleting a tracker through an interface pointer destroys the whole object.
    virtual ~IGameEvent() = default;
};

class ICustomGameEvent : public IGameEvent {
public:
    virtual void OnCustomEvent(std::string_view event) = 0;
    virtual void OnCollectedAchievement(std::string_view achievementId) = 0;
    virtual void OnLevelStarted(std::string_view progression) = 0;
    // The score is passed for a failed level as well as for a completed one.
    virtual void OnLevelCompleted(std::string_view progression, int score) = 0;
    virtual void OnLevelFailed(std::string_view progression, int score) = 0;
};

class IBannerAdsEvent : public IGameEvent {
public:
    virtual void OnBannerClicked(std::string_view adsId) = 0;
};

class IChallengeEvent : public IGameEvent {
public:
    virtual void OnStartedChallenge(std::string_view challengeId, std::string_view achievementId) = 0;
    virtual void OnChallengeCollected(std::string_view challengeId, std::string_view achievementId) = 0;
    virtual void OnWatchAdsToGetOver(std::string_view challengeId, std::string_view achievementId) = 0;
    virtual void OnWatchAdsToPlay(std::string_view challengeId, std::string_view achievementId) = 0;
    virtual void OnBrokeChallengeWhilePlaying(std::string_view challengeId, std::string_view achievementId) = 0;
    virtual void OnBrokeChallengeAtEndGame(std::string_view challengeId, std::string_view achievementId) = 0;
};

class INavigationMenu : public IGameEvent {
public:
    virtual void Click(std::string_view menu) = 0;
};

// Tells the makers of the game what players do: GameEventTrackers::Instance().navigationMenu.Click("FreePlay").
class GameEventTrackers {
public:
    static GameEventTrackers& Instance();

    // References have to be bound in the constructor and can't be pointed elsewhere later, so what
    // they refer to must live at least as long as this object.
    ICustomGameEvent& customGameEvent;
    IBannerAdsEvent& bannerAdsEvent;
    IChallengeEvent& challengeEvent;
    INavigationMenu& navigationMenu;

private:
    GameEventTrackers();
};

}  // namespace game
