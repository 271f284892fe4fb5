/*
 * Sets a share and then a download size on the game's own bar, whose label rounds 0.4567 to 45.7%
 * while its slider keeps the value unrounded.
 */
#include "ui/ProgressBar.h"

#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;

TEST(ProgressBar, ShowsItsShareAndTheSizeOfADownload) {
    Game game({}, World::Assets::OfTheGame);
    auto& bar = *Instantiate(Resources::Load<Template>("ui/ProgressBar")->Root()).Get<ProgressBar>();
    bar.SetPercentComplete(0.4567f);
    EXPECT_EQ(bar.percentLabel->text, "45.7%");
    EXPECT_FLOAT_EQ(bar.slider->value, 0.4567f);
    bar.SetTotalDownloadSizeInMB(120);
    EXPECT_EQ(bar.percentLabel->text, "45.7% - 120MB");
}
