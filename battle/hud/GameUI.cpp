/*
 * Switches the parts around the play on and off as it moves from the count-in through pauses and
 * stage animations to its end. StartAnimation clears the screen and EndAnimation restores it
 * through ApplySetting, which follows the player's settings. A loss leads to the game-over panel
 * or a revival offer, and from there to a revival, a replay or home. Many of the handlers use
 * GameController::THIS and LevelController::ins unchecked, so they may be called only while a play
 * exists.
 */
#include "battle/hud/GameUI.h"

#include "battle/GameController.h"
#include "battle/UpperRooms.h"
#include "battle/hud/GameOverController.h"
#include "battle/hud/MusicTimeBar.h"
#include "battle/hud/ReplayGame.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/AlphaLoading.h"
#include "ui/CommonPopup.h"

namespace game {
namespace {

constexpr float fadeTime = 0.5f;  // of the loading overlay after an advert, and of the tap areas that come in
constexpr Vector3 outOfSight{999, 999, 999};

// A reference that is not set is skipped, so a scene can do without some of these parts.
void Show(const Ref<Object>& object, bool shown) {
    if (object) object->SetActive(shown);
}
void Hide(const std::vector<Ref<Object>>& objects) {
    for (const auto& each : objects) Show(each, false);
}

// Hidden ones included.
void ShowGun(bool shown) {
    if (auto gun = Scenes::Find<IGun>(Search::IncludeInactive)) gun->SetShown(shown);
}

// A longer name would make the score beside it smaller, too.
std::string Shortened(const std::string& name, int letters) {
    // What stays in rest is the part that does not fit. With 6 letters, "Round we go" leaves "we
    // go", and the kept "Round " is trimmed to give "Round…". A name that just fits leaves nothing
    // and is returned whole.
    std::string_view rest = name;
    while (letters-- > 0 && !rest.empty()) TakeCharacter(rest);
    return rest.empty() ? name : std::string(Trimmed(name.substr(0, name.size() - rest.size()))) + "…";
}

// Lets a hidden tap area come in from this height.
void BringIn(const Ref<Object>& tapArea, float fromY) {
    // An area already in view is left where it is, or it would jump back to its starting height.
    if (!tapArea || tapArea->IsActive()) return;
    tapArea->position.y = fromY;
    tapArea->SetActive(true);
}

}  // namespace

void GameUI::OnCreate() { ApplyHudVisibility(); }

// --- While the song plays

void GameUI::ApplySetting() {
    ApplyHudVisibility();
    if (auto counter = Scenes::Find<IFpsCounter>(Search::IncludeInactive)) {
        counter->ShowFPS(SettingController::IsShowFPSStatus());
    }
}

void GameUI::ApplyHudVisibility() {
    // Can be null, as when OnCreate runs without a play; the settings alone decide then.
    const GameController* play = GameController::THIS.Get();
    const bool isHudShown = SettingController::IsShowHUD();
    const bool isTimeShown = SettingController::IsShowSongLengthStatus() && !(play && play->IsLesson());
    for (const auto& each : listStartGame) {
        // Only the two bars depend on a setting. The rest of the list is switched on here, so a
        // call during a stage animation would bring it back too early.
        const bool isHidden = (each->Get<MusicTimeBar>() && !isTimeShown) || (each->Get<HealthBar>() && !isHudShown);
        each->SetActive(!isHidden);
    }
    Show(header, isHudShown);
    Show(buttonPause, !PlayerSaveData::isTutorialPlay);
    textInfo->object().SetActive(isHudShown && !(play && play->isTwoBopsterMode));
}

void GameUI::UpdateScoreInfo() {
    const LevelController& level = *LevelController::ins;
    const GameController& play = *GameController::THIS;
    const auto song = level.GetCurrentSong();
    const char* separator = TraitsOf(level.gameMode).isLandscape ? " | " : "\n";
    const bool addsUp = level.IsStoryMode() || level.gameMode == GameMode::Food;  // a meal has several songs
    // With 12000 from earlier songs and 3000 in this one, the line shows 15000.
    const int score = addsUp ? level.currentScore + play.score : play.score;
    // The order of these arguments fixes the numbers in the format lines, from {0} for the score
    // to {6} for the separator. A line may leave some out, as the one for bot play does, but a new
    // argument belongs at the end.
    FormatInto(textInfo->text, InfoText(), StringUtil::FormatGroupedNumber(score), play.missCount,
               StringUtil::FormatNumber(play.GetAccuracy(), "0.##"), Shortened(song->singer, 14),
               Shortened(song->songName, 22), StringUtil::FormatNumber(play.GetSpeedRate(), "0.#"), separator);
}

// This runs at every hit, so the translation is looked up only when it can be another one.
const std::string& GameUI::InfoText() {
    // Static because the cache below keeps the address of the line it translated; a local string
    // would be gone after the call.
    static const std::string botInfoLine = "BOT PLAY\n{3} | {4} | Speed:x{5:0.#}";
    static const std::string storyInfoLine =
        "{3} | {4} | Speed: x{5:0.#}{6}Story so far: {0} | Misses: {1} | Accuracy: {2}%";
    const LevelController& level = *LevelController::ins;
    const std::string& english = level.isBotPlay ? botInfoLine : level.IsStoryMode() ? storyInfoLine : infoLine;
    const int language = SettingController::CurrentLanguage();
    // Comparing the language and the address is enough to notice a switch between bot, story and
    // other play, without comparing text at every hit.
    if (infoFormat_.language != language || infoFormat_.english != &english) {
        infoFormat_ = {language, &english, Translated(english)};
    }
    return infoFormat_.text;
}

void GameUI::OnPauseButtonClick(Object* pauseScreen) {
    GameController& play = *GameController::THIS;
    if (play.HasEnded()) return;
    pauseScreen->SetActive(true);
    play.PauseGame();
    AdsManager::ins->showBannerView(false);
    // Stops everything that runs on scaled time. Both ways out of the pause screen must set the
    // scale again before they go on.
    Time::SetScale(0);
}

// Who comes back from another application finds the pause screen, and not a play that has gone on. An advert takes the
// game to the background, too, and leads on by itself.
void GameUI::OnPause(bool paused) {
    const GameController* play = GameController::THIS.Get();
    const bool isRunning = play && (play->isPreparing() || play->isPlaying());
    const bool isLeft = paused && !(AdsManager::ins && AdsManager::ins->IsShowing());
    // Goes through the button's own click, so it does the same as a tap. While the button is
    // hidden, as in a tutorial, leaving the application opens no pause screen.
    if (isLeft && isRunning && buttonPause && buttonPause->IsActive()) buttonPause->Get<Button>()->Click();
}

void GameUI::OnPauseScreenPlayButtonClick(Object* pauseScreen) {
    GameController::THIS->ResetTimeScale();
    pauseScreen->SetActive(false);
    // The skip button serves as the sign that the stage shows something: StartAnimation brings it
    // up, EndAnimation takes it away.
    const bool isStageShowing = gButtonSkip && gButtonSkip->IsActive();
    if (!isStageShowing) ApplySetting();  // else the bars come back after it, as they are wanted now
    // The play goes on only after the advert. It may be gone by then, so the reference is tested
    // when the callback runs.
    AdsManager::ShowThen(true, [play = GameController::THIS] {
        if (play) play->ResumeGame();
    });
    AdsManager::ins->hideBannerView(false);
}

void GameUI::OnPauseScreenExitButtonClick() {
    // The scale is global, and the pause set it to 0; the next scene would stand still without
    // this.
    Time::SetScale(1);
    GameController::THIS->GoToHome();
    LevelController::ins->ResetCustomSong();
}

// --- Before and after it

void GameUI::StartAnimation() {
    const GameController& play = *GameController::THIS;
    Show(gButtonSkip, true);
    ShowSkipTutorial(false);  // one of them is enough
    Hide(listStartGame);
    if (play.HasEnded()) Show(buttonPause, false);
    Show(play.tTapArea, false);
    Show(play.tTapArea2, false);
    // The video is moved away and not switched off, so its object stays active until EndAnimation
    // puts it back.
    if (play.mapData && play.mapData->videoPlayer) play.mapData->videoPlayer->object().SetWorldPosition(outOfSight);
    ShowGun(false);
}

void GameUI::EndAnimation() {
    GameController& play = *GameController::THIS;
    HideSkipButton();
    ShowSkipTutorial(play.IsLesson());
    ApplySetting();
    // The areas are placed at -10 and 10 first, so that UpdateTapAreaPosition has a way to move
    // them from there.
    BringIn(play.tTapArea, -10);
    BringIn(play.tTapArea2, 10);
    play.UpdateTapAreaPosition(fadeTime);
    if (play.mapData && play.mapData->videoPlayer) play.mapData->ResetVideoPlayerPositionToDefault();
    ShowGun(true);
    AdsManager::ins->hideBannerView(false);
}

void GameUI::HideSkipButton() { Show(gButtonSkip, false); }
void GameUI::ShowSkipTutorial(bool shown) { Show(gButtonSkipTutorial, shown); }
void GameUI::OnButtonSkipClick() { GameController::THIS->SkipAnimation(); }
void GameUI::OnButtonSkipTutorialClick() { GameController::THIS->NextLevel(); }

void GameUI::StartGameCount(float wait) {
    // A count still running is stopped, or two would switch the same pictures and play their
    // sounds over each other.
    StopRoutine(countDown_);
    countDown_ = StartRoutine(CountDown(wait));
}

Routine GameUI::CountDown(float wait) {
    if (wait > 0) co_yield Seconds(wait);
    gStartGameCountDown->SetActive(true);
    // After a wait of 1 second, 3 appears at 1, 2 at 1.5, 1 at 2 and "go" at 2.5; all is hidden at
    // 3.
    for (int step = 3; step >= 0; --step) {
        ShowCountDownStep(step);
        co_yield Seconds(0.5f);
    }
    gStartGameCountDown->SetActive(false);
}

void GameUI::ShowCountDownStep(int step) {
    for (int i = 0; i < std::ssize(listCountDown); ++i)
        listCountDown[static_cast<std::size_t>(i)]->SetActive(i == step);
    // Step 0 takes the sound "intro4", so the order heard is intro3, intro2, intro1, intro4.
    AudioManager2::Instance().PlaySFX(Format("intro{0}", step > 0 ? step : 4));
}

// --- At its end

void GameUI::ShowGameOverScreen(Animator* animator) {
    GameController& play = *GameController::THIS;
    // Without a panel there is nothing to close, so the step that GameOverController::Close would
    // take comes at once.
    if (!gGameOver) return play.CheckAndShowRevivalPopup();
    auto& panel = *gGameOver->Get<GameOverController>();
    if (animator) {
        panel.animator = animator;
        animator->object().SetActive(true);
    } else if (const auto& player = play.mapData->myPlayer) {
        // Must be set before the panel is switched on below, because its OnEnable starts the glide
        // from this place.
        panel.charPosStart = player->object().WorldPosition();
    }
    HideRevivalOffers();
    gGameOver->SetActive(true);
    for (const auto& each : listStartGame) {
        // The info text is part of the list but stays as it is, so the score can still be read
        // beside the panel.
        if (each != &textInfo->object()) Show(each, false);
    }
    Show(buttonPause, false);
    ShowGun(false);
}

void GameUI::HideRevivalOffers() {
    Show(gReplayAutoScreen, false);
    Show(gReplayScreen, false);
}

void GameUI::OnBtnHomeClick() {
    ConfirmGameOver();
    GameController::THIS->GoToHome();
}

void GameUI::OnBtnReplayClick() {
    ConfirmGameOver();
    GameController::THIS->ReplayLevel();
}

void GameUI::ConfirmGameOver() {
    // Once the scene is being left, a further tap neither repeats the sound nor sends the trigger
    // again.
    if (IsLeaving()) return;
    AudioManager2::Instance().PlaySFX("gameOverEnd");
    const auto& animator = gGameOver->Get<GameOverController>()->animator;
    if (animator) animator->SetTrigger("Confirm");
}

// New players, and those who have lost at once, get an offer with a free revival. The others have lost when there is no
// advert for one.
void GameUI::ShowReplayScreen() {
    if (IsLeaving()) return;
    if (ReplayGame::IsFree()) {
        gReplayScreen->SetActive(true);
        PlayerSaveData::isFreeReplayShown = true;  // the screen has looked at it by now
        return;
    }
    // The play is lost at once here, so no offer appears that could not be kept.
    if (!AdsManager::ins->IsRewardedInterstitialAdReady()) return GameController::THIS->gameOver();
    Show(GameConstants::REPLAY_DIALOG_TYPE == 0 ? gReplayAutoScreen : gReplayScreen, true);
}

// The three callbacks stand for a reward earned, no advert to show, and an advert that brought no
// reward. The second only tells the player and leaves the offer open for another try; the third
// ends the play. They run later, when this object or the play may be gone, so both are held by
// references that are tested first.
void GameUI::ShowAdsRewardToRevival() {
    AdsManager::ins->ShowRewardedAd(
        [ui = Ref(this)] {
            if (ui) ui->OnRewardedRevival();
        },
        [] {
            if (CommonPopup::ins) {
                CommonPopup::ins->Show(
                    Translated("Error"), Translated("No ads or network is not available, please try again later"),
                    Translated("OK"), [] { CommonPopup::ins->Hide(); }, true);
            }
            AlphaLoading::Instance().EndLoading(fadeTime);
        },
        [play = GameController::THIS] {
            if (play) play->gameOver();
            AlphaLoading::Instance().EndLoading(fadeTime);
        },
        true);
}

void GameUI::OnRewardedRevival() {
    // Both offers are hidden, whichever was open, before the play takes over again.
    HideRevivalOffers();
    GameController::THIS->Revival(false);
    AlphaLoading::Instance().EndLoading(fadeTime);
    AudioManager2::Instance().StopBGM();
}

void GameUI::OnRevivalRefused() { GameController::THIS->gameOver(); }

// Clears the same parts as StartAnimation, but takes the skip button away where that one brings it
// up.
void GameUI::ShowResultScreen() {
    const GameController& play = *GameController::THIS;
    Show(gGameResult, true);
    HideSkipButton();
    Hide(listStartGame);
    Show(play.tTapArea, false);
    Show(play.tTapArea2, false);
    ShowGun(false);
}

void GameUI::ShowWeekClearScreen() {
    Show(gWeekClear, true);
    Show(gGameResult, false);
    // Both callbacks are empty, so nothing here waits for the advert; the panels have changed
    // places before it comes.
    AdsManager::ins->ShowAdsAndLoading(false, {}, {});
}

DESCRIBE(GameUI, BASE(Component) FIELDS(listStartGame, header, textInfo, infoLine, buttonPause, gStartGameCountDown,
                                        listCountDown, gButtonSkip, gButtonSkipTutorial, gGameOver, gReplayScreen,
                                        gReplayAutoScreen, gGameResult, gWeekClear)
                     HANDLERS(ApplySetting, OnPauseButtonClick, OnPauseScreenPlayButtonClick,
                              OnPauseScreenExitButtonClick, HideSkipButton, OnButtonSkipClick,
                              OnButtonSkipTutorialClick, OnBtnHomeClick, OnBtnReplayClick, ShowAdsRewardToRevival,
                              OnRewardedRevival, OnRevivalRefused, ShowResultScreen, ShowWeekClearScreen))

}  // namespace game
