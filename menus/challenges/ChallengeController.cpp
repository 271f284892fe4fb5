#include "menus/challenges/ChallengeController.h"

#include <algorithm>

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"
#include "meta/DataTransaction.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

using ItemPosition = ChallengeItemController::ItemPosition;

ItemPosition PositionOf(std::size_t index, std::size_t count) {
    if (count == 1) return ItemPosition::Alone;
    return index == 0 ? ItemPosition::Left : index == count - 1 ? ItemPosition::Right : ItemPosition::Center;
}

// Without those that it follows itself: they would never end.
std::vector<Shared<BaseChallenge>> NextOf(const BaseChallenge& challenge,
                                          const std::vector<Shared<BaseChallenge>>& above) {
    std::vector<Shared<BaseChallenge>> next = challenge.NextChallenges();
    std::erase_if(next, [&](const Shared<BaseChallenge>& each) {
        const bool isCycle = std::ranges::find(above, each) != above.end();
        if (isCycle) Log::Error("The challenge {0} follows itself, by way of {1}", each->id, challenge.id);
        return isCycle;
    });
    return next;
}

}  // namespace

void ChallengeController::Show() {
    if (object().IsActive()) return BuildRoadMap();
    object().SetActive(true);
}

void ChallengeController::Hide() {
    if (GameConstants::MODE_SELECT_VARIANT >= 1) return object().SetActive(false);
    OfScene().LoadScene(sceneNames().SCENE_MODE_SELECT);
}

void ChallengeController::OnBack() {
    OpenWith(sceneNames().SCENE_MODE_SELECT, "");
    OfScene().LoadScene(sceneNames().SCENE_MODE_SELECT);
}

// The mode comes first: without it, the songs for free play only can't be found.
void ChallengeController::OnEnable() {
    LevelController::ins->SetGameMode(GameMode::Challenge);
    BuildRoadMap();
}

void ChallengeController::OnStart() {
    SceneController::OnStart();
    SceneLoading::Instance().EndLoading();
}

// --- The map

void ChallengeController::BuildRoadMap() {
    rootContainer->DestroyChildrenNow();
    places_ = passed_ = 0;
    hasArrived_ = false;
    const Shared<BaseChallenge>& start = challengeRoadMap->start;
    if (!start) return;
    start->CanPlay = true;
    BuildBranch(*rootContainer, {start}, {});
    if (txtPassed) txtPassed->text = Format("{0}/{1}", passed_, places_);
    if (arrival) arrival->SetActive(hasArrived_);
    ShowPlayer();
}

void ChallengeController::BuildBranch(Object& parent, const Challenges& challenges, Challenges above) {
    if (challenges.empty()) return;
    Object& row = challenges.size() == 1 ? parent : Instantiate(*forkChallengeTemplate, &parent);
    for (std::size_t i = 0; i < challenges.size(); ++i) {
        const BaseChallenge& challenge = *challenges[i];
        Object& place = CreateItem(row, challenges[i], PositionOf(i, challenges.size())).object();
        above.push_back(challenges[i]);
        const Challenges next = NextOf(challenge, above);
        for (const auto& each : next) each->CanPlay = challenge.LeadsOn();
        BuildBranch(place, next, above);
        above.pop_back();
    }
}

ChallengeItemController& ChallengeController::CreateItem(Object& parent, const Shared<BaseChallenge>& challenge,
                                                         ItemPosition position) {
    auto& item = Instantiate(*singleChallengeTemplate, &parent);
    item.Show(challenge, position, challengeAchievementDetail);
    item.OnChallengeItemClickedEvent.Add(*this, &ChallengeController::SaveScrollValue);
    if (challenge == DataTransaction::Instance().PlayingChallenge) played_ = item;
    const bool isPassed = challenge->IsGotOver();
    ++places_;
    passed_ += isPassed;
    hasArrived_ |= isPassed && !challenge->HasNextChallenge();
    return item;
}

// --- Where the player is on it

// On the way that was played last, or on the first one with something left to do.
void ChallengeController::ShowPlayer() {
    const Object& from = played_ ? played_->object() : *rootContainer;
    const auto places = from.GetAllInChildren<ChallengeItemController>();
    const auto next = std::ranges::find_if(places, &ChallengeItemController::IsNext);
    here_ = next != places.end() ? *next : played_ ? played_.Get() : places.back();
    here_->player->SetActive(true);
}

void ChallengeController::OnFrame() {
    if (!Input::Touches().empty()) Tweens::Kill(scrollContainer);  // the finger leads
    if (std::exchange(scrollRestored_, true)) return;
    Canvas::UpdateAll();
    if (played_) {
        StartRoutine(ComeBack());
    } else if (passed_ > 0) {  // who begins sees the beginning
        scrollContainer->position.y = ScrollValueOf(*here_);
    }
}

// To where the play was chosen, and on to the place that it has opened, or to the end of the map.
Routine ChallengeController::ComeBack() {
    DataTransaction& last = DataTransaction::Instance();
    const bool isWayNew = here_ != played_ && !std::exchange(last.IsWayOnKnown, true);
    const Vector3 end = here_->player->position;
    if (isWayNew) here_->player->SetWorldPosition(played_->player->WorldPosition());
    co_yield ScrollTo(last.VerticalMapScrollValue);
    const BaseChallenge& played = played_->Challenge();
    if (played.IsGotOver() && !played.HasNextChallenge()) ScrollTo(0);
    if (here_ == played_) co_return;
    ScrollTo(ScrollValueOf(*here_));
    if (!isWayNew) co_return;
    AudioManager2::Instance().PlaySFX("weekOpens");
    MoveTo(here_->player, end, 1);
}

Tween ChallengeController::ScrollTo(float value) const {
    return {scrollContainer, &ScrollArea::position, &Vector2::y, value, 1};
}

// With the place in the middle, as far as the ends of the map allow.
float ChallengeController::ScrollValueOf(const ChallengeItemController& item) const {
    const float now = scrollContainer->position.y;
    scrollContainer->CenterOn(*item.challengeAchievementContainer);
    Canvas::UpdateAll();
    return std::exchange(scrollContainer->position.y, now);
}

void ChallengeController::SaveScrollValue() {
    DataTransaction::Instance().VerticalMapScrollValue = scrollContainer->position.y;
}

DESCRIBE(ChallengeController,
         BASE(SceneController) FIELDS(challengeRoadMap, rootContainer, singleChallengeTemplate, forkChallengeTemplate,
                                      challengeAchievementDetail, scrollContainer, txtPassed, arrival)
             HANDLERS(Show, Hide, OnBack))

}  // namespace game
