#include <algorithm>
#include <utility>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/music/YoutubeVideoPlayer.h"
#include "battle/stage/InGameAnimationControl.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/services/Device.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/Dialog.h"

namespace game {
namespace {

bool IsReady(const YoutubeVideoPlayer& video) {
    return video.isYoutubeReadyToStart && video.isVideoPlayerSeekComplete && !video.isYoutubeLoadError;
}

// Ends when the video can start, or won't.
Routine PreloadVideo(Ref<YoutubeVideoPlayer> video) {
    video->Preload();
    const float end = Time::RealNow() + GameConstants::VIDEO_LOAD_WAIT;
    co_yield Until([=] { return !video || video->isYoutubeLoadError || IsReady(*video) || Time::RealNow() >= end; });
}

}  // namespace

// --- What a stage shows before and after the song

void GameController::StartIntroAnimations() {
    if (startAnimations.empty()) startAnimations = mapData->listStartAnimation;
    if (GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY == 0 && !LevelController::ins->IsStoryMode()) ClearMapAnimations();
    LeaveOutNeedlessTalk(startAnimations);
    if (startAnimations.empty()) return;
    ShowAnimations(startAnimations, [this] { OnStartAnimationsDone(); }, PlayStartAnimationsRoutine());
}

// Who plays a song again has heard what is said there. At its end, all speak to the heroine as the winner: who has sung
// against her is told nothing.
void GameController::LeaveOutNeedlessTalk(std::vector<Ref<Object>>& list) const {
    const bool isHeroineBeaten = HasEnded() && LevelController::ins->isSwapCharacter;
    std::erase_if(list, [&](const auto& shown) {
        const std::string talk = TalkOf(shown);
        return !talk.empty() && (isHeroineBeaten || PlayerSaveData::heardTalk.contains(talk));
    });
}

std::string GameController::TalkOf(const Ref<Object>& shown) const {
    const auto* dialog = shown ? shown->Get<Dialog>() : nullptr;
    return dialog ? songID + " " + dialog->dialogTextId : "";
}

void GameController::ClearMapAnimations() {
    DestroyStartAnimations();
    for (auto* list : {&mapData->listStartAnimation, &mapData->listEndAnimation, &mapData->listLoseAnimation}) {
        list->clear();
    }
}

void GameController::DestroyStartAnimations() {
    for (const auto& each : std::exchange(startAnimations, {})) {
        if (each) each->Destroy();
    }
}

void GameController::OnStartAnimationsDone() {
    AudioManager2::Instance().StopBGM();
    isReadyToStart = true;
    mainCamera->ResetZoom();
    DestroyStartAnimations();
    if (!isGameStarted) startGame(1);
}

void GameController::ShowAnimations(const std::vector<Ref<Object>>& list, Action next, Routine sequence) {
    isReadyToStart = false;
    currentAnimationList = list;
    onSkipAnimation = std::move(next);
    animationRoutine = StartRoutine(std::move(sequence));
}

Routine GameController::PlayStartAnimationsRoutine() {
    gameUI->StartAnimation();
    if (mapData && mapData->backgroundMusicStart) {
        AudioManager2::Instance().PlayBGMusicTemp(mapData->backgroundMusicStart, true);
    }
    co_yield PlayAnimationList();
    FinishAnimations();
}

Routine GameController::EndAnimationSequence() {
    if (AdsManager::ins) AdsManager::ins->showBannerView(false);
    gameUI->StartAnimation();
    AudioManager2::Instance().PlayBGMusicTemp(mapData->backgroundMusicEnd, true);
    co_yield Seconds(GameConstants::LOADING_ANIM_TIME);
    co_yield PlayAnimationList();
    FinishAnimations();
}

Routine GameController::PlayAnimationList() {
    const std::vector<Ref<Object>> list = currentAnimationList;
    for (const auto& each : list) co_yield PlayAnimationObject(each);
}

// The bars come back only for a play that goes on.
void GameController::FinishAnimations() {
    if (IsLeaving()) return;  // the player has left meanwhile
    for (const auto& each : currentAnimationList) {
        if (const std::string talk = TalkOf(each); !talk.empty()) PlayerSaveData::heardTalk.insert(talk);
    }
    mainCamera->FocusCharacter(nullptr);  // it showed whoever spoke last
    HasEnded() ? gameUI->HideSkipButton() : gameUI->EndAnimation();
    if (const Action next = std::exchange(onSkipAnimation, {})) next();
}

void GameController::SkipAnimation() {
    if (animationRoutine.IsDone()) return;
    for (const auto& each : currentAnimationList) {
        if (!each) continue;
        auto& control = each->GetOrAdd<InGameAnimationControl>();
        if (!control.isPlayed && !control.canIgnore) break;
        control.isPlayed = true;
    }
    StopRoutine(animationRoutine);
    animationRoutine = StartRoutine(RemainingAnimationSequence());
}

// What was skipped disappears, the one that was just shown included.
Routine GameController::RemainingAnimationSequence() {
    for (const auto& each : currentAnimationList) {
        const auto* control = each ? each->Get<InGameAnimationControl>() : nullptr;
        if (control && control->isPlayed) each->SetActive(false);
    }
    co_yield PlayAnimationList();
    FinishAnimations();
}

void GameController::SkipAnimationOld() {
    if (animationRoutine.IsDone()) return;
    StopRoutine(animationRoutine);
    for (const auto& each : currentAnimationList) {
        if (each) each->SetActive(false);
    }
    FinishAnimations();
}

Routine GameController::PlayAnimationObject(Ref<Object> shown) {
    if (!shown || std::exchange(shown->GetOrAdd<InGameAnimationControl>().isPlayed, true)) co_return;
    if (const auto* animator = shown->Get<Animator>()) {
        shown->SetActive(true);
        const auto& controller = animator->controller;
        const bool isMoving = controller && !controller->clips.empty() && animator->StateSpeed() > 0;
        if (isMoving) co_yield Seconds(controller->clips[0]->length / animator->StateSpeed());
    } else if (auto* dialog = shown->Get<Dialog>()) {
        const bool isOtherStage = !customMapId.empty() && customMapId != "default-map";
        const std::string& id = isOtherStage && mapData->isAllowChangeCharacter ? customMapId : songID;
        dialog->Load("maps/" + id + "Dialogue", {});
        co_yield Until([shown] { return !shown || !shown->IsActive(); });
    } else if (auto* stream = shown->Get<YoutubeVideoPlayer>()) {
        playingVideo = stream;
        shown->SetActive(true);
        co_yield PreloadVideo(playingVideo);
        if (playingVideo && IsReady(*playingVideo)) {
            playingVideo->Play();
            co_yield Seconds(playingVideo->GetLength());
        }
        if (playingVideo) playingVideo->Pause();
        playingVideo = nullptr;
    } else if (auto* video = shown->Get<VideoPlayer>()) {
        video->targetCamera = mainCamera;
        shown->SetActive(true);
        video->Play();
        co_yield Seconds(static_cast<float>(video->Length()) + 1);
    } else {
        Log::Error("Co animation null hoac khong hop le");
        co_return;
    }
    if (shown) shown->SetActive(false);
}

// Loads the videos that decorate the stage, one at a time and unseen.
Routine GameController::PlayMapVideosRoutine() {
    if (!Device::HasNetwork()) co_return;
    const auto isShownByItself = [this](Object& video) {
        const auto isIn = [&](const std::vector<Ref<Object>>& list) { return std::ranges::count(list, &video) > 0; };
        return isIn(startAnimations) || isIn(mapData->listEndAnimation) || isIn(mapData->listLoseAnimation) ||
               (mapData->videoPlayer && &mapData->videoPlayer->object() == &video);
    };
    std::vector<Ref<YoutubeVideoPlayer>> videos;
    for (auto* each : mapData->object().GetAllInChildren<YoutubeVideoPlayer>(Search::IncludeInactive)) {
        if (!isShownByItself(each->object())) videos.push_back(each);
    }
    for (const auto& video : videos) {
        if (!video || video->isPlayed) continue;
        const Vector3 scale = video->object().scale;
        video->object().SetActive(true);
        video->object().scale = Vector3(0);
        co_yield PreloadVideo(video);
        if (!video) continue;
        video->object().SetActive(video->isPlayed);  // perhaps an event of the song has started it meanwhile
        video->object().scale = scale;
    }
}

}  // namespace game
