// Every song, played to its end.
#include "tests/HeardPlay.h"

using namespace game;

namespace {

class EverySong : public HeardPlay, public testing::WithParamInterface<std::string> {};
INSTANTIATE_TEST_SUITE_P(Heard, EverySong, testing::ValuesIn(Songs()));

TEST_P(EverySong, NotesAndMouthsKeepTimeWithTheVoices) {
    Start(GameMode::FreePlay, DifficultMode::normal, GetParam());
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    StepUntil([&] {
        if (play) ListenAndLook();
        return !play;
    });
    PlayToTheEnd();
    EXPECT_NEAR(Lateness(crossings), 0, 0.01);
    EXPECT_NEAR(Lateness(openings), 0, 0.02);
}

}  // namespace
