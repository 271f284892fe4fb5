#include "engine/storage/Resources.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"
#include "tests/engine/World.h"
#include "tests/engine/storage/Packed.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace fs = std::filesystem;

namespace {

class Tune : public Asset {
public:
    std::string title = "untitled";
    Shared<Tune> next;
    Shared<TextAsset> words;
};
DESCRIBE(Tune, BASE(Asset) FIELDS(title, next, words))

class Hymn : public Tune {};
DESCRIBE(Hymn, BASE(Tune))

class Spawner : public Component {
public:
    Ref<Object> itemTemplate;
    Shared<Tune> tune;
};
DESCRIBE(Spawner, BASE(Component) FIELDS(itemTemplate, tune))

const World::Files files = {
    {"tunes/b.xml", R"(<Tune title="B" next="tunes/a"/>)"},
    {"tunes/a.xml", R"(<Hymn title="A" next="tunes/b" words="tunes/a"/>)"},
    {"tunes/a.txt", "la la"},
    {"tunes/more/c.xml", "<Tune/>"},
    {"tunes/stage.xml", R"(<object><Spawner itemTemplate="/notes/echo"/></object>)"},
    {"tunes/broken.xml", "<Tune"},
    {"notes/echo.xml", R"(<object><Spawner itemTemplate="/notes/echo" tune="tunes/a"/></object>)"},
};

std::vector<std::string> TitlesOf(const std::vector<Shared<Tune>>& tunes) {
    std::vector<std::string> titles;
    for (const auto& tune : tunes) titles.push_back(tune->title);
    return titles;
}

TEST(Resources, LoadAllOfAKindInAFolder) {
    const World world(files);
    EXPECT_THAT(TitlesOf(Resources::LoadAll<Tune>("tunes")), ElementsAre("A", "B", "untitled"));
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("broken.xml:1")))
        << "files of another kind are passed over silently";
    EXPECT_THAT(Resources::LoadAll<Template>("tunes"), SizeIs(1));
    EXPECT_THAT(Resources::LoadAll<Tune>("tune"), IsEmpty()) << "not a folder, but the start of one";
    EXPECT_EQ(Resources::Load<Hymn>("tunes/b"), nullptr) << "a tune is no hymn";
    EXPECT_EQ(Resources::Load<Tune>("tunes/a")->words->text, "la la");
    for (const char* path : {"", "tunes", "tunes/none", "../assets/tunes/a"}) {
        EXPECT_EQ(Resources::Load<Tune>(path), nullptr) << path;
    }
}

TEST(Resources, RecordsInACircleAreFreedWithTheEngine) {
    std::weak_ptr<Tune> tune;
    {
        const World world(files);
        tune = Resources::Load<Tune>("tunes/a");
        ASSERT_EQ(tune.lock()->next->next, tune.lock());
    }
    EXPECT_TRUE(tune.expired());
}

TEST(Resources, ATemplateMayReferToItself) {
    const World world(files);
    const auto echo = Resources::Load<Template>("notes/echo");
    const Spawner& spawner = *echo->Root().Get<Spawner>();
    EXPECT_EQ(spawner.itemTemplate, &echo->Root());
    EXPECT_EQ(spawner.tune->title, "A") << "its other fields are read, too";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(Resources, LoadWhileTheGameGoesOn) {
    World world(files);
    Shared<Template> stage;
    const Routine loading = Object::Create("host").Add<Spawner>().StartRoutine([](Shared<Template>& stage) -> Routine {
        const auto load = Resources::LoadInBackground<Template>("tunes/stage");
        EXPECT_EQ(load->Progress(), 0);
        EXPECT_EQ(load->Result(), nullptr);
        co_yield load;
        stage = load->Result();
        const auto none = Resources::LoadInBackground<Template>("tunes/none");
        co_yield none;
        EXPECT_EQ(none->Result(), nullptr);
    }(stage));
    while (!loading.IsDone()) world.Step();
    ASSERT_TRUE(stage);
    EXPECT_EQ(stage, Resources::Load<Template>("tunes/stage"));
}

TEST(Resources, ForgetWhatNobodyHolds) {
    World world(files);
    const std::weak_ptr<Tune> released = Resources::Load<Tune>("tunes/more/c");
    const std::weak_ptr<Template> kept = Resources::Load<Template>("tunes/stage");
    const auto held = kept.lock();
    const Ref<Object> item = held->Root().Get<Spawner>()->itemTemplate;
    Resources::ReleaseUnused();
    EXPECT_FALSE(released.expired()) << "what is destroyed in this frame may still hold it";
    world.Step();
    EXPECT_TRUE(released.expired());
    EXPECT_EQ(Resources::Load<Template>("tunes/stage"), held);
    EXPECT_TRUE(item) << "a template that others refer to stays";
}

class Bundles : public testing::Test {
protected:
    static std::string Pack(const World::Files& content, const std::string& name = "week1") {
        const std::string file = Files::DataFolder() + "/bundles/" + name;
        Files::Write(file, Packed(content));
        return file;
    }

    World world{files};
    const World::Files week = {
        {"catalogue/SongData.asset.xml", R"(<Tune title="Week 1" next="tunes/b"/>)"},
        {"intro/echo.txt", "an echo of another kind"},
        {"maps/echo.xml", R"(<object><Spawner itemTemplate="/maps/item" tune="tunes/a"/></object>)"},
        {"maps/item.xml", "<object name=\"Item\"/>"},
        {"tunes/a.xml", R"(<Tune title="A of the bundle" next="tunes/b"/>)"},
        {"tunes/a.txt", "lo lo"},
    };
};

TEST_F(Bundles, HoldAssetsThatReferToEachOther) {
    const Ref<Bundle> bundle = Bundle::Open(Pack(week));
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Name(), "week1");
    EXPECT_THAT(bundle->AssetNames(),
                ElementsAre("catalogue/SongData.asset", "intro/echo", "maps/echo", "maps/item", "tunes/a"));
    const auto map = bundle->Load<Template>("echo");
    ASSERT_TRUE(map);
    const Spawner& spawner = *map->Root().Get<Spawner>();
    EXPECT_EQ(spawner.itemTemplate->name, "Item");
    EXPECT_EQ(spawner.tune->title, "A of the bundle") << "its own come first";
    EXPECT_EQ(spawner.tune->next->title, "B") << "then those of the game";
    EXPECT_EQ(bundle->Load<TextAsset>("tunes/a")->text, "lo lo");
    EXPECT_EQ(bundle->Load<Tune>("SongData.asset")->title, "Week 1");
    EXPECT_EQ(bundle->Load<Tune>("maps/echo"), nullptr) << "of another kind";
    EXPECT_EQ(bundle->Load<Tune>("tunes/b"), nullptr) << "of the game, not of the bundle";
    EXPECT_EQ(Resources::Load<Tune>("tunes/a")->title, "A");
    EXPECT_THAT(world.problems, IsEmpty());

    const auto item = bundle->LoadInBackground<Template>("item");
    while (!item->IsDone()) world.Step();
    EXPECT_EQ(&item->Result()->Root(), spawner.itemTemplate.Get());
}

// Wherever it stands by then.
TEST_F(Bundles, HaveWhatTheirObjectsAskForLater) {
    const Ref<Bundle> bundle = Bundle::Open(Pack(week));
    const Object& item = Instantiate(Instantiate(bundle->Load<Template>("maps/item")->Root()));
    const Object& stranger = Object::Create("Stranger");
    EXPECT_EQ(Resources::Load<Tune>("tunes/a", item)->title, "A of the bundle");
    EXPECT_EQ(Resources::Load<Tune>("tunes/b", item)->title, "B") << "the game has that";
    EXPECT_EQ(Resources::Load<Tune>("tunes/a", stranger)->title, "A");
    const auto own = Resources::LoadInBackground<Tune>("tunes/a", item);
    const auto ofGame = Resources::LoadInBackground<Tune>("tunes/b", item);
    while (!ofGame->IsDone()) world.Step();
    EXPECT_EQ(own->Result()->title, "A of the bundle");
    EXPECT_EQ(ofGame->Result()->title, "B");
    bundle->Unload(true);
    EXPECT_EQ(Resources::Load<Tune>("tunes/a", item)->title, "A");
}

TEST_F(Bundles, ReadAsAbsentOnceUnloaded) {
    const std::string file = Pack(week);
    const Ref<Bundle> first = Bundle::Open(file);
    EXPECT_EQ(Bundle::Open(file), first) << "the same path gives the same bundle";
    const auto map = first->Load<Template>("echo");
    const Ref<Object> item = map->Root().Get<Spawner>()->itemTemplate;
    const auto late = first->LoadInBackground<Tune>("tunes/a");
    first->Unload(false);
    EXPECT_FALSE(first);
    EXPECT_TRUE(item) << "what was loaded stays whole";
    world.Step();
    EXPECT_TRUE(late->IsDone());
    EXPECT_EQ(late->Result(), nullptr);

    const Ref<Bundle> second = Bundle::Open(file);
    const auto again = second->Load<Template>("echo");
    EXPECT_NE(again, map);
    const Ref<Object> otherItem = again->Root().Get<Spawner>()->itemTemplate;
    second->Unload(true);
    EXPECT_FALSE(otherItem);
    EXPECT_TRUE(again->Root().Get<Spawner>()->tune) << "what is held lives on";
}

// Like a video, which is read while it plays.
class Film : public Asset {
public:
    std::string file;
};
const bool hasFilms = Resources::AddKind(typeid(Film), {".film"}, [](const std::string& file) {
    auto film = std::make_shared<Film>();
    film->file = file;
    return film;
});

TEST_F(Bundles, KeepTheFilesOfWhatIsStillRead) {
    const std::string file = Pack({{"intro.film", "moving"}});
    const Ref<Bundle> bundle = Bundle::Open(file);
    Files::Write(file, "a later download to the same place");
    auto film = bundle->Load<Film>("intro");
    bundle->Unload(true);
    EXPECT_EQ(Files::ReadText(film->file), "moving");
    const fs::path unpacked = fs::path(film->file).parent_path();
    film = nullptr;
    EXPECT_FALSE(fs::exists(unpacked));
}

TEST_F(Bundles, GiveNothingWhenThereIsNoRoomToUnpack) {
    Files::Write(Files::TemporaryFolder(), "in the way");
    const Ref<Bundle> bundle = Bundle::Open(Pack({{"a.txt", "some text"}}));
    ASSERT_TRUE(bundle) << "the file is sound";
    EXPECT_EQ(bundle->Load<TextAsset>("a"), nullptr);
    fs::remove(Files::TemporaryFolder());
    EXPECT_EQ(bundle->Load<TextAsset>("a")->text, "some text") << "another try may work";
}

TEST_F(Bundles, BrokenFilesAreNotOpened) {
    const std::string good = Files::ReadText(Pack({{"a.txt", "some text"}}));
    const std::string start = good.substr(0, good.find('\n') + 1);
    const std::string path = (world.DataFolder() / "bad").string();
    for (const std::string& content :
         {std::string(), std::string("<html>not found</html>"), start, good.substr(0, good.size() - 1), good + "x",
          start + "4 ../../a.txt\n\ntext", start + "-4 a.txt\n\ntext", start + "99999999999 a.txt\n\ntext",
          start + "4\n\ntext", start + "a.txt", start + "4 a.txt"}) {
        Files::Write(path, content);
        world.problems.clear();
        EXPECT_FALSE(Bundle::Open(path)) << content;
        EXPECT_THAT(world.problems, ElementsAre(HasSubstr(path)));
    }
    EXPECT_FALSE(Bundle::Open(path + "-none"));
    EXPECT_TRUE(Bundle::Open((world.DataFolder() / "source").string())) << "a folder is one, too";
}

}  // namespace
