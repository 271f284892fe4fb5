#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "content/LevelController.h"
#include "tests/Fingers.h"
#include "tests/Game.h"

// A song, played by fingers on the screen from its scene to its result, in any mode:
//
//     TEST_F(WholePlay, IsPerfectWithNotesThatRise) {
//         Start(GameMode::FreePlayNoteUp);
//         PlayToTheEnd();
//         EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
//     }
class WholePlay : public testing::Test {
protected:
    Game game{{}, World::Assets::OfTheGame};
    std::unique_ptr<Fingers> fingers;  // from the start on
    engine::Ref<game::GameController> play;

    void Start(game::GameMode mode = game::GameMode::FreePlay,
               game::DifficultMode difficulty = game::DifficultMode::normal, const std::string& song = "tutorial");
    void Open(game::GameMode mode);  // what was chosen, which is played as in this mode
    void StepUntil(const std::function<bool()>& condition, float seconds = 200);
    void PlayToTheEnd();                       // with every note on the line in its time, and nothing in the log
    static void Press(std::string_view path);  // a button of the HUD
    void Pause(int frames);
    // After a loss, once the player is asked: goes on until notes move, for free or after an advert, or gives up.
    void Revive();
    void GiveUp();
    bool AwaitOffer();  // false when none is made

private:
    void Frame();
    void Watch(const game::BoxBase& note);

    std::set<int> onLine_;  // notes that have reached it
    float lastTime_ = 0;
    float farthestOff_ = 0;  // seconds that a note was there too early or too late
};
