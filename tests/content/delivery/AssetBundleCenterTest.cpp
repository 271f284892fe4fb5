#include "content/delivery/AssetBundleCenter.h"

#include "engine/objects/Describe.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class OpensEarly : public Component {
public:
    Ref<Bundle> bundle;

protected:
    void OnCreate() override {
        const std::string path = Files::Path(Files::DownloadFolder(), "early");
        bundle = AssetBundleCenter::Instance().LoadLocalAssetBundle(path, false);
    }
};
DESCRIBE(OpensEarly, BASE(Component))

class DownloadedBundles : public testing::Test {
protected:
    std::string Write(const std::string& name) {
        const std::string path = Files::Path(Files::DownloadFolder(), name);
        Files::Write(path, Packed({{"a.txt", name}}));
        return path;
    }

    Game game{{{"scenes/Menu.xml", "<scene/>"},
               {"scenes/Other.xml", "<scene/>"},
               {"scenes/Game.xml", R"(<scene><object name="Early"><OpensEarly/></object></scene>)"}}};
    AssetBundleCenter& center = AssetBundleCenter::Instance();
};

TEST_F(DownloadedBundles, AreOpenedOnce) {
    const std::string path = Write("lumi");
    game.Open("Menu");
    const auto first = center.LoadLocalAssetBundle(path, false);
    ASSERT_TRUE(first);
    game.Open("Other");
    EXPECT_EQ(center.LoadLocalAssetBundle(path, true), first);
    first->Unload(true);
    EXPECT_TRUE(center.LoadLocalAssetBundle(path, true));
    ASSERT_THAT(center.bundleRecords, SizeIs(1));
    EXPECT_EQ(center.bundleRecords[0].sceneName, "Menu") << "the record stays, with another bundle";
    EXPECT_FALSE(center.bundleRecords[0].keepAcrossScenes);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(DownloadedBundles, ThatAreNoneAreDeleted) {
    const std::string path = Files::Path(Files::DownloadFolder(), "lumi");
    for (const char* content : {"<html>log in</html>", "Bundle 1\n100 a.txt\n\nhalf"}) {
        Files::Write(path, content);
        EXPECT_FALSE(center.LoadLocalAssetBundle(path, false));
        EXPECT_FALSE(Files::Exists(path));
    }
    EXPECT_FALSE(center.LoadLocalAssetBundle(path, false));
    EXPECT_THAT(center.bundleRecords, IsEmpty());
}

// What a scene opens before it is loaded goes with it; what it opens later stays until its next visit ends.
TEST_F(DownloadedBundles, GoWithTheirScene) {
    Write("early");
    game.Open("Game");
    const Ref<Bundle> early = Scenes::Find<OpensEarly>()->bundle;
    const Ref<Bundle> late = center.LoadLocalAssetBundle(Write("late"), false);
    const Ref<Bundle> kept = center.LoadLocalAssetBundle(Write("kept"), true);
    EXPECT_TRUE(early);
    game.Open("Menu");
    EXPECT_FALSE(early);
    EXPECT_TRUE(late);
    game.Open("Game");
    EXPECT_TRUE(late);
    Scenes::onUnloaded.Raise("GAME");
    EXPECT_FALSE(late);
    EXPECT_TRUE(kept);
    EXPECT_THAT(center.bundleRecords, SizeIs(1));
}

}  // namespace
