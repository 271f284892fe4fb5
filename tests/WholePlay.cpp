#include "tests/WholePlay.h"

#include <algorithm>
#include <cmath>

#include "battle/hud/GameOverController.h"
#include "battle/hud/GameUI.h"
#include "content/ModeTraits.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"

using namespace game;

static constexpr float frame = 1.0f / 60;

void WholePlay::Start(GameMode mode, DifficultMode difficulty, const std::string& song) {
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    level.chosenDifficulty = level.gameDifficultMode = difficulty;
    for (const auto& one : level.allSongs) one->isIncludeInBuild = true;  // none is downloaded for a test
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

bool WholePlay::AwaitOffer() {
    const Ref hud = Scenes::Find<GameUI>();
    const auto isMade = [&] { return hud && (hud->gReplayScreen->IsActive() || hud->gReplayAutoScreen->IsActive()); };
    StepUntil([&] { return !hud || isMade() || hud->gGameOver->IsActive(); }, 10);
    if (hud && !isMade()) hud->gGameOver->Get<GameOverController>()->OnClickNextBtn();
    return isMade();
}

void WholePlay::Revive() {
    ASSERT_TRUE(AwaitOffer());
    if (Button* free = FindButton("ReviveFree")) free->Click();
    const auto& health = *play->healthBar;
    StepUntil([&] { return health.PlayerShare() > 0; }, 10);
    EXPECT_TRUE(health.object().IsActive()) << "one sees it fill";
    StepUntil([&] { return play->isPlaying(); }, 10);
}

void WholePlay::GiveUp() {
    if (AwaitOffer()) FindButton("GiveUp")->Click();
}

void WholePlay::Press(std::string_view path) {
    Scenes::Find<GameUI>()->object().Find(path)->Get<Button>()->onClick.Raise();
}
