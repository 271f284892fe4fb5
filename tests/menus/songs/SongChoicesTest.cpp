#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "menus/songs/SongUI.h"
#include "tests/content/Catalogues.h"

using namespace game;

namespace {

// What can be chosen on the row of a song. At first it is that of "a"; adverts open more.
class SongChoices : public testing::Test {
protected:
    SongChoices() {
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}}));
        level.chosenDifficulty = DifficultMode::hard;
        game.Open("Row");
        game.Step();
        Show("a");
    }
    template <class T>
    static T& The() {
        return *Scenes::Find<T>(Search::IncludeInactive);
    }
    void Show(const char* song) const {
        The<SwapCharacterSelect>().Init(level.GetSong(song));
        The<SelectGameNoteDirection>().Init(level.GetSong(song), The<SongUI>());
    }
    void PrepareAdvert(const char* ending) {
        PrepareAdverts(ending);
        Wait(1);
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    static std::string Shown(const char* choice, const std::vector<const char*>& names) {
        std::string shown;
        for (const char* name : names) {
            const Object& each = *The<SongUI>().object().Find(choice)->Find(name);
            if (each.IsActiveInHierarchy()) shown += Format(" {0}", name);
        }
        return shown;
    }

    Game game{{{"scenes/Row.xml", R"xml(<scene><object name="Canvas"><Canvas/><object name="Row"><SongUI/>
                  <object template="menus/songs/Difficulty"/>
                  <object template="menus/songs/Singers"/>
                  <object template="menus/songs/NoteDirection"/></object></object></scene>)xml"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(SongChoices, BeginWithTheLastDifficultyAndGoRound) {
    const auto word = [] { return Shown("Difficulty/Options", {"Easy", "Normal", "Hard", "Hell"}); };
    SelectMode& difficulty = The<SelectMode>();
    EXPECT_EQ(word(), " Hard");
    difficulty.NextMode();
    difficulty.NextMode();
    EXPECT_EQ(word(), " Easy");
    EXPECT_EQ(difficulty.currentDifficultMode, DifficultMode::easy);
    difficulty.PreviousMode();
    EXPECT_EQ(word(), " Hell");
    EXPECT_EQ(level.chosenDifficulty, DifficultMode::hard) << "until a play starts";
}

TEST_F(SongChoices, KeepADifficultyThatWasSetBeforeTheyWereShown) {
    Object& later = Instantiate(The<SelectMode>().object());
    later.SetActive(false);
    SelectMode& difficulty = *later.Get<SelectMode>();
    difficulty.SetDifficulty(DifficultMode::easy);
    later.SetActive(true);
    game.Step();
    EXPECT_EQ(difficulty.currentDifficultMode, DifficultMode::easy);
}

TEST_F(SongChoices, OpenTheOpponentsPartForAnAdvert) {
    const auto look = [] { return Shown("Singers", {"Player/Chosen", "Opponent/Chosen", "Opponent/Lock"}); };
    SwapCharacterSelect& singers = The<SwapCharacterSelect>();
    EXPECT_EQ(look(), " Player/Chosen Opponent/Lock");
    PrepareAdvert("Close");
    singers.SelectChar2();
    Wait(1);
    EXPECT_EQ(look(), " Player/Chosen Opponent/Lock");
    PrepareAdvert("Earn");
    singers.SelectChar2();
    Wait(1);
    EXPECT_EQ(look(), " Opponent/Chosen");
    EXPECT_TRUE(singers.isSwapCharacter);
    singers.SwapCharacter();
    EXPECT_EQ(look(), " Player/Chosen");
    singers.SwapCharacter();
    EXPECT_EQ(look(), " Opponent/Chosen");
    Show("b");
    EXPECT_EQ(look(), " Player/Chosen Opponent/Lock");
}

TEST_F(SongChoices, NeverShowTheSingersOfTheSongBefore) {
    const SwapCharacterSelect& singers = The<SwapCharacterSelect>();
    level.GetSong("a")->opCharacterIcon = Resources::Load<Sprite>("characters/juno/icon");
    Show("a");
    EXPECT_EQ(singers.char2Image->sprite, level.GetSong("a")->opCharacterIcon);
    Show("b");
    EXPECT_EQ(singers.char2Image->sprite, singers.noIcon);
}

TEST_F(SongChoices, ShowWhomThePlayerHasChosen) {
    const auto faces = [] {
        const auto& singers = The<SwapCharacterSelect>();
        return singers.char1Image->sprite->name + " " + singers.char2Image->sprite->name;
    };
    const auto faceOf = [](const char* id) {
        auto character = std::make_shared<CharacterResource>();
        character->id = id;
        character->iconSprite = std::make_shared<Sprite>();
        character->iconSprite->name = id;
        return character;
    };
    for (const auto& icon : {&Song::myCharacterIcon, &Song::opCharacterIcon}) {
        level.GetSong("a").get()->*icon = faceOf("usual")->iconSprite;
    }
    Show("a");
    EXPECT_EQ(faces(), "usual usual");
    Preferences::SetText("InUseCharacter", "lumi");
    SelectedCharacterResource::Instance().SetBoyfriend(SelectedCharacter::ForBoyfriend(faceOf("lumi")));
    Show("a");
    EXPECT_EQ(faces(), "lumi usual");
    Preferences::SetText("OP-InUseCharacter", "ben");
    SelectedCharacterResource::Instance().SetOpponent(SelectedCharacter::ForOpponent(faceOf("ben")));
    for (const bool isShown : {false, true}) The<SwapCharacterSelect>().object().SetActive(isShown);
    EXPECT_EQ(faces(), "lumi ben");
}

TEST_F(SongChoices, LetNotesComeUpForAnAdvert) {
    const auto look = [] { return Shown("NoteDirection", {"Down/Lit", "Up/Lit", "Up/Lock"}); };
    SelectGameNoteDirection& direction = The<SelectGameNoteDirection>();
    EXPECT_EQ(look(), " Down/Lit Up/Lock");
    PrepareAdvert("Close");
    direction.SelectGameNoteUp();
    Wait(1);
    EXPECT_EQ(look(), " Down/Lit Up/Lock");
    PrepareAdvert("Earn");
    direction.SelectGameNoteUp();
    Wait(1);
    EXPECT_EQ(look(), " Up/Lit");

    Show("b");
    EXPECT_EQ(look(), " Down/Lit Up/Lock") << "as it would be played";
    level.GetSong("b")->UnlockNoteUp(GameMode::FreePlay);
    Show("b");
    EXPECT_EQ(look(), " Down/Lit") << "that was chosen for another song, which the row has shown before";
    level.allSongs[1]->hasNoteUpMode = false;
    Show("b");
    EXPECT_EQ(look(), "");
    level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}}));  // a newer one
    Show("a");
    EXPECT_EQ(look(), " Up/Lit");
    The<SongUI>().gameMode = GameMode::FreePlayLandscape;
    Show("a");
    EXPECT_EQ(look(), " Down/Lit Up/Lock") << "each mode has locks of its own";
}

TEST_F(SongChoices, ShowTheBestScoreOfTheDirection) {
    const auto best = [] {
        const HighScore& label = *The<SongUI>().highScore;
        return label.object().IsActive() ? label.textUI->text : "";
    };
    The<SongUI>().highScore = Object::Create("Best", &The<SongUI>().object()).Add<HighScore>();
    The<HighScore>().textUI = The<HighScore>().object().Add<Text>();
    PlayerSaveData::SetHighScore(GameMode::FreePlay, "a", 100);
    PlayerSaveData::SetHighScore(GameMode::FreePlayNoteUp, "a", 2500);
    level.GetSong("a")->UnlockNoteUp(GameMode::FreePlay);
    Show("a");
    EXPECT_EQ(best(), "High score: 100");
    The<SelectGameNoteDirection>().SwapGameNote();
    EXPECT_EQ(best(), "High score: 2,500");
    Show("b");
    EXPECT_EQ(best(), "");
    Show("a");
    EXPECT_EQ(best(), "High score: 2,500") << "the direction is still chosen";
    The<SelectGameNoteDirection>().SwapGameNote();
    EXPECT_EQ(best(), "High score: 100");
}

// A row shows other songs while the list is scrolled, and its list can close.
TEST_F(SongChoices, OpenTheSongThatTheAdvertWasWatchedFor) {
    PrepareAdvert("Earn");
    The<SwapCharacterSelect>().SelectChar2();
    Show("b");
    Wait(1);
    EXPECT_TRUE(level.GetSong("a")->IsSwapCharacterUnlocked());
    EXPECT_FALSE(level.GetSong("b")->IsSwapCharacterUnlocked());
    EXPECT_FALSE(The<SwapCharacterSelect>().isSwapCharacter);

    PrepareAdvert("Earn");
    The<SelectGameNoteDirection>().SelectGameNoteUp();
    The<SongUI>().object().DestroyNow();
    Wait(1);
    EXPECT_TRUE(level.GetSong("b")->IsNoteUpUnlocked(GameMode::FreePlay));
    EXPECT_FALSE(level.GetSong("a")->IsNoteUpUnlocked(GameMode::FreePlay));
    EXPECT_EQ(ModeFor(*level.GetSong("b"), GameMode::FreePlay), GameMode::FreePlayNoteUp);
}

}  // namespace
