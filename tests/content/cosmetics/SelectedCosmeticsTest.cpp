/*
 * Checks how the chosen health bar, note, touch effect and combo text become objects. A service
 * reads the chosen id from Preferences, looks for its record in a collection or in the items
 * folder, and loads the object that the record leads to. As in the character tests, a load ends as
 * the object's name, "failed" or "nothing". The later tests add a web server that offers a newer
 * list of touch effects, and follow when the service asks for it and what it does with slow or
 * broken answers.
 */
#include "content/cosmetics/SelectedCosmetics.h"

#include <atomic>

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"
#include "tests/content/loading/Outcome.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Battle : public Component {};
DESCRIBE(Battle, BASE(Component))

const World::Files files = {
    {"healthbars/HealthBarResourceCollection.xml", R"(<HealthBarCollection><collection>
        <item>healthbars/items/default-health-bar</item>
        <CustomObjectResource id="Candy" prefabFolder="healthbars/prefabs"/>
        <CustomObjectResource id="hollow" prefabFolder="healthbars/prefabs"/>
        <CustomObjectResource id="thief" prefabFolder="../prefabs"/>
     </collection></HealthBarCollection>)"},
    {"healthbars/items/default-health-bar.xml",
     R"(<CustomObjectResource id="default-health-bar" prefabFolder="healthbars/prefabs"/>)"},
    {"healthbars/items/Old.xml", R"(<CustomObjectResource id="Old" prefabFolder="healthbars/prefabs"/>)"},
    {"healthbars/prefabs/Candy.xml", R"(<object name="Candy bar"/>)"},
    {"healthbars/prefabs/Old.xml", R"(<object name="Old bar"/>)"},
    {"healthbars/prefabs/default-health-bar.xml", R"(<object name="Usual bar"/>)"},
    {"ListNoteResourceCollection.xml", R"(<ListNoteResourceCollection><listNotesThemeData>
        <item id="default-note"/><item id="neon"/><item id="Neon"/><item id="plain"/><item id="../neon"/>
     </listNotesThemeData></ListNoteResourceCollection>)"},
    {"notes/neon.xml", R"(<object name="Neon"><NoteThemeData shortNote="notes/plain"/></object>)"},
    {"notes/plain.xml", R"(<object name="Plain"/>)"},
    {"neon.xml", R"(<object name="Outside"><NoteThemeData/></object>)"},
};

struct Cosmetics : testing::Test {
    std::string Load(Routine load) { return OutcomeOf(std::move(load), battle, game); }

    // Members are built in the order of their declaration, so the game is there before the battle
    // is created in it.
    Game game{files};
    Battle& battle = Object::Create("Battle").Add<Battle>();
};

TEST_F(Cosmetics, LoadWhatThePlayerHasChosen) {
    // The default has an object file but is not loaded as a custom bar. Case doesn't matter, so
    // "CANDY" finds "Candy", and "Old" is found through its file in the items folder. A record
    // whose object can't be loaded fails, while an id without a record gives nothing. The last id
    // would lead to Old.xml if it were used as a path.
    const struct {
        const char *id, *bar;
    } cases[] = {
        {"default-health-bar", "nothing"},
        {"CANDY", "Candy bar"},
        {"Old", "Old bar"},  // no longer in the list
        {"hollow", "failed"},
        {"thief", "failed"},
        {"gone", "nothing"},
        {"../items/Old", "nothing"},
    };
    auto& service = SelectedHealthBarResource::Instance();
    EXPECT_EQ(Load(service.GetCustomHealthBar()), "nothing") << "nothing was chosen yet";
    for (const auto& [id, bar] : cases) {
        Preferences::SetText("healthbar-InUseCharacter", id);
        EXPECT_EQ(Load(service.GetCustomHealthBar()), bar) << id;
    }
    Preferences::SetText("healthbar-InUseCharacter", "Candy");
    // Candy has just been loaded, so the switch alone makes the difference.
    GameConstants::CUSTOM_HEALTH_BAR_ENABLE = 0;
    EXPECT_EQ(Load(service.GetCustomHealthBar()), "nothing");
}

TEST_F(Cosmetics, LoadNotes) {
    // The last column is the record that GetCustomNote() gives. "NEON" fits two records and gets
    // the first, and an unknown id falls back to the default. "plain" has a file, but its object
    // has no NoteThemeData. "../neon" is in the list and would reach the neon.xml outside of the
    // notes folder, yet it fails.
    const struct {
        const char *id, *theme, *custom;
    } cases[] = {
        {"default-note", "nothing", "default-note"}, {"neon", "Neon", "neon"},     {"NEON", "Neon", "neon"},
        {"gone", "nothing", "default-note"},         {"plain", "failed", "plain"}, {"../neon", "failed", "../neon"},
    };
    auto& service = SelectedNoteResource::Instance();
    for (const auto& [id, theme, custom] : cases) {
        Preferences::SetText("NOTE-InUseCharacter", id);
        EXPECT_EQ(Load(service.GetInUseNote()), theme) << id;
        EXPECT_EQ(service.GetCustomNote()->id, custom) << id;
    }
    // An empty collection lacks even the default to fall back on, so callers have to expect a null
    // pointer here.
    service.noteCollection = std::make_shared<ListNoteResourceCollection>();
    EXPECT_EQ(service.GetCustomNote(), nullptr);
}

TEST_F(Cosmetics, OfOtherKindsHaveFoldersOfTheirOwn) {
    const struct {
        std::string folder, type, choice;
        // Refers to the game's own switch, which the loop turns off at the end of each kind.
        int& isOn;
        std::function<Routine()> load;
    } kinds[] = {
        {"toucheffects", "TouchEffect", "toucheffect-InUseCharacter", GameConstants::CUSTOM_TOUCH_EFFECT_ENABLE,
         [] { return SelectedTouchEffectResource::Instance().GetCustomTouchEffect(); }},
        {"combotexts", "ComboText", "combotext-InUseCharacter", GameConstants::CUSTOM_COMBO_TEXT_ENABLE,
         [] { return SelectedComboTextResource::Instance().GetCustomComboText(); }},
    };
    for (const auto& [folder, type, choice, isOn, load] : kinds) {
        const auto record = [&](const std::string& id) {
            return Format(R"(<{0}Resource id="{1}" prefabFolder="{2}/prefabs"/>)", type, id, folder);
        };
        // The list is written before load() first asks for the service, so that the service can
        // find it.
        game.Write(folder + "/" + type + "ResourceCollection.xml",
                   Format("<{0}Collection><collection>{1}</collection></{0}Collection>", type, record("listed")));
        game.Write(folder + "/items/other.xml", record("other"));
        // "listed" is in the collection, while "other" has only a record in the items folder.
        for (const std::string id : {"listed", "other"}) {
            game.Write(folder + "/prefabs/" + id + ".xml", Format(R"(<object name="{0} {1}"/>)", id, type));
            Preferences::SetText(choice, id);
            EXPECT_EQ(Load(load()), id + " " + type);
        }
        isOn = 0;
        EXPECT_EQ(Load(load()), "nothing");
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

// A server with a newer list of touch effects, and the effect that it names.
struct CosmeticsFromAServer : Cosmetics {
    // Atomic because the server's handlers change it while the test reads it. It is declared
    // before the server and so outlives it.
    std::atomic<int> waiting = 0;  // for /slow
    // The handler of /list reads `list` only when a request comes. The text of `list` needs the
    // server's address, so the server has to be built first.
    WebServer server{{
        {"/list", [&](WebServer::Caller& caller) { caller.Send(AnswerWith(list)); }},
        {"/spark", Gives(Packed({{"prefabs/spark.xml", R"(<object name="Spark"/>)"}}))},
        {"/glow", Gives(Packed({{"notes/glow.xml", R"(<object name="Glow"><NoteThemeData/></object>)"}}))},
        {"/broken", Gives("oops")},
        {"/slow",
         [&](WebServer::Caller& caller) {
             // The answer is held back until the caller hangs up, so a count that returns to 0
             // shows that the download was given up.
             ++waiting;
             caller.WaitUntilGone();
             --waiting;
         }},
    }};
    const std::string list =
        Packed({{"lists/toucheffectresourcecollection.xml", Format(R"(<TouchEffectCollection><collection>
                                          <item>missing</item><TouchEffectResource id="spark" cloudAssetUrl="{0}"/>
                                      </collection></TouchEffectCollection>)",
                                                                   server.Url("/spark"))}});
    SelectedTouchEffectResource* service = nullptr;

    // The address comes before the instance, because a new service starts to download by itself
    // when no remote values are awaited.
    void Start(const std::string& url) {
        GameConstants::TOUCH_EFFECT_COLLECTION_URL = url;
        service = &SelectedTouchEffectResource::Instance();
        Preferences::SetText("toucheffect-InUseCharacter", "spark");
    }
    // The game's own files have no list of touch effects, so the collection is empty until the one
    // from the server arrives.
    bool HasNewList() const { return !service->touchEffectCollection->collection.empty(); }
};

TEST_F(CosmeticsFromAServer, ReplaceThoseOfTheGame) {
    Start(server.Url("/list"));
    // The chosen effect is known only to the server's list, which has not arrived yet.
    EXPECT_EQ(Load(service->GetCustomTouchEffect()), "nothing");
    ASSERT_TRUE(game.StepUntil([&] { return HasNewList(); }));
    EXPECT_EQ(Load(service->GetCustomTouchEffect()), "Spark");

    ASSERT_THAT(service->touchEffectCollection->collection, SizeIs(1)) << "without the missing one";
    const auto& spark = *service->touchEffectCollection->collection.front();
    EXPECT_TRUE(spark.IsDownloaded());
    service->DeleteAllDownloadedAssetFiles();
    EXPECT_FALSE(spark.IsDownloaded());
    EXPECT_THAT(game.problems, SizeIs(1)) << "the record that the list names and the bundle lacks";
}

TEST_F(CosmeticsFromAServer, CanBeNotes) {
    // This note has no file in the game. Its record gives the address of a bundle, and the choice
    // "Glow" matches the id "glow" whatever the case.
    auto& theme = SelectedNoteResource::Instance().noteCollection->listNotesThemeData.emplace_back();
    theme.id = "glow";
    theme.cloudAssetUrl = server.Url("/glow");
    Preferences::SetText("NOTE-InUseCharacter", "Glow");
    EXPECT_EQ(Load(SelectedNoteResource::Instance().GetInUseNote()), "Glow");
}

TEST_F(CosmeticsFromAServer, AreAskedForWhenTheRemoteValuesAreThere) {
    auto& config = Object::Create("RemoteConfig").Add<RemoteConfig>();
    Start("");
    game.Step(3);
    // The address arrives as a remote value while the service is already running, so the service
    // has to wait for the values and then ask.
    Files::Write(Files::Path(Files::DataFolder(), "remote.json"), R"({"TOUEU": ")" + server.Url("/list") + "\"}");
    ASSERT_TRUE(game.StepUntil([&] { return HasNewList(); }));

    // The new service is made after the values were loaded. It has to look at isLoad itself, as
    // waiting for the event would take forever.
    service->object().DestroyNow();
    ASSERT_TRUE(config.isLoad);
    Start(server.Url("/list"));
    EXPECT_TRUE(game.StepUntil([&] { return HasNewList(); })) << "no further event comes";
}

TEST_F(CosmeticsFromAServer, ComeFromTheNewestAddress) {
    auto& config = Object::Create("RemoteConfig").Add<RemoteConfig>();
    config.isLoad = true;
    Start(server.Url("/slow"));
    // The first download must be under way before the address changes, or there would be nothing
    // to give up.
    ASSERT_TRUE(game.StepUntil([&] { return waiting == 1; }));
    GameConstants::TOUCH_EFFECT_COLLECTION_URL = server.Url("/list");
    config.onRemoteConfigLoad.Raise();
    // Both parts count: the newer list is in use, and the request to /slow has been dropped.
    EXPECT_TRUE(game.StepUntil([&] { return HasNewList() && waiting == 0; }));
}

TEST_F(CosmeticsFromAServer, StayAsTheyAreWhenTheListIsBroken) {
    Start(server.Url("/broken"));
    const auto before = service->touchEffectCollection;
    ASSERT_TRUE(game.StepUntil([&] { return !game.problems.empty(); }));
    // A few more steps after the problem was reported, so that a late exchange of the collection
    // would still be noticed.
    game.Step(3);
    EXPECT_EQ(service->touchEffectCollection, before);
}

}  // namespace
