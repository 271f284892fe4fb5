#include "meta/achievements/AchievementKinds.h"

#include "content/songs/Song.h"
#include "engine/objects/Describe.h"
#include "meta/filters/StoryModeWeekFilter.h"

namespace game {
namespace {

bool IsFinishedSong(const IGameActivity& activity) {
    const auto* finished = dynamic_cast<const FinishedGameActivity*>(&activity);
    return finished && finished->matchRecorder->songId != Song::TutorialId;
}

Shared<GeneralAchievement> ModeUnlock(std::string id, std::string title, std::string content,
                                      Shared<StoryModeWeekFilter> filter) {
    const auto achievement = std::make_shared<GeneralAchievement>();
    achievement->id = std::move(id);
    achievement->title = std::move(title);
    achievement->content = std::move(content);
    achievement->icon = "achievements/unlock_mode_icon";
    achievement->filters = {std::move(filter)};
    achievement->show = false;
    return achievement;
}

}  // namespace

bool GeneralAchievement::Evaluate(const IGameActivity& activity) {
    return (IsFinishedSong(activity) || dynamic_cast<const ActionEventActivity*>(&activity)) && Reach(activity);
}

bool HiddenAchievement::Evaluate(const IGameActivity& activity) { return IsFinishedSong(activity) && Reach(activity); }

bool LostGameAchievement::Evaluate(const IGameActivity& activity) {
    return dynamic_cast<const LostGameActivity*>(&activity) && Reach(activity);
}

Shared<GeneralAchievement> GeneralAchievement::TwoBopsterModeAchievement() {
    return ModeUnlock("TwoBopsterModeAchievement", "Two Bopster mode is unlocked",
                      "You unlock Two Bopster mode! Let's enjoy!", StoryModeWeekFilter::UnlockTwoBopsterFilter());
}
Shared<GeneralAchievement> GeneralAchievement::ShottingModeAchievement() {
    return ModeUnlock("ShottingModeAchievement", "Shooting mode is unlocked", "You unlock Shooting mode! Let's enjoy!",
                      StoryModeWeekFilter::UnlockShottingModeFilter());
}
Shared<GeneralAchievement> GeneralAchievement::SkylaneModeAchievement() {
    return ModeUnlock("SkylaneModeAchievement", "Skylane mode is unlocked", "You unlock Skylane mode! Let's enjoy!",
                      StoryModeWeekFilter::UnlockSkylaneModeFilter());
}
Shared<GeneralAchievement> GeneralAchievement::ChallengeAchievement() {
    return ModeUnlock("ChallengeAchievement", "Challenge mode is unlocked", "You unlock Challenge mode! Let's enjoy!",
                      StoryModeWeekFilter::UnlockChallengeModeFilter());
}
Shared<GeneralAchievement> GeneralAchievement::NodeUpModeAchievement() {
    return ModeUnlock("NodeUpModeAchievement", "Note Up mode is unlocked", "You unlock Note Up mode! Let's enjoy!",
                      StoryModeWeekFilter::UnlockNoteUpModeFilter());
}

DESCRIBE(GeneralAchievement, BASE(BaseAchievement) FIELDS(show))
DESCRIBE(HiddenAchievement, BASE(BaseAchievement))
DESCRIBE(LostGameAchievement, BASE(BaseAchievement) FIELDS(show))

}  // namespace game
