// A player's first evenings: everything is done by fingers on what the screen shows, from the icon of the game on.

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/TextInput.h"
#include "menus/songs/SongUI.h"
#include "tests/Fingers.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

// The first active object of this name below another one; "Panel/Play" is somewhere below the panel.
Object* Find(const Object& from, std::string_view path) {
    const std::size_t slash = path.find('/');
    for (const auto& child : from.Children()) {
        if (!child->IsActive()) continue;
        if (child->name == path.substr(0, slash)) {
            if (slash == std::string_view::npos) return child.get();
            if (Object* found = Find(*child, path.substr(slash + 1))) return found;
        }
        if (Object* found = Find(*child, path)) return found;
    }
    return nullptr;
}

Object* Seen(std::string_view path) { return Find(*Scenes::Roots().back(), path); }

class Season : public testing::Test {
protected:
    Season() {
        game.Open("Loading");
        Reach("Home");
    }

    // What doesn't come ends the test, with the way up to there.
    void WaitFor(const std::string& what, const std::function<bool()>& condition, float seconds = 15) {
        way += what + "\n";
        for (int i = 0; i < static_cast<int>(seconds * 60); ++i) {
            if (condition()) return;
            game.Step();
        }
        throw std::runtime_error(Format("It never came, on {0}. The way there:\n{1}", Scenes::ActiveName(), way));
    }
    void Reach(const std::string& scene) {
        WaitFor("the scene " + scene, [&] { return Scenes::ActiveName() == scene; });
    }

    // They come over everything, sooner or later: a slow machine takes more frames to load a scene.
    void PutAwayRewards() {
        if (const Object* thanks = Seen("Received/Close")) Press(*thanks->Get<Button>());
    }
    // Waits until the button is there and a finger reaches it.
    void Tap(const std::string& path) {
        WaitFor("tap " + path, [&] {
            PutAwayRewards();
            const Object* button = Seen(path);
            return button && button->Get<Button>() && Press(*button->Get<Button>());
        });
    }
    bool Press(Button& button) {
        const auto isClicked = std::make_shared<bool>(false);
        button.onClick.Add(button, [isClicked] { *isClicked = true; });
        Touch(button.object());
        return *isClicked;
    }
    void Write(const std::string& path, const std::string& text) {
        WaitFor("write into " + path, [&] {
            PutAwayRewards();
            const Object* field = Seen(path);
            if (!field) return false;
            Touch(*field);
            return field->Get<TextInput>()->IsWriting();
        });
        Input::FeedText(text);
    }
    void Touch(const Object& object) {
        Canvas::UpdateAll();
        const Vector2 place(object.ToWorld() * Vector4(object.LocalRect().Center(), 0, 1));
        Input::FeedTouch(9, TouchPhase::Began, place);
        game.Step(2);
        Input::FeedTouch(9, TouchPhase::Ended, place);
        game.Step();
    }

    // To the end, without a mistake.
    void PlaySong(const std::string& id) {
        Reach("Game");
        WaitFor("the song " + id, [&] { return GameController::THIS && GameController::THIS->songID == id; });
        Fingers fingers;
        fingers.plan = [](const BoxBase&) {
            return Fingers::Hit{.late = GameController::THIS->isPlaying() ? 0 : -0.2f};
        };
        WaitFor(
            "its end",
            [&] {
                if (!GameController::THIS) return true;
                if (const Object* skip = Seen("Skip")) Press(*skip->Get<Button>());
                if (const Object* words = Seen("tutorial-opponent-note(Clone)/Box")) Press(*words->Get<Button>());
                if (!GameController::THIS) return true;
                if (GameController::THIS->tTapArea) fingers.Move(*GameController::THIS);
                return false;
            },
            200);
        Reach("GameResult1");
        EXPECT_GT(PlayerSaveData::GetHighScore(LevelController::ins->gameMode, id), 0);
    }
    void Leave() {
        Tap("Pause");
        Tap("PauseScreen/SettingsButton");
        Tap("Settings/Language/Next");
        Tap("Settings/Header/Back");
        Tap("PauseScreen/Exit");
        Reach("ModeSelect4");
    }

    Game game{{}, World::Assets::OfTheGame};
    std::string way;
};

TEST_F(Season, IsPlayed) {
    constexpr GameMode story = GameMode::StoryMode, freePlay = GameMode::FreePlay;
    Tap("Play");
    PlaySong("tutorial");
    Tap("GameResult/Next");
    Tap("WeekClear/Onward");
    EXPECT_TRUE(PlayerSaveData::IsWeekComplete(story, "tutorial"));
    EXPECT_TRUE(PlayerSaveData::IsWeekUnlock(story, "laundromat"));
    EXPECT_FALSE(PlayerSaveData::IsWeekUnlock(story, "last-tram"));
    Reach("Game");
    Leave();

    Tap("StoryCard");
    Tap("StoryMode/Play");
    PlaySong("spin-cycle");
    Tap("GameResult/Next");
    PlaySong("cold-wash");
    Tap("GameResult/Next");
    PlaySong("tumble-dry");
    EXPECT_TRUE(PlayerSaveData::IsWeekComplete(story, "laundromat"));
    const int coins = PlayerSaveData::GetCoin();
    Tap("GameResult/Next");
    Tap("WeekClear/Onward");
    EXPECT_TRUE(PlayerSaveData::IsWeekUnlock(story, "last-tram"));
    EXPECT_EQ(PlayerSaveData::GetCoin(), coins) << "the week has been paid already";
    Reach("Game");
    EXPECT_EQ(LevelController::ins->GetCurrentSong()->id, "last-tram");
    Leave();

    Tap("StoryMode/Back");
    Tap("FreePlayCard");
    Write("FreePlay/Search", "cold");
    WaitFor("the only song found", [] { return Scenes::FindAll<SongUI>().size() == 1; });
    Tap("SongRow(Clone)/Favourite");
    EXPECT_TRUE(PlayerSaveData::IsFavoriteSong(freePlay, "cold-wash"));
    Tap("Difficulty/Next");
    Tap("SongRow(Clone)/Play");
    PlaySong("cold-wash");
    EXPECT_EQ(LevelController::ins->gameDifficultMode, DifficultMode::hard);

    Tap("GameResult/Home");
    Reach("ModeSelect4");
    Tap("FreePlay/Back");
    Tap("Modes/Back");
    Reach("Home");
    EXPECT_THAT(game.problems, IsEmpty());

    game.Restart();
    EXPECT_TRUE(PlayerSaveData::IsItemUnlocked("NOTE-", "golden-record")) << "the reward for the last song";
}

}  // namespace
