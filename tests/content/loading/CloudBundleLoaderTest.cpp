#include "content/loading/CloudBundleLoader.h"

#include <atomic>

#include "content/delivery/AssetBundleCenter.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"
#include "tests/content/loading/Outcome.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Drummer : public Component {
public:
    Ref<Object> drum;
};
DESCRIBE(Drummer, BASE(Component) FIELDS(drum))

struct CloudBundles : testing::Test {
    // With the name of the drum, which is another template of the bundle.
    std::string Load(const std::string& url, const std::string& name) {
        return OutcomeOf(CloudBundleLoader(url, name).Load<Drummer>(), host, game,
                         [](const LoadedObjectResult& loaded) { return loaded.Get<Drummer>()->drum->name; });
    }

    Game game;
    Component& host = Object::Create("Host").Add<Drummer>();
    const std::string band = Packed({
        {"characters/ann.txt", "her story"},
        {"chars/Ann.xml", R"(<object name="Ann"><Drummer drum="/drums/snare"/></object>)"},
        {"chars/mute.xml", R"(<object name="Mute"/>)"},
        {"drums/snare.xml", R"(<object name="Snare"/>)"},
    });
};

TEST_F(CloudBundles, AreClosedOnceTheThingIsOut) {
    int sent = 0;
    WebServer server({{"/band", [&](WebServer::Caller& caller) {
                           ++sent;
                           Gives(band)(caller);
                       }}});
    const CloudBundleLoader loader(server.Url("/band"), "ann");
    EXPECT_FALSE(loader.IsAvailable());
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(Load(server.Url("/band"), "ann"), "Snare");
        EXPECT_FALSE(AssetBundleCenter::Instance().bundleRecords.back().bundle);
    }
    EXPECT_EQ(sent, 1) << "the file is kept";
    EXPECT_TRUE(loader.IsAvailable());
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(CloudBundles, FailWithOneLine) {
    WebServer server({
        {"/band", Gives(band)},
        {"/large", Gives(band)},
        {"/page", Gives("<html>Welcome</html>")},
        {"/none", Gives("no such page", "404 Not Found")},
    });
    const struct {
        std::string path, name;
    } cases[] = {{"/band", "ben"}, {"/band", "mute"}, {"/page", "ann"}, {"/none", "ann"}};
    for (const auto& [path, name] : cases) {
        game.problems.clear();
        EXPECT_EQ(Load(server.Url(path), name), "failed") << path;
        EXPECT_THAT(game.problems, testing::Contains(HasSubstr("Couldn't load pack " + name))) << path;
    }
    EXPECT_EQ(OutcomeOf(CloudBundleLoader(server.Url("/large"), "ann", band.size() - 1).Load<Drummer>(), host, game,
                        [](const LoadedObjectResult&) { return std::string("loaded"); }),
              "failed")
        << "it is larger than it may be";
    EXPECT_EQ(Load("", "ann"), "failed");
    EXPECT_EQ(Load(server.Url("/band"), ""), "failed");
}

TEST_F(CloudBundles, AreNotWaitedForOnceNobodyWantsThem) {
    std::atomic<bool> isAsked = false, isGone = false;
    WebServer server({{"/slow", [&](WebServer::Caller& caller) {
                           isAsked = true;
                           caller.WaitUntilGone();
                           isGone = true;
                       }}});
    const Routine load = host.StartRoutine(CloudBundleLoader(server.Url("/slow"), "ann").Load<Drummer>());
    EXPECT_TRUE(game.StepUntil([&] { return isAsked.load(); }));
    EXPECT_FALSE(load.IsDone());
    host.StopRoutine(load);
    EXPECT_TRUE(game.StepUntil([&] { return isGone.load(); }));
}

}  // namespace
