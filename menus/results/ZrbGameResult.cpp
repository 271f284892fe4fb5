#include "menus/results/ZrbGameResult.h"

#include <vector>

#include "common/AdvertOffers.h"
#include "common/SongUnlocks.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "menus/home/NoticeNewVersionController.h"
#include "menus/results/ResultTexts.h"
#include "menus/songs/SongUI.h"
#include "meta/DataTransaction.h"
#include "meta/SongPlayRecord.h"
#include "meta/StoryScore.h"
#include "online/AppOpenAdsManager.h"
#include "ui/BackKey.h"

namespace game {
namespace {

constexpr int lowestTopPercent = 90;  // a play below that is spared the comparison with others

std::string Judgements(const DataTransaction& play) {
    return Format(Translated("\n<color=#43FFED>Sick:{0}</color> - <color=#44FF46>Good:{1}</color> - Bad:{2} - "
                             "<color=#B3B3B3>Shit:{3}</color> - <color=#FF5F5F>Misses:{4}</color> - Accuracy:{5}%"),
                  play.perfectCount, play.goodCount, play.coolCount, play.badCount, play.missCount,
                  StringUtil::FormatNumber(play.gameAccuracy, "0.##"));
}

std::string Scores(const DataTransaction& play) {
    const LevelController& level = *LevelController::ins;
    const int score = play.matchRecorder ? play.matchRecorder->score : 0;  // nothing when the scene was opened alone
    const std::string song = ResultTexts::Score(score, level.GetSongHighScore(score, level.GetCurrentSong()->id));
    if (!level.IsStoryMode()) return song;
    return song + ResultTexts::StoryScore(level.currentScore, level.GetHighScore(level.currentScore, "mode-story"));
}

bool IsUnlocked(const Song& song) { return SongUnlocks::IsOpen(LevelController::ins->gameMode, song); }

// A song that has come out anew elsewhere is offered there first.
void UnlessNewVersion(Shared<Song> song, Action then) {
    if (!NoticeNewVersionController::ins) return then();
    NoticeNewVersionController::ins->CheckAndShowNewGameVersionPopup(std::move(song),
                                                                     GameConstants::NEW_VERSION_GAME_URL, then);
}

GameResultSceneController& Scene() { return *GameResultSceneController::ins; }

// Nobody pays for a song whose download is given up, or fails.
void OnceStageIsThere(Shared<Song> song, std::function<void(Shared<WayOut>)> pay) {
    UnlessNewVersion(song, [=] { Scene().PrepareSong(song, LevelController::ins->gameDifficultMode, pay); });
}

}  // namespace

void ZrbGameResult::OnEnable() {
    if (!isAnimDone) StartRoutine(RevealResult());
}

void ZrbGameResult::OnStart() {
    const LevelController& level = *LevelController::ins;
    const Shared<Song> firstOfWeek = level.GetWeekSong(level.GetCurrentSong()->week).front();
    if (banner) {
        banner->id = "result-" + firstOfWeek->singer;
        banner->object().SetActive(true);
    }
    if (firstOfWeek->id != Song::TutorialId) Application::AskForReview();
    AppOpenAdsManager::Instance().lastTimeShowAppOpenAd = Time::RealNow();
    SetupButtons();
    if (RemoteConfig::ins) RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &ZrbGameResult::SetupButtons);
    PostStoryScore();
}

// --- What it tells

Routine ZrbGameResult::RevealResult() {
    // All of it is written now: a press on a button may already prepare the next play while it is told.
    const DataTransaction& play = DataTransaction::Instance();
    const LevelController& level = *LevelController::ins;
    const Shared<Song> song = level.GetCurrentSong();
    std::vector<std::string> lines = {
        Format("{0} - {1} - {2}", song->singer, song->songName, ResultTexts::Difficulty()), Scores(play),
        Judgements(play)};
    if (!level.CountsForAchievements()) {
        lines.push_back(Translated("\n<color=#4BCEFF>Doesn't count for achievements</color>"));
    } else if (play.topPercent <= lowestTopPercent) {
        lines.push_back(Format(Translated("\n<color=#4BCEFF>Top {0}% player</color>"), play.topPercent));
    }
    ShowOutcome(play.IsWin());
    if (coinRewardInfo) coinRewardInfo->SetInfo(play.coinBonus);
    txtResult->text.clear();
    co_yield RealSeconds(1);
    for (const std::string& line : lines) {
        AudioManager2::Instance().PlaySFX("confirmMenu");
        txtResult->text += line;
        if (&line == &lines.back()) ShowRecommendedSongs(*song);
        co_yield RealSeconds(1);
    }
    isAnimDone = true;
}

void ZrbGameResult::ShowOutcome(bool isWin) {
    gameResultText->text = isWin ? Format("<color=#FBEF73>{0}</color>", Translated("VICTORY"))
                                 : Format("<color=#FF1300>{0}</color>", Translated("LOSE"));
    gameResultText->font = TextTranslator::Instance().GetFontByCurrentLanguage(gameResultText->font);
    gWin->SetActive(isWin);
    gLose->SetActive(!isWin);
}

void ZrbGameResult::ShowRecommendedSongs(const Song& played) {
    const LevelController& level = *LevelController::ins;
    if (isRecommendShown_ || GameConstants::RECOMMEND_SONGS_ON_RESULT < 1 || !level.CanShowListSongRecommend()) return;
    isRecommendShown_ = true;
    const GameMode mode = TraitsOf(level.gameMode).Listed();
    const Shared<Template>& ofMode = mode == GameMode::FreePlayShottingGame ? shootingSongPrefab
                                     : mode == GameMode::FreePlayLandscape  ? landscapeSongPrefab
                                                                            : songPrefab;
    const Shared<Template>& row = ofMode ? ofMode : songPrefab;
    if (!row) return;
    for (const Shared<Song>& song : level.GetListSongRecommend(played)) {
        SongUI& suggestion = *Instantiate(row->Root(), container.Get()).Get<SongUI>();
        suggestion.gameMode = mode;
        suggestion.SetSong("", song, nullptr);
        suggestion.onBought = [this] { SetupButtons(); };  // it may be the next one
    }
}

// --- What it offers

// In the story, the way leads on after a victory, and only then. Elsewhere every song can be played again or left, and
// a locked one has its price on the button. Own music has none, whatever song has lent its notes.
void ZrbGameResult::SetupButtons() {
    const LevelController& level = *LevelController::ins;
    const GameMode mode = level.gameMode;
    const bool isWin = DataTransaction::Instance().IsWin(), isFreePlay = TraitsOf(mode).isFreePlay;
    const Shared<Song> song = level.GetCurrentSong(), next = level.GetNextSong();

    const bool isLocked = isFreePlay && !level.customAudioClip && !IsUnlocked(*song);
    btnHome->SetActive(isFreePlay || !isWin);
    btnReplay->SetActive(!isLocked && (isFreePlay || !isWin));
    btnUnlockAndReplay->SetActive(isLocked);
    if (isLocked) txtNumAdsRemainCurrentSong->text = Format("x{0}", SongUnlocks::AdvertsRemaining(mode, *song));

    const bool canGoOn = isWin && !(isFreePlay && level.isCustomSong);
    const bool isNextLocked = canGoOn && isFreePlay && next && !IsUnlocked(*next);
    const auto isSoldFor = [&](SongUnlockType price) {
        return isNextLocked && (next->unlockType == SongUnlockType::ALL || next->unlockType == price);
    };
    btnNext->SetActive(canGoOn && !isNextLocked);
    btnNext->Get<BackKey>()->SetEnabled(!btnHome->IsActive());  // one of them is what the back key taps
    btnUnlockAndNext->SetActive(isSoldFor(SongUnlockType::BY_ADS));
    btnUnlockByCoinAndNext->SetActive(isSoldFor(SongUnlockType::BY_COIN) && GameConstants::IS_COIN_SYSTEM_ENABLED >= 1);
    if (!isNextLocked) return;
    txtNumAdsRemainNextSong->text = Format("x{0}", SongUnlocks::AdvertsRemaining(mode, *next));
    txtNumCoinNeedNextSong->text = std::to_string(next->GetCoinUnlockPrice());
}

void ZrbGameResult::OnClickBtnHome() { Scene().OnBtnHomeClick(); }

void ZrbGameResult::OnClickBtnNext() {
    UnlessNewVersion(LevelController::ins->GetNextSong(), [] { Scene().OnBtnNextClick(); });
}

void ZrbGameResult::OnClickBtnReplay() {
    UnlessNewVersion(LevelController::ins->GetCurrentSong(), [] { Scene().OnBtnReplayClick(); });
}

// --- Locked songs

void ZrbGameResult::OnClickBtnUnlockAndNext() {
    WatchAdvertFor(LevelController::ins->GetNextSong(), &GameResultSceneController::NextLevel);
}

void ZrbGameResult::OnClickBtnUnlockAndReplay() {
    WatchAdvertFor(LevelController::ins->GetCurrentSong(), &GameResultSceneController::ReplayLevel);
}

// Each advert pays for one play, and all together for the song.
void ZrbGameResult::WatchAdvertFor(Shared<Song> song, void (GameResultSceneController::*then)(Shared<WayOut>)) {
    OnceStageIsThere(song, [=](Shared<WayOut> way) {
        WatchAdvert([=, scene = Ref(Scene())] {
            SongUnlocks::CountAdvert(LevelController::ins->gameMode, *song);
            if (scene) ((*scene).*then)(way);
        });
    });
}

void ZrbGameResult::OnClickButtonUnlockByCoinAndNext() {
    const Shared<Song> song = LevelController::ins->GetNextSong();
    if (!SongUnlocks::HasCoinsFor(*song)) return;
    OnceStageIsThere(song, [=](Shared<WayOut> way) {
        if (SongUnlocks::BuyWithCoins(LevelController::ins->gameMode, *song)) Scene().NextLevel(way);
    });
}

DESCRIBE(ZrbGameResult,
         BASE(Component) FIELDS(gameResultText, txtResult, gWin, gLose, coinRewardInfo, banner, btnHome, btnNext,
                                btnReplay, btnUnlockAndNext, btnUnlockByCoinAndNext, btnUnlockAndReplay,
                                txtNumAdsRemainCurrentSong, txtNumAdsRemainNextSong, txtNumCoinNeedNextSong, container,
                                songPrefab, landscapeSongPrefab, shootingSongPrefab)
             HANDLERS(OnClickBtnHome, OnClickBtnNext, OnClickBtnReplay, OnClickBtnUnlockAndNext,
                      OnClickButtonUnlockByCoinAndNext, OnClickBtnUnlockAndReplay))

}  // namespace game
