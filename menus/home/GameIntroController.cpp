#include "menus/home/GameIntroController.h"

#include <algorithm>

#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"

namespace game {
namespace {

IGameIntroStore& Store() { return ServiceRegistry::Instance().GameIntroStorage(); }

}  // namespace

void GameIntroController::OnCreate() { ins = this; }

void GameIntroController::PreloadGameIntro() {
    currentIntro = FindUnwatchedIntro();
    if (!currentIntro) return;
    AudioManager2::Instance().StopBGM();
    ShowIntro(true);
    youtubeVideoPlayer->videoPlayer->link = currentIntro->url;
    youtubeVideoPlayer->startTime = currentIntro->startTime;
    youtubeVideoPlayer->endTime = currentIntro->endTime;
    youtubeVideoPlayer->Preload();
}

std::optional<GameIntroData> GameIntroController::FindUnwatchedIntro() const {
    if (!gameIntroDataConfig) return {};
    const auto& list = gameIntroDataConfig->listGameIntroData;
    const auto next = std::ranges::find_if(list, [](const auto& intro) { return !Store().IsWatched(intro); });
    return next == list.end() ? std::nullopt : std::optional(*next);
}

bool GameIntroController::IsPreloaded() {
    if (!currentIntro || !gameIntroContainer->IsActive() || youtubeVideoPlayer->IsPreloaded()) return true;
    if (!askedSince) askedSince = Time::RealNow();
    return youtubeVideoPlayer->isYoutubeLoadError || Time::RealNow() - *askedSince >= GameConstants::VIDEO_LOAD_WAIT;
}

void GameIntroController::PlayGameIntro() {
    if (!currentIntro) return;
    const bool isSkipped = !gameIntroContainer->IsActive();
    if (!isSkipped && !youtubeVideoPlayer->IsPreloaded()) return SkipGameIntro();
    if (!youtubeVideoPlayer->isYoutubeLoadError) Store().SetWatched(*currentIntro);
    if (isSkipped) return;
    youtubeVideoPlayer->Play();
    finishRoutine = StartRoutine(FinishGameIntro());
}

Routine GameIntroController::FinishGameIntro() {
    co_yield Seconds(youtubeVideoPlayer->GetLength());
    ShowIntro(false);
}

void GameIntroController::SkipGameIntro() {
    StopRoutine(finishRoutine);
    ShowIntro(false);
}

void GameIntroController::ShowIntro(bool isShown) {
    gameIntroContainer->SetActive(isShown);
    for (const auto& hidden : objectsDisableWhenPlay) hidden->SetActive(!isShown);
}

void GameIntroController::OnPause(bool paused) {
    if (finishRoutine.IsDone()) return;  // it doesn't play yet, or no more
    paused ? youtubeVideoPlayer->Pause() : youtubeVideoPlayer->Play();
}

DESCRIBE(GameIntroController, BASE(Component) FIELDS(gameIntroDataConfig, gameIntroContainer, youtubeVideoPlayer,
                                                     objectsDisableWhenPlay) HANDLERS(SkipGameIntro))

}  // namespace game
