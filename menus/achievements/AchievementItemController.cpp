#include "menus/achievements/AchievementItemController.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "menus/home/ModeSelectController.h"
#include "meta/Present.h"
#include "meta/filters/BaseTargetsFilter.h"
#include "meta/filters/PlayFilters.h"
#include "meta/filters/SongFilter.h"
#include "meta/filters/StoryModeWeekFilter.h"
#include "meta/rewards/RewardSystem.h"

namespace game {
namespace {

// Of an achievement, also those that one of its filters joins or counts.
std::vector<const BaseAchievementFilter*> FiltersOf(const BaseAchievement& achievement) {
    std::vector<const BaseAchievementFilter*> all;
    for (const auto& filter : Present(achievement.filters)) all.push_back(&filter);
    for (const auto& filter : Present(achievement.filters)) {
        const auto* joined = dynamic_cast<const BaseTargetsFilter*>(&filter);
        if (!joined) continue;
        for (const auto& target : Present(joined->targets)) all.push_back(&target);
    }
    return all;
}

template <class T>
const T* First(const std::vector<const BaseAchievementFilter*>& filters) {
    for (const auto* filter : filters) {
        if (const auto* found = dynamic_cast<const T*>(filter)) return found;
    }
    return nullptr;
}

// The reward's own words are about its own kind.
std::string WordsFor(const RewardData& reward, RewardType given) {
    if (given == reward.rewardType) return reward.Description();
    return Translated(given == RewardType::UNLOCK_MUSIC_SONG ? "New music for your stages" : "A new stage");
}

}  // namespace

void AchievementItemController::Show(Shared<BaseAchievement> achievement) {
    achievement_ = std::move(achievement);
    const bool isCollected = achievement_->Collected();
    txtTitle->text = achievement_->Title();
    txtContent->text = achievement_->Content();
    txtReward->text = RewardText();
    txtReward->object().SetActive(!txtReward->text.empty());
    locked->SetActive(!isCollected);
    blur->SetActive(!isCollected);
    icon->sprite = achievement_->Icon();
    const bool hasSecond = achievement_->UseAvatarAchievementFilter();
    secondaryIcon->object().SetActive(hasSecond);
    if (hasSecond) secondaryIcon->sprite = achievement_->SecondaryIcon();
    ShowProgress(isCollected);
    object().SetActive(true);
}

void AchievementItemController::ShowProgress(bool isCollected) {
    const auto [current, target] = achievement_->Progress();
    const bool isCounted = !isCollected && target > 0;
    progressContainer->SetActive(isCounted);
    if (!isCounted) return;
    progress->fillAmount = std::clamp(static_cast<float>(current) / static_cast<float>(target), 0.0f, 1.0f);
    txtProgressDetail->text = Format("{0} / {1}", current, target);
}

std::string AchievementItemController::RewardText() const {
    if (GameConstants::IS_REWARD_ACHIEVEMENT_ENABLED < 1) return "";
    std::string lines;
    for (const RewardData& reward : Present(achievement_->rewards)) {
        const auto given = RewardSystem::KindGivenFor(reward.rewardType);
        if (!given || (!achievement_->Collected() && !RewardSystem::CanGive(reward))) continue;
        lines += "\n" + WordsFor(reward, *given);
    }
    return lines.empty() ? "" : Translated("Reward:") + lines;
}

void AchievementItemController::OnClick() {
    ModeSelectController* modes = ModeSelectController::ins.Get();
    if (achievement_->Collected() || !modes) return;
    const auto filters = FiltersOf(*achievement_);

    GameMode mode = GameMode::FreePlay;
    const auto* ofSong = First<SongFilter>(filters);
    const Shared<Song> song = ofSong ? ofSong->GetSong() : nullptr;
    int week = song ? song->week : LevelController::noWeek;
    if (const auto* played = First<WeekFilter>(filters)) week = played->Week();
    if (const auto* story = First<StoryModeWeekFilter>(filters)) {
        mode = GameMode::StoryMode;
        if (story->weekFilter) week = story->weekFilter->Week();
    }
    if (const auto* played = First<GameModeFilter>(filters)) {
        mode = played->playedInMode ? played->gameMode : GameMode::FreePlay;
    }

    if (mode == GameMode::FreePlay || mode == GameMode::FreePlayNoteUp) {
        modes->OpenSubScreen(song ? std::string(FreePlayController::SEARCH) + song->songName
                                  : std::string(ModeSelectController::SUBSCENE_FREE_PLAY));
    } else if (mode == GameMode::StoryMode) {
        LevelController::ins->currentWeek = week;
        modes->OpenSubScreen(std::string(ModeSelectController::SUBSCENE_STORY_MODE));
    } else {
        modes->ShowCardOf(mode);
    }
}

DESCRIBE(AchievementItemController,
         BASE(CellView) FIELDS(txtTitle, icon, secondaryIcon, txtContent, locked, blur, progressContainer, progress,
                               txtProgressDetail, txtReward) HANDLERS(OnClick))

}  // namespace game
