#include "ui/BeatTrigger.h"

#include "engine/animation/Animator.h"
#include "media/AudioManager2.h"
#include "tests/Game.h"

using namespace game;

TEST(BeatTrigger, MovesThingsWithTheMusic) {
    Game game({{"scenes/Stage.xml", R"(<scene>
                   <object name="Stage"><BeatTrigger beatsPerMinute="120"/>
                       <object name="Lamp"><Animator controller="lamp"/></object>
                   </object></scene>)"},
               {"lamp.xml", R"(<AnimatorController>
                   <state name="Off"><go on="Beat" to="On"/></state>
                   <state name="On" length="0.1" then="Off"/>
               </AnimatorController>)"}});
    game.Open("Stage");
    const auto flashesIn = [&](int frames) {
        const Animator& lamp = *Scenes::FindObject("Stage/Lamp")->Get<Animator>();
        int flashes = 0;
        for (bool wasOn = false; frames > 0; --frames) {
            game.Step();
            const bool isOn = lamp.StateName() == "On";
            if (isOn && !wasOn) ++flashes;
            wasOn = isOn;
        }
        return flashes;
    };
    EXPECT_EQ(flashesIn(120), 0) << "silence";
    AudioManager2::Instance().PlayBGMusic(std::make_shared<AudioClip>(std::vector<std::int16_t>(3 * 44100), 1, 44100),
                                          false);
    EXPECT_EQ(flashesIn(125), 4);
}
