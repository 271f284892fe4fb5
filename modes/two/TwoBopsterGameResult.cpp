#include "modes/two/TwoBopsterGameResult.h"

#include <cstdlib>

#include "common/AdvertOffers.h"
#include "common/SongUnlocks.h"
#include "content/LevelController.h"
#include "core/DevLog.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"
#include "menus/results/GameResultSceneController.h"
#include "modes/two/Face.h"

namespace game {
namespace {

std::string WinnerLine(const TwoPlayerMatch& match) {
    const MatchResult result = match.DecideResult();
    if (result == MatchResult::Draw) return Translated("DRAW");
    const PlayerPlayRecord& winner = result == MatchResult::FirstPlayerWin ? match.firstPlayer : match.secondPlayer;
    return Labelled("WIN", winner.shortName);
}

std::string DifferenceLine(int first, int second) {
    const int difference = std::abs(first - second), best = std::max(first, second);
    if (difference == 0) return Translated("Not a single point between you!");
    if (difference == 1) return Translated("By a single point!");
    const std::string points = StringUtil::FormatGroupedNumber(difference);
    if (difference * 20 <= best) return Format(Translated("By a whisker: {0} points!"), points);
    if (difference * 2 >= best) return Format(Translated("{0} points ahead. Ouch!"), points);
    return Format(Translated("{0} points ahead"), points);
}

std::string Figures(const PlayerPlayRecord& player) {
    const std::pair<const char*, int> figures[] = {{"Score", player.score},    {"Perfect", player.perfectCount},
                                                   {"Good", player.goodCount}, {"Cool", player.coolCount},
                                                   {"Bad", player.badCount},   {"Miss", player.missCount}};
    std::string lines;
    for (const auto& [name, number] : figures) lines += Labelled(name, StringUtil::FormatGroupedNumber(number)) + "\n";
    return lines;
}

}  // namespace

void TwoPlayerPanel::Show(const PlayerPlayRecord& player, bool hasLost) {
    ShowFace(*icon, player.icon);
    icon->color = hasLost ? Color(0.5f, 0.5f, 0.5f) : Color();
    tag->text = player.shortName;
    gameInformation->text = Figures(player);
    cheer->SetActive(!hasLost);
    sorrow->SetActive(hasLost);
    object().SetActive(true);
}

void TwoBopsterGameResult::Show(const TwoPlayerMatch& match) {
    DevLog::Log("FIRST PLAYER RESULT: ", match.firstPlayer.ToString());
    DevLog::Log("SECOND PLAYER RESULT: ", match.secondPlayer.ToString());
    const auto song = LevelController::ins->GetCurrentSong();
    const bool isOpen = song && SongUnlocks::IsOpen(GameMode::TwoBopster, *song);
    btnReplay->SetActive(isOpen);
    btnUnlockAndReplay->SetActive(!isOpen);
    if (&match.LowerPlayer() != &match.firstPlayer) players->rotation.z = 180;
    object().SetActive(true);
    if (match.DecideResult() != MatchResult::Draw) {
        AudioManager2::Instance().PlaySFXWith(object(), Resources::Load<AudioClip>("Audio/cheeringppl"));
    }
    StartRoutine(Reveal(match));
}

Routine TwoBopsterGameResult::Reveal(TwoPlayerMatch match) {
    const MatchResult result = match.DecideResult();
    const auto pause = [this] {
        AudioManager2::Instance().PlaySFX("clickText");
        return Seconds(animTime);
    };
    ShowHeadline(match);
    co_yield pause();
    firstPlayerContainer->Show(match.firstPlayer, result == MatchResult::SecondPlayerWin);
    co_yield pause();
    secondPlayerContainer->Show(match.secondPlayer, result == MatchResult::FirstPlayerWin);
    co_yield pause();
    buttonContainer->SetActive(true);
    AudioManager2::Instance().PlaySFX("clickText");
}

void TwoBopsterGameResult::ShowHeadline(const TwoPlayerMatch& match) {
    gameResult->text = WinnerLine(match);
    difference->text = DifferenceLine(match.firstPlayer.score, match.secondPlayer.score);
    for (const auto& line : {gameResult, difference}) {
        line->font = TextTranslator::Instance().GetFontByCurrentLanguage(line->font);
    }
    Object& forUpper = Instantiate(*headline, headline->Parent());
    forUpper.rotation.z = 180;
    forUpper.SetActive(true);
    headline->SetActive(true);
}

// --- Once more

void TwoBopsterGameResult::OnClickBtnReplay() { GameResultSceneController::ins->OnBtnReplayClick(); }

void TwoBopsterGameResult::OnClickBtnUnlockAndReplay() {
    const auto way = TakeWayOut();
    if (!way) return;
    WatchAdvert([way, song = LevelController::ins->GetCurrentSong()] {
        SongUnlocks::CountAdvert(GameMode::TwoBopster, *song);
        if (GameResultSceneController::ins) GameResultSceneController::ins->ReplayLevel(way);
    });
}

DESCRIBE(TwoPlayerPanel, BASE(Component) FIELDS(icon, tag, gameInformation, cheer, sorrow))
DESCRIBE(TwoBopsterGameResult,
         BASE(Component) FIELDS(headline, gameResult, difference, players, firstPlayerContainer, secondPlayerContainer,
                                buttonContainer, btnReplay, btnUnlockAndReplay, animTime)
             HANDLERS(OnClickBtnReplay, OnClickBtnUnlockAndReplay))

}  // namespace game
