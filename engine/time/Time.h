#pragma once

namespace engine {

// The clocks of the running frame, in seconds. A float would be too coarse for a moment: after three days it knows only
// every second frame.
class Time {
public:
    static float Delta();      // game time since the last frame: scaled
    static float RealDelta();  // the same, whatever the scale
    static double Now();       // game time since the start
    static double RealNow();   // real time since the start, paused or not
    static double SinceSceneLoad();
    static int Frame();

    static float Scale();  // how fast the game time goes: 1 as a rule, 0 to stop it
    static void SetScale(float scale);
    static float FixedStep();  // 0.02

private:
    friend class Engine;
    friend class Scenes;
    static void Reset();
    static void Advance(float seconds);
    static void Halt(float seconds);  // adds real time in which the game stood still
    static bool TakeFixedStep();      // whether one more is due in this frame
    static void SceneLoaded();
};

}  // namespace engine
