#include "menus/home/ModeSelectController.h"

#include "common/AdvertOffers.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "menus/home/ModeLocker.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

void TrackClick(std::string_view label) { GameEventTrackers::Instance().navigationMenu.Click(label); }
void Track(const std::string& event) { GameEventTrackers::Instance().customGameEvent.OnCustomEvent(event); }

// One that is open already begins anew: it may show another mode, or has something to search for.
void Open(const Component* panel) {
    if (!panel) return;
    panel->object().SetActive(false);
    panel->object().SetActive(true);
}

}  // namespace

void ModeSelectController::OnCreate() {
    SceneController::OnCreate();
    ins = this;
    LevelController::ins->eventId.clear();
}

void ModeSelectController::OnStart() {
    LevelController& level = *LevelController::ins;
    if (!level.IsStoryMode()) level.currentWeek = LevelController::noWeek;  // it was that of a song
    if (selectMode) selectMode->SetDifficulty(level.chosenDifficulty);
    ShowCardOf(level.gameMode);
    SceneController::OnStart();
    SceneLoading::Instance().EndLoading();
    if (currentSubScene.empty()) SetMode(GameMode::StoryMode);
    if (gCharacterButton) gCharacterButton->SetActive(GameConstants::SHOW_CHARACTER_SELECT_BUTTON > 0);
}

// Who comes back from a mode wants to find it, or the next one: the cards don't begin at the top again.
void ModeSelectController::ShowCardOf(GameMode mode) const {
    if (achievement) achievement->SetActive(false);
    if (!cards) return;
    for (const auto* card : cards->object().GetAllInChildren<ModeLocker>()) {
        if (card->mode != mode && TraitsOf(card->mode).otherDirection != mode) continue;
        Canvas::UpdateAll();
        cards->CenterOn(card->object());
    }
}

// --- The panels

void ModeSelectController::OpenSubScreen(std::string name) {
    SceneController::OpenSubScreen(std::move(name));
    if (achievement) achievement->SetActive(false);
    if (currentSubScene == SUBSCENE_STORY_MODE) {
        ShowWeeks(GameMode::StoryMode);
    } else if (currentSubScene == SUBSCENE_STORY_MODE_NOTE_UP) {
        ShowWeeks(GameMode::StoryModeNoteUp);
    } else if (currentSubScene == SUBSCENE_FREE_PLAY || currentSubScene.starts_with(FreePlayController::SEARCH)) {
        Open(freePlayController.Get());
    } else if (currentSubScene == SUBSCENE_FREE_PLAY_LANDSCAPE) {
        Open(freePlayLandscapeController.Get());
    } else if (currentSubScene == SUBSCENE_TWO_BOPSTER) {
        Open(freePlayTwoBopsterController.Get());
    }
}

void ModeSelectController::ShowWeeks(GameMode mode) {
    AudioManager2::Instance().PlaySFX("confirmMenu");
    LevelController::ins->SetGameMode(mode);
    if (noteUpSign) noteUpSign->SetActive(TraitsOf(mode).isNoteUp);
    Open(weekSelect.Get());
}

// --- The buttons of the modes

struct ModeSelectController::Choice {
    GameMode mode;
    std::string_view label;           // for analytics
    std::string SceneNames::* scene;  // where its songs are chosen, if there is one, or
    std::string_view panel = {};      // of this scene, where the selections are panels
    bool takesDifficulty = true;
};

void ModeSelectController::Choose(const Choice& choice) {
    if (IsLeaving()) return;
    const bool isPanel = !choice.scene || (!choice.panel.empty() && GameConstants::MODE_SELECT_VARIANT >= 1);
    if (!isPanel) {
        LoadScene(sceneNames().*choice.scene);
        if (!IsLeaving()) return;  // it doesn't exist
    }

    LevelController& level = *LevelController::ins;
    if (choice.takesDifficulty && selectMode) level.chosenDifficulty = selectMode->currentDifficultMode;
    SetMode(choice.mode);
    if (isPanel) OpenSubScreen(std::string(choice.panel));
    TrackClick(choice.label);
}

void ModeSelectController::SetMode(GameMode mode) {
    LevelController& level = *LevelController::ins;
    if (level.gameMode != mode) level.currentWeek = LevelController::noWeek;  // each story has its own
    level.SetGameMode(mode);
}

void ModeSelectController::OnClickStoryMode() {
    Choose({GameMode::StoryMode, "StoryMode", {}, SUBSCENE_STORY_MODE, false});
}
void ModeSelectController::OnClickStoryModeNoteUp() {
    Choose({GameMode::StoryModeNoteUp, "NoteUp", {}, SUBSCENE_STORY_MODE_NOTE_UP, false});
}
void ModeSelectController::OnClickFreePlay() {
    Choose({GameMode::FreePlay, "FreePlay", &SceneNames::SCENE_LEVEL_SELECT, SUBSCENE_FREE_PLAY});
}
void ModeSelectController::OnClickFreePlayLandscape() {
    Choose({GameMode::FreePlayLandscape, "FreePlayLandscape", &SceneNames::SCENE_LEVEL_SELECT_LANDSCAPE,
            SUBSCENE_FREE_PLAY_LANDSCAPE});
}
void ModeSelectController::OnClickFreePlayTwoBopster() {
    Choose({GameMode::TwoBopster, "TwoBopster", &SceneNames::SCENE_LEVEL_SELECT_TWO_BOPSTER, SUBSCENE_TWO_BOPSTER});
}
void ModeSelectController::OnClickCharacterTestMode() {
    Choose({GameMode::CharacterTest, "Character test", &SceneNames::SCENE_LEVEL_SELECT_CHARACTER_TEST,
            SUBSCENE_CHARACTER_TEST});
}
void ModeSelectController::OnChallengeMenuClicked() {
    Choose({GameMode::Challenge, "Challenge", &SceneNames::SCENE_CHALLENGE, SUBSCENE_CHALLENGE, false});
}
void ModeSelectController::OnClickFreePlaySkylane() {
    Choose({GameMode::SkylaneFreePlay, "Skylane", &SceneNames::SCENE_LEVEL_SELECT_SKY_LANE});
}
void ModeSelectController::OnClickFreePlayShottingGame() {
    Choose({GameMode::FreePlayShottingGame, "Shotting", &SceneNames::SCENE_LEVEL_SELECT_SHOTTING_GAME});
}
void ModeSelectController::OnClickCharacterTestV2Mode() {
    Choose({GameMode::CharacterTestV2, "Character test V2", &SceneNames::SCENE_LEVEL_SELECT_CHARACTER_TEST_V2});
}

// Straight into the play, which lists its songs itself.
void ModeSelectController::OnClickFoodMode() {
    if (IsLeaving()) return;
    LoadScene(sceneNames().SCENE_GAME_FOOD);
    if (!IsLeaving()) return;
    LevelController::ins->gameMode = GameMode::Food;
    AudioManager2::Instance().StopBGM();
    TrackClick("Food Mode");
}

void ModeSelectController::OnClickEvent(std::string scene) {
    LoadScene(scene);
    TrackClick("OnClickEvent_" + scene);
}

void ModeSelectController::OnClickHome() { LoadScene(sceneNames().SCENE_HOME); }

// --- The buttons of the week panel

void ModeSelectController::OnClickStartStoryMode() {
    LevelController& level = *LevelController::ins;
    if (!level.IsWeekUnlocked(level.gameMode, level.currentWeek)) return;
    level.timeStartLoadGame = Time::RealNow();
    StartStoryWeek(false, {});
}

void ModeSelectController::OnClickTryWeekWithAds() {
    if (GameConstants::UNLOCK_WEEK_WITH_ADS > 0) return OnClickUnlockWeekWithAds();
    StartStoryWeek(true, ShowWeekAd);
    TrackClick("Try week");
}

void ModeSelectController::OnClickUnlockWeekWithAds() {
    StartStoryWeek(false, ShowWeekAd);
    TrackClick("Try week");
}

// Leads into the play. With `then`, that gets as far as to its scene, which is left to the caller.
void ModeSelectController::StartStoryWeek(bool isTryWeek, std::function<void(Shared<WayOut>)> then) {
    LevelController& level = *LevelController::ins;
    const SongList songs = level.GetWeekSong(level.currentWeek);
    const auto way = songs.empty() ? nullptr : TakeWayOut();
    if (!way) return;
    level.ResetCustomSong();  // those of a song in free play
    AudioManager2::Instance().PlaySFX("confirmMenu");
    if (selectMode) level.chosenDifficulty = selectMode->currentDifficultMode;
    StartRoutine(PlaySongRoutine(songs.front(), level.gameMode, level.chosenDifficulty, isTryWeek, way, then));
    Track("StoryMode:PlaySong:" + songs.front()->id);
}

// It unlocks the week, or only lets it be played this once.
void ModeSelectController::ShowWeekAd(Shared<WayOut> way) {
    const auto onEarned = [way] {
        LevelController& level = *LevelController::ins;
        Track(Format("WeekSelect:{0}{1}:{2}", level.gameMode == GameMode::StoryModeNoteUp ? "NoteUp" : "",
                     level.isTryWeek ? "TryWeek" : "UnlockWeek", level.currentWeek));
        if (!level.isTryWeek) level.UnlockWeek(level.currentWeek, level.gameMode);
        Preferences::Save();  // the player has watched an advert for it
        way->Open(LevelController::GetSceneGameName());
    };
    WatchAdvert(onEarned, [] { AudioManager2::Instance().PlayBGM(); });
}

DESCRIBE(ModeSelectController,
         BASE(SceneController)
             FIELDS(selectMode, weekSelect, noteUpSign, freePlayController, freePlayLandscapeController,
                    freePlayTwoBopsterController, gCharacterButton, achievement, cards)
                 HANDLERS(OnClickStoryMode, OnClickStoryModeNoteUp, OnClickFreePlay, OnClickFreePlayLandscape,
                          OnClickFreePlayTwoBopster, OnClickCharacterTestMode, OnChallengeMenuClicked,
                          OnClickFreePlaySkylane, OnClickFreePlayShottingGame, OnClickCharacterTestV2Mode,
                          OnClickFoodMode, OnClickEvent, OnClickHome, OnClickStartStoryMode, OnClickTryWeekWithAds,
                          OnClickUnlockWeekWithAds))

}  // namespace game
