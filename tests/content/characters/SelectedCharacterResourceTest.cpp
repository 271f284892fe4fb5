/*
 * Checks how the characters in use are found. The id that Preferences holds for a role is looked
 * up in the collection of that role, and a ResourceManager record names the collections. The tests
 * share the one SelectedCharacterResource and go through choosing, random picks, unlocking and
 * damaged files. The last one replaces the whole manager by bundles from a web server, first by
 * running the load itself and then through the event of RemoteConfig.
 */
#include "content/characters/SelectedCharacterResource.h"

#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::string Collection(const std::vector<std::string>& ids) {
    std::string records;
    for (const std::string& id : ids) records += "<CharacterResource id=\"" + id + "\"/>";
    return "<CharacterResourceCollection><characterResources>" + records +
           "</characterResources></CharacterResourceCollection>";
}

const std::string manager = R"(<ResourceManager boyfriends="characters/collections/boyfriends"
    girlfriends="characters/collections/girlfriends" opponents="characters/collections/opponents"/>)";

const Game::Files files = {
    {"characters/ResourceManager.xml", manager},
    {"characters/collections/boyfriends.xml", Collection({"default-bf", "juno", "mika"})},
    {"characters/collections/girlfriends.xml", Collection({"default-gf"})},
    {"characters/collections/opponents.xml", Collection({"default-op", "mika"})},
};

// Takes lists of pointers to anything with an Id() and keeps their order, so that the tests can
// compare the order too.
std::vector<std::string> IdsOf(const auto& characters) {
    std::vector<std::string> ids;
    for (const auto& character : characters) ids.push_back(character->Id());
    return ids;
}

struct SelectedCharacters : testing::Test {
    Game game{files};
    SelectedCharacterResource& selected = SelectedCharacterResource::Instance();
};

TEST_F(SelectedCharacters, AreThoseThatThePlayerHasChosen) {
    EXPECT_EQ(selected.Boyfriend()->resource->Id(), "default-bf");
    EXPECT_EQ(selected.Opponent()->roleDefaultId, "default-op");

    // The index wraps around the list: 4 % 3 is 1, which is juno after default-bf.
    EXPECT_TRUE(selected.RandomBoyfriendSelect(4));
    EXPECT_EQ(selected.Boyfriend()->resource->Id(), "juno") << "the fifth of three, counted around";
    // Asking again gives the same object, not a new one for the same character.
    EXPECT_EQ(selected.Boyfriend(), selected.Boyfriend());
    // A negative index means a random pick that leaves out the first entry, so of two opponents
    // only mika remains. If the default could come up half of the time, twenty picks would miss it
    // about once in a million runs.
    for (int time = 0; time < 20; ++time) {
        EXPECT_TRUE(selected.RandomOPSelect(-1));
        EXPECT_EQ(selected.Opponent()->resource->Id(), "mika") << "never the first";
    }
    EXPECT_TRUE(selected.RandomBoyfriendSelect(-5));
    EXPECT_NE(selected.Boyfriend()->resource->Id(), "default-bf");
    // With the default as the only girlfriend there is nothing to pick, so the call reports false
    // and saves no choice.
    EXPECT_FALSE(selected.RandomGirlfriendSelect(-1));
    EXPECT_FALSE(Preferences::Has("GF-InUseCharacter"));

    // This is juno, who is not among the girlfriends. A character that is set directly is taken as
    // it is, without a look at the collection.
    const auto guest = SelectedCharacter::ForGirlfriend(selected.boyfriends->characterResources[1]);
    selected.SetGirlfriend(guest);
    EXPECT_EQ(selected.Girlfriend(), guest);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SelectedCharacters, ComeFromCollectionsWithNames) {
    EXPECT_EQ(selected.GetCollection("opponents"), selected.opponents);
    EXPECT_THROW(selected.GetCollection("drummers"), std::invalid_argument);
    // Boyfriends come first, then girlfriends, then opponents. Mika is in two of the collections
    // but is listed once, at the first place.
    EXPECT_THAT(IdsOf(selected.resourceManager->SelectedCharacters()),
                ElementsAre("default-bf", "juno", "mika", "default-gf", "default-op"));
}

TEST(SelectedCharactersOfABrokenGame, AreThoseThatAreLeft) {
    // The manager can't be read and the girlfriends have no file. The other two collections are
    // still found at their usual paths, and an empty resource takes the place of the girlfriend,
    // so that callers get no null pointer.
    Game game({{"characters/ResourceManager.xml", "<Resource"},
               {"characters/collections/boyfriends.xml", Collection({"default-bf"})},
               {"characters/collections/opponents.xml", Collection({"default-op"})}});
    auto& selected = SelectedCharacterResource::Instance();
    EXPECT_EQ(selected.Boyfriend()->resource->Id(), "default-bf");
    EXPECT_EQ(selected.Opponent()->resource->Id(), "default-op");
    EXPECT_TRUE(std::dynamic_pointer_cast<EmptyCharacterResource>(selected.Girlfriend()->resource));
}

TEST_F(SelectedCharacters, CanBeUnlockedUnlessTheyAreDefaultOrFromEvents) {
    CharacterResourceCollection& opponents = *selected.opponents;
    // Taken before the ghost is added and compared afterwards: the list follows the collection and
    // is no snapshot of it.
    const auto shown = opponents.Resources();
    const auto fromAnEvent = std::make_shared<CharacterResource>();
    fromAnEvent->id = "ghost";
    fromAnEvent->canUnlockByAds = false;
    opponents.characterResources.push_back(fromAnEvent);
    EXPECT_THAT(IdsOf(shown), ElementsAre("default-op", "mika", "ghost"));

    // The default and the ghost, which can't be unlocked by adverts, drop out of the three.
    EXPECT_THAT(IdsOf(opponents.GetLockedUnlockableCharacters("OP-")), ElementsAre("mika"));
    PlayerSaveData::SetItemUnlocked("OP-", "mika", 1);
    EXPECT_FALSE(opponents.HasLockedUnlockableCharacter("OP-"));
    EXPECT_TRUE(opponents.HasLockedUnlockableCharacter("GF-")) << "each role has its own";
}

TEST_F(SelectedCharacters, AreReplacedByNewerOnesWhole) {
    Preferences::SetText("InUseCharacter", "nova");
    EXPECT_TRUE(std::dynamic_pointer_cast<EmptyCharacterResource>(selected.Boyfriend()->resource));
    // Kept to show at the end that a character already selected outlives the exchange of the
    // collections.
    const auto opponent = selected.Opponent();
    RemoteConfig& remote = Object::Create("Remote").Add<RemoteConfig>();

    // Here the boyfriends are given as paths to records. There is no file for characters/broken,
    // and nova must be found all the same.
    const World::Files newer = {
        {"characters/ResourceManager.xml", manager},
        {"characters/collections/boyfriends.xml",
         "<CharacterResourceCollection characterResources=\"characters/broken, characters/nova\"/>"},
        {"characters/nova.xml", R"(<CharacterResource id="nova"/>)"},
        {"characters/collections/girlfriends.xml", Collection({"default-gf"})},
        {"characters/collections/opponents.xml", Collection({"default-op"})},
    };
    WebServer server({
        {"/half", Gives(Packed({{"characters/ResourceManager.xml",
                                 R"(<ResourceManager boyfriends="characters/collections/boyfriends"/>)"}}))},
        {"/whole", Gives(Packed(newer))},
    });
    game.Step();  // it starts, and listens for remote values

    // The first bundle has a manager but not the collections it needs. The load has to run to its
    // end before the comparison, or an unchanged manager would prove nothing.
    const auto before = selected.resourceManager;
    GameConstants::RESOURCE_MANAGER_BUNDLE_URL = server.Url("/half");
    const Routine half = selected.StartRoutine(selected.LoadResourceManagerCor());
    EXPECT_TRUE(game.StepUntil([&] { return half.IsDone(); }));
    EXPECT_EQ(selected.resourceManager, before) << "without girlfriends and opponents";

    // The address must be in place before the event is raised, since the event starts the load.
    GameConstants::RESOURCE_MANAGER_BUNDLE_URL = server.Url("/whole");
    remote.onRemoteConfigLoad.Raise();
    EXPECT_TRUE(game.StepUntil([&] { return selected.resourceManager != before; }));
    // The collections are now looked up in the new manager, not in the one from the start.
    EXPECT_EQ(selected.GetCollection("boyfriends"), selected.resourceManager->boyfriends);
    EXPECT_EQ(selected.Boyfriend()->resource->Id(), "nova") << "who was missing until now";
    EXPECT_EQ(selected.Opponent(), opponent);
}

}  // namespace
