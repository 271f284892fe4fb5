#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/events/NoteEvents.h"

// Finds out what the Lua script of a song does, and when. The script is not run. Only this is understood, and anything
// else is left out:
//
//     if curStep == 64 or curStep == 128 then
//         triggerEvent('Screen Shake', '0.2, 0.1', '')
//     end
//     if curBeat == 32 then
//         setTextString('sung', 'Round we go')
//     end
//
// A block reaches up to the next condition of its kind. Each call becomes an event at every step or beat of its block,
// for listeners with this tag (commas keep the blank behind them):
//
//     makeLuaText(a, b), setTextString(a, b)            makeLuaText-b
//     triggerEvent(Lyric, b, c)                         makeLuaText-b-c
//     triggerEvent(Change Character, b, c)              Change Character-b-c
//     any other                                         the whole line
namespace game::EventScriptReader {

std::vector<NoteEventData> ReadStepEvents(std::string_view script);
std::vector<NoteEventData> ReadBeatEvents(std::string_view script);

// --- Their steps
std::vector<NoteEventData> ReadStatement(std::string_view line, std::span<const int> steps, std::span<const int> beats);
std::string NormalizeSpaces(std::string_view text);             // one in place of several; lines stay
std::vector<std::string> CallArguments(std::string_view line);  // without quotation marks; none when it is no call

}  // namespace game::EventScriptReader
