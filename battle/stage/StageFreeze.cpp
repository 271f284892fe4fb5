#include "battle/stage/StageFreeze.h"

#include <algorithm>

#include "battle/GameController.h"
#include "battle/music/YoutubeVideoPlayer.h"
#include "engine/draw/Particles.h"

namespace game {

void StageFreeze::Begin() {
    const Object* stage = AllOfStage();
    if (!stage) return;
    for (auto* video : stage->GetAllInChildren<YoutubeVideoPlayer>()) video->Pause();
    for (auto* moving : stage->GetAllInChildren<Animated>(Search::IncludeInactive)) {
        const auto isKnown = [&](const auto& frozen) { return frozen.first == moving; };
        if (std::ranges::none_of(speeds_, isKnown)) speeds_.emplace_back(moving, moving->speed);
        moving->speed = 0;
    }
    for (auto* particles : stage->GetAllInChildren<Particles>(Search::IncludeInactive)) particles->isPaused = true;
    const auto* ofMusic = play_.mapData ? play_.mapData->videoPlayer.Get() : nullptr;  // stops and goes on with it
    for (auto* film : stage->GetAllInChildren<VideoPlayer>()) {
        if (film == ofMusic || !film->IsPlaying()) continue;
        film->Pause();
        films_.emplace_back(film);
    }
}

void StageFreeze::End() {
    for (const auto& [moving, speed] : std::exchange(speeds_, {})) {
        if (moving) moving->speed = speed;
    }
    for (const auto& film : std::exchange(films_, {})) {
        if (film) film->Play();
    }
    const Object* stage = AllOfStage();
    if (!stage) return;
    for (auto* particles : stage->GetAllInChildren<Particles>(Search::IncludeInactive)) particles->isPaused = false;
    const auto videos = stage->GetAllInChildren<YoutubeVideoPlayer>();
    const auto played = std::ranges::find_if(videos, [this](const auto* video) {
        return video->isPlayed && video != play_.musicController->musicPlayer.Get();  // which goes on with the song
    });
    if (played != videos.end()) (*played)->Play();
}

// With the intro of a download, which stands beside the stage.
const Object* StageFreeze::AllOfStage() const {
    if (play_.background) return play_.background.Get();
    return play_.mapData ? &play_.mapData->object() : nullptr;
}

}  // namespace game
