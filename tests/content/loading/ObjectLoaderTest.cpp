#include "content/loading/ObjectLoader.h"

#include "content/loading/AssetBundleFileSource.h"
#include "content/loading/ResourcesSource.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Whistler : public Component {};
DESCRIBE(Whistler, BASE(Component))

const Game::Files files = {
    {"chars/ann.xml", R"(<object name="Ann"><Whistler/></object>)"},
    {"chars/stone.xml", R"(<object name="Stone"/>)"},
};

// Waits some frames, and then yields an outcome, or none.
class TestSource : public IObjectSource {
public:
    enum class End { Loaded, Failed, Nothing };

    TestSource(End end, int frames = 0) : end_(end), frames_(frames) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind) const override {
        ++asked;
        return Run(end_, frames_);
    }

    mutable int asked = 0;

private:
    static Routine Run(End end, int frames) {
        while (frames-- > 0) co_yield Seconds(100);  // not the caller's business
        if (end == End::Loaded) co_yield LoadedObjectResult{Resources::Load<Template>("chars/ann")};
        if (end == End::Failed) co_yield LoadFailedResult{};
    }

    End end_;
    int frames_;
};
using enum TestSource::End;

// What a load has come to, as one word, however it was asked for.
std::string Word(const Routine& load) {
    if (load.Current<LoadedObjectResult>()) return "loaded";
    if (load.Current<LoadFailedResult>()) return "failed";
    return "wait";
}

std::vector<std::string> Outcomes(Routine load) {
    std::vector<std::string> all;
    while (load.Advance()) {
        if (const std::string word = Word(load); word != "wait") all.push_back(word);
    }
    return all;
}

struct Loading : testing::Test {
    Game game{files};
    Component& host = Object::Create("Host").Add<Whistler>();
};

TEST_F(Loading, AsksOneSourceAfterTheOther) {
    const struct {
        std::vector<TestSource::End> sources;
        std::string outcome;
    } cases[] = {
        {{Loaded, Loaded}, "loaded"},  {{Failed, Loaded}, "loaded"},
        {{Nothing, Loaded}, "loaded"}, {{Failed, Failed, Loaded}, "loaded"},
        {{Failed, Failed}, "failed"},  {{Nothing, Failed}, "failed"},
        {{Failed, Nothing}, "failed"}, {{}, "failed"},
    };
    for (const auto& [sources, outcome] : cases) {
        SCOPED_TRACE(testing::PrintToString(sources));
        ObjectLoader loader = ObjectLoader::Create(host);
        for (const auto end : sources) loader.Add<TestSource>(end, 1);
        EXPECT_THAT(Outcomes(loader.Load<Whistler>()), ElementsAre(outcome));
        EXPECT_THAT(game.problems, IsEmpty()) << "each source reports its own";

        std::vector<std::string> told;
        loader.Load<Whistler>(
            [&](const auto& result) { told.push_back(result.template Get<Whistler>() ? "loaded" : "?"); },
            [&] { told.push_back("failed"); });
        game.Step(10);
        EXPECT_THAT(told, ElementsAre(outcome));
    }
}

TEST_F(Loading, NeverAsksFurtherThanNeeded) {
    const auto second = std::make_shared<TestSource>(Loaded);
    EXPECT_THAT(Outcomes(ObjectLoader::Create(host).Add<TestSource>(Loaded).Add(second).LoadObject()),
                ElementsAre("loaded"));
    EXPECT_EQ(second->asked, 0);
}

TEST_F(Loading, CanLeaveOutTheFirstSources) {
    const auto first = std::make_shared<TestSource>(Loaded);
    const ObjectLoader loader = ObjectLoader::Create(host).Add(first).Add<TestSource>(Failed).Add<TestSource>(Loaded);
    EXPECT_THAT(Outcomes(loader.LoadAt<Whistler>(1)), ElementsAre("loaded"));
    EXPECT_THAT(Outcomes(loader.LoadAt<Whistler>(3)), ElementsAre("failed"));
    EXPECT_EQ(first->asked, 0);
}

TEST_F(Loading, LetsEveryFrameEndWhileASourceWaits) {
    const Routine load = host.StartRoutine(ObjectLoader::Create(host).Add<TestSource>(Loaded, 3).LoadObject());
    for (int frame = 0; frame < 3; ++frame) {
        EXPECT_EQ(Word(load), "wait");
        game.Step();
    }
    EXPECT_EQ(Word(load), "loaded");
}

TEST_F(Loading, OfResourcesNeedsAFittingComponent) {
    const struct {
        std::string path, outcome;
    } cases[] = {{"chars/ann", "loaded"}, {"chars/stone", "failed"}, {"chars/none", "failed"}, {"", "failed"}};
    for (const auto& [path, outcome] : cases) {
        SCOPED_TRACE(path);
        game.problems.clear();
        std::string told;
        EXPECT_THAT(Outcomes(ResourcesSource(path).Load<Whistler>([&](const auto&) { told += "loaded"; },
                                                                  [&] { told += "failed"; })),
                    ElementsAre(outcome));
        EXPECT_EQ(told, outcome);
        if (outcome == "failed") EXPECT_THAT(game.problems, ElementsAre("Couldn't not load object from " + path));
    }
    EXPECT_THAT(Outcomes(ResourcesSource("chars/stone").LoadObject()), ElementsAre("loaded"));
}

// One pack, "ann", that has the character twice.
struct Packs : Loading {
    Packs() {
        for (const char* name : {"chars/ann-encore", "chars/ann", "chars/annex"}) {
            Files::Write((game.DataFolder() / "packs/ann" / name).string() + ".xml",
                         Format(R"(<object name="{0}">{1}</object>)", name, "<Whistler/>"));
        }
        GameConstants::USE_ASSET_DELIVERY = 1;
        GameConstants::ASSET_DELIVERY_END_WHEN_IDLE = 0;
    }

    std::string Load(const std::string& part, const std::string& pack) {
        Routine load = AssetBundleFileSource(part, pack).Load<Whistler>();
        while (load.Advance()) {
            if (const auto* loaded = load.Current<LoadedObjectResult>()) return loaded->Get<Whistler>()->object().name;
            if (load.Current<LoadFailedResult>()) return "failed";
            game.Step();
        }
        return "nothing";
    }
};

TEST_F(Packs, GiveTheOneOfThatNameOrTheFirstThatHasItInItsPath) {
    EXPECT_EQ(Load("CHARS/Ann", "ann"), "chars/ann");
    EXPECT_EQ(Load("chars/an", "ann"), "chars/ann-encore");
    EXPECT_EQ(Load("annex", "ann"), "chars/annex");
    EXPECT_THAT(game.problems, IsEmpty());
    EXPECT_EQ(Load("ben", "ann"), "failed");
    EXPECT_EQ(Load("ann", "ben"), "failed");
    EXPECT_THAT(game.problems, ElementsAre("Couldn't load pack ann : ben", "Couldn't load pack ben : ann"));
}

TEST_F(Packs, AreClosedOnceTheThingIsOutOfThem) {
    std::vector<Routine> loads;
    for (int i = 0; i < 2; ++i) loads.push_back(host.StartRoutine(AssetBundleFileSource("annex", "ann").LoadObject()));
    for (const Routine& load : loads) {
        ASSERT_TRUE(game.StepUntil([&] { return load.Current<LoadedObjectResult>() || load.IsDone(); }));
        EXPECT_FALSE(load.IsDone()) << "both got it, though the first has closed the pack";
    }
    Files::Write(game.DataFolder().string() + "/packs/ann/chars/annex.xml",
                 R"(<object name="new"><Whistler/></object>)");
    EXPECT_EQ(Load("annex", "ann"), "new") << "a newer pack has come";
}

TEST_F(Packs, AreOnlyAskedWhenSwitchedOnAndNamed) {
    EXPECT_TRUE(AssetBundleFileSource::IsPackDownloaded("ann", "ann"));
    EXPECT_FALSE(AssetBundleFileSource::IsPackDownloaded("ann", "ben"));
    EXPECT_FALSE(AssetBundleFileSource::IsPackDownloaded("", "ann"));
    EXPECT_EQ(Load("", "ann"), "failed");
    EXPECT_EQ(Load("ann", ""), "failed");

    GameConstants::ASSET_DELIVERY_END_WHEN_IDLE = 1;
    EXPECT_EQ(Load("ann", "ann"), "nothing") << "it is only brought onto the device";
    GameConstants::USE_ASSET_DELIVERY = 0;
    EXPECT_EQ(Load("ann", "ann"), "failed");
    EXPECT_FALSE(AssetBundleFileSource::IsPackDownloaded("ann", "ann"));
    EXPECT_THAT(game.problems, IsEmpty()) << "the resources follow";
}

TEST_F(Packs, WaitForThePlayersConsentToMobileData) {
    ServiceSettings::Set("pack.mobileData", "Denied");
    EXPECT_EQ(Load("annex", "ann"), "failed") << "asked once, not for ever";
    ServiceSettings::Set("pack.mobileData", "Accepted");
    EXPECT_EQ(Load("annex", "ann"), "chars/annex");
}

TEST(ResourcesSource, KnowsFoldersThatLeadOutOfTheAssets) {
    for (const char* folder : {"chars", "healthbars/prefabs"}) {
        EXPECT_TRUE(ResourcesSource::IsSafeFolder(folder)) << folder;
    }
    for (const char* folder : {"", "/etc", "chars/../../etc", "a\\b", "file://a", "C:"}) {
        EXPECT_FALSE(ResourcesSource::IsSafeFolder(folder)) << folder;
    }
}

}  // namespace
