// Goes through all that the game's lists name, so that content which is incomplete is found here and not by a player.
#include <algorithm>
#include <limits>
#include <map>
#include <set>

#include "battle/effects/TouchEffect.h"
#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "content/characters/CharacterConfig.h"
#include "content/characters/ResourceManager.h"
#include "content/cosmetics/CustomObjectCollections.h"
#include "content/cosmetics/NoteThemes.h"
#include "content/songs/SongData.h"
#include "core/GameConstants.h"
#include "engine/base/Text.h"
#include "engine/storage/Json.h"
#include "meta/ActionEvent.h"
#include "meta/FilterConditions.h"
#include "meta/achievements/AchievementCollection.h"
#include "meta/filters/ActionEventFilter.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace fs = std::filesystem;

namespace {

struct Catalogue : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
};

// What can be chosen of one kind: each with words of its own, and one that a new player can buy.
struct Offers {
    const Json words = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    int lowestPrice = std::numeric_limits<int>::max();

    void Add(const auto& thing) {
        EXPECT_TRUE(thing.iconSprite) << thing.id << " has no picture";
        for (const std::string& text : {thing.displayName, thing.description}) {
            EXPECT_TRUE(words.Has(text)) << thing.id << ": \"" << text << "\" is not in TextTranslator.json";
        }
        if (thing.coin > 0) lowestPrice = std::min(lowestPrice, thing.coin);
    }
    void ExpectOneAfterTwoSongs(std::string_view kind) const {
        const auto& songs = Resources::Load<SongData>("catalogue/SongData")->listSong;
        const int coins = songs[0].numCoinBonusNormal + songs[1].numCoinBonusNormal;
        EXPECT_LE(lowestPrice, GameConstants::DEFAULT_PLAYER_COIN + coins) << kind;
    }
};

TEST_F(Catalogue, EverySongHasANameAndItsSingers) {
    for (const char* path : {"catalogue/SongData", "catalogue/lights-out", "SongDataCharacterTest", "SongDataAds"}) {
        const auto catalogue = Resources::Load<SongData>(path);
        ASSERT_TRUE(catalogue) << path;
        std::set<std::string> ids;
        for (const Song& song : catalogue->listSong) {
            EXPECT_TRUE(ids.insert(song.id).second) << "Two songs of " << path << " have the id " << song.id;
            EXPECT_NE(song.songName, "") << "The song " << song.id << " of " << path;
            EXPECT_TRUE(song.myCharacterIcon && song.opCharacterIcon)
                << "The song " << song.id << " of " << path << " has no icons of its singers";
        }
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Catalogue, EveryWeekHasOneNumberAndOneId) {
    std::map<int, std::string> ids;
    std::map<std::string, int> numbers;
    for (const Song& song : Resources::Load<SongData>("catalogue/SongData")->listSong) {
        EXPECT_EQ(song.weekId, ids.emplace(song.week, song.weekId).first->second)
            << "The song " << song.id << " has another weekId than the first one of its week";
        EXPECT_EQ(song.week, numbers.emplace(song.weekId, song.week).first->second)
            << "The song " << song.id << " has the weekId of another week";
    }
    for (const std::string& poster : Resources::List("weekselect", typeid(Template))) {
        const std::string id = fs::path(poster).filename();
        EXPECT_TRUE(id == "Default" || numbers.contains(id)) << poster << " is the poster of no week";
    }
}

// Those of its scenes, by the catalogue that each brings.
TEST_F(Catalogue, EveryEventHasAllOfItsWeeksAndRewards) {
    std::set<std::pair<EventRewardType, std::string>> things;
    const auto characters = Resources::Load<ResourceManager>("characters/ResourceManager");
    for (const auto& singer : characters->Boyfriends()) things.emplace(EventRewardType::MyCharacter, singer->id);
    for (const auto& dancer : characters->Girlfriends()) things.emplace(EventRewardType::GirlFriend, dancer->id);
    for (const auto& rival : characters->Opponents()) things.emplace(EventRewardType::OpponentCharacter, rival->id);
    const auto notes = Resources::Load<ListNoteResourceCollection>("ListNoteResourceCollection");
    for (const auto& theme : notes->Collection()) things.emplace(EventRewardType::ArrowTheme, theme.id);

    const Json words = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    int events = 0;
    for (const std::string& path : Resources::List("catalogue", typeid(SongData))) {
        const auto catalogue = Resources::Load<SongData>(path);
        const EventData& event = catalogue->eventData;
        if (event.eventId.empty()) continue;
        SCOPED_TRACE("The event " + path);
        ++events;
        EXPECT_TRUE(Scenes::Exists(event.eventId)) << "Its scene must have the name of its eventId";
        EXPECT_TRUE(words.Has(event.eventName)) << "TextTranslator.json lacks \"" << event.eventName << '"';
        int last = -1;
        for (const Song& song : catalogue->listSong) {
            EXPECT_TRUE(song.week == last || song.week == last + 1) << song.id << " is out of order";
            last = song.week;
        }
        for (int week = 0; week <= last; ++week) {
            const EventWeekSetting* setting = event.GetWeekSetting(week);
            ASSERT_TRUE(setting) << "Week " << week << " has no setting";
            EXPECT_TRUE(words.Has(setting->weekName)) << "TextTranslator.json lacks \"" << setting->weekName << '"';
        }
        for (const EventReward& reward : event.listEventReward) {
            EXPECT_LE(reward.weekIndex, last) << reward.rewardId << " can't be won";
            EXPECT_TRUE(reward.rewardIcon) << reward.rewardId << " has no picture";
            EXPECT_TRUE(things.contains({reward.rewardType, reward.rewardId}))
                << reward.rewardId << " is in no list of its kind";
        }
    }
    EXPECT_GT(events, 0);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Catalogue, HarderSongsPayMoreAndTheFirstTwoAreEnoughForAnotherOrForASinger) {
    LevelController& level = Object::Create("Level").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    int price = std::numeric_limits<int>::max();
    for (const auto& song : level.allSongs) {
        EXPECT_LT(song->numCoinBonusEasy, song->numCoinBonusNormal) << song->id;
        EXPECT_LT(song->numCoinBonusNormal, song->numCoinBonusHard) << song->id;
        EXPECT_LT(song->numCoinBonusHard, song->numCoinBonusHell) << song->id;
        if (song->unlockType == SongUnlockType::BY_COIN) price = std::min(price, song->GetCoinUnlockPrice());
    }
    const SongList story = SongsWhere(level.allSongs, [](const Song& song) { return !song.isFreePlayOnly; });
    const int ofFirstWeek = 2 * story[0]->numCoinBonusNormal;  // which is its only song
    const int coins = GameConstants::DEFAULT_PLAYER_COIN + ofFirstWeek + story[1]->numCoinBonusNormal;
    EXPECT_GE(coins, price);
    const auto singers = Resources::Load<CharacterResourceCollection>("characters/collections/boyfriends");
    EXPECT_TRUE(std::ranges::any_of(singers->Resources(),
                                    [=](const auto& singer) { return singer->coin > 0 && singer->coin <= coins; }));
}

TEST_F(Catalogue, EveryCharacterCanBeChosen) {
    const auto manager = Resources::Load<ResourceManager>("characters/ResourceManager");
    const Json translations = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    ASSERT_TRUE(manager);
    std::set<std::string> listed;
    for (const auto& collection : {manager->boyfriends, manager->girlfriends, manager->opponents}) {
        ASSERT_TRUE(collection) << "characters/ResourceManager.xml must name all three collections";
        for (const auto& character : collection->characterResources) {
            SCOPED_TRACE("The character " + character->id + " of " + collection->name);
            listed.insert(character->prefabFolder + "/" + character->id);
            EXPECT_TRUE(character->Icon()) << "It has no picture";
            EXPECT_NE(character->displayName, "") << "It has no name";
            EXPECT_TRUE(translations.Has(character->description))
                << "TextTranslator.json has no description \"" << character->description << "\"";
            const auto found = Resources::Load<Template>(character->prefabFolder + "/" + character->id);
            ASSERT_TRUE(found) << "It has no template in " << character->prefabFolder;
            const auto singer = found->Root().Get<Character>();
            ASSERT_TRUE(singer) << "The root of its template has no <Character>";
            EXPECT_TRUE(MapData::IsValidCharacterFormat(*singer)) << "Its sprite must be a child of the root";
            EXPECT_TRUE(singer->icon && singer->iconDie && singer->iconFull) << "The health bar needs its three icons";
        }
    }
    for (const std::string& path : Resources::List("chars", typeid(Template))) {
        EXPECT_TRUE(listed.contains(path)) << path << " stands in no list of characters/collections";
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Catalogue, EveryTestCharacterSingsSongsThatExist) {
    const auto config = Resources::Load<CharacterConfig>("CharacterConfig");
    ASSERT_TRUE(config);
    std::set<std::string> songs, ids;
    for (const Song& song : Resources::Load<SongData>("catalogue/SongData")->listSong) songs.insert(song.id);
    for (const CharacterData& character : config->characterData) {
        SCOPED_TRACE("The character " + character.characterID + " of CharacterConfig.xml");
        EXPECT_TRUE(ids.insert(character.characterID).second) << "There are two of them";
        EXPECT_TRUE(character.characterIcon) << "It has no picture";
        EXPECT_FALSE(character.songIds.empty()) << "It has nothing to sing";
        for (const std::string& id : character.songIds) EXPECT_TRUE(songs.contains(id)) << id << " is no song";
    }
    for (const std::string& id : Split(GameConstants::DEFAULT_UNLOCKED_CHARACTERS, ',')) {
        EXPECT_TRUE(ids.contains(id)) << id << " is open from the start, and isn't there";
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

template <class Collection>
void ExpectObjects(const char* path, std::string_view first) {
    const auto collection = Resources::Load<Collection>(path);
    ASSERT_TRUE(collection && !collection->collection.empty()) << path;
    EXPECT_EQ(collection->collection.front()->id, first) << path;
    Offers offers;
    std::set<std::string> splashes;
    for (const auto& thing : collection->collection) {
        offers.Add(*thing);
        const auto found = Resources::Load<Template>(thing->prefabFolder + "/" + thing->id);
        ASSERT_TRUE(found) << thing->id << " has no template in " << thing->prefabFolder;
        const auto splash = found->Root().template Get<TouchEffect>();
        EXPECT_TRUE(!splash || splashes.insert(splash->id).second)
            << thing->id << " looks like the last \"" << splash->id << "\": its TouchEffect needs an id of its own";
    }
    offers.ExpectOneAfterTwoSongs(path);
}

TEST_F(Catalogue, EveryCosmeticCanBeChosen) {
    ExpectObjects<HealthBarCollection>("healthbars/HealthBarResourceCollection", "default-health-bar");
    ExpectObjects<TouchEffectCollection>("toucheffects/TouchEffectResourceCollection", "default-touch-effect");
    ExpectObjects<ComboTextCollection>("combotexts/ComboTextResourceCollection", "default-combo-text");

    const auto themes = Resources::Load<ListNoteResourceCollection>("ListNoteResourceCollection");
    ASSERT_TRUE(themes && !themes->listNotesThemeData.empty());
    EXPECT_EQ(themes->listNotesThemeData.front().id, "default-note");
    Offers offers;
    for (const NoteThemeDataResource& theme : themes->listNotesThemeData) {
        offers.Add(theme);
        const auto found = Resources::Load<Template>("notes/" + theme.id);
        const auto data = found ? found->Root().Get<NoteThemeData>() : nullptr;
        ASSERT_TRUE(data) << "There is no template notes/" << theme.id << " with <NoteThemeData>";
        EXPECT_TRUE(data->tapArea && data->shortNote && data->longNote) << theme.id << " is not complete";
    }
    offers.ExpectOneAfterTwoSongs("notes");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Catalogue, EveryAchievementCanBeReadAndRewarded) {
    LevelController& level = Object::Create("Level").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    const Json words = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    const auto singers = Resources::Load<CharacterResourceCollection>("characters/collections/boyfriends");
    const auto themes = Resources::Load<ListNoteResourceCollection>("ListNoteResourceCollection");
    const auto exists = [&](const RewardData& reward) {
        const auto is = [&](const auto& id) { return id == reward.specialRewardId; };
        return std::ranges::any_of(singers->characterResources, is, [](const auto& singer) { return singer->id; }) ||
               std::ranges::any_of(themes->listNotesThemeData, is, &NoteThemeDataResource::id);
    };
    std::set<std::string> ids;
    for (const auto& achievement :
         Resources::Load<AchievementCollection>("achievements/AchievementCollection")->AllAchievements()) {
        SCOPED_TRACE("The achievement " + achievement->id);
        EXPECT_TRUE(ids.insert(achievement->id).second) << "There are two of them";
        EXPECT_TRUE(achievement->Icon()) << "It has no picture";
        EXPECT_TRUE(words.Has(achievement->title) && words.Has(achievement->content)) << "TextTranslator.json lacks it";
        for (const auto& reward : achievement->rewards) {
            EXPECT_TRUE(words.Has(reward->description)) << reward->description;
            EXPECT_TRUE(reward->num > 0 || exists(*reward)) << reward->specialRewardId << " doesn't exist";
        }
        for (const auto& filter : achievement->filters) {
            const auto* action = dynamic_cast<const ActionEventFilter*>(filter.get());
            EXPECT_TRUE(!action || Resources::Exists<ActionEvent>("events/" + action->eventId)) << "Nothing fires it";
        }
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Catalogue, AchievementsMeanTheSameWeeksInAnyOrder) {
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const auto all = Resources::Load<AchievementCollection>("achievements/AchievementCollection")->AllAchievements();
    std::vector<std::set<std::string>> reached;  // by who sings the whole story without a miss
    for (const int order : {123, 132}) {
        GameConstants::WEEK_SORT_ORDER = order;
        level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
        auto& achievements = reached.emplace_back();
        for (const Shared<Song>& song : level.allSongs) {
            const auto play = std::make_shared<SongPlayRecord>();
            play->SetGameMode(GameMode::StoryMode);
            play->songId = song->id;
            play->week = song->week;
            play->weekId = song->weekId;
            play->isClearWeek = true;
            const MatchCondition condition(play);
            for (const auto& achievement : all) {
                const bool isMet = std::ranges::all_of(achievement->filters, [&](const auto& filter) {
                    filter->achievementId = achievement->id;
                    return filter->IsMatch(&condition);
                });
                if (isMet) achievements.insert(achievement->id + " " + song->weekId);
            }
        }
    }
    EXPECT_TRUE(reached[0].contains("tickets-please last-tram"));
    EXPECT_EQ(reached[0], reached[1]);
}

}  // namespace
