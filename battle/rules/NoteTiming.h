#pragma once

#include "battle/notes/BonusTextState.h"

// Where a note is at every moment, and how well it is hit there. There is one clock, the music: a note is on the line
// at its time in the chart plus Delay, however fast it travels and whatever has happened before.
//
// Times are in seconds of the music, lengths in units of the world. `distance` is always what the head of a note still
// has to go to the line, negative behind it: so all this holds for notes that fall and for notes that rise.
namespace game::NoteTiming {

// The time of the music where notes appear. They need `travel` to the line, and are on their way for the last seconds
// before the music starts, `preRoll`.
float TimeAtStart(float music, float preRoll, float travel);

float Delay(float milliseconds);  // of all notes; the argument is what this player and this stage need

// By how much the fingers may be off, compared with notes of the usual speed: as many seconds, up to a limit.
float JudgeUnit(float speed, float usualSpeed);

inline constexpr float PERFECT_WINDOW_RATIO = 0.5f, GOOD_WINDOW_RATIO = 0.75f, COOL_WINDOW_RATIO = 0.9f;  // judge units
BonusTextState Judge(float distance, float judgeUnit);

bool IsOnLine(float distance, float length);                     // some part of the note is
bool IsNearLine(float distance, float length, float judgeUnit);  // near enough for a finger
bool IsMissed(float distance, float length, float judgeUnit);    // no finger reaches it any more

}  // namespace game::NoteTiming
