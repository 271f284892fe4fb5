#include <future>

#include "battle/characters/Character.h"
#include "battle/hud/TapAreaController.h"
#include "battle/notes/BoxBase.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "menus/bonus/LoginBonusMaster.h"
#include "menus/looks/SelectCharacterViewUI.h"
#include "meta/achievements/AchievementCollection.h"
#include "meta/rewards/RewardSystem.h"
#include "online/AdsManager.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The looks of the game in a scene of their own.
class Looks : public testing::Test {
protected:
    Looks() { PlayerSaveData::SetCoin(1000); }

    void Open() {
        game.Open("Menu");
        looks().OpenListBoyfriends();
        Wait(0.1f);
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    std::string Stored() const { return Files::ReadText((game.DataFolder() / "preferences.db").string()); }

    static SelectCharacterViewUI& looks() { return *Scenes::Find<SelectCharacterViewUI>(Search::IncludeInactive); }
    static CharacterResourceCollectionController& singers() { return *looks().listBoyfriends; }
    static std::vector<CharacterSelectCell*> CellsOf(const CharacterSelect& list) {
        return list.tParentIcon->GetAllInChildren<CharacterSelectCell>();
    }
    static CharacterSelectCell& Cell(std::string_view id) {
        for (auto* cell : CellsOf(singers())) {
            if (cell->characterModel == id) return *cell;
        }
        throw std::out_of_range(std::string(id));
    }

    // Singers of the game under new names, since the tests set their prices.
    static void SetSingers(std::vector<CharacterResource> singers) {
        auto& all = SelectedCharacterResource::Instance().boyfriends->characterResources;
        all.resize(1);
        for (CharacterResource& singer : singers) all.push_back(std::make_shared<CharacterResource>(singer));
    }
    static CharacterResource Singer(std::string id, int price) {
        CharacterResource singer;
        singer.id = std::move(id);
        singer.coin = price;
        return singer;
    }

    Game game{{{"scenes/Menu.xml", R"(<scene>
                   <object name="Level"><LevelController songData="catalogue/SongData"/></object>
                   <object template="menus/looks/Looks"/><object template="ui/CommonPopup"/>
               </scene>)"},
               {"scenes/Elsewhere.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
};

// --- Opening one

struct Moment {
    const char* name;
    const char* singer;
    std::vector<void (CharacterSelect::*)()> presses;  // at once
    std::function<void()> meanwhile;
    const char* outcome;  // coins, which are open, and who is in use
    const char* advert = "Earn";
};

class LookMoments : public Looks, public testing::WithParamInterface<Moment> {};

TEST_P(LookMoments, EndWell) {
    const Moment& m = GetParam();
    PrepareAdverts(m.advert);
    SetSingers({Singer("fizz", 300), Singer("rook", 0), Singer("default-gf", 5000)});
    Open();
    Cell(m.singer).OnClick();
    Wait(0.2f);
    for (const auto press : m.presses) (singers().*press)();
    if (m.meanwhile) m.meanwhile();
    Wait(3);

    std::string outcome = std::to_string(PlayerSaveData::GetCoin());
    for (const char* id : {"fizz", "rook", "default-gf"}) {
        const bool isOpen = PlayerSaveData::IsItemUnlocked("", id);
        if (isOpen) outcome += Format(" {0}", id);
        const auto stored = Files::ReadBytes(Files::Path(Files::DataFolder(), "preferences.db"));
        const std::string_view text(reinterpret_cast<const char*>(stored.data()), stored.size());
        EXPECT_EQ(isOpen, text.find(Format("UnlockCharacter{0}", id)) != text.npos) << "the game may end at any time";
    }
    EXPECT_EQ(outcome + " | " + Preferences::GetText("InUseCharacter"), m.outcome);
}

const auto Buy = &CharacterSelect::OnUnlockWithCoin, Watch = &CharacterSelect::OnPreviewUnlockWithAds;

const auto LookAtAnother = [] { Scenes::Find<CharacterSelectCell>()->OnClick(); };
const auto Close = [] { Scenes::Find<ObjectDisplayController>()->Hide(); };
const auto Leave = [] { Scenes::Load("Elsewhere"); };

INSTANTIATE_TEST_SUITE_P(
    Of, LookMoments,
    testing::Values(Moment{"Buy", "fizz", {Buy}, {}, "700 fizz | fizz"},
                    Moment{"BuyTwice", "fizz", {Buy, Buy}, {}, "700 fizz | fizz"},
                    Moment{"BuyAndClose", "fizz", {Buy}, Close, "700 fizz | fizz"},
                    Moment{"BuyAndLeave", "fizz", {Buy}, Leave, "700 fizz | fizz"},
                    Moment{"BuyWhatIsTooDear", "default-gf", {Buy}, {}, "1000 | default-bf"},

                    Moment{"Watch", "rook", {Watch}, {}, "1000 rook | rook"},
                    Moment{"WatchTwice", "rook", {Watch, Watch}, {}, "1000 rook | rook"},
                    Moment{"WatchAndLookAtAnother", "rook", {Watch}, LookAtAnother, "1000 rook | default-bf"},
                    Moment{"WatchAndClose", "rook", {Watch}, Close, "1000 rook | rook"},
                    Moment{"WatchAndLeave", "rook", {Watch}, Leave, "1000 rook | default-bf"},
                    Moment{"WatchToNoEnd", "rook", {Watch}, {}, "1000 | default-bf", "Close"},
                    Moment{"WatchWhatFails", "rook", {Watch}, {}, "1000 | default-bf", "Fail"},
                    Moment{"WatchWithoutAdverts", "rook", {Watch}, {}, "1000 | default-bf", "None"}),
    [](const auto& test) { return test.param.name; });

TEST_F(Looks, WhatIsOpenMeanwhileCostsNothing) {
    SetSingers({Singer("fizz", 300)});
    Open();
    Cell("fizz").OnClick();
    PlayerSaveData::SetItemUnlocked("", "fizz", 1);
    singers().OnUnlockWithCoin();
    EXPECT_EQ(PlayerSaveData::GetCoin(), 1000);
    EXPECT_EQ(SelectedCharacterResource::Instance().Boyfriend()->resource->Id(), "fizz");
}

// --- What they offer

TEST_F(Looks, CharactersHaveTheirOwnPriceOrThatOfTheirPlace) {
    const auto prices = [&] {
        Open();
        std::string all;
        for (const auto* cell : CellsOf(singers())) all += Format("{0} ", cell->coin);
        return all;
    };
    std::vector<CharacterResource> many;
    for (int i = 1; i <= 15; ++i) many.push_back(Singer(Format("singer{0}", i), -1));
    many[1].coin = 50;
    many[2].coin = 0;
    many[8].canUnlockByAds = false;
    many[14].eventId = "Home";  // an event
    many[4].eventId = "Home";
    many[4].coin = 70;
    SetSingers(many);
    EXPECT_EQ(prices(), "0 0 50 0 0 0 280 0 0 0 0 0 480 0 0 0 ");
    GameConstants::CHARACTER_UNLOCK_COIN_STEP_CHARACTERS = 0;
    EXPECT_EQ(prices(), "0 0 50 0 0 0 0 0 0 0 0 0 0 0 0 0 ");
    GameConstants::IS_COIN_SYSTEM_ENABLED = 0;
    EXPECT_EQ(prices(), "0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 ");
}

TEST_F(Looks, OfferWhatCanBeDoneWithAThing) {
    auto event = Singer("rook", 0);
    event.canUnlockByAds = false;
    auto ofOpenEvent = event;
    ofOpenEvent.id = "juno";
    ofOpenEvent.eventId = "Menu";
    ofOpenEvent.coin = 70;  // which would hide the way there
    auto ofLaterVersion = event;
    ofLaterVersion.id = "nim";
    ofLaterVersion.eventId = "an event that this game doesn't have yet";
    ofLaterVersion.coin = 70;
    auto won = event;
    won.id = "brag";
    SetSingers({Singer("fizz", 300), Singer("default-gf", 0), event, ofOpenEvent, ofLaterVersion,
                Singer("default-op", 5), won});
    PlayerSaveData::SetItemUnlocked("", "default-op", 1);
    PlayerSaveData::SetItemUnlocked("", "brag", 1);
    Open();
    const struct {
        const char* singer;
        const char* shown;
    } cases[] = {{"default-bf", "Chosen"},      {"fizz", "Coins:300"},
                 {"default-gf", "Advert:FREE"}, {"rook", "This character is received from event only!"},
                 {"juno", "Advert:EVENT"},      {"nim", "This character is received from event only!"},
                 {"default-op", "Use"},         {"brag", "Use"}};
    for (const auto& c : cases) {
        Cell(c.singer).OnClick();
        std::string shown = singers().guideText->text;
        if (singers().gInUse->IsActive()) shown += "Chosen";
        if (singers().gButtonUse->IsActive()) shown += "Use";
        if (singers().gButtonUnlockCoin->IsActive()) shown += "Coins:" + singers().tCoinNumber->text;
        if (singers().gButtonUnlockAds->IsActive()) {
            shown += "Advert:" + singers().gButtonUnlockAds->GetInChildren<Text>()->text;
        }
        EXPECT_EQ(shown, Translated(c.shown)) << c.singer;
    }
}

TEST_F(Looks, ShowTheFirstWhileWhatWasChosenIsGone) {
    SetSingers({Singer("fizz", 300)});
    Preferences::SetText("InUseCharacter", "gone");
    Open();
    EXPECT_EQ(singers().currentCell->characterModel, "default-bf");
    EXPECT_TRUE(singers().gButtonUse->IsActive());
    EXPECT_EQ(Preferences::GetText("InUseCharacter"), "gone") << "it may come back";
}

// --- The ways there

TEST_F(Looks, OpenFromTheSongsAndLeadBackThere) {
    game.Open("Menu");
    Object& ways = Instantiate(Resources::Load<Template>("menus/looks/Ways")->Root());
    Object& songs = Object::Create("Songs");
    looks().objectDisplayController->listObjectsDisable = {&songs};
    const std::pair<const char*, const CharacterSelect*> lists[] = {{"Singers", looks().listBoyfriends.Get()},
                                                                    {"Notes", looks().listNotes.Get()},
                                                                    {"Splashes", looks().listTouchEffect.Get()},
                                                                    {"Words", looks().listComboText.Get()},
                                                                    {"HealthBars", looks().listHealthBars.Get()},
                                                                    {"Stages", looks().listMaps.Get()},
                                                                    {"Music", looks().listSongs.Get()}};
    for (const auto& [way, list] : lists) {
        ways.Find(way)->Get<Button>()->Click();
        Wait(0.1f);
        EXPECT_FALSE(songs.IsActive());
        for (const auto& [other, each] : lists) EXPECT_EQ(each->IsActive(), each == list) << way << " " << other;
        looks().object().Find("Front/SafeArea/Header/Back")->Get<Button>()->Click();
        EXPECT_TRUE(songs.IsActive() && !looks().IsActive());
    }

    LevelController::ins->gameMode = GameMode::CharacterTest;
    Object& hidden = Instantiate(ways);
    Wait(0.1f);
    EXPECT_FALSE(hidden.IsActive());
}

TEST_F(Looks, LeadBackByAnAdvertThatIsDue) {
    ServiceSettings::Set("advert.Interstitial", "Ask");
    GameConstants::INTERSTITIAL_INTERVAL_LONG = 0;
    game.Open("Menu");
    Object::Create("Ads").Add<AdsManager>().Init(true);
    Wait(6);
    looks().OpenListNotes();
    Wait(0.1f);
    looks().object().Find("Front/SafeArea/Header/Back")->Get<Button>()->Click();
    EXPECT_FALSE(looks().IsActive());
    EXPECT_TRUE(AdsManager::ins->isShowingFullVideoAds);
}

// So makers begin: ./run --scene Home
TEST(Home, LeadsToAllLooksWhenTheGameBeginsThere) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("Home");
    Scenes::Find<ObjectDisplayController>(Search::IncludeInactive)->Show();
    for (auto* list : Scenes::FindAll<CharacterSelect>(Search::IncludeInactive)) {
        list->Open();
        game.Step(5);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

// --- What they show

// Also that of a list that was hidden meanwhile; and each thing has one cell, however often its list is opened.
TEST_F(Looks, ShowEverythingThatTheGameHasAsItIsInPlay) {
    game.Open("Menu");
    std::size_t things = 0;
    for (int round = 0; round < 2; ++round) {
        std::size_t found = 0;
        for (auto* list : Scenes::FindAll<CharacterSelect>(Search::IncludeInactive)) {
            looks().objectDisplayController->Show();
            list->Open();
            Wait(0.1f);
            for (CharacterSelectCell* cell : CellsOf(*list)) {
                ++found;
                if (round == 1) continue;
                cell->CharacterResource()->cloudAssetUrl.clear();  // here, it stands in assets/
                cell->OnClick();
                if (auto* stages = dynamic_cast<MapSelect*>(list)) stages->PreviewMap();
                Wait(0.7f);
                EXPECT_FALSE(list->tCharacterShow->Children().empty()) << cell->characterModel;
            }
            looks().objectDisplayController->Hide();
        }
        if (round == 1) EXPECT_EQ(found, things);
        things = found;
    }
    EXPECT_GE(things, 9u);
    EXPECT_THAT(game.problems, IsEmpty());
}

// In its place stands its icon until it has come, and nobody pays for it. Notes that nobody sees have no colours to
// choose.
TEST_F(Looks, ShowWhatAServerSells) {
    game.Open("Menu");
    const auto addTo = [](auto& list) -> CharacterResource& {
        return *list.emplace_back(std::make_shared<typename std::decay_t<decltype(list[0])>::element_type>());
    };
    auto& singers = SelectedCharacterResource::Instance();
    const struct {
        CharacterSelect& list;
        CharacterResource& record;
        std::string like;  // what the game has
    } sold[] = {
        {*looks().listBoyfriends, addTo(singers.boyfriends->characterResources), "chars/mopp"},
        {*looks().listNotes, SelectedNoteResource::Instance().noteCollection->listNotesThemeData.emplace_back(),
         "notes/koi"},
        {*looks().listTouchEffect, addTo(SelectedTouchEffectResource::Instance().touchEffectCollection->collection),
         "toucheffects/prefabs/paint"},
        {*looks().listComboText, addTo(SelectedComboTextResource::Instance().comboTextCollection->collection),
         "combotexts/prefabs/diner"},
        {*looks().listHealthBars, addTo(SelectedHealthBarResource::Instance().healthBarCollection->collection),
         "healthbars/prefabs/trams"},
    };
    for (const auto& [list, record, like] : sold) {
        SCOPED_TRACE(like);
        const std::string bundle = Packed({{"new.xml", Format(R"(<object template="{0}"/>)", like)}});
        std::promise<void> isWanted;
        WebServer server({{"/" + like, [&](WebServer::Caller& caller) {
                               isWanted.get_future().wait();
                               caller.Send(AnswerWith(bundle));
                           }}});
        record.id = "new";
        record.cloudAssetUrl = server.Url("/" + like);
        looks().objectDisplayController->Show();
        list.Open();
        Wait(0.5f);
        CellsOf(list).back()->OnClick();
        Wait(0.5f);
        const auto isShown = [&] {
            return list.tCharacterShow->IsActive() && !list.tCharacterShow->Children().empty();
        };
        const Object& colors = looks().listNotes->colorPicker->object();
        const auto isSold = [&] { return list.gButtonUnlockAds->IsActive() || list.gButtonUnlockCoin->IsActive(); };
        EXPECT_TRUE(list.imgCharacterAvatar->object().IsActive());
        EXPECT_FALSE(isShown() || isSold() || colors.IsActiveInHierarchy());
        isWanted.set_value();
        EXPECT_TRUE(game.StepUntil(isShown));
        Wait(0.1f);
        EXPECT_FALSE(list.imgCharacterAvatar->object().IsActive());
        EXPECT_TRUE(isSold());
        EXPECT_EQ(colors.IsActiveInHierarchy(), &list == looks().listNotes.Get());
        looks().objectDisplayController->Hide();
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Looks, SellNothingThatDoesNotCome) {
    game.Open("Menu");
    auto& lost = SelectedNoteResource::Instance().noteCollection->listNotesThemeData.emplace_back();
    lost.id = "lost";
    lost.coin = 10;
    lost.cloudAssetUrl = "http://127.0.0.1:9/lost";
    auto& list = *looks().listNotes;
    looks().OpenListNotes();
    Wait(0.5f);
    CellsOf(list).back()->OnClick();
    const std::string sorry = "This can't be shown right now. Try again later!";
    EXPECT_TRUE(game.StepUntil([&] { return list.tDescription->text == sorry; }));
    EXPECT_FALSE(list.gButtonUnlockCoin->IsActive());
    EXPECT_TRUE(list.imgCharacterAvatar->object().IsActive());

    CellsOf(list)[1]->OnClick();
    Wait(0.5f);
    EXPECT_NE(list.tDescription->text, sorry);
}

// By who has reached all goals and come every day.
TEST_F(Looks, HaveAllThatWasWon) {
    game.Open("Menu");
    std::vector<Shared<RewardData>> presents;
    std::set<std::pair<RewardType, std::string>> named;  // two lists may give away the same thing
    const auto add = [&](const auto& rewards) {
        std::ranges::copy_if(rewards, std::back_inserter(presents), [&](const auto& reward) {
            const std::string& id = reward->specialRewardId;
            return id.empty() || named.emplace(reward->rewardType, id).second;
        });
    };
    for (const auto& goal :
         Resources::Load<AchievementCollection>("achievements/AchievementCollection")->AllAchievements()) {
        add(goal->rewards);
    }
    for (const auto& bonus :
         Resources::Load<LoginBonusCollection>("menus/bonus/LoginBonusCollection")->listLoginBonusMasters) {
        for (const LoginBonusDayMaster& day : bonus->days) add(day.rewards);
    }
    std::map<RewardType, int> won;
    for (const auto& present : presents) {
        const auto received = RewardSystem::Grant({present});
        EXPECT_FALSE(received.empty()) << "nothing is left of " << EnumName(present->rewardType);
        won[present->rewardType] += static_cast<int>(received.size());
    }

    const auto openIn = [&](std::string_view prefix) {
        for (auto* list : Scenes::FindAll<CharacterSelect>(Search::IncludeInactive)) {
            if (list->selectId != prefix) continue;
            looks().objectDisplayController->Show();
            list->Open();
            Wait(0.1f);
            std::set<std::string> open;
            const auto look = [&] {
                for (const auto* cell : list->object().GetAllInChildren<CharacterSelectCell>()) {
                    if (!cell->isLock) open.insert(cell->characterModel);
                }
            };
            look();
            if (auto* songs = dynamic_cast<ListSongSelectController*>(list)) {
                for (int row = 0; row < songs->GetNumberOfCells(*songs->scroller); ++row) {
                    songs->scroller->JumpToDataIndex(row);
                    Wait(0);
                    look();
                }
            }
            looks().objectDisplayController->Hide();
            return static_cast<int>(open.size()) - 1;  // without the default
        }
        return -1;
    };
    using enum RewardType;
    for (const auto& [type, prefix] : {std::pair(UNLOCK_CHARACTER_BF, ""),
                                       {UNLOCK_CHARACTER_GF, "GF-"},
                                       {UNLOCK_CHARACTER_OP, "OP-"},
                                       {UNLOCK_NOTE, "NOTE-"},
                                       {UNLOCK_BACKGROUND, "MAP-"},
                                       {UNLOCK_MUSIC_SONG, "SONG-"}}) {
        EXPECT_EQ(openIn(prefix), won[type]) << EnumName(type);
    }
}

// From the first picture on: what is put right a frame later flashes.
TEST_F(Looks, SingersStandWhereTheirFeetAreAndStagesAreEmpty) {
    Open();
    const auto shown = [](const CharacterSelect& list) { return list.tCharacterShow->GetInChildren<Character>(); };
    int seen = 0;
    for (int frame = 0; frame < 30; ++frame) {
        game.Step();
        const Character* singer = shown(singers());
        if (!singer) continue;
        ++seen;
        EXPECT_NEAR(singer->GetFootPosition().y, singers().tCharacterShow->WorldPosition().y, 0.1f) << frame;
    }
    EXPECT_GT(seen, 10);

    looks().OpenListMaps();
    Wait(0.1f);
    CellsOf(*looks().listMaps)[1]->OnClick();
    looks().listMaps->PreviewMap();
    for (int frame = 0; frame < 30; ++frame) {
        game.Step();
        EXPECT_FALSE(shown(*looks().listMaps)) << frame;
    }
    EXPECT_FALSE(looks().listMaps->tCharacterShow->Children().empty());
}

TEST_F(Looks, LongNotesAreNoLargerThanShortOnes) {
    game.Open("Menu");
    looks().OpenListNotes();
    Wait(0.5f);
    const auto notes = looks().listNotes->tCharacterShow->GetAllInChildren<BoxBase>();
    ASSERT_FALSE(notes.empty());
    for (const BoxBase* note : notes) {
        EXPECT_NEAR(note->object().scale.x * note->icon->object().scale.x, 1, 0.001f)
            << (note->line ? "long" : "short");
    }
}

// Of whatever kind, and while their screen is still open.
TEST_F(Looks, OutliveAnEmptyBattery) {
    game.Open("Menu");
    const auto lists = Scenes::FindAll<CharacterSelect>(Search::IncludeInactive);
    EXPECT_EQ(lists.size(), 9u);
    for (CharacterSelect* list : lists) {
        looks().objectDisplayController->Show();
        list->Open();
        Wait(0.5f);
        CharacterSelectCell& cell = *list->object().GetAllInChildren<CharacterSelectCell>()[1];
        PlayerSaveData::SetItemUnlocked(list->selectId, cell.characterModel, 1);
        cell.OnClick();
        Wait(0.5f);
        list->OnPreviewUse();
        EXPECT_THAT(Stored(), HasSubstr(list->selectId + "InUseCharacter" + cell.characterModel));
    }
}

TEST_F(Looks, NotesGetAColourOfTheirOwn) {
    game.Open("Menu");
    NoteThemeDataResource lost;
    lost.id = "lost";
    SelectedNoteResource::Instance().noteCollection->listNotesThemeData.push_back(lost);
    looks().OpenListNotes();
    auto& list = *looks().listNotes;
    Wait(0.5f);
    EXPECT_FALSE(list.colorPicker->object().IsActive()) << "the usual ones stay as they are";

    const auto choose = [&](std::size_t cell) {
        CellsOf(list)[cell]->OnClick();
        Wait(0.5f);
        return CellsOf(list)[cell]->characterModel;
    };
    const auto shown = [&] { return list.tCharacterShow->GetInChildren<SpriteRenderer>()->color; };
    const Color pale{1, 0.5f, 1, 1};
    const std::string theme = choose(1);
    EXPECT_TRUE(list.colorPicker->object().IsActive());
    EXPECT_EQ(shown(), Color());
    list.colorPicker->gSlider->value = 0.5f;
    Wait(0.1f);
    EXPECT_EQ(PlayerSaveData::GetNoteColor(theme), pale);
    EXPECT_EQ(shown(), pale);
    EXPECT_THAT(Stored(), HasSubstr("NOTE-Color-G-" + theme));

    choose(2);
    EXPECT_EQ(shown(), Color());
    choose(1);
    EXPECT_EQ(shown(), pale);

    PlayerSaveData::SetItemUnlocked("NOTE-", theme, 1);
    list.OnPreviewUse();
    looks().OpenListTouchEffect();
    Wait(0.5f);
    EXPECT_EQ(looks().listTouchEffect->tCharacterShow->GetInChildren<TapAreaController>()->sNotesLayer1[0]->color,
              pale);
    looks().OpenListNotes();

    choose(CellsOf(list).size() - 1);
    EXPECT_FALSE(list.colorPicker->object().IsActive()) << "there is nothing to be seen";
}

}  // namespace
