#pragma once

#include <functional>

#include "common/WayOut.h"
#include "content/songs/Song.h"
#include "engine/sound/AudioClip.h"

namespace game {

// The way from a list of songs into a play.

// How it is played. Nothing of this outlives the play.
struct PlayOptions {
    bool isNoteUp = false;           // in the other direction than usual in the mode, if it has one
    bool isSwapCharacter = false;    // as the opponent
    bool isBotPlay = false;          // nobody has to touch anything
    int startTime = 0, endTime = 0;  // seconds; 0: those of the song
    Shared<AudioClip> music;         // in place of the song's, whose notes remain
    bool isCustom = false;           // chosen for this song alone: no other one follows
};

// Hands on the way out once the stage is there, for the difficulty in which the song will be played. The player is told
// when there is none, or when a newer catalogue has come meanwhile, and lacks the song.
void PrepareFreePlay(Shared<Song> song, DifficultMode difficulty, std::function<void(Shared<WayOut>)> then);
void StartFreePlay(GameMode mode, const Song& song, const PlayOptions& options, Shared<WayOut> way);

}  // namespace game
