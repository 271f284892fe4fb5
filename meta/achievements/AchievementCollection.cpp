#include "meta/achievements/AchievementCollection.h"

#include "engine/objects/Describe.h"
#include "meta/achievements/AchievementKinds.h"

namespace game {
namespace {

// One that is badly written takes nothing from the others.
bool IsReached(BaseAchievement& achievement, const IGameActivity& activity) {
    try {
        return achievement.Evaluate(activity);
    } catch (const std::exception& error) {
        Log::Exception("The achievement " + achievement.id + " can't be judged", error);
        return false;
    }
}

}  // namespace

std::vector<Shared<BaseAchievement>> AchievementCollection::AllAchievements() const {
    std::vector<Shared<BaseAchievement>> all = {
        GeneralAchievement::TwoBopsterModeAchievement(), GeneralAchievement::ShottingModeAchievement(),
        GeneralAchievement::SkylaneModeAchievement(), GeneralAchievement::ChallengeAchievement(),
        GeneralAchievement::NodeUpModeAchievement()};
    std::ranges::copy_if(allAchievements, std::back_inserter(all), [](const auto& each) { return each != nullptr; });
    return all;
}

std::vector<Shared<BaseAchievement>> AchievementCollection::UncollectedAchievements() const {
    auto left = AllAchievements();
    std::erase_if(left, [](const auto& achievement) { return achievement->Collected(); });
    return left;
}

std::vector<Shared<BaseAchievement>> AchievementCollection::Evaluate(const IGameActivity& activity) const {
    auto reached = UncollectedAchievements();
    std::erase_if(reached, [&](const auto& achievement) { return !IsReached(*achievement, activity); });
    return reached;
}

DESCRIBE(AchievementCollection, BASE(Asset) FIELDS(allAchievements))

}  // namespace game
