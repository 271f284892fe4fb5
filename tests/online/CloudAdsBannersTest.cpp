/*
 * Checks how raw banner records turn into the kinds of banner the game shows. BannersOfKind picks
 * the records whose place tag fits the wanted type and puts tapped ones last, while ToBanner also
 * cleans up the text. The update banner has a further rule of its own, which compares games and
 * versions.
 */
#include "online/CloudAdsBanners.h"

#include "engine/services/Application.h"
#include "engine/services/ServiceSettings.h"
#include "tests/Game.h"

using namespace game;
using testing::SizeIs;

namespace {

// The address ends in the id, so banners with different ids also differ in their links.
RawCloudAdsBanner Banner(const std::string& id, const std::string& place, const std::string& text = "A text") {
    return {.id = id, .adsId = place, .text = text, .url = "https://example.org/" + id};
}

TEST(CloudAdsBanners, BelongWhereTheirTagSays) {
    const Game game;
    CloudAdsBannerCollection list;
    // Tags are compared with their case, so "Home-banner" is no home banner. It ends up among the
    // empty ones together with the record without a tag, which makes two.
    for (const char* place : {"home-banner", "home-fullscreen", "support", "force-update", "Home-banner", ""}) {
        list.banners.push_back(Banner(place, place));
    }
    EXPECT_THAT(list.BannersOfKind<HomeAdsBanner>(), SizeIs(1));
    EXPECT_THAT(list.BannersOfKind<FullscreenAdsBanner>(), SizeIs(1));
    EXPECT_THAT(list.BannersOfKind<SupportAdsBanner>(), SizeIs(1));
    EXPECT_THAT(list.BannersOfKind<ForceUpdateCloudBanner>(), SizeIs(1));
    EXPECT_THAT(list.BannersOfKind<EmptyBanner>(), SizeIs(2));
    EXPECT_EQ(list.BannersOfKind<EmptyBanner>()[0]->Id, "");
}

TEST(CloudAdsBanners, SayWhatWasMeant) {
    const Game game;
    const std::pair<const char*, const char*> cases[] = {{R"(One\nTwo \u00e9)", "One\nTwo é"},
                                                         {R"(100\%)", "100%"},
                                                         {R"(C:\games\new)", R"(C:\games\new)"},
                                                         {R"(\u12)", R"(\u12)"},
                                                         {"\\", "\\"},
                                                         {"", ""}};
    for (const auto& [sent, shown] : cases) EXPECT_EQ(Banner("a", "support", sent).ToBanner()->Content, shown);
}

TEST(CloudAdsBanners, ComeLastOnceTheyWereTapped) {
    const Game game;
    CloudAdsBannerCollection list;
    list.banners = {Banner("a", "home-banner"), Banner("b", "home-banner"), Banner("update", "force-update")};
    list.BannersOfKind<HomeAdsBanner>()[0]->OnClick();
    // The list is asked again because the tap changes the order only in a new answer: "a" was
    // first and has now gone behind "b".
    EXPECT_EQ(list.BannersOfKind<HomeAdsBanner>()[0]->Id, "b");
    list.BannersOfKind<ForceUpdateCloudBanner>()[0]->OnClick();
    // An update notice stays new after a tap, since tapping it does not mean that the update was
    // made.
    EXPECT_TRUE(list.BannersOfKind<ForceUpdateCloudBanner>()[0]->IsNew());
}

TEST(CloudAdsBanners, AskForAnUpdateOfThisGameOnly) {
    const Game game;
    ServiceSettings::Set("application.version", "4.4.0");
    // An update is needed only if the banner names this game alone and a version above 4.4.0. The
    // same version, a second game in the list or no game at all each turn it down.
    const struct {
        std::vector<std::string> games;
        std::string version;
        bool needsUpdate;
    } cases[] = {{{Application::Id()}, "4.5.0", true},
                 {{Application::Id()}, "4.4.0", false},
                 {{"other", Application::Id()}, "4.5.0", false},
                 {{}, "4.5.0", false}};
    for (const auto& [games, version, needsUpdate] : cases) {
        RawCloudAdsBanner raw = Banner("a", "force-update");
        raw.gamePackageIds = games;
        raw.gameVersion = version;
        EXPECT_EQ(ForceUpdateCloudBanner(raw).NeedsUpdate(), needsUpdate) << version;
    }
}

}  // namespace
