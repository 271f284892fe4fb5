#include "tests/WholePlay.h"

#include <algorithm>
#include <cmath>

#include "battle/hud/GameOverController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/ReplayGame.h"
#include "content/ModeTraits.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"

using namespace game;

static constexpr float frame = 1.0f / 60;

void WholePlay::Start(GameMode mode, DifficultMode difficulty, const std::string& song) {
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    level.chosenDifficulty = level.gameDifficultMode = difficulty;
    level.StartGame(mode, song, false);
    Open(mode);
}

void WholePlay::Open(GameMode mode) {
    fingers = Fingers::For(mode);
    SceneController::SetScreenOrientation(LevelController::GetSceneGameName());
    game.Open(LevelController::GetSceneGameName());
    play = GameController::THIS;
    StepUntil([&] { return play->isPlaying(); });
    TakeStarsAway();
}

void WholePlay::Frame() {
    play->isPlaying() ? fingers->Move(*play) : fingers->Wait(*play);
    game.Step();
    if (play && play->isPlaying()) play->notes.ForEach([&](const BoxBase& note) { Watch(note); });
}

void WholePlay::Watch(const BoxBase& note) {
    const float time = play->musicController->GetCurrentTimePlay();
    if (!note.isTriggerPerfect || !onLine_.insert(note.boxID).second) return;
    if (time > lastTime_) farthestOff_ = std::max(farthestOff_, std::abs(time - frame / 2 - note.noteStartTime));
    lastTime_ = time;
}

void WholePlay::StepUntil(const std::function<bool()>& condition, float seconds) {
    for (int i = 0; i < static_cast<int>(seconds / frame); ++i) {
        if (condition()) return;
        Frame();
    }
    FAIL() << "it never came";
}

void WholePlay::PlayToTheEnd() {
    StepUntil([&] { return !play; });
    EXPECT_EQ(Scenes::ActiveName(), sceneNames().*TraitsOf(LevelController::ins->gameMode).result);
    EXPECT_THAT(game.problems, testing::IsEmpty());
    EXPECT_LT(farthestOff_, frame);
}

void WholePlay::Pause(int frames) {
    Scenes::Find<GameUI>()->buttonPause->Get<Button>()->onClick.Raise();
    game.Step(frames);
    Press("Screen/PauseScreen/Panel/Buttons/Play");
}

ReplayGame* WholePlay::AwaitOffer() {
    const Ref hud = Scenes::Find<GameUI>();
    StepUntil([&] { return !hud || hud->gReplayScreen->IsActive() || hud->gGameOver->IsActive(); }, 10);
    if (hud && !hud->gReplayScreen->IsActive()) hud->gGameOver->Get<GameOverController>()->OnClickNextBtn();
    return hud && hud->gReplayScreen->IsActive() ? hud->gReplayScreen->Get<ReplayGame>() : nullptr;
}

void WholePlay::Revive() {
    ReplayGame* offer = AwaitOffer();
    ASSERT_TRUE(offer);
    offer->btnFreeRevival->IsActive() ? offer->FreeRevival() : offer->ShowAdsRewardToRevival();
    game.Step(5);  // an advert comes and goes
    EXPECT_TRUE(play->healthBar->object().IsActive()) << "one sees it fill";
    StepUntil([&] { return play->isPlaying(); }, 10);
}

void WholePlay::GiveUp() {
    if (ReplayGame* offer = AwaitOffer()) offer->Skip();
}

void WholePlay::Press(std::string_view path) {
    Scenes::Find<GameUI>()->object().Find(path)->Get<Button>()->onClick.Raise();
}
