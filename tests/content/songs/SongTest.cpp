#include "content/songs/Song.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using enum DifficultMode;

namespace {

struct Songs : testing::Test {
    Game game;

    static void Choose(DifficultMode difficulty) {
        if (!LevelController::ins) Object::Create("Level").Add<LevelController>();
        LevelController::ins->gameDifficultMode = difficulty;
    }
    static std::string Bundle(const std::string& name) { return Files::DataFolder() + "/bundles/" + name; }

    // A download with a stage for normal and one for hell.
    const Song lumi{.id = "lumi",
                    .isIncludeInBuild = false,
                    .songUrlCollection = {{{easy}, {normal, "http://a/lumi"}, {hard}, {hell, "http://a/lumi-hell"}}}};
};

TEST_F(Songs, NameTheirSounds) {
    const struct {
        Song song;
        std::string music, voices;
    } cases[] = {{{.id = "lumi"}, "lumi_Inst", "lumi_Voices"},
                 {{.id = "lumi", .hasVocal = false}, "lumi", "lumi"},
                 {{.id = "lumi", .fileId = "moon"}, "moon_Inst", "moon_Voices"}};
    for (const auto& [song, music, voices] : cases) {
        EXPECT_EQ(song.GetInstFileName(), music);
        EXPECT_EQ(song.GetVoicesFileName(), voices);
    }
}

TEST_F(Songs, AreDownloadedForTheChosenDifficulty) {
    EXPECT_EQ(lumi.AssetUrl(), "http://a/lumi") << "normal, as long as nothing can be chosen";
    const struct {
        DifficultMode difficulty;
        std::string url, file;
    } cases[] = {{easy, "http://a/lumi", "lumi"},
                 {normal, "http://a/lumi", "lumi"},
                 {hard, "http://a/lumi", "lumi"},
                 {hell, "http://a/lumi-hell", "lumi-hell"}};
    for (const auto& [difficulty, url, file] : cases) {
        Choose(difficulty);
        EXPECT_EQ(lumi.AssetUrl(), url);
        EXPECT_EQ(lumi.GetLocalAssetPath(difficulty), Bundle(file));
        EXPECT_TRUE(lumi.NeedToDownloadAsset());
    }
    EXPECT_FALSE(Song{.id = "lumi"}.NeedToDownloadAsset());
    EXPECT_FALSE((Song{.id = "lumi", .isIncludeInBuild = false}.NeedToDownloadAsset())) << "from nowhere";
}

TEST_F(Songs, DeleteOnlyWhatWasDownloadedForThem) {
    for (const char* file : {"lumi", "lumi-hard", "lumi-hell", "moon"}) Files::Write(Bundle(file), "stage");
    lumi.ClearCachedAsset();
    EXPECT_FALSE(Files::Exists(Bundle("lumi")));
    EXPECT_FALSE(Files::Exists(Bundle("lumi-hell")));
    EXPECT_TRUE(Files::Exists(Bundle("lumi-hard"))) << "the song has no download of that difficulty";
    EXPECT_TRUE(Files::Exists(Bundle("moon")));
}

TEST_F(Songs, GoOnWhenADownloadCantBeDeleted) {
    std::filesystem::create_symlink("/proc/self", Files::DataFolder() + "/bundles");
    Song{.id = "status", .songUrlCollection = lumi.songUrlCollection}.ClearCachedAsset();
    EXPECT_THAT(game.problems, testing::ElementsAre(testing::HasSubstr("A downloaded stage can't be deleted")));
}

TEST_F(Songs, HaveNoFileOutsideOfTheirFolder) {
    Files::Write(Files::DataFolder() + "/saves", "coins");
    for (const char* id : {"../saves", "..", "", "a/b", "a\\b"}) {
        Song song = lumi;
        song.id = id;
        EXPECT_EQ(song.GetLocalAssetPath(normal), "") << id;
        EXPECT_FALSE(song.NeedToDownloadAsset()) << id;
        song.ClearCachedAsset();
    }
    EXPECT_TRUE(Files::Exists(Files::DataFolder() + "/saves"));
}

TEST_F(Songs, CostWhatTheySayOrWhatSongsCost) {
    EXPECT_EQ(Song{}.GetCoinUnlockPrice(), 120);
    EXPECT_EQ(Song{.numCoinUnlock = 0}.GetCoinUnlockPrice(), 0);
    EXPECT_EQ(Song{.numCoinUnlock = -500}.GetCoinUnlockPrice(), 0) << "buying brings no coins";
}

TEST_F(Songs, AreTunedForEachDifficulty) {
    const Song song{.speedMultipleEasy = 0.5f,
                    .speedMultiple = 1.5f,
                    .speedMultipleHard = 2,
                    .speedMultipleHell = 3,
                    .numCoinBonusEasy = 5,
                    .numCoinBonusHard = 15,
                    .numCoinBonusHell = 20};
    const struct {
        DifficultMode difficulty;
        float speed;
        int coins;
    } cases[] = {
        {easy, 0.5f, 5}, {normal, 1.5f, -1}, {hard, 2, 15}, {hell, 3, 20}, {static_cast<DifficultMode>(7), 1.5f, -1}};
    for (const auto& [difficulty, speed, coins] : cases) {
        EXPECT_EQ(song.GetSpeedMultiple(difficulty), speed);
        EXPECT_EQ(song.GetCoinBonus(difficulty), coins);
    }
}

TEST_F(Songs, RememberWhatThePlayerHasOpened) {
    lumi.UnlockNoteUp(GameMode::FreePlay);
    lumi.UnlockNoteUp(GameMode::StoryModeNoteUp);
    lumi.UnlockSwapCharacter();
    for (const char* key : {"unlock-note_up-lumi", "StoryModeNoteUp-unlock-note_up-lumi", "IsUnlockChar2lumi"}) {
        EXPECT_EQ(Preferences::GetInt(key), 1) << key;
    }
    EXPECT_TRUE(lumi.IsNoteUpUnlocked(GameMode::StoryModeNoteUp));
    EXPECT_FALSE(lumi.IsNoteUpUnlocked(GameMode::StoryMode));
    EXPECT_TRUE(lumi.IsSwapCharacterUnlocked());
    EXPECT_TRUE(Song{.id = "tutorial"}.IsSwapCharacterUnlocked());

    const Song moon{.id = "moon"};
    EXPECT_FALSE(moon.IsSwapCharacterUnlocked());
    GameConstants::LOCK_NOTE_UP_SONGS = GameConstants::LOCK_SWAP_CHARACTER = 0;
    EXPECT_TRUE(moon.IsNoteUpUnlocked(GameMode::StoryMode));
    EXPECT_TRUE(moon.IsSwapCharacterUnlocked());
}

TEST_F(Songs, AreFoundWithoutDiacritics) {
    const Song song = Song::Create("duong", "", "Đường về", "Lệ Quyên", false, false, true, true);
    EXPECT_EQ(song.songNameUnicode, "Duong ve");
    EXPECT_EQ(song.singerUnicode, "Le Quyen");
}

TEST_F(Songs, GiveAPlayACopyOfItsOwn) {
    const Song song{
        .id = "lumi", .speedMultipleHard = 2, .endTime = 30, .week = 3, .numCoinUnlock = 90, .unlock = true};
    const Shared<Song> copy = song.WorkingCopy();
    copy->hasVocal = false;
    EXPECT_TRUE(song.hasVocal);
    EXPECT_EQ(copy->id, "lumi");
    EXPECT_EQ(copy->speedMultipleHard, 2);
    EXPECT_EQ(copy->endTime, 30);
    EXPECT_EQ(copy->week, 3);
    EXPECT_EQ(copy->numCoinUnlock, -1);
    EXPECT_FALSE(copy->unlock);
}

}  // namespace
