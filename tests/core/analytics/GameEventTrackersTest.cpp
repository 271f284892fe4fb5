#include "core/analytics/GameEventTrackers.h"

#include <sstream>

#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

// What the analytics service has recorded, without the times.
static std::vector<std::string> Recorded() {
    std::istringstream lines(Files::ReadText(Files::Path(Files::DataFolder(), "analytics.txt")));
    std::vector<std::string> events;
    for (std::string line; std::getline(lines, line);) events.push_back(line.substr(line.find('\t') + 1));
    return events;
}

TEST(GameEventTrackers, SendTheTextsThatReportsAreMadeOf) {
    Game game;
    const GameEventTrackers& trackers = GameEventTrackers::Instance();
    trackers.challengeEvent.OnStartedChallenge("", "goal");
    trackers.challengeEvent.OnChallengeCollected("week", "goal");
    trackers.challengeEvent.OnWatchAdsToGetOver("week", "goal");
    trackers.challengeEvent.OnWatchAdsToPlay("week", "goal");
    trackers.challengeEvent.OnBrokeChallengeWhilePlaying("week", "goal");
    trackers.challengeEvent.OnBrokeChallengeAtEndGame("week", "goal");
    trackers.customGameEvent.OnCustomEvent("DownloadSongFail:{0}");
    trackers.customGameEvent.OnCollectedAchievement("first-win");
    trackers.customGameEvent.OnLevelStarted("FreePlay_song_index_3");
    trackers.customGameEvent.OnLevelCompleted("FreePlay_song_index_3", 0);
    trackers.customGameEvent.OnLevelFailed("FreePlay_song_index_3", -5);
    trackers.bannerAdsEvent.OnBannerClicked("ad 7");
    trackers.navigationMenu.Click("Character test V2");
    EXPECT_THAT(
        Recorded(),
        ElementsAre("design\tIChallengeEvent:OnStartedChallenge::goal\t",
                    "design\tIChallengeEvent:OnChallengeCollected:week:goal\t",
                    "design\tIChallengeEvent:OnWatchAdsToGetOver:week:goal\t",
                    "design\tIChallengeEvent:OnWatchAdsToPlay:week:goal\t",
                    "design\tIChallengeEvent:OnBrokeChallenge:week:goal:playing\t",
                    "design\tIChallengeEvent:OnBrokeChallenge:week:goal:endGame\t", "design\tDownloadSongFail:{0}\t",
                    "design\tICustomGameEvent:OnCollectedAchievement:first-win\t",
                    "progression\tStart\tFreePlay_song_index_3\t", "progression\tComplete\tFreePlay_song_index_3\t0",
                    "progression\tFail\tFreePlay_song_index_3\t-5", "design\tBannerAds:Click-ad 7\t",
                    "design\tINavigationMenu:click:Character test V2\t"));
}
