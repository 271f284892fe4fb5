#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "content/songs/SongData.h"
#include "core/GameConstants.h"
#include "core/SceneNames.h"

namespace game {

class LevelController;

// All in which one mode differs from the others. The table in ModeTraits.cpp has a row for each.
struct ModeTraits {
    GameMode mode;

    // --- The scenes that play it. Without one of its own, a challenge takes that of the mode in which it is played.
    std::string SceneNames::* scene = nullptr;
    std::string SceneNames::* challengeScene = nullptr;  // nothing: no challenge is played so
    bool isLandscape = false;                            // on a phone that is held sideways

    // --- Where the player chose it
    std::string SceneNames::* selection = &SceneNames::SCENE_MODE_SELECT;
    bool endsEvent = false;  // the way back there ends an event

    // --- What a song comes to
    std::string SceneNames::* result = &SceneNames::SCENE_GAME_RESULT;
    bool hasAdvertBeforeResult = true;
    const int* coinBonus = &GameConstants::SONG_COIN_BONUS;  // of a win, where the song doesn't say; nothing: none ever

    // --- Its songs
    Shared<SongData> LevelController::* catalogue = nullptr;  // nothing: all songs of the main one
    bool isFreePlay = false;                                  // played in any order, once each is unlocked
    bool isStory = false;                    // goes from week to week, without the songs that are for free play only
    bool isNoteUp = false;                   // notes travel upwards
    bool needsNoteUp = false;                // only songs that have such notes
    std::optional<GameMode> otherDirection;  // the same mode with notes that travel the other way
    bool needsVocal = false;                 // only songs whose voices are a sound of their own, in the list of a week

    // --- How analytics knows it; the song's id follows
    std::string_view playEvent = "FreePlay:PlaySong:";
    std::string_view advertEvent = "FreePlay:WatchAds:";  // one was watched to unlock the song

    // --- What a play allows
    bool allowsBanner = true;  // below it
    bool allowsLatencyDialog = true;
    bool allowsCustomMusic = true;
    bool allowsRecommendations = false;
    bool allowsHealthEvents = true;  // charts may change the health
    bool allowsGhostTapping = true;
    bool allowsLuckyStar = true;  // beside the health bar, for an advert

    GameMode Listed() const {  // that of its songs' list, on which the direction of the notes is chosen
        return isNoteUp ? otherDirection.value_or(mode) : mode;
    }
    bool Plays(const Song& song) const {  // of the main catalogue
        return !(isStory && song.isFreePlayOnly) && (song.hasNoteUpMode || !needsNoteUp);
    }
};

const ModeTraits& TraitsOf(GameMode mode);

// This mode, or the one with the other direction of the notes, as the player has chosen for the song. They travel
// upwards only if it has such notes, and they are open.
GameMode ModeFor(const Song& song, GameMode mode);

}  // namespace game
