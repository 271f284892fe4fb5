#include "menus/challenges/ChallengeAchievementDetail.h"

#include <algorithm>

#include "common/AdvertOffers.h"
#include "common/SceneController.h"
#include "content/LevelController.h"
#include "core/CommonUtils.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

using Detail = ChallengeAchievementDetail;

constexpr std::pair<GameMode, Ref<TabHeader> Detail::*> modeTabs[] = {
    {GameMode::FreePlay, &Detail::noteDownButton},
    {GameMode::FreePlayNoteUp, &Detail::noteUpButton},
    {GameMode::SkylaneFreePlay, &Detail::skylaneButton},
    {GameMode::FreePlayShottingGame, &Detail::shootingGameButton},
};
constexpr std::pair<DifficultMode, Ref<Object> Detail::*> difficultyMarks[] = {
    {DifficultMode::easy, &Detail::gameDificultModeEasy},
    {DifficultMode::normal, &Detail::gameDificultModeNormal},
    {DifficultMode::hard, &Detail::gameDificultModeHard},
    {DifficultMode::hell, &Detail::gameDificultModeHell},
};

}  // namespace

void ChallengeAchievementDetail::Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal) {
    challenge_ = std::move(challenge);
    goal_ = std::move(goal);
    object().SetActive(true);
    txtTitle->text = goal_->Title();
    txtDescription->text = goal_->Description();
    if (txtContent) txtContent->text = goal_->Content();
    adsIcon->SetActive(goal_->IsGotOverByAds(challenge_->id));
    ShowSong(LevelController::ins->GetSong(goal_->SongId()).get());
    for (const auto& [difficulty, mark] : difficultyMarks) (this->*mark)->SetActive(difficulty == goal_->difficultMode);
    ShowModes();
}

void ChallengeAchievementDetail::ShowSong(const Song* song) {
    imgIcon->object().SetActive(song != nullptr);
    if (song) imgIcon->sprite = song->opCharacterIcon;
    if (txtSong) txtSong->text = song ? song->songName : "";
}

void ChallengeAchievementDetail::ShowModes() {
    const std::vector<GameMode> modes = goal_->GameModes();
    for (const auto& [mode, tab] : modeTabs) {
        (this->*tab)->object().SetActive(std::ranges::find(modes, mode) != modes.end());
    }
    Select(modes.front());
}

void ChallengeAchievementDetail::Select(GameMode mode) {
    LevelController::ins->gameModeChallenge = mode;
    for (const auto& [of, tab] : modeTabs) (this->*tab)->setActive(of == mode);
    if (txtMode) txtMode->text = Translated(CommonUtils::EnumDescription(mode));
}

// --- The way into the play

void ChallengeAchievementDetail::OnPlayButtonClicked() {
    const Shared<Song> song = LevelController::ins->GetSong(goal_->SongId());
    if (!song) return ToastManager::Tell("This song is not here right now.");
    const auto next = goal_->IsGotOverByAds(challenge_->id) ? &Detail::WatchAdvertToPlay : &Detail::StartPlay;
    SceneController::OfScene().PrepareSong(song, goal_->difficultMode,
                                           [=, this](Shared<WayOut> way) { (this->*next)(song->id, std::move(way)); });
}

void ChallengeAchievementDetail::StartPlay(const std::string& songId, Shared<WayOut> way) {
    LevelController& level = *LevelController::ins;
    level.ResetCustomSong();  // those of a song in free play
    level.isSwapCharacter = false;
    level.StartGame(GameMode::Challenge, songId, false);
    challenge_->SetPlaying(goal_);
    if (!SceneController::OfScene().LeaveFor(LevelController::GetSceneGameChallengeName(), std::move(way))) return;
    AudioManager2::Instance().StopBGM();
    GameEventTrackers::Instance().challengeEvent.OnStartedChallenge(challenge_->id, goal_->id);
}

void ChallengeAchievementDetail::WatchAdvertToPlay(const std::string& songId, Shared<WayOut> way) {
    WatchAdvert([=, panel = Ref(*this)] {
        if (panel) panel->StartPlay(songId, way);
    });
    GameEventTrackers::Instance().challengeEvent.OnWatchAdsToPlay(challenge_->id, goal_->id);
}

DESCRIBE(ChallengeAchievementDetail,
         BASE(Component) FIELDS(txtTitle, txtDescription, txtSong, txtContent, txtMode, imgIcon, adsIcon,
                                noteDownButton, noteUpButton, skylaneButton, shootingGameButton, gameDificultModeEasy,
                                gameDificultModeNormal, gameDificultModeHard, gameDificultModeHell)
             HANDLERS(SelectNoteDownMode, SelectNoteUpMode, SelectSkylaneMode, SelectShootingGameMode,
                      OnPlayButtonClicked))

}  // namespace game
