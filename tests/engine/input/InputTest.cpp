#include "engine/input/Input.h"

#include <SDL.h>

#include "engine/input/Devices.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class InputTest : public testing::Test {
protected:
    // The touches of the next frame: "0 Began 10 20".
    std::vector<std::string> Next(std::span<const Vector2> lanes = {}) {
        static constexpr const char* names[] = {"Began", "Moved", "Stationary", "Ended", "Canceled"};
        if (!lanes.empty()) Input::PlayLanes(lanes);
        world.Step();
        std::vector<std::string> seen;
        for (const Touch& touch : Input::Touches()) {
            seen.push_back(Format("{0} {1} {2} {3}", touch.index, names[static_cast<int>(touch.phase)],
                                  touch.position.x, touch.position.y));
        }
        return seen;
    }
    World world;
};

TEST_F(InputTest, LosesNothingBetweenTwoFrames) {
    Input::FeedTouch(0, TouchPhase::Began, {1, 1}, 0.010f);
    Input::FeedTouch(0, TouchPhase::Ended, {2, 2}, 0.005f);
    Input::FeedTouch(0, TouchPhase::Began, {3, 3}, 0.001f);
    Input::FeedTouch(4, TouchPhase::Began, {9, 9});
    EXPECT_THAT(Next(), ElementsAre("0 Began 1 1", "4 Began 9 9"));
    EXPECT_FLOAT_EQ(Input::Touches()[0].age, 0.010f);
    EXPECT_THAT(Next(), ElementsAre("0 Ended 2 2", "4 Stationary 9 9"));
    EXPECT_FLOAT_EQ(Input::Touches()[0].age, 0.005f + 1.0f / 60) << "it has waited for a frame";
    EXPECT_THAT(Next(), ElementsAre("4 Stationary 9 9", "0 Began 3 3"));
    Input::FeedTouch(4, TouchPhase::Ended, {9, 9});
    Input::FeedTouch(7, TouchPhase::Moved, {5, 5});
    EXPECT_THAT(Next(), ElementsAre("4 Ended 9 9", "0 Stationary 3 3")) << "finger 7 never came down";
}

TEST_F(InputTest, TheNextFingerTakesOverThePointer) {
    Input::FeedTouch(1, TouchPhase::Began, {10, 0});
    world.Step();
    EXPECT_TRUE(Input::IsPointerDown() && Input::IsPointerHeld());
    Input::FeedTouch(1, TouchPhase::Ended, {10, 0});
    Input::FeedTouch(2, TouchPhase::Began, {20, 0});
    world.Step();
    EXPECT_FALSE(Input::IsPointerDown() || Input::IsPointerHeld());
    world.Step();
    EXPECT_TRUE(Input::IsPointerDown()) << "one frame later, since a frame shows one change of the pointer";
    EXPECT_EQ(Input::PointerPosition(), Vector2(20, 0));
}

TEST_F(InputTest, KeysPlayChordsAndHeldNotesOnTheLanes) {
    const std::vector<Vector2> lanes{{10, 5}, {20, 5}, {30, 5}, {40, 5}}, wider{{20, 5}, {40, 5}, {60, 5}, {80, 5}};
    Next(lanes);
    Input::FeedKey("D", true);
    Input::FeedKey("Up", true);
    Input::FeedKey("Q", true);
    EXPECT_THAT(Next(lanes), ElementsAre("100 Began 10 5", "106 Began 30 5"));
    EXPECT_TRUE(Input::IsKeyDown("D")) << "they remain keys";
    Input::FeedKey("D", true);
    Input::FeedKey("Up", false);
    EXPECT_THAT(Next(lanes), ElementsAre("100 Stationary 10 5", "106 Ended 30 5")) << "a held key repeats itself";
    EXPECT_THAT(Next(wider), ElementsAre("100 Moved 20 5")) << "the window has grown";
    EXPECT_THAT(Next(), ElementsAre("100 Canceled 20 5")) << "the battle halts";
    Input::FeedKey("F", true);
    EXPECT_THAT(Next(), IsEmpty());
    EXPECT_THAT(Next(lanes), ElementsAre("100 Stationary 10 5", "101 Stationary 20 5")) << "it goes on";
    Input::FeedKey("F", false);
    EXPECT_THAT(Next(lanes), ElementsAre("100 Stationary 10 5", "101 Ended 20 5"));
    EXPECT_THAT(Next(lanes), ElementsAre("100 Stationary 10 5"));
}

TEST_F(InputTest, TwoPlayAtOneKeyboard) {
    const std::vector<Vector2> lanes{{1, 0}, {2, 0}, {3, 0}, {4, 0}, {1, 9}, {2, 9}, {3, 9}, {4, 9}};
    Next(lanes);
    Input::FeedKey("K", true);
    Input::FeedKey("Right", true);
    EXPECT_THAT(Next(lanes), ElementsAre("103 Began 4 0", "107 Began 4 9"));
}

TEST_F(InputTest, AKeyThatIsHitTwiceInASlowFrameIsTwoFingers) {
    const std::vector<Vector2> lanes{{10, 5}};
    Next(lanes);
    for (const bool down : {true, false, true}) Input::FeedKey("D", down);
    EXPECT_THAT(Next(lanes), ElementsAre("100 Began 10 5", "108 Began 10 5"));
    EXPECT_THAT(Next(lanes), ElementsAre("100 Ended 10 5", "108 Stationary 10 5"));
    Input::FeedKey("D", false);
    EXPECT_THAT(Next(lanes), ElementsAre("108 Ended 10 5"));
}

SDL_Event KeyEvent(SDL_EventType type, SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
    SDL_Event event{};
    event.type = type;
    event.key.timestamp = SDL_GetTicks();
    event.key.keysym.sym = key;
    event.key.keysym.scancode = place;
    return event;
}

TEST_F(InputTest, KnowsTheKeysOfEveryKeyboard) {
    const struct {
        const char* keyboard;
        SDL_Keycode letter;
        SDL_Scancode place;
        const char* name;
    } cases[] = {
        {"Russian", 0x432, SDL_SCANCODE_D, "D"},       {"Greek", 0x3BE, SDL_SCANCODE_J, "J"},
        {"French", SDLK_q, SDL_SCANCODE_A, "Q"},       {"Dvorak", SDLK_d, SDL_SCANCODE_H, "D"},
        {"any", SDLK_LEFT, SDL_SCANCODE_LEFT, "Left"}, {"a phone", SDLK_AC_BACK, SDL_SCANCODE_AC_BACK, "Escape"},
    };
    for (const auto& [keyboard, letter, place, name] : cases) {
        Devices::Read(KeyEvent(SDL_KEYDOWN, letter, place));
        Next();
        EXPECT_TRUE(Input::IsKeyDown(name)) << keyboard;
        Devices::Read(KeyEvent(SDL_KEYUP, letter, place));
        Next();
        EXPECT_FALSE(Input::IsKeyHeld(name)) << keyboard;
    }
}

void LoseFocus() {
    SDL_Event lost{};
    lost.type = SDL_WINDOWEVENT;
    lost.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Devices::Read(lost);
}

TEST_F(InputTest, AKeyThatIsHeldWhileTheSceneChangesIsNotPressedAgain) {
    SDL_Event escape = KeyEvent(SDL_KEYDOWN, SDLK_ESCAPE);
    Devices::Read(escape);
    Next();
    Input::CancelAll();
    escape.key.repeat = 1;
    Devices::Read(escape);
    Next();
    EXPECT_FALSE(Input::IsKeyDown("Escape"));
}

TEST_F(InputTest, LosingTheWindowCancelsWhatIsHeld) {
    const std::vector<Vector2> lanes{{10, 5}};
    Next(lanes);
    Devices::Read(KeyEvent(SDL_KEYDOWN, SDLK_d));
    Input::FeedTouch(0, TouchPhase::Began, {1, 1});
    Next(lanes);
    Devices::Read(KeyEvent(SDL_KEYUP, SDLK_d));  // the system lets go of all keys first
    LoseFocus();
    EXPECT_THAT(Next(lanes), ElementsAre("0 Canceled 1 1", "100 Canceled 10 5"));
    EXPECT_FALSE(Input::IsKeyHeld("D"));
    EXPECT_FALSE(Input::IsPointerHeld());
}

TEST_F(InputTest, NumbersTheFingersOfATouchScreen) {
    const auto finger = [](SDL_EventType type, SDL_FingerID id, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.timestamp = SDL_GetTicks();
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        Devices::Read(event);
    };
    LoseFocus();  // no finger is known from before
    finger(SDL_FINGERDOWN, 7'000'000'000, 0.5f, 0.25f);
    finger(SDL_FINGERDOWN, 7'000'000'001, 0, 1);
    EXPECT_THAT(Next(), ElementsAre("1 Began 360 960", "2 Began 0 0"));
    finger(SDL_FINGERUP, 7'000'000'000, 0.5f, 0.25f);
    Next();
    finger(SDL_FINGERDOWN, 7'000'000'002, 0, 1);
    EXPECT_THAT(Next(), ElementsAre("2 Stationary 0 0", "3 Began 0 0"));
    finger(SDL_FINGERUP, 7'000'000'002, 0, 1);
    for (int tap = 0; tap < 3; ++tap) {  // in one slow frame
        finger(SDL_FINGERDOWN, 7'000'000'003, 0.5f, 0.25f);
        finger(SDL_FINGERUP, 7'000'000'003, 0.5f, 0.25f);
    }
    EXPECT_THAT(Next(), ElementsAre("2 Stationary 0 0", "3 Ended 0 0", "4 Began 360 960", "5 Began 360 960",
                                    "6 Began 360 960"));
}

TEST_F(InputTest, TakesAFileThatIsDropped) {
    SDL_Event event{};
    event.type = SDL_DROPFILE;
    event.drop.file = SDL_strdup("/home/me/song.ogg");
    Devices::Read(event);
    Next();
    EXPECT_EQ(Input::DroppedFile(), "/home/me/song.ogg");
}

TEST_F(InputTest, PlaysAScript) {
    world.Write("demo.touch", R"(# a comment
        0.02   tap 0.5 0.25        # in the second frame
        +0.01  key K for 0.01
        0.04   drag 0 0 to 1 1 for 0.02
        0.09   drop /home/me/my song.ogg   # with a blank in its name
    )");
    Input::PlayScript(Resources::Folder() + "/demo.touch");
    EXPECT_THAT(Next(), IsEmpty());
    EXPECT_THAT(Next(), ElementsAre("1 Began 360 320"));
    EXPECT_NEAR(Input::Touches()[0].age, 2.0f / 60 - 0.02f, 1e-6);
    EXPECT_TRUE(Input::IsKeyDown("K"));
    EXPECT_THAT(Next(), ElementsAre("1 Stationary 360 320", "3 Began 0 0"));
    EXPECT_FALSE(Input::IsKeyHeld("K"));
    EXPECT_THAT(Next(), ElementsAre("1 Stationary 360 320", "3 Ended 720 1280"));
    EXPECT_THAT(Next(), ElementsAre("1 Ended 360 320"));
    EXPECT_EQ(Input::DroppedFile(), "");
    Next();
    EXPECT_EQ(Input::DroppedFile(), "/home/me/my song.ogg");
    Next();
    EXPECT_EQ(Input::DroppedFile(), "");
}

TEST_F(InputTest, SaysWhereAScriptIsWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {"\n1 tip 0.5 0.2", "demo.touch:2: \"tip\" is none of"},
        {"tap 0.5 0.2", "demo.touch:1: a line begins with the seconds"},
        {"1 tap 360 640", "shares of the screen"},
        {"1 drag 0 0 0 1", "\"to\""},
        {"1 tap 0 0 0.5", "\"for\""},
        {"1 drop", "which file?"},
    };
    for (const auto& [text, complaint] : cases) {
        world.Write("demo.touch", text);
        try {
            Input::PlayScript(Resources::Folder() + "/demo.touch");
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_THAT(error.what(), HasSubstr(complaint));
        }
    }
}

}  // namespace
