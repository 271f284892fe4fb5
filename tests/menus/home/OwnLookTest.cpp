// What a player does on the second evening, by touches on what is seen: a look of one's own, a song with it, settings
// in the pause. All of it is still there when the game is started again.
#include "battle/hud/HealthBar.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/interface/Text.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "menus/looks/CharacterSelectCell.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

class OwnLook : public WholePlay {
protected:
    void EnterHome() {
        game.Open("Loading");
        WaitFor("Home");
        Wait(1);
    }
    void WaitFor(std::string_view scene) {
        for (int i = 0; i < 600 && Scenes::ActiveName() != scene; ++i) game.Step();
        ASSERT_EQ(Scenes::ActiveName(), scene);
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60)); }

    void Tap(const Object& thing) {
        const Vector2 place(thing.WorldPosition());
        ASSERT_TRUE(Rect(0, 0, 720, 1280).Contains(place)) << thing.name << " is out of sight";
        Input::FeedTouch(1, TouchPhase::Began, place);
        Input::FeedTouch(1, TouchPhase::Ended, place);
        Wait(0.7f);
    }
    void Tap(const std::string& path) {
        const Object* thing = Scenes::FindObject(path);
        ASSERT_TRUE(thing) << path;
        Tap(*thing);
    }
    void TapCell(std::string_view id) {
        for (const auto* cell : Scenes::FindAll<CharacterSelectCell>()) {
            if (cell->characterModel == id) return Tap(cell->object());
        }
        FAIL() << "there is no " << id;
    }

    static std::string Caption(const std::string& path) {
        return Scenes::FindObject(path)->GetInChildren<Text>()->text;
    }
    static std::string InUse() {
        std::string all;
        for (const auto* cell : Scenes::FindAll<CharacterSelectCell>()) {
            if (cell->isInUse) all += cell->characterModel;
        }
        return all;
    }
};

TEST_F(OwnLook, IsPlayedWithAndKept) {
    Preferences::SetInt("number_time_play_game", 1);
    PlayerSaveData::SetCoin(150);
    EnterHome();

    Tap("Screen/SafeArea/LooksButton");
    for (const char* singer : {"juno", "hush", "nim"}) TapCell(singer);
    EXPECT_EQ(InUse(), "default-bf") << "to look costs nothing and changes nothing";
    Tap("Looks/ListIconCharacter/Controls/SafeArea/Sheet/Buttons/Coins");
    EXPECT_EQ(InUse(), "nim") << "for exactly its price";
    EXPECT_EQ(PlayerSaveData::GetCoin(), 0);
    PlayerSaveData::SetCoin(100);
    Tap("Looks/Front/SafeArea/Tabs/Row/NotesTab");
    TapCell("pencil");
    Tap("Looks/ListNotes/Controls/SafeArea/Sheet/Buttons/Coins");
    EXPECT_EQ(InUse(), "pencil");
    const int coins = PlayerSaveData::GetCoin();
    EXPECT_EQ(coins, 100 - 80);
    Tap("Looks/Front/SafeArea/Header/Back");

    Tap("Screen/SafeArea/Play");
    WaitFor("ModeSelect4");
    Wait(1);
    Tap("Screen/SafeArea/Modes/Cards/Content/Rows/FreePlayCard");
    Tap("FreePlay/SafeArea/Songs/Rows/SongRow(Clone)/Card/Open/Play");
    WaitFor("Game");
    fingers = Fingers::For(GameMode::FreePlay);
    play = GameController::THIS;
    StepUntil([&] { return play->isPlaying(); });
    EXPECT_EQ(play->healthBar->myIcon->sprite, Resources::Load<Sprite>("characters/nim/icon"));
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 10; });
    play->notes.ForEach(
        [](const BoxBase& note) { EXPECT_EQ(note.iconSpriteList[0], Resources::Load<Sprite>("notes/pencil/left")); });

    Tap("Hud/Screen/SafeArea/Pause");
    Tap("Hud/Screen/PauseScreen/Panel/Buttons/SettingsButton");
    Tap("Hud/Settings/SafeArea/Page/Groups/Language/Card/Steps/Next");
    Tap("Hud/Settings/SafeArea/Page/Groups/Notes/Card/Height/Steps/Next");
    Press("Settings/SafeArea/Page/Groups/Timing/Card/Delay/Steps/Next");  // is farther down
    Tap("Hud/Settings/SafeArea/Header/Back");
    EXPECT_EQ(Caption("Hud/Screen/PauseScreen/Panel/Buttons/Play"), "Continuar");
    Tap("Hud/Screen/PauseScreen/Panel/Buttons/Play");
    StepUntil([&] { return play->isPlaying(); });
    PlayToTheEnd();
    Wait(1);
    const int earned = PlayerSaveData::GetCoin();
    EXPECT_GT(earned, coins);

    game.Restart();
    ResetGame();
    EnterHome();
    EXPECT_EQ(Caption("Screen/SafeArea/Play"), "JUGAR");
    EXPECT_EQ(PlayerSaveData::GetCoin(), earned);
    EXPECT_EQ(SettingController::TapAreaPosition(), GameConstants::TAP_LINE_Y_HIGH);
    EXPECT_GT(SettingController::GetTimeNoteDelay(""), 0);
    Tap("Screen/SafeArea/LooksButton");
    EXPECT_EQ(InUse(), "nim");
    Tap("Looks/Front/SafeArea/Tabs/Row/NotesTab");
    EXPECT_EQ(InUse(), "pencil");
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
