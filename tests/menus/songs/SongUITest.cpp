#include "menus/songs/SongUI.h"

#include "common/SongUnlocks.h"
#include "content/LevelController.h"
#include "content/delivery/DownloadManager.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "tests/content/Catalogues.h"
#include "tests/engine/storage/Packed.h"
#include "ui/SceneLoading.h"
#include "ui/Toast.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto FreePlay = GameMode::FreePlay;

// A row of the game in a scene of its own. The song "near" comes with the game, and "far" in a pack that takes a
// second.
class SongRows : public testing::Test {
protected:
    SongRows() {
        level.PrepareListSong(Catalogue({{"near", 0}, {"far", 1}, {"other", 2}}));
        for (const Shared<Song>& song : level.allSongs) {
            song->unlockType = SongUnlockType::ALL;
            song->numCoinUnlock = 120;
        }
        level.GetSong("far")->isIncludeInBuild = false;
        Files::Write(Files::Path(Files::DataFolder(), "packs/week1"), Packed({{"maps/far.xml", "<object/>"}}));
        ServiceSettings::Set("pack.loadTime", "1");
        GameConstants::ADS_TO_UNLOCK_SONG = 2;
        PlayerSaveData::SetCoin(1000);
        game.Open("Menu");
    }

    SongUI& row() const { return *Scenes::Find<SongUI>(); }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    static bool IsCovered() {
        const SceneLoading* overlay = Scenes::Find<SceneLoading>();
        return overlay && overlay->bg->IsActive();
    }
    // Where the player is, with how many coins, and which songs are open.
    std::string Outcome() const {
        std::string outcome = Scenes::ActiveName();
        if (outcome == "Game") outcome += ":" + level.GetCurrentSong()->id;
        outcome += Format(" {0}", PlayerSaveData::GetCoin());
        for (const Shared<Song>& song : level.allSongs) {
            if (SongUnlocks::IsOpen(FreePlay, *song)) outcome += " " + song->id;
        }
        return outcome;
    }

    Game game{{{"scenes/Menu.xml", R"(<scene>
                   <object name="Controller"><SceneController/></object>
                   <object name="Canvas"><Canvas/><object template="menus/songs/SongRow"/></object>
                   <object template="ui/CommonPopup"/>
               </scene>)"},
               {"scenes/Elsewhere.xml", "<scene/>"},
               {"scenes/Game.xml", "<scene/>"},
               {"scenes/GameDownToUp.xml", "<scene/>"},
               {"scenes/GameLandscape.xml", "<scene/>"},
               {"scenes/GameDownToUpLandscape.xml", "<scene/>"},
               {"scenes/ShottingGame.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

struct Moment {
    const char* name;
    const char* song;
    std::vector<void (SongUI::*)()> presses;  // at once
    std::function<void(SongUI&)> meanwhile;   // half a second later
    const char* outcome;
    const char* advert = "Earn";
};

class SongRowMoments : public SongRows, public testing::WithParamInterface<Moment> {};

TEST_P(SongRowMoments, EndWell) {
    const Moment& m = GetParam();
    PrepareAdverts(m.advert);
    Wait(0.1f);
    row().SetSong("1", level.GetSong(m.song), nullptr);
    for (const auto press : m.presses) (row().*press)();
    Wait(0.5f);
    if (m.meanwhile) m.meanwhile(row());
    Wait(3);
    EXPECT_EQ(Outcome(), m.outcome);
    EXPECT_EQ(IsCovered(), Scenes::ActiveName() == "Game") << "the player has the screen back";
}

const auto Play = &SongUI::Play, Buy = &SongUI::OnClickUnlockByCoin, Watch = &SongUI::viewAdsToUnlock;
const auto ShowOther = [](SongUI& row) { row.SetSong("2", LevelController::ins->GetSong("other"), nullptr); };
const auto SpendCoins = [](SongUI&) { PlayerSaveData::SetCoin(100); };
const auto OpenFar = [](SongUI&) { PlayerSaveData::SetSongUnlocked(FreePlay, "far", 1); };
const auto Leave = [](SongUI&) { Scenes::Load("Elsewhere"); };
const auto RemoveFar = [](SongUI&) { LevelController::ins->PrepareListSong(Catalogue({{"near", 0}, {"other", 2}})); };
const auto Recycle = [](SongUI& row) { row.object().SetActive(false); };

INSTANTIATE_TEST_SUITE_P(
    Of, SongRowMoments,
    testing::Values(Moment{"PlayTwice", "near", {Play, Play}, {}, "Game:near 1000"},
                    Moment{"PlayAfterADownload", "far", {Play, Play}, {}, "Game:far 1000"},
                    Moment{"PlayInARowThatShowsAnother", "far", {Play}, ShowOther, "Game:far 1000"},
                    Moment{"PlayInARowThatIsPutAway", "far", {Play}, Recycle, "Game:far 1000"},
                    Moment{"PlayWhatTheCatalogueNoLongerHas", "far", {Play}, RemoveFar, "Menu 1000"},
                    Moment{"PlayAndLeave", "far", {Play}, Leave, "Elsewhere 1000"},

                    Moment{"BuyTwice", "near", {Buy, Buy}, {}, "Menu 880 near"},
                    Moment{"BuyAfterADownload", "far", {Buy, Buy}, {}, "Menu 880 far"},
                    Moment{"BuyInARowThatShowsAnother", "far", {Buy}, ShowOther, "Menu 880 far"},
                    Moment{"BuyWithCoinsThatAreSpentMeanwhile", "far", {Buy}, SpendCoins, "Menu 100"},
                    Moment{"BuyWhatIsOpenMeanwhile", "far", {Buy}, OpenFar, "Menu 1000 far"},
                    Moment{"BuyWhatTheCatalogueNoLongerHas", "far", {Buy}, RemoveFar, "Menu 1000"},
                    Moment{"BuyAndLeave", "far", {Buy}, Leave, "Elsewhere 1000"},
                    Moment{"BuyAndPlay", "near", {Buy, Play}, {}, "Game:near 880 near"},

                    Moment{"WatchAnAdvertTwice", "near", {Watch, Watch}, {}, "Game:near 1000"},
                    Moment{"WatchAndBuy", "near", {Watch, Buy}, {}, "Game:near 1000"},
                    Moment{"WatchAfterADownload", "far", {Watch}, ShowOther, "Game:far 1000"},
                    Moment{"WatchToNoEnd", "near", {Watch}, {}, "Menu 1000", "Close"},
                    Moment{"WatchToNoEndAfterADownload", "far", {Watch}, {}, "Menu 1000", "Close"},
                    Moment{"WatchWhatFails", "far", {Watch}, {}, "Menu 1000", "Fail"},
                    Moment{"WatchWithoutAdverts", "far", {Watch}, {}, "Menu 1000", "None"}),
    [](const auto& test) { return test.param.name; });

TEST_F(SongRows, OfferWhatCanBeDoneWithTheirSong) {
    using enum SongUnlockType;
    const struct {
        SongUnlockType price;
        bool isOpen;
        int coinSystem;
        const char* shown;
    } cases[] = {
        {ALL, true, 1, " Play Favourite"},      {BY_COIN, true, 1, " Play Favourite"},
        {ALL, false, 1, " Lock Adverts:x1"},    {BY_ADS, false, 1, " Lock Adverts:x1"},
        {BY_COIN, false, 1, " Lock Coins:120"}, {BY_COIN, false, 0, " Lock"},
        {BY_EVENT, false, 1, " Lock"},
    };
    const Shared<Song> song = level.GetSong("near");
    PlayerSaveData::SetSongAdsWatched(FreePlay, "near", 1);
    for (const auto& c : cases) {
        song->unlockType = c.price;
        GameConstants::IS_COIN_SYSTEM_ENABLED = c.coinSystem;
        PlayerSaveData::SetSongUnlocked(FreePlay, "near", c.isOpen);
        row().SetSong("1", song, nullptr);
        std::string shown;
        for (const char* name : {"Open/Play", "Lock", "Adverts", "Coins", "Favourite"}) {
            const Object* part = row().object().Find(Format("Card/{0}", name));
            if (!part->IsActiveInHierarchy()) continue;
            shown += " " + part->name;
            if (const Object* price = part->Find("Price/Amount")) shown += ":" + price->Get<Text>()->text;
        }
        EXPECT_EQ(shown, c.shown) << EnumName(c.price) << c.isOpen;
    }
    song->unlockType = ALL;
    PlayerSaveData::SetSongAdsWatched(FreePlay, "near", 5);
    row().SetSong("1", song, nullptr);
    EXPECT_EQ(row().numAdsRemainText->text, "x1") << "the price has fallen, but it is still locked";
}

TEST_F(SongRows, ShowThePriceThatIsTakenAlsoWhenItChangesMeanwhile) {
    Object::Create("Remote").Add<RemoteConfig>();
    game.Open("Menu");
    const Shared<Song> song = level.GetSong("near");
    song->unlockType = SongUnlockType::BY_COIN;
    row().SetSong("1", song, nullptr);
    game.Step(2);
    song->numCoinUnlock = 300;
    RemoteConfig::ins->onRemoteConfigLoad.Raise();
    EXPECT_EQ(row().numCoinNeedText->text, "300");
    row().OnClickUnlockByCoin();
    EXPECT_EQ(PlayerSaveData::GetCoin(), 700);
}

TEST_F(SongRows, CountAdvertsUntilTheSongIsOpenAndPlayItEachTime) {
    GameConstants::ADS_TO_UNLOCK_SONG = 3;
    PrepareAdverts("Earn");
    Wait(0.1f);
    for (const char* remaining : {"x2", "x1", "open"}) {
        game.Open("Menu");
        row().SetSong("1", level.GetSong("near"), nullptr);
        row().viewAdsToUnlock();
        game.Step(3);
        EXPECT_EQ(row().unlockGroup->IsActive() ? "open" : row().numAdsRemainText->text, remaining);
        Wait(2);
        EXPECT_EQ(Scenes::ActiveName(), "Game");
    }
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Unlocked!");
}

TEST_F(SongRows, AreOpenedByAdvertsForEitherDirectionOfTheNotes) {
    constexpr auto NoteUp = GameMode::FreePlayNoteUp;
    GameConstants::ADS_TO_UNLOCK_SONG = 4;
    Preferences::SetInt("ads_song_near", 1);  // by an older version, which knew no directions
    const Song& song = *level.GetSong("near");
    for (const auto& [mode, remaining] : {std::pair(FreePlay, 2), {NoteUp, 1}}) {  // on the row, and on the result
        SongUnlocks::CountAdvert(mode, song);
        EXPECT_EQ(SongUnlocks::AdvertsRemaining(FreePlay, song), remaining);
        EXPECT_EQ(SongUnlocks::AdvertsRemaining(NoteUp, song), remaining);
    }
    EXPECT_FALSE(SongUnlocks::IsOpen(FreePlay, song));
    SongUnlocks::CountAdvert(NoteUp, song);
    EXPECT_TRUE(SongUnlocks::IsOpen(FreePlay, song));
}

TEST_F(SongRows, PlayAsChosen) {
    constexpr auto Landscape = GameMode::FreePlayLandscape, Guns = GameMode::FreePlayShottingGame;
    const struct {
        GameMode ofRow;
        bool isUpwards, hasChart, isPaid;
        const char* scene;
    } cases[] = {
        {FreePlay, false, true, true, "Game"},           {FreePlay, true, true, true, "GameDownToUp"},
        {FreePlay, true, true, false, "Game"},           {FreePlay, true, false, true, "Game"},
        {Landscape, false, true, true, "GameLandscape"}, {Landscape, true, true, true, "GameDownToUpLandscape"},
        {Guns, true, true, true, "ShottingGame"}};
    for (const auto& c : cases) {
        game.Open("Menu");
        const Shared<Song> song = level.GetSong("near");
        GameConstants::LOCK_NOTE_UP_SONGS = !c.isPaid;
        song->hasNoteUpMode = c.hasChart;
        level.noteDirections["near"] = c.isUpwards ? NoteDirection::DOWN_TO_UP : NoteDirection::UP_TO_DOWN;
        row().gameMode = c.ofRow;
        row().SetSong("1", song, nullptr);
        row().selectMode = Object::Create("Choice", &row().object()).Add<SelectMode>();
        row().selectMode->SetDifficulty(DifficultMode::hard);
        row().swapCharacterSelect->isSwapCharacter = c.isUpwards;
        row().Play();
        Wait(1);
        EXPECT_EQ(Scenes::ActiveName(), c.scene);
        EXPECT_EQ(level.GetCurrentSong()->id, "near");
        EXPECT_EQ(level.gameDifficultMode, DifficultMode::hard);
        EXPECT_EQ(level.isSwapCharacter, c.isUpwards);
    }
}

TEST_F(SongRows, GiveTheScreenBackWhenNoScenePlaysTheSong) {
    std::filesystem::remove(game.DataFolder().parent_path() / "assets/scenes/Game.xml");
    for (const char* song : {"near", "far"}) {
        row().SetSong("1", level.GetSong(song), nullptr);
        row().Play();
        Wait(2);
        EXPECT_FALSE(IsCovered()) << song;
        EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Failed");
    }
}

TEST_F(SongRows, LeadToWhereAnAdvertisedSongIsPlayed) {
    auto adverts = std::make_shared<SongData>();
    adverts->listSong = {{.id = "bare", .weekId = "shop"},
                         {.id = "linked", .weekId = "shop", .songAdsUrl = "https://example.org/shop"},
                         {.id = "unsafe", .weekId = "file", .songAdsUrl = "file:///etc/passwd"},
                         {.id = "lost", .songName = "Lost", .weekId = "none"}};
    level.UpdateSongDataAds(adverts);
    const std::string shop = "Opening https://example.org/shop\n";
    const std::string opened[] = {shop, shop, "\"file:///etc/passwd\" is no web address, and is not opened\n", ""};
    for (std::size_t i = 0; i < adverts->listSong.size(); ++i) {
        row().SetSong("1", adverts->Songs()[i], nullptr);
        const std::string before = Log::Recent();
        row().Play();
        EXPECT_TRUE(Log::Recent().ends_with(opened[i])) << Log::Recent();
        EXPECT_EQ(Log::Recent() == before, opened[i].empty());
    }
    EXPECT_EQ(row().songNameTxt->text, "<color=#00FF00>[ADS]</color>Lost");
    Wait(0.5f);
    EXPECT_EQ(Outcome(), "Menu 1000");
}

TEST_F(SongRows, RememberFavourites) {
    row().SetSong("1", level.GetSong("near"), nullptr);
    for (const bool isFavourite : {true, false}) {
        row().toggleLikeSong();
        EXPECT_EQ(row().favoriteStar->active, isFavourite);
        EXPECT_EQ(PlayerSaveData::IsFavoriteSong(FreePlay, "near"), isFavourite);
        EXPECT_FALSE(PlayerSaveData::IsFavoriteSong(GameMode::FreePlayLandscape, "near"));
    }
}

TEST_F(SongRows, ShowTheDownloadOfTheirOwnSongOnly) {
    level.GetSong("other")->isIncludeInBuild = false;
    GameConstants::SHOW_SONG_DOWNLOAD_BUTTON = 1;
    const std::string pack = Files::Path(Files::DataFolder(), "packs/week1");
    const std::string content = Files::ReadText(pack);
    Files::Delete(pack);
    const auto show = [&](const char* song) {
        row().SetSong("1", level.GetSong(song), nullptr);
        return std::pair(row().downloadButton->object().IsActive(), row().downloadButton->iconLoading->IsActive());
    };
    using Looks = std::pair<bool, bool>;
    EXPECT_EQ(show("far"), Looks(false, false)) << "nothing in this scene downloads";

    Object::Create("Downloads").Add<DownloadManager>();
    EXPECT_EQ(show("near"), Looks(false, false)) << "it comes with the game";
    EXPECT_EQ(show("far"), Looks(true, false));
    row().DownloadSong();
    EXPECT_TRUE(row().downloadButton->iconLoading->IsActive());
    EXPECT_EQ(show("other"), Looks(true, false));
    EXPECT_EQ(show("far"), Looks(true, true));
    Wait(2);
    EXPECT_EQ(show("far"), Looks(true, false)) << "it has failed";

    row().DownloadSong();
    Files::Write(pack, content);
    EXPECT_EQ(show("other"), Looks(true, false));
    Wait(2);
    EXPECT_TRUE(row().downloadButton->object().IsActive()) << "another song has come";
    EXPECT_EQ(show("far"), Looks(false, false));
}

}  // namespace
