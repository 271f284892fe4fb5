#include "battle/charts/VoiceMatching.h"

#include <algorithm>

namespace game {
namespace {

void MatchByTime(std::span<BoxBaseData> voices, std::span<BoxBaseData> played, float before, float after,
                 bool isSwapped) {
    for (BoxBaseData& note : played) {
        const bool isBf = note.mustHitSection != isSwapped;
        auto voice = std::ranges::upper_bound(voices, note.start_time - before, {}, &BoxBaseData::start_time);
        for (; voice != voices.end() && voice->start_time < note.start_time + after; ++voice) {
            (isBf ? voice->isBfVoice : voice->isOpVoice) = true;
            voice->isMapped = true;
            note.isBfVoice = isBf;
            note.isOpVoice = !isBf;
        }
    }
}

}  // namespace

void MatchVoices(std::span<BoxBaseData> voices, std::span<BoxBaseData> played, float before, float after,
                 bool isSwapped) {
    MatchByTime(voices, played, before, after, isSwapped);
    bool isBf = true, isOp = false;
    for (BoxBaseData& voice : voices) {
        if (!voice.isBfVoice && !voice.isOpVoice) {
            voice.isBfVoice = isBf;
            voice.isOpVoice = isOp;
        }
        isBf = voice.isBfVoice;
        isOp = voice.isOpVoice;
    }
}

}  // namespace game
