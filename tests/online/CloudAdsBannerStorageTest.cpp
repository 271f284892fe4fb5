/*
 * Checks that fetched banners survive being saved and loaded, that they count as outdated at the
 * right time, and that taps are remembered. The tests work on the store that the service registry
 * hands out, which keeps its data in the preferences of the game made for each test. A loaded
 * collection carries its own date, and Expired compares that with the limit in GameConstants.
 */
#include "online/CloudAdsBannerStorage.h"

#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct StoredBanners : testing::Test {
    Game game;
    // Members are built in order, so the game is there before the registry is asked for its store.
    ICloudAdsBannerStorage& store = ServiceRegistry::Instance().BannerStorage();
};

TEST_F(StoredBanners, ComeBackAsTheyWereSaved) {
    EXPECT_TRUE(store.LoadCollection()->Expired()) << "never fetched";
    CloudAdsBannerCollection collection;
    collection.banners = {{.id = "b1", .adsId = "home-banner", .gamePackageIds = {"duelody"}}, {.id = "b2"}};
    store.SaveCollection(collection);
    const auto loaded = store.LoadCollection();
    ASSERT_THAT(loaded->banners, SizeIs(2));
    EXPECT_EQ(loaded->banners[0].adsId, "home-banner");
    EXPECT_EQ(loaded->banners[0].gamePackageIds, std::vector<std::string>{"duelody"});
    EXPECT_EQ(loaded->savedDate, collection.savedDate);
    EXPECT_FALSE(loaded->Expired());
}

TEST_F(StoredBanners, ExpireByTheirDate) {
    // The argument sets the limit, not an age: the collection is new each time, so it is fresh
    // with a limit of 1 and outdated with a limit of 0.
    const auto hoursAgo = [](int hours) {
        CloudAdsBannerCollection collection;
        GameConstants::CLOUD_BANNER_EXPIRE_HOURS = hours;
        return collection.Expired();
    };
    EXPECT_FALSE(hoursAgo(1));
    EXPECT_TRUE(hoursAgo(0));

    // Text that is no date counts as expired, and so does the date in the year 3001, while a
    // collection without a date does not.
    const struct {
        std::string savedDate;
        bool isExpired;
    } cases[] = {{"", false},
                 {"2001-02-03 04:05:06", true},
                 {"02/03/2001 04:05:06", true},
                 {"02/03/3001 04:05:06", true},
                 {"yesterday", true}};
    // The lambda above left the limit at 0, which would spoil the rows below.
    GameConstants::Reset();
    for (const auto& [savedDate, isExpired] : cases) {
        CloudAdsBannerCollection collection;
        collection.savedDate = savedDate;
        EXPECT_EQ(collection.Expired(), isExpired) << savedDate;
    }
}

TEST_F(StoredBanners, ThatCannotBeReadCountAsNone) {
    Preferences::SetText("AdsBannersCacheKey", "<html>");
    EXPECT_THAT(store.LoadCollection()->banners, IsEmpty());
    EXPECT_TRUE(store.LoadCollection()->Expired());
}

TEST_F(StoredBanners, RememberWhichOnesWereTapped) {
    store.MarkClicked("b1");
    EXPECT_TRUE(store.IsClicked("b1"));
    EXPECT_FALSE(store.IsClicked("b2"));
    // The exact key and value matter, because taps stored under another key would be forgotten.
    EXPECT_EQ(Preferences::GetInt("BannerClickedKey_b1"), 1);
}

}  // namespace
