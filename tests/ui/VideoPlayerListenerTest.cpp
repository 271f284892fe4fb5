/*
 * Plays a short generated film and checks that its listener switches a light off when the film
 * begins and on again when it ends.
 */
#include "ui/VideoPlayerListener.h"

#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;

TEST(VideoListener, TellsWhenAVideoBeginsAndEnds) {
    Game game({{"scenes/A.xml", R"xml(<scene>
        <object name="Film"><VideoPlayer clip="film"/>
            <VideoPlayerListener videoPlayer="." OnVideoStart="Light/SetActive(false)" OnVideoStop="Light/SetActive(true)"/>
        </object><object name="Light"/></scene>)xml"}});
    MakeVideo(Resources::Folder() + "/film.mkv", 25, false);
    game.Open("A");
    game.Step(30);
    // A light that is switched off isn't found, so null means that the start was reported.
    EXPECT_FALSE(Scenes::FindObject("Light"));
    game.Step(40);
    EXPECT_TRUE(Scenes::FindObject("Light"));
}
