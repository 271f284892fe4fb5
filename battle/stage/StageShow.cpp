#include "battle/stage/StageShow.h"

#include <utility>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/stage/InGameAnimationControl.h"
#include "battle/stage/StageVideos.h"
#include "common/WayOut.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/Dialog.h"
#include "ui/NoEarlyPress.h"

namespace game {

void StageShow::Begin(std::vector<Ref<Object>> list, Action next) {
    std::erase_if(list, [this](const auto& shown) { return IsOutOfPlace(shown); });
    for (auto& each : std::exchange(appended_, {})) list.push_back(std::move(each));
    std::erase_if(list, [this](const auto& shown) { return PlayerSaveData::heardTalk.contains(TalkOf(shown)); });
    if (list.empty()) return next();
    list_ = std::move(list);
    next_ = std::move(next);
    routine_ = play_.StartRoutine(Run());
}

// On a chosen stage or with a chosen rival, others would say what the song has to tell. At its end, all speak to the
// heroine as the winner: who has sung against her is told nothing.
bool StageShow::IsOutOfPlace(const Ref<Object>& shown) const {
    const bool isByOthers = play_.isUseCustomMap || play_.isNewOpponent;
    const bool isHeroineBeaten = play_.HasEnded() && LevelController::ins->isSwapCharacter;
    return !TalkOf(shown).empty() && (isByOthers || isHeroineBeaten);
}

std::string StageShow::TalkOf(const Ref<Object>& shown) const {
    const auto dialog = shown ? shown->Get<Dialog>() : nullptr;
    return dialog ? play_.songID + " " + dialog->dialogTextId : "";
}

Routine StageShow::Run() {
    const Ref<MapData>& stage = play_.mapData;  // none yet, where a mode begins with a show
    play_.gameUI->StartAnimation();
    HeedEarlyPresses();
    if (play_.HasEnded()) {
        if (AdsManager::ins) AdsManager::ins->showBannerView(false);
        AudioManager2::Instance().PlayBGMusicTemp(stage->backgroundMusicEnd, true);
        co_yield Seconds(GameConstants::LOADING_ANIM_TIME);
    } else if (stage && stage->backgroundMusicStart) {
        AudioManager2::Instance().PlayBGMusicTemp(stage->backgroundMusicStart, true);
    }
    co_yield ShowList();
    Finish();
}

// Nobody taps notes before a song: who goes through its talk as fast as they can is heard from the first press on.
void StageShow::HeedEarlyPresses() {
    std::vector<Ref<Object>> pressed = list_;
    pressed.push_back(play_.gameUI->gButtonSkip);
    for (const auto& each : pressed) {
        const auto guard = each ? each->Get<NoEarlyPress>() : nullptr;
        if (guard) guard->SetEnabled(play_.HasEnded());
    }
}

Routine StageShow::ShowList() {
    const std::vector<Ref<Object>> list = list_;
    for (const auto& each : list) co_yield Show(each);
}

Routine StageShow::Show(Ref<Object> shown) {
    if (!shown || std::exchange(shown->GetOrAdd<InGameAnimationControl>().isPlayed, true)) co_return;
    if (const auto animator = shown->Get<Animator>()) {
        shown->SetActive(true);
        const auto& controller = animator->controller;
        const bool isMoving = controller && !controller->clips.empty() && animator->StateSpeed() > 0;
        if (isMoving) co_yield Seconds(controller->clips[0]->length / animator->StateSpeed());
    } else if (auto dialog = shown->Get<Dialog>()) {
        dialog->Load("maps/" + play_.songID + "Dialogue", {});
        co_yield Until([shown] { return !shown || !shown->IsActive(); });
    } else if (const Ref<YoutubeVideoPlayer> stream = shown->Get<YoutubeVideoPlayer>()) {
        shown->SetActive(true);
        co_yield PreloadVideo(stream);
        if (stream && stream->IsPreloaded()) {
            stream->Play();
            co_yield Seconds(stream->GetLength());
        }
        if (stream) stream->Pause();
    } else if (auto video = shown->Get<VideoPlayer>()) {
        video->targetCamera = play_.mainCamera;
        shown->SetActive(true);
        video->Play();
        co_yield Seconds(static_cast<float>(video->Length()) + 1);
    } else {
        Log::Error("Co animation null hoac khong hop le");
        co_return;
    }
    if (shown) shown->SetActive(false);
}

// The bars come back only for a play that goes on.
void StageShow::Finish() {
    if (IsLeaving()) return;  // the player has left meanwhile
    for (const auto& each : list_) {
        if (const std::string talk = TalkOf(each); !talk.empty()) PlayerSaveData::heardTalk.insert(talk);
    }
    play_.mainCamera->FocusCharacter(nullptr);  // it showed whoever spoke last
    play_.HasEnded() ? play_.gameUI->HideSkipButton() : play_.gameUI->EndAnimation();
    if (const Action next = std::exchange(next_, {})) next();
}

// --- Skipping

void StageShow::Skip() {
    if (IsOver()) return;
    for (const auto& each : list_) {
        if (!each) continue;
        auto& control = each->GetOrAdd<InGameAnimationControl>();
        if (!control.isPlayed && !control.canIgnore) break;
        control.isPlayed = true;
    }
    play_.StopRoutine(routine_);
    routine_ = play_.StartRoutine(RunRest());
}

// What was skipped disappears, the one that was just shown included.
Routine StageShow::RunRest() {
    for (const auto& each : list_) {
        const auto control = each ? each->Get<InGameAnimationControl>() : nullptr;
        if (control && control->isPlayed) each->SetActive(false);
    }
    co_yield ShowList();
    Finish();
}

void StageShow::SkipAll() {
    if (IsOver()) return;
    play_.StopRoutine(routine_);
    for (const auto& each : list_) {
        if (each) each->SetActive(false);
    }
    Finish();
}

}  // namespace game
