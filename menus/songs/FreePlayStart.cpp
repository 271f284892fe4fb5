/*
 * Leads from a chosen song into a play in two steps. PrepareFreePlay has the scene prepare the
 * song and hands the way out to its callback; StartFreePlay takes that way, writes the options
 * into LevelController and leaves the scene.
 */
#include "menus/songs/FreePlayStart.h"

#include "common/SceneController.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

// Of one that is gone, another would be played.
bool IsInCatalogue(const Song& song) {
    const LevelController& level = *LevelController::ins;
    return level.GetSong(song.id) || level.GetSongOfAnyMode(song.id);
}

}  // namespace

void PrepareFreePlay(Shared<Song> song, DifficultMode difficulty, std::function<void(Shared<WayOut>)> then) {
    if (IsLeaving()) return;
    LevelController::ins->timeStartLoadGame = Time::RealNow();
    // The callback holds its own share of the song, and looks it up only now because the catalogue
    // may have changed during the preparation.
    SceneController::OfScene().PrepareSong(song, difficulty, [song, then](Shared<WayOut> way) {
        if (!IsInCatalogue(*song)) return ToastManager::Tell("Failed");
        then(std::move(way));
    });
}

void StartFreePlay(GameMode mode, const Song& song, const PlayOptions& options, Shared<WayOut> way) {
    const ModeTraits& traits = TraitsOf(mode);
    LevelController& level = *LevelController::ins;
    level.isSwapCharacter = options.isSwapCharacter;
    level.isBotPlay = options.isBotPlay;
    level.startTimeCustom = options.startTime;
    level.endTimeCustom = options.endTime;
    level.isCustomSong = options.isCustom;
    // A mode without another direction keeps its own, even if isNoteUp is set.
    level.StartGame(options.isNoteUp ? traits.otherDirection.value_or(mode) : mode, song.id, false);
    level.customAudioClip = options.music;
    // If the scene can't be left, the menu music plays on and no play is counted.
    if (!SceneController::OfScene().LeaveFor(LevelController::GetSceneGameName(), std::move(way))) return;
    AudioManager2::Instance().StopBGM();
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent(std::string(traits.playEvent) + song.id);
}

}  // namespace game
