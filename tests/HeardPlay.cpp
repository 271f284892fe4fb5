#include "tests/HeardPlay.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/animation/PosedFigure.h"
#include "engine/sound/Sound.h"
#include "modes/ball/SkylaneGameManager.h"
#include "modes/ball/SkylaneLevelData.h"

using namespace game;

void HeardPlay::ListenAndLook() {
    const auto heard = Sound::Heard();
    for (std::size_t i = 0; i < heard.size(); i += 2) energy_.push_back(energy_.back() + heard[i] * heard[i]);
    if (!play->isPlaying()) return;
    const double now = static_cast<double>(energy_.size()) / Sound::sampleRate;
    play->notes.ForEach([&](const BoxBase& note) {
        const float line = play->GetPerfectArea(note.isNoteDownToUp)->WorldPosition().y;
        const float past = (line - note.object().WorldPosition().y) * (note.isNoteDownToUp ? -1.0f : 1.0f);
        if (past < 0 || !onLine_.insert({note.noteStartTime, note.lane, note.isOpponent}).second) return;
        crossings.push_back(now - past / play->boxSpeed);
    });
    WatchBall(now);
    for (const auto& singer : {play->mapData->myPlayer, play->mapData->opPlayer}) {
        const bool isOpen = static_cast<PosedFigure&>(*singer->spriteRenderer->sprite).Find("MouthOpen")->shown;
        const bool wasOpen = std::exchange(isOpen_[singer.Get()], isOpen);
        if (isOpen && !wasOpen) openings.push_back(now);
    }
}

void HeardPlay::WatchBall(double now) {
    if (!SkylaneGameManager::ins) return;
    const Player& ball = *SkylaneGameManager::ins->player;
    const Platform& last = *ball.fromPlatform;
    const bool isNote = last.noteData && !last.noteData->isSlice;
    if (!isNote || !onLine_.insert({last.timePlay, last.noteID, false}).second) return;
    crossings.push_back(now - (ball.object().position.z - last.object().WorldPosition().z) / ball.SpeedMoving);
}

double HeardPlay::Lateness(const std::vector<double>& moments) const {
    constexpr double farthest = 0.5, step = 0.001;
    double lateness = std::numeric_limits<double>::infinity(), most = 0;  // if nobody is heard
    for (double late = -farthest; late <= farthest; late += step) {
        double onsets = 0;
        for (const double moment : moments) onsets += OnsetAt(moment - late);
        if (onsets > most) most = onsets, lateness = late;
    }
    return lateness;
}

double HeardPlay::OnsetAt(double time) const {
    constexpr double window = 0.008, silence = 0.01;
    const double rise = (Energy(time, time + window) + silence) / (Energy(time - window, time) + silence);
    return std::max(std::log(rise), 0.0);
}

double HeardPlay::Energy(double from, double to) const {
    const auto until = [&](double time) {
        const double sample = std::clamp(time * Sound::sampleRate, 0.0, static_cast<double>(energy_.size() - 1));
        return energy_[static_cast<std::size_t>(sample)];
    };
    return until(to) - until(from);
}
