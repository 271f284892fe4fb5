#include "menus/home/RatePopup.h"

#include "content/GameStatic.h"
#include "content/profile/PlayerSaveData.h"
#include "core/CommonUtils.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "menus/home/PopupQueue.h"

namespace game {
namespace {

constexpr std::string_view ratedKey = "Rated";

}  // namespace

void RatePopup::OnStart() {
    if (GameConstants::STORE_LINK.empty()) return;
    if (!std::exchange(PlayerSaveData::isRatingAskedFor, true)) PopupQueue::Join(PopupTurn::Rating, AskInTurn());
}

Routine RatePopup::AskInTurn() {
    RandomShow();
    co_yield Until([this] { return !isAsking_; });
}

void RatePopup::RandomShow() {
    const bool isRated = Preferences::GetInt(ratedKey) == 1;
    Log::Info(" Is rate {0}", isRated ? "True" : "False");
    if (isRated || Random::Range(0, 3) != 0) return;
    ShowLikeQuestion();
    showPopup();
    isAsking_ = true;
}

// --- The questions

void RatePopup::ShowLikeQuestion() { Ask(enjoy, "Có chứ <3", &RatePopup::ShowLike, "Ghét vãi", &RatePopup::NotRate); }
void RatePopup::ShowLike() {
    Ask(like, "Ngay và luôn", &RatePopup::RateNow, "Biến !!!", &RatePopup::RemindLater);
    ReShow();
}
void RatePopup::showUnlike() {
    Ask(dont_like, "Ok, sure", &RatePopup::RateNow, "No, thanks", &RatePopup::RemindLater);
    ReShow();
}

void RatePopup::Ask(std::string_view question, std::string_view yes, Answer onYes, std::string_view no, Answer onNo) {
    const auto set = [this](Button& button, std::string_view label, Answer answer) {
        CommonUtils::ClearButtonListeners(button);
        button.object().GetInChildren<Text>(Search::IncludeInactive)->text = Translated(label);
        button.onClick.Add(*this, answer);
    };
    set(*btnYes, yes, onYes);
    set(*btnNo, no, onNo);
    status->text = Translated(question);
}

// --- The answers

void RatePopup::RateNow() {
    Answered();
    GameStatic::openStore();
    Preferences::SetInt(ratedKey, 1);
}
void RatePopup::RemindLater() { Answered(); }
void RatePopup::NotRate() { Answered(); }

void RatePopup::Answered() {
    hidePopup();
    isAsking_ = false;
}

DESCRIBE(RatePopup, BASE(Popup) FIELDS(status, btnYes, btnNo)
                        HANDLERS(RandomShow, ShowLikeQuestion, ShowLike, showUnlike, RateNow, RemindLater, NotRate))

}  // namespace game
