#pragma once

#include "engine/interface/Button.h"
#include "engine/interface/Text.h"
#include "ui/Popup.h"

namespace game {

// Asks now and then whether the player likes the game, and whoever does for a rating in the store. Never again after
// that, at most once a run, and not where there is no store.
class RatePopup : public Popup {
public:
    // Keys of assets/TextTranslator.json, which has kinder words for them
    static constexpr std::string_view enjoy = "Bạn yêu quí có thích trò chơi này hay cần thêm bài hát không?";
    static constexpr std::string_view like = "Hãy bình luận trên trang ứng dụng giúp mình nhé?";
    static constexpr std::string_view dont_like = "Méo thích thì thôi :))";

    Ref<Text> status;  // the question
    Ref<Button> btnYes, btnNo;

    void RandomShow();  // one time in three

    // --- The questions
    void ShowLikeQuestion();
    void ShowLike();
    void showUnlike();

    // --- The answers
    void RateNow();
    void RemindLater();
    void NotRate();

protected:
    void OnCreate() override { ShowLikeQuestion(); }
    void OnStart() override;

private:
    using Answer = void (RatePopup::*)();

    Routine AskInTurn();
    void Ask(std::string_view question, std::string_view yes, Answer onYes, std::string_view no, Answer onNo);
    void Answered();

    bool isAsking_ = false;
};

}  // namespace game
